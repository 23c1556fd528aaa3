/*
 * Draws the temporary marks of tools, and reports the area that they cover. Sizes in pixels are
 * divided by the zoom, so that marks look equally large at any scale; Draw() and Bounds()
 * therefore need the same one. Separately, custom drawing instances enter themselves in a shared
 * list when they are created, and leave it when they are destroyed.
 */
#include "Tessagramdb/Drawing/ConstructionItems.h"

#include "Strokeworks/ScopeGuards.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Drawing/DrawItem.h"

#include <algorithm>

namespace {

TGRect SquareAround(const TGPoint& point, double halfSide)
{
    return {point, halfSide, halfSide};
}

void DrawCross(TGStrokeworks* env, const TGPoint& point, const TGPoint& arm)
{
    env->StrokeLine(point - arm, point + arm);
    // The arm turned by 90 degrees: (3, 0) becomes (0, 3), and (2, 2) becomes (-2, 2).
    const TGPoint across(-arm.v, arm.h);
    env->StrokeLine(point - across, point + across);
}

void SetPen(TGStrokeworks* env, const Platform::Color& color, double width)
{
    env->SetStrokeColor(color, color.Alpha());
    env->SetLineWidth(width);
}

} // namespace

void TGConstructionLine::Draw(TGStrokeworks* env, double scale) const
{
    const StGraphicsState state(env);
    // With a zoom of 4, a width of 1 pixel is 0.25 in drawing units.
    SetPen(env, Color(), mWidth / scale);
    env->StrokeLine(mLine.p1, mLine.p2);
}

TGRect TGConstructionLine::Bounds(double scale) const
{
    TGRect bounds = mLine.Bounds();
    bounds.Outset(mWidth / scale);
    return bounds;
}

static constexpr double kStarSize = 9;
static constexpr double kStarPen = 0.75;

void TGConstructionPoint::Draw(TGStrokeworks* env, double scale) const
{
    const StGraphicsState state(env);
    SetPen(env, Color(), kStarPen / scale);
    const double arm = kStarSize / 2 / scale;
    DrawCross(env, mPoint, {arm, 0});
    // The diagonal arms are shorter than the straight ones: 2.25 pixels in both directions is a
    // length of about 3.2, compared with 4.5.
    DrawCross(env, mPoint, {arm / 2, arm / 2});
}

TGRect TGConstructionPoint::Bounds(double scale) const
{
    // Uses the full size as half the side, so the area extends well beyond the arms, which are
    // half as long.
    return SquareAround(mPoint, (kStarSize + kStarPen) / scale);
}

void TGConstructionTick::Draw(TGStrokeworks* env, double scale) const
{
    const StGraphicsState state(env);
    SetPen(env, Color(), mWidth / scale);
    DrawCross(env, mPoint, {mSize / scale, 0});
}

TGRect TGConstructionTick::Bounds(double scale) const
{
    return SquareAround(mPoint, (mSize + mWidth) / scale);
}

void TGConstructionSnapMark::Draw(TGStrokeworks* env, double scale) const
{
    const StGraphicsState state(env);
    SetPen(env, Color(), 1 / scale);
    DrawCross(env, mPoint, {6 / scale, 0});
    // Four short lines that point toward the center, but do not reach it.
    for (const TGPoint corner : {TGPoint(1, 1), TGPoint(-1, 1), TGPoint(-1, -1), TGPoint(1, -1)})
        env->StrokeLine(mPoint + corner * 4 / scale, mPoint + corner * 2 / scale);
}

TGRect TGConstructionSnapMark::Bounds(double scale) const
{
    return SquareAround(mPoint, (6 + 1) / scale);
}

void TGConstructionHandle::Draw(TGStrokeworks* env, double scale) const
{
    const StGraphicsState state(env);
    env->SetFillColor(Color(), Color().Alpha());
    // The square is exactly its bounds, so a change to Bounds() also changes what is drawn.
    env->FillRect(Bounds(scale));
}

TGRect TGConstructionHandle::Bounds(double scale) const
{
    return SquareAround(mPoint, mSize / 2 / scale);
}

TGConstructionTGObject::TGConstructionTGObject(const TGObject& object, bool raw) : mObject(object.Copy())
{
    if (mObject.Selected())
        mObject.Deselect();
    if (!raw) {
        mObject.SetPenColor(kRedColor());
        mObject.SetLineWidth(2);
    }
}

void TGConstructionTGObject::Draw(TGStrokeworks* env, double) const
{
    DrawItem(env, &mObject);
}

TGRect TGConstructionTGObject::Bounds(double scale) const
{
    return mObject.PixelBounds(scale);
}

static std::vector<CustomDrawFO*> gCustomDrawList;

CustomDrawFO::CustomDrawFO()
{
    gCustomDrawList.push_back(this);
}

CustomDrawFO::~CustomDrawFO()
{
    // The list holds plain pointers that it does not own, so an instance must not stay in it after
    // its end.
    std::erase(gCustomDrawList, this);
}

const std::vector<CustomDrawFO*>& GetCustomDrawList()
{
    // This is the list itself and not a copy. Creating or destroying an instance during a loop
    // over it invalidates the iterators.
    return gCustomDrawList;
}
