/*
 * Draws the marks that show how a point was snapped, and returns the area that each covers, which
 * also works without a surface. DrawGuides decides whether there is anything to show, then
 * combines the cross with the guides of an alignment; DrawMiss stands apart. ScreenUnit turns
 * their sizes from screen points into drawing units, and IndicatorPen prepares the surface before
 * anything is drawn.
 */
#include "QuorCommon/TGLine.h"
#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Snap/SnapRecord.h"

#include <QPainterPath>

namespace {

// In points on the screen.
constexpr double kArm = 6;
/// Half the width of the pen, plus the distance to the nearest pixel.
constexpr double kPenReach = 1;
constexpr double kMissWidth = 1.5;

constexpr TGLine kStrokes[] = {{{4, 4}, {2, 2}},   {{-2, -2}, {-4, -4}},    {{4, -4}, {2, -2}},
                               {{-2, 2}, {-4, 4}}, {{-kArm, 0}, {kArm, 0}}, {{0, -kArm}, {0, kArm}}};

/// Draws thin lines that cover whole pixels, so that they are sharp at any position.
class IndicatorPen
{
public:
    explicit IndicatorPen(TGStrokeworks* env)
        : mState(env), mToPixels(env->Context() ? env->Context()->ToPixels() : QTransform())
    {
        // The root of the determinant is the number of pixels along one drawing unit, even if the
        // surface is rotated. With 4 pixels per unit at zoom 2, the line is 2 pixels wide, which
        // is 2 / 4 = 0.5 units. The minimum keeps the width from being rounded to 0.
        const double pixelsInUnit = std::sqrt(std::abs(mToPixels.determinant()));
        mPixels = std::max(1.0, std::round(pixelsInUnit / env->Zoom()));
        env->SetStrokeColor(TGUserDefaults::SnapIndicatorColor(), 1);
        env->SetFillColor(TGUserDefaults::SnapIndicatorColor(), 1);
        env->SetLineWidth(mPixels / pixelsInUnit);
        env->SetAntialias(false);
        env->SetLineCap(Platform::PenCap::Square);
    }

    // A line of odd width covers whole pixels only if it runs through their middles, one of even
    // width only if it runs along their edges, so GridFit is told which it is. The result is in
    // drawing units again.
    TGPoint OnPixels(const TGPoint& point) const
    {
        TGPoint pixel = mToPixels.map(QPointF(point));
        pixel.GridFit(std::fmod(mPixels, 2) == 1);
        return mToPixels.inverted().map(QPointF(pixel));
    }

private:
    StGraphicsState mState;
    QTransform mToPixels;
    double mPixels; ///< line width in pixels
};

// The length of a screen point in drawing units, such as 0.25 at zoom 4.
double ScreenUnit(const TGStrokeworks* env, double scale)
{
    return 1 / (env ? env->Zoom() : scale);
}

TGRect DrawGuide(TGStrokeworks* env, double scale, const TGLine& guide)
{
    if (env) {
        const IndicatorPen pen(env);
        env->StrokeLine(pen.OnPixels(guide.p1), pen.OnPixels(guide.p2));
    }
    // Measured from the ends as given, not as fitted, so that the area is the same without a
    // surface. The outset makes up for the shift.
    TGRect bounds = guide.Bounds();
    bounds.Outset(kPenReach * ScreenUnit(env, scale));
    return bounds;
}

} // namespace

QPainterPath SnapRecord::CreateIndicatorPath(const TGPoint& point, double unit)
{
    QPainterPath path;
    for (const TGLine& stroke : kStrokes) {
        path.moveTo(point + stroke.p1 * unit);
        path.lineTo(point + stroke.p2 * unit);
    }
    return path;
}

TGRect SnapRecord::DrawSnapAtPoint(TGStrokeworks* env, double scale, const TGPoint& point)
{
    const double unit = ScreenUnit(env, scale);
    if (env) {
        const IndicatorPen pen(env);
        // Filled, since a pen of one pixel draws diagonals unevenly.
        env->BeginPath();
        env->AddPath(CreateIndicatorPath(pen.OnPixels(point), unit));
        env->ReplacePathWithStrokedPath();
        env->FillPath();
    }
    const double reach = (kArm + kPenReach) * unit;
    return TGRect(point, reach, reach);
}

TGRect SnapRecord::DrawMiss(TGStrokeworks* env, double scale) const
{
    constexpr TGPoint kBesidePointer(13, -13);
    constexpr double kRadius = 5;
    // The bar ends 3.5 × √2 ≈ 4.95 from the middle, just inside the circle.
    constexpr TGPoint kHalfBar(3.5, 3.5);
    const double unit = ScreenUnit(env, scale);
    const TGPoint middle = unsnappedPt + kBesidePointer * unit;
    if (env) {
        const IndicatorPen pen(env);
        QPainterPath sign;
        sign.addEllipse(QPointF(middle), kRadius * unit, kRadius * unit);
        sign.moveTo(middle - kHalfBar * unit);
        sign.lineTo(middle + kHalfBar * unit);
        // Must come after the pen is constructed, since that turns antialiasing off and sets its
        // own line width.
        env->SetAntialias(true);
        env->SetLineWidth(kMissWidth * unit);
        env->BeginPath();
        env->AddPath(sign);
        env->StrokePath();
    }
    const double reach = (kRadius + kMissWidth) * unit;
    return TGRect(middle, reach, reach);
}

TGRect SnapRecord::DrawAlignGuides(TGStrokeworks* env, double scale) const
{
    TGRect bounds;
    // The guide from hSnap runs along v, the one from vSnap along h. If neither flag is set, the
    // area stays empty.
    if (snappedH)
        bounds |= DrawGuide(env, scale, {hSnap, {hSnap.h, snappedPt.v}});
    if (snappedV)
        bounds |= DrawGuide(env, scale, {vSnap, {snappedPt.h, vSnap.v}});
    return bounds;
}

// Sets gSnapIndOn even without a surface, so calling Bounds changes it, too.
TGRect SnapRecord::DrawGuides(TGStrokeworks* env, double scale) const
{
    const bool aligned = providedType == TGSnapType::alignment;
    // The grid snaps every point. It is marked only if the user has requested it.
    gSnapIndOn = providedType == TGSnapType::grid ? requestedType == TGSnapType::grid : aligned || snapped;
    if (!gSnapIndOn)
        return {};
    const TGRect mark = DrawSnapAtPoint(env, scale, snappedPt);
    return aligned ? mark | DrawAlignGuides(env, scale) : mark;
}
