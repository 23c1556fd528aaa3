// Places a point at a fixed distance from another place.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Geometry/NormalsAndTangents.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/BasicPointDraw.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramPro/Typing/TypedGeometry.h"
#include "TessagramProTools/Lines/SetLength.h"
#include "TessagramProTools/Lines/TakeEdge.h"
#include "TessagramProTools/Points/PointsAlongKind.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

// Places one point at a set distance from a click, or two points on opposite sides of it.
// DoPlaceOffsetPoint either takes over the angle of an edge or runs OffsetPointDraw. During a
// drag, SetOurObject turns the pointer and keys into mStart and mOffsetPt, and drawing, readout
// and placing work from these two. The settings here are shared by the drag, the preview, the dock
// and the options; AdoptAngle writes its angle into them, so it stays for later clicks.
aOffsetSetRec gOffPtSet;
const StoredSetting kStored("OffPtToolSet", gOffPtSet);
FirstValues gFirst("OffPtToolSet", {OnPaper(gOffPtSet.Lgth)});

/// The options set the distance. The pointer sets the direction once it has moved.
class OffsetPointDraw : public BasicPointDraw
{
public:
    using BasicPointDraw::BasicPointDraw;

private:
    // Looks for an edge once, at the first point, so the drag keeps to that edge. The points are
    // computed right away, so they are valid before the pointer moves.
    void InitOurObject() override
    {
        mIsSquare = PickaPerpObject(mDB, mFirstPt, mEdge);
        SetOurObject();
    }

    void SetOurObject() override
    {
        // Typed values win. Without this, the next update would replace them with the pointer's
        // direction.
        if (mIsTyped)
            return;
        // Both points start afresh on each call, because the helpers below return their results
        // through their arguments. Otherwise one correction would build on the last.
        mStart = mFirstPt;
        TGPoint pointer = IsClick() ? mFirstPt : mCurPt;
        // An edge goes before Shift: while measuring perpendicular to it, the angle isn't
        // constrained as well.
        if (mIsSquare)
            MakeLinePerpendicular(mFirstPt, mStart, pointer, mEdge);
        else if (mShift)
            mDB->Restrict(mStart, pointer);
        // Two equal points have no direction, so a plain click falls back to the angle in the
        // settings, 90 degrees by default.
        const double angle = mStart == pointer ? gOffPtSet.Ang : GetAngle(mStart, pointer);
        // In both directions, each point gets half: a length of 54 puts them 27 to either side of
        // the start.
        const double distance = ScaleToLocal(mDB, gOffPtSet.OneWay ? gOffPtSet.Lgth : gOffPtSet.Lgth / 2);
        // A negative distance goes the opposite way at the same angle, so reversing needs no
        // second angle.
        mOffsetPt = RadialPt(mStart, angle, mReversed ? -distance : distance);
    }
    // Mirrors mOffsetPt at mStart. With a start of (10, 10) and an offset point of (10, 37), this
    // is (10, -17).
    TGPoint OtherPt() const { return mStart * 2 - mOffsetPt; }

    void DrawOurObject() override
    {
        mBuffer.Show([this](TGStrokeworks* env) {
            DrawScreenGuideLine(mDB, env, gOffPtSet.OneWay ? mStart : OtherPt(), mOffsetPt);
            DrawObj(mDB, env, CrossAt(mOffsetPt), kNormalDraw);
            if (!gOffPtSet.OneWay)
                DrawObj(mDB, env, CrossAt(OtherPt()), kNormalDraw);
        });
    }
    void PlaceOurObject() override
    {
        if (!mSelectionCleared)
            mDB->UnselectAll();
        // Called once and before the first point is added, so both points belong to the same step.
        mDB->SetUndo();
        if (!gOffPtSet.OneWay)
            SetTheObject(mDB, CrossAt(OtherPt()));
        SetTheObject(mDB, CrossAt(mOffsetPt));
        mWorking = false;
    }
    // Refreshes the three values from which SetOurObject works out the direction.
    void NewPointDrawMouse() override { mLoop.NewTGMouseOS(mReversed, mShift, mCurPt); }

    void SetupEditWindow(FernEdit& edit) override
    {
        edit.SetUpLengthAngle(GetTessagramProLocalizedCStr255(u"Edit - Offset Point"_qs));
    }
    void ShowEditWindowInfo(FernEdit& edit) override
    {
        // Measures from the start to one point, so in both directions this shows half of the set
        // length.
        ShowLengthAngPts(mPressTime, edit, mStart, mOffsetPt);
    }
    bool HandleEditWindowEdit(FernEdit& edit) override
    {
        // A pointer that hasn't moved sets no direction.
        const TGPoint pointer = mCurPt == mFirstPt ? mStart : mOffsetPt;
        // A successful edit stops SetOurObject from following the pointer. If the result is false,
        // the pointer takes over again.
        return mIsTyped = EditTwoPoints(edit, mStart, mOffsetPt, false, mOffsetPt, pointer);
    }

    TGPoint mStart, mOffsetPt;
    TGObject mEdge;
    bool mIsSquare = false; ///< perpendicular to mEdge
    bool mReversed = false;
    bool mShift = false;
    bool mIsTyped = false;
};

/// Uses the direction of the edge, from its nearer end.
bool AdoptAngle(TGPtr<TGDB> db, TGPoint where)
{
    return TakeEdge(db, where, [&](const TGLine& edge) {
        // On an edge from (0, 0) to (10, 0), a click at (9, 0) is nearer to p2, so the angle runs
        // from p2 to p1 and is 180 degrees. At equal distances, p1 counts as the start.
        const bool isFromEnd = LineLength(where, edge.p2) < LineLength(where, edge.p1);
        gOffPtSet.Ang = isFromEnd ? RRArcTan(edge.p2, edge.p1) : RRArcTan(edge.p1, edge.p2);
    });
}

bool DoPlaceOffsetPoint(TGPtr<TGDB> db, TGPoint click)
{
    // Only Alt alone takes an angle, and this places no point. Alt with another key still draws.
    return KeysOfClick() == kOptionOnly ? AdoptAngle(db, db->UnsnappedPt())
                                        : OffsetPointDraw(db).ToolDraw(click);
}

void UpdateOffsetPointTool(TGPtr<TGDB> db, TGStrokeworks* env)
{
    // With Alt, a click can take an angle instead of placing a point, so there is no point to
    // preview.
    if (OptionKeyIsDown())
        return;
    const TGPoint pointer = db->UnsnappedPt(), end = gOffPtSet.EndFrom(db, pointer);
    FrameItem(env, CrossAt(end));
    // EndFrom has already halved the length in this case, so the mirrored point is just as far
    // away.
    if (!gOffPtSet.OneWay)
        FrameItem(env, CrossAt(pointer * 2 - end));
    ShowSetLength(db, env, gOffPtSet);
}

const ProceduralTool kOffsetPointTool({
    .id = fwOffsetPointToolID,
    .name = "Point, Offset",
    .tip =
        "Click a corner to place a point at the set distance from it, or drag to choose the direction; Shift "
        "while dragging constrains the angle, Alt reverses the direction. Alt-click uses an edge's angle.",
    .row = ToolRow::points,
    .place = 2,
    .icon = DrawOffsetPointToolIcon,
    .capabilities = kControlsOfALine,
    .press = DoPlaceOffsetPoint,
    .style = &gPointStyleToolNum,
    .preview = UpdateOffsetPointTool,
    .cursor =
        [] {
            // Tests for the same keys as DoPlaceOffsetPoint, so the cursor tells what a click will
            // do.
            if (GetModKeys() == kOptionOnly)
                Platform::SetCursor(Fernworks::pickleFork());
            else
                SetBasicDrawingToolCursor();
        },
    .dock = [] { return SetLengthDock(gOffPtSet); },
    .options = [](FWDialog& dialog) { AddSetLengthRows(dialog, dialog.Edit(gOffPtSet)); },
    .help = {.purpose = "Places a point at a set distance from another point.",
             .steps = {"Set the distance in the options.",
                       "Click the corner to measure from, or press there and drag to choose the direction."},
             .keys = {"Hold Shift to constrain the angle.",
                      "Press Alt while dragging to reverse the direction.",
                      "Alt-click an edge to use its direction, starting from the nearer end.",
                      "Hold P and press on an edge to measure perpendicular to it.",
                      "Press Tab to type the distance and the angle."}},
});

} // namespace
