/*
 * Lays out and draws the text of a dimension: prefix, number, tolerances and suffix. DrawDimText
 * splits the text, has PlaceOneLine or PlaceLines position the parts in a DimensionTextDrawing,
 * and then draws the background followed by the letters. Placing is separate from drawing because
 * the background needs the bounds of all parts. DimensionLine arranges a single line, including a
 * stacked fraction, and serves both measuring and drawing, so that the two agree. The font of the
 * environment is shared state: measuring and placing use whatever is set at that moment.
 */
#include "Tessagramdb/Drawing/DrawDimText.h"

#include "QuorCommon/TGAngles.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Dimensions/WideNumbers.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/TextsInSymbols.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <optional>

using Platform::Font;

namespace {

constexpr QChar kLineEnd = u'\r';

/// The layout of a line of dimension text, starting at the left end of its baseline.
class DimensionLine
{
public:
    DimensionLine(const Font& font, const QString& text, bool stacked) : mFont(font)
    {
        // The prefix is lazy so that the numerator gets all of its digits: "3 11/16" is split into
        // "3 ", "11" and "16". A greedy prefix would take the first 1 of the 11 as well.
        static const QRegularExpression fraction(
            "(?<prefix>.*?)(?<numerator>[0-9]+)/(?<denominator>[0-9]+)(?<suffix>.*)");
        const QString number = ExtractDimensionSubstring(text);
        const QRegularExpressionMatch match = stacked ? fraction.match(number) : QRegularExpressionMatch();
        if (!match.hasMatch()) {
            Append(StringWithDimensionSymbolsRemoved(text));
            return;
        }
        // Only the number between the markers is searched for a fraction. The text around it is
        // added unchanged, so a slash there is never stacked.
        Append(text.left(text.indexOf(dimensionMarker)));
        Append(match.captured("prefix"));
        AppendFraction(match.captured("numerator"), match.captured("denominator"));
        Append(match.captured("suffix"));
        Append(text.mid(text.lastIndexOf(dimensionMarker) + 1));
    }

    /// The bounds of the letters, without the fraction bar.
    TGRect Bounds() const
    {
        TGRect bounds;
        for (const Piece& piece : mPieces)
            bounds |= DrawnTextMetrics(piece.origin, piece.text, piece.font).TextBounds();
        return bounds;
    }

    void Draw(TGStrokeworks* env) const
    {
        // Pieces are stored relative to the start of the baseline, so the pen location is read
        // once, before anything is drawn.
        const TGPoint pen = env->GetPenLoc();
        for (const Piece& piece : mPieces) {
            env->SetTextFont(piece.font);
            env->DrawStringAtPoint(piece.text, pen + piece.origin);
        }
        // Fraction pieces leave a smaller font behind. The line's own font is put back, and the
        // pen moves to the end of the line.
        env->SetTextFont(mFont);
        if (mBar)
            env->StrokeLine(pen + mBar->p1, pen + mBar->p2);
        env->MoveTo(pen + TGPoint(mWidth, 0));
    }

private:
    struct Piece
    {
        QString text;
        TGPoint origin;
        Font font;
    };

    void Append(const QString& text)
    {
        if (text.isEmpty())
            return;
        // Each piece starts where the previous ones end, so mWidth must be advanced after the
        // piece is stored.
        mPieces.push_back({text, {mWidth, 0}, mFont});
        mWidth += mFont.Width(text);
    }

    void AppendFraction(const QString& numerator, const QString& denominator)
    {
        constexpr double kFractionSize = 0.75, kGap = 2;
        const Font small = mFont.WithSize(kFractionSize * mFont.Size());
        const double above = small.Width(numerator), below = small.Width(denominator);
        // The wider number determines the width, and the other one is centered on it. At mWidth
        // 20, a numerator 6 wide and a denominator 10 wide have their middle at 25, so they start
        // at 22 and 20, and the bar runs from 20 to 30.
        const double width = std::max(above, below), middle = mWidth + width / 2;
        // Vertical coordinates grow downward from the baseline, so the bar is half a capital's
        // height above it. The numerator stands kGap above the bar, and the top of the
        // denominator's digits is kGap below it.
        const double bar = -mFont.CapHeight() / 2;
        mPieces.push_back({numerator, {middle - above / 2, bar - kGap}, small});
        mPieces.push_back({denominator, {middle - below / 2, bar + kGap + small.CapHeight()}, small});
        mBar = TGLine({mWidth, bar}, {mWidth + width, bar});
        mWidth += width;
    }

    Font mFont;
    std::vector<Piece> mPieces;
    std::optional<TGLine> mBar;
    double mWidth = 0;
};

/// Draws the texts of one dimension, rotated around their center. All texts must be placed before they are
/// drawn.
class DimensionTextDrawing
{
public:
    DimensionTextDrawing(TGStrokeworks* env, const TGPoint& center, double angle, bool stacked)
        : mEnv(env), mStacked(stacked), mState(env)
    {
        // mState has saved the environment by now, so the rotation lasts as long as this object
        // and no longer.
        TurnAbout(env, center, angle);
        TurnOver(env, center, angle);
    }

    // Affects later calls of Measure, Width and Place, but not texts already placed, as these keep
    // their own font.
    void SetSize(double size) { mEnv->SetTextSize(size); }
    TGRect Measure(const QString& text) const { return MeasureFractText(mEnv, text, mStacked); }
    double Width(const QString& text) const { return Measure(text).Width(); }
    void Place(const QString& text, double h, double v)
    {
        if (!text.isEmpty())
            mTexts.push_back({text, mEnv->GetFont(), {h, v}});
    }

    /// Draws a background that covers lines behind the letters, but as little as possible around them.
    void DrawGround() const
    {
        constexpr double kGap = 1.5;
        TGRect ground;
        for (const auto& [text, font, start] : mTexts)
            ground |= DimensionLine(font, text, mStacked).Bounds() + start;
        // Tested before the margin is added, which would give even an empty rectangle a size.
        if (ground.Null())
            return;
        ground.Outset(kGap);
        mEnv->FillRect(ground);
    }
    void Draw() const
    {
        for (const auto& [text, font, start] : mTexts) {
            // DrawFractText takes its font and starting point from the environment, so both must
            // be set again for each text.
            mEnv->SetTextFont(font);
            mEnv->MoveTo(start);
            DrawFractText(mEnv, text, mStacked);
        }
    }

private:
    struct PlacedText
    {
        QString text;
        Font font;
        TGPoint start;
    };

    TGStrokeworks* mEnv;
    bool mStacked;
    StGraphicsState mState;
    std::vector<PlacedText> mTexts;
};

struct Sizes
{
    Sizes(const Font& font, double toleranceSize) : font(font), tolerance(font.WithSize(toleranceSize)) {}

    Font font;
    Font tolerance;
};

void PlaceOneLine(DimensionTextDrawing& drawing, const DrawnDimensionText& text, const TGPoint& center,
                  const Sizes& sizes)
{
    const Font& font = sizes.font;
    const TGRect main = drawing.Measure(text.main);
    const double suffix = drawing.Width(text.suffix);
    // Puts the middle of the measured text at the center. If it reaches from 8 above the baseline
    // to the baseline, its middle is at -4, and the baseline goes 4 below the center.
    const double baseline = center.v - main.MidPt().v;
    // A single tolerance is already part of the main text here, so only pairs need a column of
    // their own.
    if (text.toleranceKind < kTwoTolerances) {
        // Centers main text and suffix together: with widths of 30 and 10 around 100, the text
        // starts at 80 and the suffix runs from 110 to 120.
        const double start = center.h - main.MidPt().h - suffix / 2;
        drawing.Place(text.main, start, baseline);
        drawing.Place(text.suffix, start + main.Width(), baseline);
        return;
    }

    // Limits without other text are drawn at full size.
    const double size = main.Width() != 0 ? sizes.tolerance.Size() : font.Size();
    // Must precede the measuring of the tolerances, and is undone below before the main text and
    // suffix are placed.
    drawing.SetSize(size);
    const TGRect upper = drawing.Measure(text.tolerance1), lower = drawing.Measure(text.tolerance2);
    const double tolerances = std::max(upper.Width(), lower.Width());
    const double space = font.Width(" ");
    const double gapBefore = main.Width() != 0 && tolerances != 0 ? space : 0;
    const double gapAfter = suffix != 0 && tolerances != 0 ? space : 0;
    const double width = main.Width() + gapBefore + tolerances + gapAfter;
    const double start = center.h - (suffix + width) / 2;
    const double column = start + main.Width() + gapBefore;
    const double step = font.Leading() - font.Descent();
    // The upper baseline and the top of the lower text are each half a step from the center. With
    // a center of 50, a step of 4 and a lower top of -6, the baselines are at 48 and 58, and the
    // lower text begins at 52.
    drawing.Place(text.tolerance1, column, center.v - step / 2);
    drawing.Place(text.tolerance2, column, center.v - lower.top + step / 2);
    drawing.SetSize(font.Size());
    drawing.Place(text.main, start, baseline);
    drawing.Place(text.suffix, start + width, baseline);
}

void PlaceLines(DimensionTextDrawing& drawing, const DrawnDimensionText& text, const TGRect& rect,
                const Sizes& sizes)
{
    constexpr double kMargin = 5;
    const Font& font = sizes.font;
    const double lineHeight = font.Ascent() - font.Descent();
    const double left = rect.MidPt().h - rect.Width() / 2 + kMargin;
    // Two tolerances increase the height of their line, equally above and below.
    const bool twoTolerances = text.toleranceKind >= kTwoTolerances;
    const double step = sizes.tolerance.Leading() - sizes.tolerance.Descent();
    const double reach = step / 2 + sizes.tolerance.CapHeight(); // from the vertical center of the digits
    // How far the tolerances extend beyond the digits on either side. With a step of 4 and
    // capitals 6 and 9 high, reach is 8 and the overhang 8 - 4.5 = 3.5.
    const double overhang = twoTolerances ? std::max(reach - font.CapHeight() / 2, 0.0) : 0;

    QStringList before = text.main.split(kLineEnd), after = text.suffix.split(kLineEnd);
    // The last line of the main text and the first line of the suffix share the line of the
    // number. Splitting yields at least one string even for empty text, so there is always one to
    // take.
    const QString number = before.takeLast(), suffix = after.takeFirst();
    // Each line before the number moves the first baseline up by half a line. For a middle of 100,
    // an ascent of 10 and a line height of 12, one such line starts at 99 and the number follows
    // at 111, if there is no overhang.
    double baseline = rect.MidPt().v + (font.Ascent() - double(before.size()) * lineHeight) / 2 - overhang;
    for (const QString& line : before) {
        drawing.Place(line, left, baseline);
        baseline += lineHeight;
    }

    // Cancels the overhang subtracted above, so the number keeps its place and only the lines
    // before it move up. The same amount is added again below to move the following lines down.
    baseline += overhang;
    drawing.Place(number, left, baseline);
    double end = left + drawing.Width(number);
    if (twoTolerances) {
        const double middle = baseline - font.CapHeight() / 2;
        drawing.SetSize(sizes.tolerance.Size());
        drawing.Place(text.tolerance1, end, middle - step / 2);
        drawing.Place(text.tolerance2, end, middle + reach);
        // The widths must be measured while the tolerance size is still set, as the suffix starts
        // after the wider of the two.
        end += std::max(drawing.Width(text.tolerance1), drawing.Width(text.tolerance2));
        drawing.SetSize(font.Size());
    }
    drawing.Place(suffix, end, baseline);

    baseline += overhang;
    for (const QString& line : after)
        drawing.Place(line, left, baseline += lineHeight);
}

/// Whether the line or arc of the dimension runs through its text.
bool IsStruckOut(const TGObject& dimension)
{
    const bool hasOnlyStubs = dimension.ObjectType() == TGObjectType::dimLine &&
                              !dimension.DimFlag(TGDimensionDataRef::arrowsInside);
    return !hasOnlyStubs && RunsThroughNumber(dimension, dimension);
}

/// Whether a white background would hide the number, which is on a photo or a dark area.
bool IsWhiteOnWhite(const TGObject& dimension)
{
    return dimension.PenColor() == kWhiteColor() &&
           (!dimension.FillPattern() || dimension.FillPattern() == kWhitePat() ||
            dimension.FillColor() == kWhiteColor());
}

/// Returns the number. Minutes and seconds end with a space, which is only needed if something follows.
QString NumberToDraw(const DimensionTextParts& parts, int toleranceKind)
{
    const bool isLast = toleranceKind == kNoTolerance && parts.suffix.isEmpty();
    return isLast && parts.number.endsWith(u' ') ? parts.number.chopped(1) : parts.number;
}

} // namespace

double ReadingAngle(double angle)
{
    constexpr double kRightAngle = std::numbers::pi / 2, kDegree = std::numbers::pi / 180;
    enum { kFromRight = 1, kFromLeft = 2 };
    // Within a degree of vertical, the setting decides from which side the text is read: with
    // kFromRight, 89.5 degrees becomes -90. For other values of the setting the angle is left as
    // it is.
    if (std::abs(std::abs(angle) - kRightAngle) <= kDegree) {
        if (gDimSettings.VertTxtJust() == kFromRight)
            angle = -kRightAngle;
        else if (gDimSettings.VertTxtJust() == kFromLeft)
            angle = kRightAngle;
    }
    PinAngleToPeriod(angle, kRightAngle);
    return angle;
}

unsigned long LineCount(const QString& text)
{
    // Empty text counts as one line, so a dimension without main text is laid out by PlaceOneLine.
    return static_cast<unsigned long>(text.count(kLineEnd)) + 1;
}

DrawnDimensionText GetDimensionString(const TGDimensionDataRef& dimension)
{
    const DimensionTextParts parts = DecomposeDimensionString(dimension.DimText());
    const int kind = dimension.NumTolerances();
    QString main = parts.prefix;
    // The markers let DimensionLine find the number again among the surrounding text. The space
    // after the closing marker separates it from a tolerance.
    if (!parts.number.isEmpty())
        main += dimensionMarker + NumberToDraw(parts, kind) + dimensionMarker +
                QString(kind != kNoTolerance ? " " : "");
    return {main, parts.tolerance1, parts.tolerance2, parts.suffix, kind};
}

TGRect MeasureFractText(TGStrokeworks* env, const QString& text, bool stacked)
{
    const Font font = env->GetFont();
    if (stacked)
        return DimensionLine(font, text, stacked).Bounds();
    // The height depends only on the font here, not on the letters, whereas stacked text is
    // measured by its actual letters and fractions.
    return {0, -font.CapHeight(), font.Width(StringWithDimensionSymbolsRemoved(text)), 0};
}

void DrawFractText(TGStrokeworks* env, const QString& text, bool stacked)
{
    DimensionLine(env->GetFont(), text, stacked).Draw(env);
}

void DrawDimText(TGStrokeworks* env, const TGObject* dimension, double angle)
{
    const TGDimensionDataRef data = dimension->DimData();
    const TGRect rect = dimension->TextRect();
    const double size = std::max(data.TextSize(), 1.0);
    const Font font = data.TextFont().WithTraits(quint32(data.TextTraits())).WithSize(size);
    // Both sizes are at least 1. A percentage of 0.7 turns size 10 into 7, but size 1 stays at 1.
    const Sizes sizes(font, std::max(gDimSettings.TextPercentage() * size, 1.0));

    const StGraphicsState state(env);
    env->SetTextFont(font);
    DrawnDimensionText text = GetDimensionString(data);
    // Joined before the lines are counted and placed, so that one tolerance is laid out like
    // ordinary text.
    if (text.toleranceKind == kOneTolerance)
        text.main += text.tolerance1;
    const bool stacked = data.DimFlag(TGDimensionDataRef::horizontalFractionBar);
    DimensionTextDrawing drawing(env, rect.MidPt(), ReadingAngle(angle), stacked);
    if (LineCount(text.main) == 1)
        PlaceOneLine(drawing, text, rect.MidPt(), sizes);
    else
        PlaceLines(drawing, text, rect, sizes);

    const bool isWhite = env->PenColorOverideColor().IsNull() && IsWhiteOnWhite(*dimension);
    // Even without a fill, a background is needed where the dimension's own line would cross the
    // number.
    if ((dimension->FillPattern() && !isWhite) || IsStruckOut(*dimension)) {
        // White letters without a contrasting fill get the sheet's version of black behind them,
        // as a white background would make them disappear.
        if (isWhite)
            env->SetFillColor(SheetColor(env, *kBlackColor()));
        else
            SetGroundAttributes(env, dimension->AttributeRef(), dimension->PenColor()->Color());
        drawing.DrawGround();
    }
    // Comes after the background, which is therefore drawn even if the pen is fully transparent.
    if (dimension->PenAlpha() <= 0)
        return;
    SetStrokeAttributes(env, dimension->AttributeRef());
    // Set separately because SetStrokeAttributes does nothing without a pen pattern, and would use
    // the highlight color while handles are painted. The text keeps the pen's own color and
    // opacity in both cases.
    env->SetTextColor(SheetColor(env, *dimension->PenColor()), dimension->PenAlpha() * TextOpacity());
    // Replaces the width of the dimension's pen, which would otherwise be used for fraction bars.
    env->SetLineWidth(1);
    drawing.Draw();
}
