// Places holes of a fixed diameter, which can be that of a drill.

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/ShowTips.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Settings/FirstValues.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Circles/FixedCircleDraw.h"
#include "TessagramPro/Tools/Corners/RadiusFromCircle.h"
#include "TessagramPro/Tools/Measuring/DrillSizes.h"
#include "TessagramProTools/Lines/TakeEdge.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/FormWidgets.h"

#include <QComboBox>

namespace {

// In points, the unit in which AddDrills compares it with the drills. The options, the drill menus
// and Alt-click all write to this one value.
double g2DFxdCircDia = 54;
const StoredSetting kStored([](SettingKeys& key) { key.AboveZero(u"FCCircleDia"_qs, g2DFxdCircDia); });
FirstValues gFirst("FCCircleDia", {OnPaper(g2DFxdCircDia)});

// The radius starts as half the current diameter, so if no circle is found and it stays untouched,
// doubling it gives the same diameter again. The size on paper is required by the call but not
// used here.
bool AdoptDiameter(TGPtr<TGDB> db)
{
    double radius = g2DFxdCircDia / 2, onPaper = 0;
    const bool aimed = TakeRadiusFromCircle(db, radius, onPaper);
    g2DFxdCircDia = 2 * radius;
    return aimed;
}

bool DoPlace2DFixedCircle(TGPtr<TGDB> db, TGPoint click)
{
    // Only Alt by itself takes a diameter. Alt+Shift does not match and goes on to DrawOrConvert,
    // which has the conversion as its second action.
    if (GetModKeys() == kOptionOnly)
        return AdoptDiameter(db);
    return DrawOrConvert([&] { return FixedCircleDraw(db, g2DFxdCircDia).ToolDraw(click); },
                         [&] { return DoConvertToOval(db, db->UnsnappedPt()); });
}

void Update2DFixedCircle(TGPtr<TGDB> db, TGStrokeworks* env)
{
    // With Alt down, a click does not place a circle of this size, so none is previewed.
    if (OptionKeyIsDown())
        return;
    TGObject circle;
    // The circle is scaled to the drawing, while the tip below shows the diameter as it was set.
    GetCircleObj(db->UnsnappedPt(), ScaleToLocal(db, g2DFxdCircDia / 2), circle);
    FrameItem(env, circle);
    ShowTipsLength(db, env->Context(), nullptr, g2DFxdCircDia, db->UnsnappedPt());
}

/// Returns the drill's number or fraction, and its size in millimeters or inches.
QString TitleOf(const DrillSize& drill, bool metric)
{
    constexpr double kMillimeters = 25.4;
    const QLocale locale;
    // A drill of 0.25 inches appears as 6.35 mm, or as 0.2500 with an inch sign. The locale
    // determines the decimal separator.
    const QString size = metric ? locale.toString(drill.inches * kMillimeters, 'f', 2) + u" mm"_qs
                                : locale.toString(drill.inches, 'f', 4) + u'"';
    return QString::fromUtf8(drill.name) + u"  ·  "_qs + size;
}

void AddDrills(FWDialog& dialog, const char* label, DrillMenu menu)
{
    const std::span<const DrillSize> drills = DrillSizesOf(menu);
    const bool metric = DrawingIsMetric(dialog.db());
    // Choice 0 is the dash, for a diameter that matches no drill in this menu. Drills therefore
    // count from 1, and the drill at index i is choice i + 1 throughout this function.
    FormChoices titles{{u"–"_qs, 0}};
    for (size_t i = 0; i < drills.size(); ++i)
        titles.push_back({TitleOf(drills[i], metric), int(i + 1)});
    // Derives the choice from the diameter instead of remembering it, so the menus cannot
    // contradict each other. The lambdas copy the span but not the drills, so the table must
    // outlive them.
    const auto chosen = [drills] {
        const auto found = std::ranges::find_if(drills, [](const DrillSize& drill) {
            // Compares with a tolerance, since a diameter that was typed or taken from a circle
            // may differ from the converted size in its last digits.
            return std::abs(Inches2Points(drill.inches) - g2DFxdCircDia) < 1e-6;
        });
        return found == drills.end() ? 0 : int(found - drills.begin()) + 1;
    };
    // Choosing the dash leaves the diameter as it is, and the test also keeps 0 from becoming an
    // index of -1.
    const FormRow& row = dialog.choice({label, label}, titles, chosen, [drills](int drill) {
        if (drill > 0)
            g2DFxdCircDia = Inches2Points(drills[size_t(drill) - 1].inches);
    });
    // The cast is not checked at run time, so it depends on the row's control being a combo box.
    auto* const popUp = static_cast<QComboBox*>(row.Control());
    for (size_t i = 0; i < drills.size(); ++i)
        if (drills[i].isRed)
            popUp->setItemData(int(i + 1), ReadableColor(Platform::Colors::Red), Qt::ForegroundRole);
}

const ProceduralTool kFixedCircleTool({
    .id = fwFixedCircleToolID,
    .name = "Circle, Fixed",
    .tip = "Click to place a circle of the set diameter; Alt-click uses a circle's diameter, Alt+Shift-click "
           "converts a rectangle or an arc to an oval.",
    .row = ToolRow::circles,
    .place = 2,
    .icon = DrawFixedCircleToolIcon,
    .properties = kToolKeepsShiftClicks | kToolDrawsAreas,
    .capabilities = kControlsOfAShape,
    .press = DoPlace2DFixedCircle,
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .preview = Update2DFixedCircle,
    .cursor = SetTakeOrConvertCursor,
    .options =
        [](FWDialog& dialog) {
            dialog.GlobalLength({"mDiameterText", "Diameter:"}, dialog.Edit(g2DFxdCircDia),
                                LengthSign::aboveZero);
            AddDrills(dialog, "Small drills:", DrillMenu::small);
            AddDrills(dialog, "Medium drills:", DrillMenu::medium);
            AddDrills(dialog, "Large drills:", DrillMenu::large);
        },
    .help = {.purpose = "Places holes of the same size.",
             .steps = {"Type the diameter in the options, or choose a drill.",
                       "Click the center of each hole."},
             .keys = {"Alt-click a circle or an arc to use its diameter.",
                      "Alt+Shift-click a rectangle or an arc to convert it to an oval."}},
});

} // namespace
