// Drags a copy off an object: out of a group, from another layer, or a single edge.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/FeedbackMarks.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Typing/ReadOuts.h"
#include "TessagramProTools/CoreSettings.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGProcedural.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

using T = TGObjectType;

namespace {

/// The object to copy, and the list that the copy is added to.
struct Source
{
    TGObjectSpec object;
    TGObjectList list{nullptr};
    // Stays empty for single edges and guidelines, and ToolDraw then skips measuring dimensions.
    TGObjectList layerList; ///< the list of the object, or of the group that contains it
    PickInfoRec pick;
    std::optional<TGLine> edge; ///< an edge of the object; if set, only this is copied
};

// Choice 1 is the second radio button of the options. With the other choice, Alt means all layers
// instead.
bool CopiesEdge()
{
    return OptionKeyIsDown() && gSupArrowSetting.ActionChoice == 1;
}

// Reaches into groups. For a member, the group's list stands in for the object's own, since the
// copy is to be placed beside the group and not inside it.
bool PickPart(TGPtr<TGDB> db, bool allLayers, TGPoint where, Source& source)
{
    PickInfoRec& pick = source.pick;
    if (!(allLayers ? pick.PickAllObjDeep(where) : pick.PickObjDeep(where)))
        return false;
    source.object = pick.TheObjS();
    const bool isMember = pick.InGroup() && pick.GrpObjS();
    source.list = source.layerList = isMember ? pick.GrpObjS().List() : source.object.List();
    // Alt reached a layer that the user's preference does not open for work, so the copy goes to
    // the current one. layerList keeps the original list, which is still needed to measure
    // dimensions.
    if (allLayers && isMember && !TGUserDefaults::AllLayers())
        source.list = db->CurrentList();
    return true;
}

// Takes a group as one object. Reference objects are refused, and source is filled only on
// success, so the caller can go on to look for a guideline with it unchanged.
bool PickWhole(TGPtr<TGDB> db, bool allLayers, TGPoint where, Source& source)
{
    TGObjectSpec object;
    PickInfoBase pick(db);
    if (!(allLayers ? pick.PickAllObjS(where, object) : pick.PickOneObjS(where, object)) ||
        IsReferenceObj(*object))
        return false;
    source.object = object;
    source.layerList = object.List();
    source.list = allLayers && !TGUserDefaults::AllLayers() ? db->CurrentList() : object.List();
    return true;
}

// Decides what a press at this point would copy, for the highlight as well as for the press.
// Objects come before guidelines, which are tried only if nothing else is hit. When Alt asks for
// an edge, a miss ends the search at once.
std::optional<Source> PickSuperArrowObj(TGPtr<TGDB> db, TGPoint where)
{
    Source source{.pick = PickInfoRec(db)};
    if (CopiesEdge()) {
        TGPoint a, b;
        if (!source.pick.PickAllLinePtsDeep(where, a, b))
            return {};
        source.object = source.pick.TheObjS();
        source.list = db->CurrentList();
        source.edge = TGLine(a, b);
        return source;
    }
    const bool allLayers = OptionKeyIsDown();
    if (gSupArrowSetting.InvadeGrps ? PickPart(db, allLayers, where, source)
                                    : PickWhole(db, allLayers, where, source))
        return source;
    if (!source.pick.PickGuide(where))
        return {};
    source.object = source.pick.TheObjS();
    source.list = db->GuideLineList();
    return source;
}

bool IsLineOrGuide(const TGObject& object)
{
    return object.WhatObjInSet(T::line, T::guideLine);
}

void ShowSource(TGPtr<TGDB> db, TGStrokeworks* env, const Source& source)
{
    if (source.edge)
        HiliteLinePts(db, env, source.edge->p1, source.edge->p2, source.pick);
    else
        DrawObj(db, env, source.object, kHiliteDraw);
}

using Shapes = std::vector<TGObject>;

// One drag of a copy. The copies are made once, at the place of the source, and are never moved
// themselves. Each frame and the final placing derive shifted copies from them, with mCurrent
// minus mAnchor as the shift, so no rounding errors add up during a long drag.
class SuperArrowDraw : public BaseTool
{
public:
    SuperArrowDraw(TGPtr<TGDB> db, const Source& source) : BaseTool(db), mSource(source), mEdit(db) {}

    bool ToolDraw(TGPoint click) override;

private:
    Shapes Copies() const;
    TGPoint AnchorFor(TGPoint click) const;
    TGObjectList ResultList() const;
    Shapes CopiesAt(TGPoint shift) const;
    Typing Step();
    void Place(TGPoint shift);

    // Held by value, so the gesture does not depend on the lifetime of the caller's record.
    const Source mSource;
    FernTwoPtEdit mEdit;
    /// The copies at the place of the source, including both halves of a dual dimension. Dimensions show what
    /// they will measure.
    Shapes mCopies;
    TGPoint mAnchor, mCurrent;
    bool mOption = false, mShift = false;
};

Shapes SuperArrowDraw::Copies() const
{
    // A whole object brings along the other half of a dual dimension, so there may be more than
    // one copy. An edge always gives one plain line, whatever kind of object it came from.
    if (!mSource.edge) {
        Shapes copies;
        for (const TGObjectSpec& object : WithOtherHalves({mSource.object}))
            CloneItem(object, copies.emplace_back());
        return copies;
    }
    TGObject copy = NewEdgeLike(mSource.object, T::line);
    copy.SetLine(*mSource.edge);
    return {copy};
}

/// A line is held at its point under the pointer, so that this point can be snapped to other objects.
TGPoint SuperArrowDraw::AnchorFor(TGPoint click) const
{
    // Needs mCopies to be filled. On a line from (0, 0) to (100, 0), a click at (30, 2) gives the
    // anchor (30, 0); any other object is held at the snapped click.
    if (const TGObject& copy = mCopies.front(); IsLineOrGuide(copy))
        return PerpendicularPt(copy.Line().p1, copy.Line().p2, click);
    return mDB->SnapOrGridPt(click);
}

bool SuperArrowDraw::ToolDraw(TGPoint click)
{
    // Has to come first: ResultList and AnchorFor both look at the first copy.
    mCopies = Copies();
    // The dimensions are measured for their destination before the first frame, so the drag
    // already shows the final figures.
    if (mSource.layerList)
        for (TGObject& copy : mCopies)
            RemeasureDimensions(copy, mSource.layerList, ResultList());
    WorkOn(ResultList());
    // Equal points make the first shift zero, so the copy appears exactly on its source.
    mAnchor = mCurrent = AnchorFor(click);
    mDB->UnselectAll();
    mEdit.SetUpTwoPtsDXDY(GetTessagramProLocalizedCStr255(u"Edit - Offset"_qs));

    Typing typing = Typing::none;
    double releaseTime = mPressTime;
    // Runs at least once, so even a very short click gets a drawn frame and a pointer reading.
    do
        typing = Step();
    while (mLoop.MouseDown(releaseTime));
    // Escape outranks a typed distance, and releasing the button counts as pointing.
    Ending ending = mLoop.Escaped() || typing == Typing::cancelled ? Ending::cancelled
                    : typing == Typing::accepted                   ? Ending::typed
                                                                   : Ending::pointed;
    const bool isQuick = QuickToolClick(mPressTime, releaseTime);
    // If the gesture goes on after the release, a second tracking loop uses the same Step, and its
    // ending replaces the first one.
    const bool goesOn =
        ending == Ending::pointed && !isQuick && mDB && DoModToolClickClick(mDB, mAnchor, mCurrent);
    const bool isOnlyClicked = !goesOn && (isQuick || IsClick());
    if (goesOn)
        ending = TrackNextPoint([this] { return Step(); });
    // Nothing has been added to the drawing up to here, so cancelling needs no undo.
    if (ending == Ending::cancelled || !mDB)
        return false;
    // A click that hardly moves gives a shift of exactly zero, so snapping or a trembling hand
    // cannot displace a copy made in place. A typed distance is exempt and is kept however small
    // it is.
    const bool staysInPlace =
        ending != Ending::typed && (isOnlyClicked || SimilarPt(mDB, mAnchor, mCurrent) ||
                                    SimilarOnScreen(mDB, click, mLoop.LastUnsnappedPt()));
    Place(staysInPlace ? TGPoint() : mCurrent - mAnchor);
    mWorking = false;
    return true;
}

// Draws with the point from the previous pass and only then reads the pointer. Shift is applied
// before the typing, so the edit starts from the constrained point.
SuperArrowDraw::Typing SuperArrowDraw::Step()
{
    mLoop.Scroll();
    mBuffer.Show([this](TGStrokeworks* env) {
        ShowSource(mDB, env, mSource);
        for (const TGObject& shown : CopiesAt(mCurrent - mAnchor))
            if (shown.ObjectType() == T::guideLine)
                FrameGuideLine(mDB, env, shown);
            else
                DrawObj(mDB, env, shown, mOption ? kStrongDraw : kWeakFillFrameDraw);
    });
    Platform::SetCursor(Fernworks::dragCsr());
    ShowTwoPtsDXDY(mPressTime, mEdit, mAnchor, mCurrent);
    mLoop.NewTGMouseOSNoToggle(mOption, mShift, mCurrent);
    // The drawing can be gone after the pointer was read, so this test must precede the next use
    // of mDB.
    if (mLoop.Escaped() || !mDB)
        return Typing::none;
    if (mShift)
        mDB->Restrict(mAnchor, mCurrent);
    return TypeOnTab([this] { return mEdit.EditTwoPtsDXDY(mAnchor, mCurrent, mCurrent); });
}

TGObjectList SuperArrowDraw::ResultList() const
{
    if (mCopies.front().ObjectType() == T::guideLine)
        return mDB->GuideLineList();
    // Nothing is added to a locked layer.
    unsigned long layer = 0;
    // A list that belongs to no layer is treated like a locked one. The order matters: layer holds
    // a usable index only if the search succeeded.
    const bool isLocked = !mDB->FindMatchingLayer(mSource.list, layer) || mDB->GetLayer(layer)->Locked();
    return gSupArrowSetting.OnCurLayer || isLocked ? mDB->CurrentList() : mSource.list;
}

Shapes SuperArrowDraw::CopiesAt(TGPoint shift) const
{
    Shapes copies;
    // Each element is copied before it is offset, which leaves mCopies at the source for the next
    // frame.
    for (const TGObject& copy : mCopies)
        copies.emplace_back(copy.Copy()).Offset(mDB, shift);
    return copies;
}

void SuperArrowDraw::Place(TGPoint shift)
{
    const TGObjectList target = ResultList();
    // Called once before the loop, so that both halves of a dual dimension belong to one undo
    // step.
    mDB->SetUndo();
    for (TGObject& copy : CopiesAt(shift)) {
        // A copy of a locked object would otherwise be locked as well, and the user could not move
        // it on.
        copy.SetLocked(false);
        // Copies for another list go straight into it. The layer color below belongs to the
        // current layer and must not be given to them.
        if (target != mDB->CurrentList()) {
            SetObjectInList(copy, mDB, target);
            continue;
        }
        if (RGBColor color; UseLayerColor(mDB, int(mDB->CurrentLayerIndex()), color))
            SetObjectPenColor(color, copy);
        SetTheObject(mDB, copy);
    }
}

bool DrawSuperArrowTool(TGPtr<TGDB> db, TGPoint)
{
    // Picks with the unsnapped pointer and ignores the point passed in, since snapping could lead
    // to a neighboring object. The preview uses the same point, so the highlighted object is the
    // one that gets copied.
    const TGPoint click = db->UnsnappedPt();
    const std::optional<Source> source = PickSuperArrowObj(db, click);
    return source ? SuperArrowDraw(db, *source).ToolDraw(click) : MissedPick(db, click);
}

const ProceduralTool kSuperArrowTool({
    .id = fwSuperArrowToolID,
    .name = "Super Arrow",
    .tip = "Drag from an object to place a copy of it; Alt works on all layers or, if you choose that in the "
           "options, copies one edge as a line. Shift while dragging constrains the angle.",
    .row = ToolRow::selection,
    .place = 1,
    .image = ":/TessagramProTools/Tools/SuperArrow.svg",
    .type = TGToolType::worksOnSelection,
    .needs = ToolNeeds::object,
    .press = DrawSuperArrowTool,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // The search runs again for each preview, so pressing or releasing Alt changes the
            // highlight. Over empty paper nothing is drawn.
            if (const std::optional<Source> source = PickSuperArrowObj(db, db->UnsnappedPt()))
                ShowSource(db, env, *source);
        },
    .cursor = [] { SetToolCursor(Fernworks::targetCsr()); },
    .keepsDoubleClicks = true,
    .options =
        [](FWDialog& dialog) {
            aSupArrowRec& set = dialog.Edit(gSupArrowSetting);
            dialog.check({"mInvadeGroupsBtn", "Copy single objects from groups"}, set.InvadeGrps);
            dialog.check({"mPlaceOnCurrentLayerBtn", "Place copies on the current layer"}, set.OnCurLayer);
            // The order of the labels defines the stored number, and CopiesEdge relies on the edge
            // being the second.
            dialog.radio({"mActionRadioBtns", "Alt:"}, {"Works on all layers", "Copies one edge as a line"},
                         set.ActionChoice);
        },
    .help = {.purpose = "Copies existing objects, even from groups and other layers.",
             .steps = {"Press on an object and drag: the object stays, a copy moves with the pointer.",
                       "Click twice without moving to copy in place, for example to the current layer."},
             .keys = {"Hold Alt to copy from all layers. In the options, choose whether Alt copies a single "
                      "edge instead.",
                      "Press Tab to type the distance."}},
});

} // namespace
