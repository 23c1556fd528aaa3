/*
 * Draws rectangles with round corners and converts rectangles and ovals to them. The settings in
 * g2DRndRectChoices decide between a fixed radius and fully round ends, and SetRRectRadius turns
 * them into the value stored in an object; drawing and converting both go through it.
 * RoundRectDraw supplies the object and its corners to the steps it inherits from RectDraw. The
 * dock, the options and the preview use the same settings.
 */
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Circles/RoundTools.h"
#include "TessagramPro/Tools/Rectangles/RectDraw.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using enum TGObjectType;

namespace {

const StoredSetting kStored("RndRectSets", g2DRndRectChoices);
FirstValues gFirst("RndRectSets", {OnPaper(g2DRndRectChoices.TheRadius, 5)});

// The stored value is a diameter, hence the doubled radius, and it is capped at the shorter side.
// In a 40 by 20 rectangle a local radius of 5 gives 10, a radius of 15 gives 20 instead of 30, and
// fully round ends give 20 whatever the radius is.
void SetRRectRadius(TGPtr<TGDB> db, const aRndRectSet& set, TGObject& roundRect)
{
    const TGRect rect = roundRect.UnRtRect();
    const double largest = std::min(rect.Width(), rect.Height());
    roundRect.SetOvalRad(set.DoNormal ? std::min(largest, 2 * ScaleToLocal(db, set.TheRadius)) : largest);
}

// The radius is set in AddExtraObjs and not in InitOurObject, because its cap depends on the size
// of the rectangle, which a new object doesn't have yet.
class RoundRectDraw : public RectDraw
{
public:
    using RectDraw::RectDraw;

private:
    void InitOurObject() override
    {
        ourObject = TGObject(rrect);
        ApplyToolAttributesToObject(ourObject);
    }
    void AddExtraObjs() override { SetRRectRadius(mDB, g2DRndRectChoices, ourObject); }
};

// The callback gives a converted shape the current radius, with the same cap as a drawn one.
bool DoConvertToRRect(TGPtr<TGDB> db, TGPoint where)
{
    const auto setRadius = [&](TGObject& shape) { SetRRectRadius(db, g2DRndRectChoices, shape); };
    return DoConvertShape(db, where, {{rect, oval}, rrect, rrect, setRadius});
}

const ProceduralTool kRoundRectangle({
    .id = fwRoundedRectangleToolID,
    .name = "Round Rectangle, Fixed",
    .tip = "Drag from corner to corner; Alt while dragging draws from the center, Shift makes a square. For "
           "fully round ends, choose Fully Rounded at the bottom of the window.",
    .row = ToolRow::rectangles,
    .place = 3,
    .icon = DrawRoundRectIcon,
    .properties = kToolDrawsAreas | kToolKeepsShiftClicks,
    .capabilities = kControlsOfAShape,
    .press = DrawOrConvert<RoundRectDraw, DoConvertToRRect>,
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .preview =
        [](TGPtr<TGDB> db, TGStrokeworks* env) {
            // With fully round ends the radius setting isn't used, so there is no length to show.
            if (g2DRndRectChoices.DoNormal)
                ShowTipsLength(db, env->Context(), nullptr, g2DRndRectChoices.TheRadius, db->UnsnappedPt());
        },
    .cursor = SetDrawOrConvertCursor,
    .dock =
        [] { return std::vector{ToolDock::Segments(kRoundRectMode, TrueFirst(g2DRndRectChoices.DoNormal))}; },
    .options =
        [](FWDialog& dialog) {
            // The condition below captures this reference, so it reads the setting being edited
            // whenever it is called. The edited record has to live as long as the condition does.
            auto& set = dialog.Edit(g2DRndRectChoices);
            dialog.Segments(kRoundRectMode, TrueFirst(set.DoNormal));
            dialog.GlobalLength("Radius:", set.TheRadius, LengthSign::aboveZero).EnabledWhen([&set] {
                return set.DoNormal;
            });
        },
    .help = {.purpose = "Draws rectangles with round corners, or with fully round ends.",
             .steps = {"Set the radius in the options, or choose Fully Rounded at the bottom of the window.",
                       "Drag from corner to corner."},
             .keys = {"Tap Alt while dragging to draw from the center.", "Shift makes a square.",
                      "Press Tab to type the width and the height.",
                      "Alt+Shift-click a rectangle or an oval to round it."}},
});

} // namespace
