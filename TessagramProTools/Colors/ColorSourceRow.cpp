/*
 * Builds a dialog row that takes a color from one of three lists or from a free choice. The
 * controls share one SourcedColor, whose members are references, so the copies in the callbacks
 * all write to the same settings, which must outlive them. A new source or list entry is stored
 * first, and the color is then derived from it through ColorOf. The picker's update callback reads
 * the stored choice back and hands it to the picker.
 */
#include "TessagramProTools/Colors/ColorSourceRow.h"

#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "TessagramProTools/Colors/FrameColorPicker.h"

#include <QBoxLayout>

namespace {

const NamedColors& ListOf(aColorSource source)
{
    return source == kFrameColors1   ? GetFrameColorList1()
           : source == kFrameColors2 ? GetFrameColorList2()
                                     : GetPrismaColorList();
}

// The reference is writable although the parameter is const, because the members of SourcedColor
// are references themselves. kFreeColor falls through to prismaChoice, just as it falls through to
// the Prisma list in ListOf, so ColorOf has to handle it before calling either.
quint8& ChoiceOf(const SourcedColor& color, aColorSource source)
{
    return source == kFrameColors1   ? color.choice1
           : source == kFrameColors2 ? color.choice2
                                     : color.prismaChoice;
}

RGBColor ColorOf(const SourcedColor& color, aColorSource source)
{
    return source == kFreeColor ? color.color : GetRGBColorFromList(ListOf(source), ChoiceOf(color, source));
}

/// Each button shows a dot in the color that its source would set.
ButtonFace SourceButtons(const SourcedColor& color)
{
    constexpr const char* kTips[] = {"Mats and grays", "Woods", "Artist's colors", "Any color"};
    std::vector<ButtonSegment> segments;
    // Must keep the order of the enum: the binding in AddColorSourceRow converts a segment's
    // position to aColorSource and back.
    for (const aColorSource source : {kFrameColors1, kFrameColors2, kPrismaColors, kFreeColor}) {
        // Captures references rather than a finished color, so each repaint shows the current
        // choice of its source.
        const auto paint = [color, source](FernQuartzEnv env, const QRectF& cell) {
            constexpr double kDiameter = 11;
            env.SetFillColor(ColorOf(color, source));
            env.AddEllipseInRect(CenterOnNSPoint(cell.center(), kDiameter, kDiameter));
            env.StrokeFill();
        };
        segments.push_back({.tip = QString::fromLatin1(kTips[source]), .painter = paint});
    }
    return segments;
}

std::vector<RGBColor> ColorsOf(const NamedColors& list)
{
    std::vector<RGBColor> colors;
    for (const NamedColor& each : list)
        colors.push_back(each.color);
    return colors;
}

} // namespace

FormRow& AddColorSourceRow(FWDialog& dialog, const QString& prefix, const QString& label, SourcedColor color)
{
    if (color.color != ColorOf(color, color.source))
        color.source = kFreeColor; // older settings have a color, but no source
    const auto isFree = [color] { return color.source == kFreeColor; };
    const auto isListed = [color] { return color.source != kFreeColor; };
    const SegmentBinding source([color] { return short(color.source); },
                                [color](short segment) {
                                    // The source must be set before ColorOf uses it. For
                                    // kFreeColor the color is assigned to itself, so the free
                                    // color starts out as the one last taken from a list.
                                    color.source = aColorSource(segment);
                                    color.color = ColorOf(color, color.source);
                                });
    auto* const picker = new FrameColorPicker([&dialog, color](short index) {
        dialog.Act([&] {
            // The choice is stored in one byte, which holds indexes up to 255.
            ChoiceOf(color, color.source) = quint8(index);
            color.color = ColorOf(color, color.source);
        });
    });
    const auto outlet = [&prefix](const char* ending) { return FormName(QString(prefix + ending), {}); };
    return dialog.line({QString(prefix + u"ColorLine"_qs), label}, [&] {
        dialog.Segments({outlet("ViewBtn").outlet.toLatin1().constData(), {}}, SourceButtons(color), source);
        dialog
            .custom(outlet("Picker"), picker,
                    [&dialog, color, picker] {
                        // With a free color, ListOf would supply the Prisma list, so the hidden
                        // picker is left as it was.
                        if (color.source != kFreeColor)
                            picker->Show(ColorsOf(ListOf(color.source)), ChoiceOf(color, color.source));
                        dialog.update(); // repaints the dots on the buttons
                    })
            .VisibleWhen(isListed);
        dialog
            .label(outlet("ColorText"),
                   [color] { return ColorNameFromList(ListOf(color.source), ChoiceOf(color, color.source)); })
            .VisibleWhen(isListed);
        dialog
            .colorWell(
                outlet("ColorBox"), [color] { return FernColor(color.color).GetNSColor(); },
                [color](const Platform::Color& chosen) { color.color = FernColor(chosen).RGB(); })
            .VisibleWhen(isFree);
    });
}
