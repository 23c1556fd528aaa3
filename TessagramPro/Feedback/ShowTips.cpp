/*
 * Values are turned into text here and shown in balloons. The functions that take a transform
 * build their balloon with TipsAbove and pass it to Draw, while those that take the two ends of a
 * line use TipsAtEnd. Lengths are converted to the drawing's units before they are formatted, and
 * a base offset brings its own units.
 */
#include "TessagramPro/Feedback/ShowTips.h"

#include "BMUtilities/NumberStrings.h"
#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/TipsSpec.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Settings/BaseOffset.h"
#include "TessagramPro/Text/UnitText.h"

namespace {

void Draw(TipsSpec tips, Platform::GraphicsContext* context, bool italic = false)
{
    double width = 0;
    // Without a context, nothing is shown. `width` only fills a parameter, and its value is not
    // used afterwards.
    if (context)
        tips.DrawRoundedTips(FernQuartzEnv(context), italic, width);
}

TipsSpec TipsAbove(const QString& text, const QTransform* transform, TGPoint point,
                   FernColor color = KFernBlack())
{
    // Only the point is transformed, not the balloon, so the text keeps its size when the
    // transform contains a zoom.
    TipsSpec tips(text, TransformOrIdentity(transform).map(QPointF(point)), kGrayTips);
    tips.SetPlace(TipsSpec::kRightOfPoint, TipsSpec::kAbovePoint);
    tips.SetLine1TextColor(color.RGB());
    return tips;
}

TipsSpec TipsAtEnd(short number, TGPoint from, TGPoint to)
{
    bool side = false, leftward = false;
    // This sets the two flags, which choose one of four places around `to`. With `side` true and
    // `leftward` false, the balloon is above and to the left of the end.
    GetBalloonPositionForLine(from, to, side, leftward);
    TipsSpec tips(FernNum2String(number), to, kGrayTips);
    tips.SetPlace(leftward ? TipsSpec::kRightOfPoint : TipsSpec::kLeftOfPoint,
                  side ? TipsSpec::kAbovePoint : TipsSpec::kBelowPoint);
    return tips;
}

QString LengthText(TGPtr<TGDB> db, double length)
{
    const TGUnitRecord units = GetUnitsSafe(db);
    return UnitsToAccurateString(units, ScaleToLocal(units, length));
}

} // namespace

void ShowTipsLength(TGPtr<TGDB> db, Platform::GraphicsContext* context, const QTransform* transform,
                    double length, TGPoint point)
{
    // A single length has the color of the current unit, whereas the functions that go through
    // ShowTipsStr show black text.
    Draw(TipsAbove(LengthText(db, length), transform, point, CurrentUnitColor(db)), context);
}

void ShowTipsLengthAngle(TGPtr<TGDB> db, Platform::GraphicsContext* context, const QTransform* transform,
                         double length, double angle, TGPoint point)
{
    const QString text = LengthText(db, length) + u" x "_qs + AngleToStringR(angle, GetUnitsSafe(db));
    ShowTipsStr(db, context, transform, text, point);
}

void ShowTipsAngle(TGPtr<TGDB> db, Platform::GraphicsContext* context, const QTransform* transform,
                   double angle, TGPoint point)
{
    ShowTipsStr(db, context, transform, AngleToStringR(angle, GetUnitsSafe(db)), point);
}

void ShowTipsNumber(TGPtr<TGDB> db, Platform::GraphicsContext* context, const QTransform* transform,
                    short number, TGPoint point)
{
    ShowTipsStr(db, context, transform, FernNum2String(number), point);
}

void ShowTipsStr(TGPtr<TGDB>, Platform::GraphicsContext* context, const QTransform* transform,
                 const QString& text, TGPoint point)
{
    Draw(TipsAbove(text, transform, point), context);
}

void ShowTipsStr(TGPtr<TGDB> db, TGStrokeworks* env, const QString& text, TGPoint point)
{
    // No transform is passed, so the point must already be in the units of the context.
    ShowTipsStr(db, env->Context(), nullptr, text, point);
}

QString BaseOffsetText(TGPtr<TGDB> db, const BaseOffset& offset)
{
    // An offset to scale is a real-world length and is formatted with its own units, which can
    // differ from those of the drawing.
    if (offset.ToScale)
        return UnitsToOffsetString(db, offset.TheUnits, ScaleToLocal(offset.TheUnits, offset.TheOffset));
    // An offset on paper is stored in points. If its unit has 72 points, an offset of 18 gives
    // 0.25. The text contains only the number, and ShowTipsBaseOffset shows the unit by its color.
    QString text = NumToString(offset.TheOffset / PointsIn(offset.SizeUnit),
                               DecimalsOf(offset.SizeUnit, offset.TheOffset));
    RemoveTrailingZeros(text);
    return text;
}

void ShowTipsBaseOffset(TGPtr<TGDB> db, Platform::GraphicsContext* context, const QTransform* transform,
                        const BaseOffset& offset, TGPoint point)
{
    const Platform::Color onPaper = ColorOf(offset.SizeUnit);
    // There are three cases: the color of the units for an offset to scale, otherwise the color of
    // the paper unit, or black if that unit has none.
    const FernColor color = offset.ToScale     ? CurrentUnitColor(offset.TheUnits)
                            : onPaper.IsNull() ? KFernBlack()
                                               : onPaper;
    Draw(TipsAbove(BaseOffsetText(db, offset), transform, point, color), context, !offset.ToScale);
}

void ShowTipsNumber(TGPtr<TGDB>, TGStrokeworks* env, short number, TGPoint from, TGPoint to)
{
    Draw(TipsAtEnd(number, from, to), env->Context());
}

void ShowArrowTipsNumber(TGPtr<TGDB>, TGStrokeworks* env, short number, TGPoint from, TGPoint to)
{
    // The variant with arrows needs the whole env, so it does not go through Draw and its check
    // for a null context.
    TipsAtEnd(number, from, to).DrawArrowUpDownTipsWindow(env);
}
