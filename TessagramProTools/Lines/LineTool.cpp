// Draws a line, a guide line at any angle, or an arrow that shows a direction.

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Icons/ToolIcon.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ConversionClicks.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Tools/Lines/LineDraw.h"
#include "TessagramProTools/Lines/ConvertToLines.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectFunctions.h"

using T = TGObjectType;

namespace {

// Draws a line, a guide line or an arrow from one drag, depending on the chosen kind. A press goes
// to DrawOrConvert with two ways to go on: DrawLine, or the conversion of a shape to lines.
// DrawLine reads gLineSet at the press and picks the drawing class; for an arrow, that class
// replaces the plain line with a group built by DirectionArrow. The dock and the options work on
// the same gLineSet and gLineToolMode that the drawing uses.
enum class LineKind : qint32 { line, guide, arrow };

struct aLineRec : SettingsRecord<aLineRec>
{
    LineKind TheMode = LineKind::line;

    // The range 0 to 2 covers the three values of LineKind, so a fourth kind needs a higher limit
    // here.
    void Keys(SettingKeys& key) { key("TheMode", TheMode, 0, 2); }
};
aLineRec gLineSet;
ToolModeRec gLineToolMode;
// Must stay below gLineSet, because objects at this level are constructed in the order in which
// they are written.
const StoredSetting kStored("LineRec", gLineSet);
const StoredSetting kStoredMode("LineTMode", gLineToolMode, 1);

/// Returns an arrow that gets wider toward its tip, at the end of the line.
TGObject DirectionArrow(const TGObject& line)
{
    constexpr int kSteps = 8;
    constexpr double kWidestHead = 8;
    const auto [from, to] = line.Line();
    const double length = LineLength(from, to);
    TGObject hairline(T::line), outline(T::line);
    GetHairlineStyle(&hairline);
    GetOutlineStyle(&outline);
    // The width grows by an eighth of the difference per step. With a hairline of 1 and an outline
    // of 9 this is 1, so the shafts are 1 to 7 wide.
    const double wider = (outline.PenSize() - hairline.PenSize()) / kSteps;

    TGObject arrow(T::grp);
    // Parts are built along a horizontal axis, with the tail at 0 and the tip at `length`.
    // AppendAndPosition gets the ends of the real line to place them.
    const auto append = [&, from = from, to = to](TGObject& part, double width) {
        part.SetLineWidth(width);
        part.SetPenColor(KFernGuideline().ColorRef());
        AppendAndPosition(from, to, false, part, arrow.GroupList());
    };
    // The seven shafts share the tip, and each starts an eighth of the length after the one
    // before. On a line of 80 they start at 0, 10 and so on up to 60, so wider shafts cover
    // thinner ones toward the tip.
    for (int step = 0; step < kSteps - 1; ++step) {
        TGObject shaft(T::line);
        shaft.SetLinePts({step * length / kSteps, 0}, {length, 0});
        append(shaft, hairline.PenSize() + step * wider);
    }
    // A quarter of the length keeps the head of a short line in proportion: a length of 20 gives
    // 5. From 32 on, it stays at 8.
    const double size = std::min(length / 4, kWidestHead);
    TGObject head(T::poly);
    GetNormalStyle(&head);
    // Arrows that come with the normal style would otherwise sit on the ends of the head.
    RemoveArrows(head);
    head.SetFillPattern(kNonePat());
    head.PolygonRef().Append({{length - size, -size}, {length, 0}, {length - size, size}});
    // Twice the width that an eighth shaft would have, so 16 where the shafts are 1 to 7 wide.
    append(head, 2 * (hairline.PenSize() + (kSteps - 1) * wider));
    return arrow;
}

class DirectionArrowDraw : public LineDrawToggleFromCenter
{
public:
    using LineDrawToggleFromCenter::LineDrawToggleFromCenter;

private:
    TGObject Result() const override
    {
        // A line that counts as empty at this zoom gives a default object, and no arrow is built
        // for it.
        return EmptyObject(mLine, mDB->Zoom()) ? TGObject() : DirectionArrow(mLine);
    }
};

bool DrawLine(TGPtr<TGDB> db, TGPoint click)
{
    if (gLineSet.TheMode == LineKind::arrow)
        return DirectionArrowDraw(db, &gLineToolMode).ToolDraw(click);
    const bool isGuide = gLineSet.TheMode == LineKind::guide;
    return LineDrawToggleFromCenter(db, &gLineToolMode, isGuide).ToolDraw(click);
}

const ProceduralTool kLineTool({
    .id = proLineToolID,
    .name = "Line, Guide or Arrow",
    .tip = "Drag a line, an arrow, or a guide line at any angle. Guide lines are not on any layer; View ▸ "
           "Guide Lines hides them. Hold X to snap to intersections, Alt draws from the middle, Shift "
           "constrains the angle, Alt+Shift-click converts a shape to lines.",
    .row = ToolRow::lines,
    .place = 1,
    .icon = DrawLineToolIcon,
    .type = TGToolType::worksOnSelection,
    .properties = kToolKeepsShiftClicks,
    .capabilities = kControlsOfALine,
    .mode = &gLineToolMode,
    .press =
        [](TGPtr<TGDB> db, TGPoint click) {
            // Drawing starts at the click as given. Converting uses the unsnapped point, so the
            // pointer's own place decides which shape is meant.
            return DrawOrConvert([&] { return DrawLine(db, click); },
                                 [&] { return DoConvertToLines(db, db->UnsnappedPt()); });
        },
    .style = &gNormalLineToolNum,
    .givesStyleBack = true,
    .cursor = SetDrawOrConvertCursor,
    .dock =
        [] {
            return std::vector{ToolDock::Segments(kConstrainedAngle, ToolMode(gLineToolMode)),
                               ToolDock::Segments(kLineToolMode, gLineSet.TheMode)};
        },
    .options =
        [](FWDialog& dialog) {
            dialog.Segments("Draw:", LineToolModeBtn, dialog.Edit(gLineSet).TheMode);
            dialog.Segments("Angle:", ConstrainedAngleBtn, ToolMode(dialog.Edit(gLineToolMode)));
        },
    .help = {.purpose = "Draws lines, guide lines at any angle, and arrows for stairs and ramps.",
             .steps = {"At the bottom of the window, choose what to draw.", "Drag, or click both ends."},
             .keys = {"Press Alt to draw from the middle, and again to draw from the end.",
                      "Hold Shift to constrain or free the angle; tap it to keep the change.",
                      "Press Tab to type the length and the angle.",
                      "Alt+Shift-click a dimension line, rectangle, polygon, hatch or guide line to convert "
                      "it to lines."}},
});

} // namespace
