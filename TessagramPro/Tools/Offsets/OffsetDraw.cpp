/*
 * Lets the user press on an object and drag out a parallel of it, previews the result and places
 * it in one undo step. ToolDraw sets the order: pick a source, measure once, track with repeated
 * calls of Step, then check and place. Measure turns the pointer into a side and distance in
 * mSpec, which the preview, the typed values, the checks before placing and the subclass's results
 * share. The free functions at the end turn a pick into a usable source and serve the options and
 * previews of such tools.
 */
#include "TessagramPro/Tools/Offsets/OffsetDraw.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Dialogs/LengthsInStep.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/LegPicking.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Measuring/Measure.h"
#include "TessagramPro/Typing/FernEdit.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Coincidence.h"

#include <QScopedValueRollback>

#include <algorithm>

OffsetDraw::OffsetDraw(TGPtr<TGDB> db, ToolModeRec& mode, const OffsetLengths& lengths, aClipLevel clipping)
    : BaseTool(db), mLengths(lengths), mMode(mode)
{
    mSpec.clipLevel = clipping;
}

bool OffsetDraw::ToolDraw(TGPoint click)
{
    mPress = mPointer = mFoot = UnsnappedClick(mDB, click);
    SnapSetter snaps(false, false);
    if (!FindSource(mPress)) {
        MissedPick(mDB, mPress);
        return false;
    }

    // Comes after the pick, since the list may depend on mSource, and before the first Measure, so
    // that distances follow the scale of the right layer.
    WorkOn(MeasuredList());
    snaps.RestoreOSnap();
    FernEdit edit(mDB);
    SetUpEdit(edit);
    // Step draws before it measures, so its first round needs a side and distance from here.
    Measure();
    if (!CanPlace(TrackTwoPhases(mPress, mPress, mPointer, [&](Phase) { return Step(edit); })))
        return false;
    mDB->UnselectAll();
    // The failing paths return before this, so a cancelled gesture adds no undo step. Place relies
    // on the step being open.
    mDB->SetUndo();
    Place();
    if (KeepsLoops())
        SayUntilNextPress(
            u"Tight bends cross over: undo, and choose Clip Cross-Overs at the bottom of the window"_qs);
    mWorking = false;
    return true;
}

// Compares the results as placed with the results under full clipping. A different number of
// results counts as a difference, too.
bool OffsetDraw::KeepsLoops()
{
    if (mSpec.clipLevel != kClipNone || !HasPointList(mSource))
        return false;
    const std::vector<TGObject> kept = Results();
    // Results() reads the level from mSpec. The rollback puts kClipNone back on return, after the
    // comparison has run.
    const QScopedValueRollback clipping(mSpec.clipLevel, kClipAll);
    return !std::ranges::equal(kept, Results(), [](const TGObject& a, const TGObject& b) {
        return a.PolygonRef().Points() == b.PolygonRef().Points();
    });
}

bool OffsetDraw::FindSource(TGPoint press)
{
    PickInfoRec pick(mDB);
    return pick.PickObjOrGuideDeep(press) && TakeSource(pick);
}

bool OffsetDraw::CanPlace(Ending ending) const
{
    // A click without a real drag, or a collapsed distance, is refused silently. The message below
    // is for a meant gesture whose results are empty.
    if (!IsMeant(ending, mPress, mPointer) || mSpec.distance <= kCollapsed)
        return false;
    const bool hasRoom = !Results().empty();
    if (!hasRoom)
        SayUntilNextPress(u"Nothing fits there: try another size or another place"_qs);
    return hasRoom;
}

// Whether mNumber is null decides between one field and two. ShowValues and EditValues test it in
// the same way, and have to, since they use the fields set up here.
void OffsetDraw::SetUpEdit(FernEdit& edit) const
{
    const QString title = GetTessagramProLocalizedCStr255(u"Edit - Offset"_qs);
    if (mNumber)
        edit.SetUpLengthInt(title);
    else
        edit.SetUpLength(title, u"Offset:"_qs);
}

void OffsetDraw::ShowValues(FernEdit& edit) const
{
    if (mNumber)
        ShowOffsetAndNumber(edit, mSpec.distance, *mNumber, IsFixed());
    else
        ShowOffsetOnly(edit, mSpec.distance, IsFixed());
}

bool OffsetDraw::EditValues(FernEdit& edit)
{
    return mNumber ? edit.EditLengthInt(mSpec.distance, *mNumber, IsFixed())
                   : edit.EditLength(mSpec.distance, IsFixed());
}

BaseTool::Typing OffsetDraw::Step(FernEdit& edit)
{
    mLoop.Scroll();
    Draw();
    Platform::SetCursor(Fernworks::smallPlusCsr());
    ShowValues(edit);

    bool optionIsPressed = false;
    mLoop.NewTGMouseOS(optionIsPressed, mShift, mPointer);
    // Leaves before the mode, the distance or the typed values are touched, so mSpec stays as last
    // measured.
    if (mLoop.Escaped())
        return Typing::none;
    // Handled before Measure, so a switch of lengths already counts in this round.
    if (optionIsPressed)
        OptionWasPressed();
    mMode.Update();
    // Has to precede the typing: editing starts from the distance at the pointer, and measuring
    // afterward would overwrite what was typed.
    Measure();
    const Typing typing = TypeOnTab([&] { return EditValues(edit); });
    if (typing == Typing::accepted)
        mSpec.TakeTypedSide();
    return typing;
}

void OffsetDraw::Measure()
{
    const short mode = mMode.TheMode();
    const double fixed = FixedDistance();
    // An object with neither a point list nor a spline is measured as a whole. For the others, a
    // leg from a to b is picked anew in each call, so the leg that counts can change as the
    // pointer moves around the source.
    if (!HasPointList(mSource) && !IsSplineID(&mSource))
        return mSpec.GetTheOffset(mSource, mFoot, mPointer, mShift, mode, fixed, mFoot);
    TGPoint a, b;
    PickLegFacing(mDB, mPointer, mSource, a, b, mFoot);
    mSpec.GetBSplineOffset(a, b, mPointer, mFoot, mShift, mode, fixed);
}

void OffsetDraw::Draw()
{
    mBuffer.Show([this](TGStrokeworks* env) {
        DrawObj(mDB, env, mSource, kHiliteDraw);
        for (const TGObject& result : Results()) {
            if (result.ObjectType() == TGObjectType::guideLine)
                FrameGuideLine(mDB, env, result);
            else
                DrawObj(mDB, env, result, kStrokeDraw);
        }
        // The ruler takes its direction from mFoot to the pointer, and there is none while the two
        // coincide.
        if (mSpec.distance > kCollapsed && !SimilarOnScreen(mDB, mFoot, mPointer))
            DrawRuler(env);
    });
}

void OffsetDraw::DrawRuler(TGStrokeworks* env)
{
    // A copy, so switching off dual dimensions here leaves the user's settings alone.
    aMeasureSpec show = gMeasureSet;
    show.DoDualDims = false;
    ::Measure ruler(mDB, show, gDimLineSet, mBalloonWidth);
    ruler.SetAccurate(IsFixed());
    // The ruler ends at the measured distance, not at the pointer. With the foot at (0, 0), the
    // pointer at (0, 7) and a distance of 5, it ends at (0, 5).
    const TGPoint along = (mPointer - mFoot).Normalized();
    ruler.DrawLineRuler(env, mFoot, mFoot + along * mSpec.distance, mSpec.distance);
}

namespace {

// Returns copies, so that callers can change the pen or the closed flag without changing the
// drawing.
TGObject PickedOrWhole(const PickInfoRec& pick)
{
    const TGObject& place = pick.Outermost();
    if (IsSplineID(&place))
        return place.Copy();
    if (!pick.InGroup() || place.SpecialGroupKind() != TGGroupType::attach)
        return pick.TheObjS()->Copy();
    // The first member is the outline, which has no pen; the others are its pieces.
    const TGObjectList members = place.GroupList();
    // The outline borrows the pen pattern of the last piece, or its parallels would have no pen
    // either. The group must have at least one member.
    TGObject outline = members[0].Copy();
    outline.SetPenPattern(members[members.size() - 1].PenPattern());
    return outline;
}

} // namespace

TGObject SourceOf(const PickInfoRec& pick)
{
    TGObject source = PickedOrWhole(pick);
    if (source.ObjectType() != TGObjectType::poly || source.Closed())
        return source;
    // A closed outline of attached lines and arcs isn't marked as closed.
    const TGPolygonRef points = source.PolygonRef();
    // The size is tested first, so an empty list is never asked for its ends. The points (0, 0),
    // (4, 0), (4, 3), (0, 0) count as closed; a path of two points doesn't.
    source.SetClosed(points.size() > 2 && SamePoint(points.front(), points.back()));
    return source;
}

void AddLengthRows(FWDialog& dialog, const char* label, OffsetLengths& lengths)
{
    const LengthsInStep offset(dialog.db(), lengths.TheOffset, lengths.OnPOffset);
    const LengthsInStep deck(dialog.db(), lengths.DeckOffset, lengths.OnPDeckOff);
    dialog.ScaledLength(label, lengths.ToScale, offset.toScale, offset.onPaper, lengths.SizeUnit);
    // The two rows share a label, and their opposite conditions show one at a time. The conditions
    // hold a reference to lengths, which must live as long as the dialog.
    dialog.GlobalLength("With Alt:", deck.toScale, LengthSign::aboveZero).VisibleWhen([&lengths] {
        return lengths.ToScale;
    });
    dialog.PaperLength("With Alt:", deck.onPaper, lengths.SizeUnit).VisibleWhen([&lengths] {
        return !lengths.ToScale;
    });
}

void ShowOffsetSource(TGPtr<TGDB> db, TGStrokeworks* env, bool (*takes)(const PickInfoRec&),
                      const ToolModeRec& mode, const OffsetLengths& lengths)
{
    PickInfoRec pick(db);
    // Uses the unsnapped point and the tool's own test, as the press does, so that the highlight
    // matches what a press would take.
    if (pick.PickObjOrGuideDeep(db->UnsnappedPt()) && takes(pick))
        DrawObj(db, env, SourceOf(pick), kHiliteFillDraw);
    if (mode.TheMode() == 0)
        ShowOffset(db, env, lengths);
}

void ShowOffset(TGPtr<TGDB> db, TGStrokeworks* env, const OffsetLengths& lengths)
{
    ShowTipsBaseOffset(db, env->Context(), nullptr, lengths.GetBaseOffset(db), db->UnsnappedPt());
}
