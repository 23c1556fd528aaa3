/*
 * Draws the rulers and the grid of a drawing, both based on mMajorDivSize, the length of a labeled
 * division at the ruler's zoom. A ruler repeats one pattern of ticks over the visible divisions
 * and then adds as many labels as fit. The grid looks for a spacing that matches those divisions.
 * Rulers compute in zoomed coordinates, the grid in those of the drawing, hence the divisions by
 * Zoom(). Validate() is called before the division size is used for drawing.
 */
#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/WholeNumbers.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/StandardColors.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/RulerRec.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr double kLeastTickDistance = 5;
constexpr double kLabelledTick = 22; ///< the whole width of the ruler
constexpr double kLabelDistance = 8;
constexpr double kSamePlace = 1e-6;

} // namespace

/// Returns the lengths of the ticks in one labeled division, starting with the labeled tick.
std::vector<double> RulerRec::CalculateTickLengths() const
{
    // Takes the first, and so the largest, count that leaves enough room between ticks. For a
    // decimal division of 60, 100 ticks would be 0.6 apart and 10 are 6 apart, so there are 10. If
    // none fits, only the labeled tick remains.
    const auto ticks = [this](std::initializer_list<int> counts) {
        const auto fits = [this](int count) { return mMajorDivSize / count >= kLeastTickDistance; };
        const auto* found = std::ranges::find_if(counts, fits);
        return std::size_t(found == counts.end() ? 1 : *found);
    };
    std::vector<double> lengths;
    if (mUnits->IsFractional()) {
        lengths.resize(ticks({32, 16, 8, 4, 2}), 2);
        const std::size_t count = lengths.size();
        double length = 4;
        // Each round overwrites every second tick of the round before with a longer one. With 16
        // ticks, all get 4, then the eighths 6, the quarters 8 and the half 10. If there are fewer
        // ticks, rounds are skipped but the length still grows, so the half is 10 in any case.
        for (std::size_t parts = 16; parts >= 2; parts /= 2, length += 2) {
            for (std::size_t i = 1; count % parts == 0 && i < parts; ++i)
                lengths[i * count / parts] = length;
        }
    } else {
        lengths.resize(ticks({100, 10, 2}), 8);
        // The middle tick is longer. If there is only one tick, this is the labeled one, whose
        // length is therefore set last.
        lengths[lengths.size() / 2] = 13;
    }
    lengths[0] = kLabelledTick;
    return lengths;
}

TGUnitRecord RulerRec::LabelUnits() const
{
    TGUnitRecord units = *mUnits;
    units.SetShowUnits(units.IsFractional());
    // Limits the accuracy to keep labels short. A lower setting is kept.
    units.SetAccuracy(std::min(units.Accuracy(), units.IsDecimal() ? 3 : 8));
    units.SetRemoveTrailingZeros(true);
    return units;
}

void RulerRec::DrawHRuler(TGStrokeworks* env, const TGRect& bounds) const
{
    DrawRuler(env, bounds, false);
}

void RulerRec::DrawVRuler(TGStrokeworks* env, const TGRect& bounds) const
{
    DrawRuler(env, bounds, true);
}

void RulerRec::DrawRuler(TGStrokeworks* env, const TGRect& bounds, bool vertical) const
{
    Validate();
    const StGraphicsState state(env);
    const double start = vertical ? bounds.top : bounds.left, end = vertical ? bounds.bottom : bounds.right;
    const double zero = (vertical ? ZeroPt().v : ZeroPt().h) * Zoom();
    const auto placeOf = [&](double division) { return zero + division * mMajorDivSize; };
    // The limits are rounded outward, since a division that begins before the visible part still
    // has ticks in it, and a label stands before its tick. With zero at 100, divisions of 60 and a
    // ruler from 0 to 200, they are -2 and 2.
    const auto divisions =
        WholeNumbers(std::floor((start - zero) / mMajorDivSize), std::ceil((end - zero) / mMajorDivSize));

    const std::vector<double> lengths = CalculateTickLengths();
    std::vector<TGPoint> ticks;
    for (const qint64 division : divisions) {
        for (std::size_t i = 0; i < lengths.size(); ++i) {
            // Computed from the division's number and not by adding up distances, so rounding
            // errors do not accumulate along the ruler.
            const double place = placeOf(double(division) + double(i) / double(lengths.size()));
            if (vertical)
                ticks.insert(ticks.end(), {{bounds.right, place}, {bounds.right - lengths[i], place}});
            else
                ticks.insert(ticks.end(), {{place, bounds.bottom}, {place, bounds.bottom - lengths[i]}});
        }
    }
    env->SetStrokeColor(TG_DMA_Color::LightGrayColor());
    env->SetGridAdjust(true);
    for (TGPoint& point : ticks)
        env->GridFit(point);
    env->StrokeLineSegments(ticks);
    // Without a drawing, the ruler has ticks but no labels.
    if (!mDB)
        return;

    const Platform::Font font = Platform::Font::Message(10);
    env->SetTextFont(font);
    env->SetTextColor(TG_DMA_Color::BlackColor());
    // With a flipped axis, the numbers on the vertical ruler increase upward.
    const double direction = vertical && mDB->VerticalAxisFlipped() ? -1 : 1;
    const TGUnitRecord units = LabelUnits();
    std::vector<QString> labels;
    double widest = 0;
    for (const qint64 division : divisions) {
        labels.push_back(
            NumberToString(units, direction * double(division) * mUnitIncrease, LengthForm::drawn));
        widest = std::max(widest, env->StringWidth(labels.back()));
    }
    qint64 step = 1; // every `step`-th division has a label, independent of the scroll position
    // Doubles the step until the widest label and its gap fit. With a width of 30 and divisions of
    // 20, 38 is needed, so every second division gets a label. The loop relies on a positive
    // mMajorDivSize.
    while (double(step) * mMajorDivSize <= widest + kLabelDistance)
        step *= 2;
    const double baseline = font.Ascent() + 2;
    for (const qint64 division : divisions) {
        if (division % step != 0)
            continue;
        // Labels precede their tick. Those of the vertical ruler are read upward.
        const QString& text = labels[std::size_t(division - divisions.front())];
        const double width = env->StringWidth(text), tick = placeOf(double(division));
        const TGPoint pen = vertical ? TGPoint(bounds.left + baseline, tick - 2)
                                     : TGPoint(tick - width - 2, bounds.top + baseline);
        const StGraphicsState turned(env);
        if (vertical)
            TurnAbout(env, pen, -std::numbers::pi / 2);
        // Clears the ticks behind the label, so it must come after them and before the text. The
        // fill color is the one already set on the surface.
        env->FillRect({pen.h - 1, pen.v - font.Ascent() - font.Leading(), pen.h + width + 1, pen.v + 1});
        env->DrawStringAtPoint(text, pen);
    }
}

/// Returns the visible distance between grid lines. It is a fraction of a labeled division, so that the lines
/// match ticks of the ruler, a multiple of the grid size, and large enough to be visible.
double RulerRec::CalcDrawnGridSpacing(double gridSize, double zoom) const
{
    const double division = mMajorDivSize / Zoom();
    // Also prevents a division by zero below.
    if (gridSize <= 0)
        return division;
    const double least = (mUnits->IsInches() ? 21.6 : 18) / zoom;
    // The grid does not fit the division, so the ruler is disregarded. A grid of 5 with a least
    // distance of 18 is drawn at 20, the next multiple.
    if (!Divisible(division, gridSize, kSamePlace))
        return gridSize > least ? gridSize : (std::floor(least / gridSize) + 1) * gridSize;
    // Tries ever fewer parts until one is a multiple of the grid size. For a division of 72, a
    // grid of 8 and a least distance of 18, it starts with 4 parts of 18, which do not match, and
    // ends with 3 parts of 24. The small addition keeps a quotient just below a whole number from
    // losing a part.
    for (double parts = std::floor(std::min(division / gridSize + kSamePlace, division / least)); parts > 1;
         --parts) {
        if (Divisible(division / parts, gridSize, kSamePlace))
            return division / parts;
    }
    return division;
}

TGPoint RulerRec::DrawnGridSize() const
{
    Validate();
    return {CalcDrawnGridSpacing(GridSize().h, Zoom()), CalcDrawnGridSpacing(GridSize().v, Zoom())};
}

void RulerRec::DrawGridLines(TGStrokeworks* env, const TGRect& rect, bool horizontal) const
{
    const double zero = horizontal ? ZeroPt().v : ZeroPt().h;
    const double spacing = CalcDrawnGridSpacing(horizontal ? GridSize().v : GridSize().h, env->Zoom());
    const double division = mMajorDivSize / Zoom();
    const double start = horizontal ? rect.top : rect.left, end = horizontal ? rect.bottom : rect.right;

    std::vector<TGPoint> axis, divisions, others;
    for (const qint64 line : WholeNumbers(std::floor((start - zero) / spacing), (end - zero) / spacing)) {
        const double fromZero = double(line) * spacing, place = zero + fromZero;
        // The axis is tested first, since 0 is also a multiple of the division. Sorting the lines
        // by kind lets each color be stroked at once, with the more important lines on top.
        auto& lines = line == 0 ? axis : Divisible(fromZero, division, kSamePlace) ? divisions : others;
        if (horizontal)
            lines.insert(lines.end(), {{rect.left, place}, {rect.right, place}});
        else
            lines.insert(lines.end(), {{place, rect.top}, {place, rect.bottom}});
    }
    const auto stroke = [env](const std::vector<TGPoint>& lines, const Platform::Color& color) {
        env->SetStrokeColor(color);
        env->StrokeLineSegments(lines);
    };
    // The grays depend on the background of the drawing, which can be white in a dark window.
    stroke(others, TGColor(Platform::Color::Gray(0.87)).CurrentModeTGDBColor());
    stroke(divisions, TGColor(Platform::Color::Gray(0.73)).CurrentModeTGDBColor());
    stroke(axis, TGUserDefaults::GuidelineColor());
}

void RulerRec::DrawGrid(TGStrokeworks* env, const TGRect& rect) const
{
    if (!mGridOn)
        return;
    Validate();
    const StGraphicsState state(env);
    // Half a pixel wide on screen, but at most 1 in the drawing: at zoom 0.25 the width would be 2
    // and is limited to 1.
    env->SetLineWidth(std::min(0.5 / env->Zoom(), 1.0));
    DrawGridLines(env, rect, false);
    DrawGridLines(env, rect, true);
}
