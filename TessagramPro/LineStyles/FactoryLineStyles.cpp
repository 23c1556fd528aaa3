// The default values of the named line styles. Attributes that are not listed do not change: caps, joins,
// shadow, gradient.

#include "QuorCommon/TGAngles.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <cmath>

namespace {

// Points of 1/72 inch in a millimeter: 72 / 25.4. A width of 0.05 * kMillimetre is therefore about
// 0.14.
constexpr double kMillimetre = 2.83464;

// With asItIs a reset leaves the color, pattern, alpha and hatch of the fill alone.
enum class Fill { none, white, asItIs };
// A leader has an arrow only at its start, the other two kinds have one at both ends. A section
// line gets a larger head.
enum class Arrows { none, dimension, leader, section };

// The address of the slot also identifies the style. It can be stored before the slot is filled
// and stays valid when the slot gets another item. Only the pen size has a separate alternate
// value here; other differences are decided in ArrowHead and Reset.
struct FactoryStyle
{
    const LineStyleSlot* slot; ///< not a reference, which g++ 12 leaves null in some rows
    double penSize;
    double alternatePenSize;
    std::vector<double> dashes = {};
    Fill fill = Fill::none;
    Arrows arrows = Arrows::none;
};

const FactoryStyle kFactoryStyles[] = {
    {&gNormalLineToolNum, 1, 0.05 * kMillimetre},
    {&gPointStyleToolNum, 0.25, 0.01 * kMillimetre},
    {&gHairlineToolNum, 0.25, 0.01 * kMillimetre},
    {&gEdgelineToolNum, 0.5, 0.02 * kMillimetre},
    {&gOutlineToolNum, 2, 0.35 * kMillimetre},
    {&gBorderLineToolNum, 4, 4},
    {&gCenterLineToolNum, 1, 0.05 * kMillimetre, {31, 4, 2, 4}},
    {&gPhantomLinToolNum, 1, 0.05 * kMillimetre, {25, 6, 4, 6, 4, 6}},
    {&gHiddenLineToolNum, 1, 0.05 * kMillimetre, {28, 6}},
    {&gLongDashToolNum, 1, 0.05 * kMillimetre, {56, 12}},
    {&gDimLinStylToolNum, 1, 0.05 * kMillimetre, {}, Fill::white, Arrows::dimension},
    {&gSectionLinToolNum, 3, kMillimetre, {25, 6, 4, 6, 4, 6}, Fill::none, Arrows::section},
    {&gLdrLnStyleToolNum, 1, 0.05 * kMillimetre, {}, Fill::white, Arrows::leader},
    {&gTextBorderToolNum, 1, 0.05 * kMillimetre, {}, Fill::asItIs},
};

// Converts the length of a barb and its angle to the line into distances along and across the
// line: 9 at 12 degrees becomes about (8.8, 1.9).
TGPoint Barb(double length, double degrees)
{
    return {length * std::cos(DegToRad(degrees)), length * std::sin(DegToRad(degrees))};
}

TGSharedResource<TGLineEndType> ArrowHead(Arrows arrows, bool alternate)
{
    constexpr short kFilledAndCurved = 5;
    if (arrows == Arrows::none)
        return nullptr;
    // For section lines this gives about (13.0, 3.5), or (8.5, 2.5) as the alternate. The other
    // arrows get about (8.8, 1.9), or (7.0, 1.1) as the alternate.
    const TGPoint barb = arrows == Arrows::section ? (alternate ? TGPoint(8.5, 2.5) : Barb(13.5, 15))
                                                   : (alternate ? Barb(2.5 * kMillimetre, 9) : Barb(9, 12));
    return TGSharedResource<TGLineEndType>(TGLineEndType(barb, TGArrowType::arrow, kFilledAndCurved));
}

void SetStandardPen(TGAttributeRec& attributes, const TGSharedResource<TGColor>& color)
{
    attributes.SetPenColor(color);
    attributes.SetPenPattern(kBlackPat());
    attributes.SetPenAlpha(1);
}

void SetStandardFill(TGAttributeRec& attributes, const TGSharedResource<TGPattern>& pattern)
{
    // The pattern, not this color, decides between a white fill and none.
    attributes.SetFillColor(kBlackColor());
    attributes.SetFillPattern(pattern);
    attributes.SetFillAlpha(1);
    attributes.SetHatch(nullptr);
}

void SetArrows(TGAttributeRec& attributes, Arrows arrows, bool alternate)
{
    attributes.SetArrowAtStart(arrows != Arrows::none);
    attributes.SetArrowAtEnd(arrows != Arrows::none && arrows != Arrows::leader);
    attributes.SetArrow1(ArrowHead(arrows, alternate));
    // Arrow1 must be set before it is read here. Without arrows this also clears the second head.
    // A leader keeps its old second head, which is switched off at the end of the line.
    if (arrows != Arrows::leader)
        attributes.SetArrow2(attributes.Arrow1());
}

void Reset(const FactoryStyle& style, bool alternate)
{
    if (!*style.slot)
        return;
    // This is a reference, so the setters below change the item in the slot directly.
    TGAttributeRec& attributes = (*style.slot)->Attributes();
    attributes.SetPenSize(alternate ? style.alternatePenSize : style.penSize);
    // Only the alternate point style is red.
    SetStandardPen(attributes, alternate && style.slot == &gPointStyleToolNum ? kRedColor() : kBlackColor());
    if (style.fill != Fill::asItIs)
        SetStandardFill(attributes, style.fill == Fill::white ? kWhitePat() : kNonePat());
    SetArrows(attributes, style.arrows, alternate);
    // A style without dashes gets null explicitly, so that a dash set by the user does not survive
    // the reset.
    attributes.SetDash(
        style.dashes.empty() ? nullptr : TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, style.dashes)));
}

void Reset(const LineStyleSlot& slot, bool alternate)
{
    // Compares addresses, not contents: two empty slots would otherwise be equal. A slot without a
    // row in the table is left unchanged.
    for (const FactoryStyle& style : kFactoryStyles)
        if (style.slot == &slot)
            Reset(style, alternate);
}

} // namespace

void ResetStyleToolsAttributes(bool alternate)
{
    for (const FactoryStyle& style : kFactoryStyles)
        Reset(style, alternate);
}

void ResetCenterlineStyleAttributes(bool alternate)
{
    Reset(gCenterLineToolNum, alternate);
}

void ResetPhantomlineStyleAttributes(bool alternate)
{
    Reset(gPhantomLinToolNum, alternate);
}

void ResetHiddenlineStyleAttributes(bool alternate)
{
    Reset(gHiddenLineToolNum, alternate);
}

void ResetLongDashStyleAttributes(bool alternate)
{
    Reset(gLongDashToolNum, alternate);
}

void ResetDimensionlineStyleAttributes(bool alternate)
{
    Reset(gDimLinStylToolNum, alternate);
}

void ResetSectionlineStyleAttributes(bool alternate)
{
    Reset(gSectionLinToolNum, alternate);
}

void ResetLeaderlineStyleAttributes(bool alternate)
{
    Reset(gLdrLnStyleToolNum, alternate);
}
