// The placeholder for the value in the icon of a dimension.

#include "TessagramPro/Icons/DimIcon.h"

#include "Strokeworks/ScopeGuards.h"
#include "TessagramPro/Runtime/LibraryVariables.h"

namespace {

// Values of DimStyle(). Any other style moves no row and draws no tolerance.
enum ToleranceStyle { kSymmetric = 1, kTwoDeviations = 2, kLimits = 3 };

/// A value in full form.
struct Row
{
    int pieces;
    IconSize halfWidth; ///< of a piece
    double gap;
    // How far the row moves to the left to make room:
    double forUnitMark;
    double forTolerance;
    double toTolerance; ///< from the right end of the row
};

// Indexed by TextDotChoice.
constexpr Row kRows[] = {
    {1, {3, 5}, 0, 0, 0, 2}, {1, {1, 2}, 0, 1, 1, 3}, {2, {1, 2}, 2, 1, 1, 3},
    {3, {1, 2}, 1, 1, 2, 3}, {1, {3, 6}, 0, 1, 2, 3},
};

// Three places give three dots and four or more the long one; zero or a negative number gives the
// bar.
TextDotChoice DotsFor(int places)
{
    return TextDotChoice(std::clamp(places, 0, int(TextDotChoice::longDot)));
}

bool IsDecimal(aEngChoice choice)
{
    // Depends on the decimal units lying together in the enum, from inches to miles.
    return choice >= kEngInches && choice <= kEngMiles;
}

} // namespace

TextDotChoice DimIcon::GetEngAccyBoxChoice() const
{
    if (mSettings.EngChoiceFractional())
        return DotsFor(mSettings.NbrFracs);
    return IsDecimal(mSettings.EngChoice) ? DotsFor(mSettings.ENbrDecs) : TextDotChoice::bar;
}

TextDotChoice DimIcon::GetMetricAccyBoxChoice() const
{
    return DotsFor(mSettings.MNbrDecs);
}

bool DimIcon::GetEngShowUnitChoice() const
{
    // Fractions show the mark whatever ShowUnit says. A choice that is neither decimal nor
    // fractional shows none.
    return IsDecimal(mSettings.EngChoice) ? mSettings.ShowUnit : mSettings.EngChoiceFractional();
}

void DimIcon::DrawDimText(TGPoint point, aSpacingChoice spacing, Form form)
{
    const bool compact = form == Form::compact, atPoint = spacing == aSpacingChoice::atPoint;
    const double height = compact ? Set(1, 2) : Set(2, 4);
    // The middle of the upper row, not its lower edge: a small full value is centered 2 + 1 = 3
    // above the point and is 2 high, so it leaves 2 free.
    const double above = point.v + height + Set(1, 0) + (compact && !atPoint ? 1 : 0);
    Block english{GetEngAccyBoxChoice(), KFernEngishMeasureForIcons(), GetEngShowUnitChoice()};
    Block metric{GetMetricAccyBoxChoice(), KFernMetricMeasureForIcons(), mSettings.ShowUnit};

    if (!mSettings.DualDims) {
        // A metric value alone shows no limits and follows the English rule for the unit mark.
        metric.limits = false;
        metric.unitMark = english.unitMark;
        const double y = atPoint ? point.v + Set(0.75, 0) : above;
        return DrawDimTextDots(mSettings.IsEngMeas ? english : metric, point, y, height, form);
    }

    const double gap = Set(3, 4);
    const double compactDrop = atPoint ? height : gap - Set(1, 2);
    // Above a line, the full rows lie evenly around the point, 3 away on each side in a small icon
    // and 4 in a large one. At a point the lower full row moves closer.
    const double fullDrop = atPoint ? gap - (mSettings.EngOnTop ? 2 : 1) : gap;
    const Block& upper = mSettings.EngOnTop ? english : metric;
    Block& lower = mSettings.EngOnTop ? metric : english;
    // One tolerance serves both values; it is placed by the height of the point, not of a row.
    lower.tolerance = false;
    DrawDimTextDots(upper, point, above, height, form);
    DrawDimTextDots(lower, point, point.v - (compact ? compactDrop : fullDrop), height, form);
}

void DimIcon::DrawDimTextDots(const Block& block, TGPoint point, double y, double height, Form form)
{
    // Color and line width change below, and the guard keeps them from reaching the next value or
    // the rest of the icon.
    const StContextState state(Context());
    SetColor(block.color.RGB());
    if (form == Form::compact)
        return DrawCompactDots(block.dots, {point.h, y}, height);

    const Row& row = kRows[size_t(block.dots)];
    const bool hasTolerance = DimStyle() >= kSymmetric && DimStyle() <= kLimits;
    const double middle =
        point.h - (block.unitMark ? row.forUnitMark : 0) - (hasTolerance ? row.forTolerance : 0);
    const double width = 2 * Set(row.halfWidth.small, row.halfWidth.large), pitch = width + row.gap;
    // The row is centered on middle and filled from its right end. Three small dots have width 2
    // and pitch 3, so right is middle + (9 - 1) / 2 = middle + 4, and the pieces start at +2, -1
    // and -4.
    const double right = middle + (row.pieces * pitch - row.gap) / 2;
    for (int i = 0; i < row.pieces; ++i) {
        const QRectF piece(right - width - i * pitch, y - height / 2, width, height);
        block.dots == TextDotChoice::bar ? DrawDimTextRect(piece) : PaintOval(piece);
    }
    if (block.unitMark)
        PaintOval(TGRect({right + 2, y + height / 2}, 1, 1));
    if (block.tolerance)
        DrawOneOrTwoTolerance({right + row.toTolerance + (block.unitMark ? 2 : 0), point.v}, block.limits);
}

void DimIcon::DrawDimTextRect(const QRectF& rect)
{
    SetFinePenSize();
    PaintFrameRect(rect);
}

void DimIcon::DrawCompactDots(TextDotChoice dots, TGPoint center, double height)
{
    const auto drawAt = [&](std::initializer_list<double> offsets) {
        for (const double offset : offsets)
            DrawPixel(center + By(offset, 0));
    };
    SetLineWidth(2);
    switch (dots) {
    case TextDotChoice::bar:
        // Switches to the fine pen, so the width of 2 applies to the other cases.
        return DrawDimTextRect(TGRect(center, Set(2, 3), height / 2));
    case TextDotChoice::oneDot:
        return drawAt({0});
    case TextDotChoice::twoDots:
        return drawAt({-1, 1});
    case TextDotChoice::threeDots:
        return drawAt({-1.5, 0, 1.5});
    case TextDotChoice::longDot:
        return DrawLine(center - By({1, 2}, 0), center + By({1, 2}, 0));
    }
}

void DimIcon::DrawOneOrTwoTolerance(TGPoint point, bool limits)
{
    const auto glyph = [&](const QString& text, double rise) {
        DrawCenteredText(text, {Platform::Font::Message(6)}, point + By(0, rise));
    };
    if (DimStyle() == kSymmetric) {
        glyph(u"±"_qs, 2);
    } else if (DimStyle() == kTwoDeviations) {
        // The two rises average 2.25, so the pair is centered near where the single sign stands.
        glyph(u"+"_qs, 3.5);
        glyph(u"–"_qs, 1);
    } else if (DimStyle() == kLimits && limits) {
        glyph(u"•"_qs, 3.5);
        glyph(u"•"_qs, 1);
    }
}
