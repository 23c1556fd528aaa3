// Draws a thick shape along a line or shape: a wall, a plate or a gasket.

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "TessagramPro/Tools/Offsets/OffsetDraw.h"
#include "TessagramPro/Tools/Offsets/ThickenJob.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"

namespace {

const StoredSetting kMode("ThickenTMode", gThicken2DMode, 1);
const StoredSetting kSet("ThickenSet", gThicken2DSet);
FirstValues gFirst("ThickenSet", gThicken2DSet.FirstLengths());

// Accepts the kinds that ThickenObj converts. The preview and TakeSource share this test, so what
// is highlighted is also what a press takes.
bool CanBeThick(const PickInfoRec& pick)
{
    const TGObject source = SourceOf(pick);
    return source.ObjectType() == TGObjectType::line || IsShape(source) || IsSplineID(&source);
}

// Supplies OffsetDraw with the steps of this tool: TakeSource keeps the picked object, Results
// builds the shape from mSource and mSpec, and Place stores it. Results changes no members, so it
// can be called repeatedly.
class ThickenDraw : public OffsetDraw
{
public:
    explicit ThickenDraw(TGPtr<TGDB> db)
        : OffsetDraw(db, gThicken2DMode, gThicken2DSet, gThicken2DSet.Clipping), mOneWay(gThicken2DSet.OneWay)
    {
    }

private:
    bool TakeSource(const PickInfoRec& pick) override
    {
        // The source may be part of a group, but the result goes beside the outermost object.
        mPlace = pick.Outermost();
        mSource = SourceOf(pick);
        return CanBeThick(pick);
    }

    TGObjectList ResultList() const override { return ListBeside(mPlace); }
    // Changes the copy made for this drag. The stored setting stays as it was for the next press.
    void OptionWasPressed() override { mOneWay = !mOneWay; }

    std::vector<TGObject> Results() const override
    {
        TGObject thick;
        ThickenJob{mSpec, mOneWay, gThicken2DSet.SolidFill}.ThickenObj(mSource, thick);
        // An empty shape gives an empty list, so Place adds nothing.
        return thick.EmptyObject() ? std::vector<TGObject>() : std::vector{thick};
    }
    /// Whether the source's fill would hide the result, or the inner side of it.
    bool IsCovered(const TGObject& thick) const
    {
        // A spline's fill is read from its first object, the one that ThickenObj converts.
        const bool isFilled = IsSplineID(&mSource) ? mSource.GroupList()[0].Filled() : mSource.Filled();
        // Growth to both sides reaches into the fill. One-way growth does so if the result isn't
        // larger than the source: with sizes of 120 and 100, it lies outside and isn't covered.
        // The margin absorbs rounding.
        return isFilled && (!mOneWay || SizeOf(thick) <= SizeOf(mSource) + kCollapsed);
    }
    /// Places the result behind the source, which stays visible, or directly in front of its fill.
    void Place() override
    {
        for (const TGObject& thick : Results()) {
            // The bool counts as 0 or 1. With the source at index 4, an uncovered result goes in
            // at 4, behind it, and a covered one at 5, in front.
            const auto place = (unsigned long)mPlace.Index() + IsCovered(thick);
            // If the source is on a locked layer, its list isn't changed, and SetTheObject stores
            // the result instead.
            if (LockedLayerOf(mPlace))
                SetTheObject(mDB, thick);
            else
                SelectCheckInval(mDB, mPlace.List().Insert(mDB, place, thick));
        }
    }

    TGObjectSpec mPlace;
    bool mOneWay;
};

const ProceduralTool kTool({
    .id = fwThickenToolID,
    .name = "Thicken",
    .tip = "Drag from a line or shape to the side to thicken; the line itself stays. Alt while dragging "
           "switches between one side and both, each by the full thickness.",
    .row = ToolRow::parallels,
    .place = 2,
    .icon = DrawThickenIcon,
    .needs = ToolNeeds::object,
    .mode = &gThicken2DMode,
    .press = [](TGPtr<TGDB> db, TGPoint click) { return ThickenDraw(db).ToolDraw(click); },
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            ShowOffsetSource(db, env, CanBeThick, gThicken2DMode, gThicken2DSet);
        },
    .cursor = [] { SetToolCursor(Fernworks::targetCsr()); },
    .dock =
        [] {
            // The dock offers only the two outermost clip levels, although the record can hold the
            // ones between.
            return std::vector{
                ToolDock::Segments(kInteractiveFixed, ToolMode(gThicken2DMode)),
                ToolDock::Segments(kOneOrTwoWay, TrueFirst(gThicken2DSet.OneWay)),
                ToolDock::Segments(kSolidFillMode, gThicken2DSet.SolidFill),
                ToolDock::Segments(kCrossOverClip, Values(gThicken2DSet.Clipping, {kClipNone, kClipAll}))};
        },
    .options =
        [](FWDialog& dialog) {
            // The fields below use the record that Edit returns. The label says each side because
            // growth both ways applies the full distance twice: 144 gives 288 in all.
            aThickenSet& set = dialog.Edit(gThicken2DSet);
            dialog.InteractiveOrFixed(gThicken2DMode);
            dialog.ScaledLength({"Thickness:", set.OneWay ? u"Thickness:"_qs : u"Thickness, each side:"_qs},
                                set.ToScale, set.TheOffset, set.OnPOffset, set.SizeUnit);
        },
    .help = {.purpose = "Draws a wall, a plate or a gasket along a line or shape.",
             .steps = {"Press on the object.", "Drag to the side to thicken, or click there."},
             .keys = {"Press Alt while dragging to switch between one side and both. Each side gets the full "
                      "thickness.",
                      "Shift switches between the thickness in the options and following the pointer."}},
});

} // namespace
