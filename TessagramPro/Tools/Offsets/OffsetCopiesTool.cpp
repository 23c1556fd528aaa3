// Adds parallels of an object, next to it or linked to it.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "TessagramPro/Tools/Offsets/OffsetDraw.h"
#include "TessagramPro/Tools/Offsets/OffsetKind.h"
#include "TessagramPro/Tools/Offsets/OffsetPath.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

const StoredSetting kStored[] = {{"ParOffsetTMode", gParaOff2DTMode, 1},
                                 {"ParOffsetSet", gParaOff2DSet},
                                 {"LowClipNbr", gLowClipNbr, 1},
                                 {"MedClipNbr", gMedClipNbr, 1},
                                 {"HighClipNbr", gHighClipNbr, 1}};
FirstValues gFirst("ParOffsetSet", gParaOff2DSet.FirstLengths());

/// Whether the picked object can be offset. In groups that belong to tools, this works only for linked
/// objects and splines.
bool CanBeSetOff(const PickInfoRec& pick)
{
    // The outermost object decides, because a member of a tool's group can't get a neighbor
    // without changing that group. An object that was picked directly just needs to have
    // parallels.
    const TGObject& place = pick.Outermost();
    const bool isClosed = place.ObjectType() == T::xtnlGrp && !IsSplineID(&place) && !LinkedBase(place);
    return !(pick.InGroup() && isClosed) && HasParallels(SourceOf(pick));
}

// Handles one press of the tool. TakeSource fills mPlace, mSource, mMember and mIsLinked, and the
// other overrides rely on them, so it has to succeed first. Specs lists the offsets, Copy makes
// the shape for one of them, and Place stores the shapes in one of four ways. ResultList must name
// the list that Place will use.
class ParallelOffsetDraw : public OffsetDraw
{
public:
    explicit ParallelOffsetDraw(TGPtr<TGDB> db)
        : OffsetDraw(db, gParaOff2DTMode, gParaOff2DSet, gParaOff2DSet.Clipping), mSet(gParaOff2DSet),
          mBothSides(OptionKeyIsDown())
    {
        // Option held at the press already means copies on both sides, so the loop is told that
        // the key is taken.
        mLoop.SetOptionIsTaken(mBothSides);
        // Points into this object's own copy of the settings, the one that Specs reads, so a
        // number changed through it takes effect here.
        mNumber = &mSet.NbrOffsets;
    }

private:
    bool TakeSource(const PickInfoRec& pick) override
    {
        if (!CanBeSetOff(pick))
            return false;
        mPlace = pick.Outermost();
        mSource = SourceOf(pick);
        // A spline counts as a whole object even though it was picked within a group.
        const bool isPart = pick.InGroup() && !IsSplineID(&mSource);
        if (isPart && LinkedBase(mPlace)) {
            // Index 0 is the base itself. The optional tells it apart from no member at all.
            mMember = pick.TheObjS().Index();
            // Copies based on a member of a linked object are made on one side, even with Option
            // held.
            mBothSides = false;
        }
        const bool isOfGroup = isPart && !mMember;
        if (mSet.Linked && isOfGroup)
            SayUntilNextPress(u"Copies of groups and joined lines are not linked"_qs);
        mIsLinked =
            mSet.Linked && !isOfGroup && !mSource.WhatObjInSet(T::guideLine, T::bits, T::pdf, T::kAdvText);
        // Linking replaces the picked object, so it needs permission to change it. Separate copies
        // leave it as it is.
        return !mIsLinked || ToolMayChange(mPlace);
    }

    bool GoesToCurrentLayer() const
    {
        // An object on a locked layer can't get neighbors there, so its copies go to the current
        // layer even if the setting is off.
        const bool isWanted = mSet.OnCurrLayer && mPlace.List() != mDB->CurrentList();
        return isWanted || LockedLayerOf(mPlace);
    }
    TGObjectList ResultList() const override
    {
        if (!mIsLinked && mSource.ObjectType() == T::guideLine)
            return mDB->GuideLineList();
        return !mIsLinked && GoesToCurrentLayer() ? mDB->CurrentList() : mPlace.List();
    }

    void OptionWasPressed() override { mLengths.Exchange(); }

    std::vector<aParOffSpec> Specs() const
    {
        std::vector<aParOffSpec> specs;
        for (int i = 1; i <= mSet.NbrOffsets; ++i) {
            aParOffSpec spec = mSpec;
            // With a distance of 10 and three copies, the distances are 10, 20 and 30. For both
            // sides, each is followed by its reverse, so the side of the pointer comes first.
            spec.distance *= i;
            specs.push_back(spec);
            spec.Reverse();
            if (mBothSides)
                specs.push_back(spec);
        }
        return specs;
    }
    TGObject Copy(const aParOffSpec& spec) const
    {
        TGObject copy;
        // A member takes two passes. The first works on the picked member, the second on the base
        // with the converted distance. The second call has the same arguments as the one in
        // RebuildParaOffsetObj, so that a later rebuild gives the same shape.
        spec.SetParOffObj(mSource, true, mSet.CopyAttr, copy);
        if (mMember) // its shape follows the base, also when that changes
            FromBase(spec).SetParOffObj(*LinkedBase(mPlace), false, true, copy);
        if (mSet.CopyAttr && !IsPainted(copy)) // like the axis of a duct
            copy.SetPenPattern(kBlackPat());
        // A larger copy loses its labels at once. Another one may hide those of the source, which
        // KeepOneLabel finds out.
        if (mSet.CopyAttr && !CanJoin(mSource)) // otherwise the labels are elsewhere
            IsLarger(copy) ? RemoveLabels(copy) : KeepOneLabel(mSource, copy);
        return copy;
    }
    std::vector<TGObject> Results() const override
    {
        std::vector<TGObject> copies;
        // Empty copies are left out here. PlaceLinked goes through Specs itself, because a linked
        // object keeps them in their places.
        for (const aParOffSpec& spec : Specs())
            if (const TGObject copy = Copy(spec); copy.NotEmptyObject())
                copies.push_back(copy);
        return copies;
    }

    void Place() override
    {
        // Links come first, because they ignore the layer settings. Guide lines have a list of
        // their own and no fills, so they need no sorting.
        if (mIsLinked)
            PlaceLinked();
        else if (mSource.ObjectType() == T::guideLine)
            for (const TGObject& copy : Results())
                SetObjectInList(copy, mDB, mDB->GuideLineList());
        else if (GoesToCurrentLayer())
            for (const TGObject& copy : LargerFirst())
                SetTheObject(mDB, copy);
        else
            PlaceBeside();
    }

    void PlaceLinked()
    {
        // Values of a linked object share their members and records, so the additions are made to
        // a separate copy, which then replaces the object as a whole.
        const TGObject linked = mMember ? mPlace->Copy() : NewLinkedOffsets(mSource);
        // The number of members so far is also the index of the first new one. UncoverMembers gets
        // it so that it leaves the fills of older copies alone.
        const std::size_t before = linked.GroupList().size();
        // The record needs the distance from the base, but Copy gets the unconverted offset,
        // because it calls FromBase itself. A converted one would count the member's distance
        // twice.
        for (const aParOffSpec& spec : Specs())
            AppendLinkedOffset(mMember ? FromBase(spec) : spec, Copy(spec), linked);
        UncoverMembers(linked, before);
        // Has to come before the replacement, while mPlace still stands for the old object.
        mDB->InvalObject(mPlace);
        ReplaceWithPieces(mDB, mPlace, {linked});
        ShowItem(mDB, mPlace);
    }

    /// Converts an offset from a copy to the offset from the base.
    aParOffSpec FromBase(aParOffSpec spec) const
    {
        // Distances outside count as positive and those inside as negative, so that they can be
        // added. From a copy 10 inside, 25 outward gives 15 outside the base. From one 10 outside,
        // 30 inward gives 20 inside.
        const auto signedDistance = [](const aParOffSpec& each) {
            return each.side == kOutside ? each.distance : -each.distance;
        };
        const std::vector<OffstInfo> infos = OffstInfosOf(mPlace);
        // Records start with the first copy, hence the 1. For the base, index 0 wraps around to a
        // huge number, fails the test below and adds nothing.
        const auto copy = std::size_t(*mMember - 1);
        const double distance =
            signedDistance(spec) + (copy < infos.size() ? signedDistance(infos[copy].spec) : 0);
        spec.side = distance >= 0 ? kOutside : kInside;
        spec.distance = std::abs(distance);
        return spec;
    }

    // The tolerance keeps a copy of practically the same size from counting as larger.
    bool IsLarger(const TGObject& copy) const { return SizeOf(copy) > SizeOf(mSource) + kCollapsed; }
    /// Whether even larger copies lie in front of the source. The layer of placed drawings is in front of
    /// their content.
    bool CoverTheSource() const
    {
        // New objects on the current layer lie in front if that layer has the same index as the
        // source's or a higher one.
        unsigned long layer = 0;
        mDB->FindMatchingLayer(mPlace.List(), layer);
        return mPlace->ObjectType() == T::kRef || (GoesToCurrentLayer() && mDB->CurrentLayerIndex() >= layer);
    }
    /// Sorts the copies so that no fill hides another copy, and removes fills that would hide the source.
    std::vector<TGObject> LargerFirst() const
    {
        std::vector<TGObject> copies = Results();
        // The largest copy comes first and so lies at the back, with smaller ones in front of it.
        // Equal sizes keep the order of Results.
        std::ranges::stable_sort(copies, std::greater(), SizeOf);
        for (TGObject& copy : copies)
            if (IsLarger(copy) && CoverTheSource())
                KeepOutlineAlone(copy);
        return copies;
    }
    /// Places larger copies behind the source, where they hide nothing.
    void PlaceBeside()
    {
        const std::vector<TGObject> copies = LargerFirst();
        // As the copies are sorted by size, the larger ones are exactly the first `below` of them.
        const auto below =
            std::ranges::count_if(copies, [&](const TGObject& copy) { return IsLarger(copy); });
        const TGObject& source = *mPlace;
        TGObjectList list = mPlace.List();
        auto index = (unsigned long)mPlace.Index();
        // Each larger copy takes the index of the source and pushes it up by one. After the last
        // of them, the index is that of the source and is skipped once. With the source at 5, two
        // larger copies go to 5 and 6, the source ends up at 7, and a smaller copy goes to 8.
        for (std::ptrdiff_t i = 0; i < std::ssize(copies); ++i, ++index) {
            if (i == below)
                ++index;
            InsertBeside(source, copies[i], mDB, list, index);
        }
    }

    aParOffRec mSet;
    bool mBothSides;
    TGObjectSpec mPlace;
    std::optional<long> mMember; ///< the picked member, if the copies are added to a linked object
    bool mIsLinked = false;
};

void SetParaOffToolCursor2D()
{
    // Command alone doesn't change the cursor. Option alone announces copies on both sides, and
    // other combinations show the basic drawing cursor.
    const ModKeys keys = GetModKeys();
    if (keys == kNoModKeys || keys == kCommandOnly)
        Platform::SetCursor(Fernworks::targetCsr());
    else if (keys == kOptionOnly)
        Platform::SetCursor(Fernworks::targetTwoWays());
    else
        SetBasicDrawingToolCursor();
}

// Describes the tool to the program. A new ParallelOffsetDraw is made for each press, so the
// settings and the state of Option are read at that moment.
const ProceduralTool kTool({
    .id = fwParallelOffsetToolID,
    .name = "Offset Copies",
    .tip =
        "Click [an object, or Alt-click it for copies on both sides], then [where its parallel copy goes].",
    .row = ToolRow::parallels,
    .place = 1,
    .icon = DrawParallelOffsetIcon,
    .needs = ToolNeeds::object,
    .start = InstallParallelObjectMethods,
    .mode = &gParaOff2DTMode,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return ParallelOffsetDraw(db).ToolDraw(click); },
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // Uses the same test as TakeSource, so an object is shown as a source just when a
            // press would accept it.
            ShowOffsetSource(db, env, CanBeSetOff, gParaOff2DTMode, gParaOff2DSet);
        },
    .cursor = SetParaOffToolCursor2D,
    .dock =
        [] {
            // Has room for the two extremes. The levels between them are set in the options.
            return std::vector{
                ToolDock::Segments(kInteractiveFixed, ToolMode(gParaOff2DTMode)),
                ToolDock::Segments(kCrossOverClip, Values(gParaOff2DSet.Clipping, {kClipNone, kClipAll}))};
        },
    .options =
        [](FWDialog& dialog) {
            aParOffRec& set = dialog.Edit(gParaOff2DSet);
            dialog.InteractiveOrFixed(gParaOff2DTMode);
            AddLengthRows(dialog, "Distance:", set);
            dialog.Whole("Number:", set.NbrOffsets, 1);
            dialog.choice({"mClipping", "Clip cross-overs:"},
                          {{"None", kClipNone},
                           {"Small", kClipLow},
                           {"Medium", kClipMedium},
                           {"Large", kClipHigh},
                           {"All", kClipAll}},
                          set.Clipping);
            // Makes a row for each of the three levels that have a limit, and shows the one for
            // the chosen level. With None or All, no row is visible. The condition holds `set` by
            // reference to follow the choice, and `level` by value because it changes with each
            // turn of the loop.
            for (const auto& [level, name, longest] : {std::tuple(kClipLow, "mLowClipNbr", &gLowClipNbr),
                                                       {kClipMedium, "mMedClipNbr", &gMedClipNbr},
                                                       {kClipHigh, "mHighClipNbr", &gHighClipNbr}})
                dialog.Whole({name, "Sides in a cross-over:"}, dialog.Edit(*longest), 1)
                    .Tip("The largest number of sides that a cross-over of this size has")
                    .VisibleWhen([&set, level] { return set.Clipping == level; });
            dialog.check({"mLinked", "Keep linked to the object"}, set.Linked);
            dialog.check({"mCopyAttr", "Use the object's look"}, set.CopyAttr);
            dialog.check({"mOnCurrLayer", "On the current layer"}, set.OnCurrLayer);
        },
    .help = {.purpose = "Draws parallel copies beside an object, or rings around it.",
             .steps = {"Press on the object.", "Drag to where the first copy goes, or click there."},
             .keys = {"Press on the object with Alt held for copies on both sides.",
                      "With a fixed distance, press Alt while dragging to use the other distance in the "
                      "options.",
                      "Shift switches between the distance in the options and following the pointer.",
                      "Press Tab to type the distance and the number of copies."}},
});

} // namespace
