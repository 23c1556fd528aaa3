/*
 * Measures the area an object covers on screen and decides whether it is big enough to draw and
 * whether it lies in a polygon. Both versions of PixelBounds() widen the extents by handles, pen
 * and shadows, and CanSeeObj() leaves the size test to IsTooSmallToSee(). IsContainedInPoly() has
 * two routes: a few points from TellingPoints() for a quick answer, or IsSeenWithin(), which
 * descends through groups and symbols until it reaches single objects. The static kMinDrawSize and
 * kRenderingHatch act on all size tests made through CanSeeObj().
 */
#include "Tessagramdb/Object/ObjectVisibility.h"

#include "QuorCommon/TGAngles.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Drawing/DrawEffects.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Object/DimensionAngles.h"
#include "Tessagramdb/Object/MemberBoxes.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <algorithm>
#include <vector>

using T = TGObjectType;

// Counted at zoom 1: IsTooSmallToSee() divides it by the zoom, so at zoom 2 an object needs a size
// of 0.75.
double TGObject::kMinDrawSize = 1.5;
bool TGObject::gLGray = false;
bool TGObject::gLayerForceGrayPat = false;
bool TGObject::gEnableLayerGrayPatForTrans = false;
bool TGObject::kRenderingHatch = false;
bool TGObject::kOverrideHiddenHatchSetting = false;

// The result is in the object's own coordinates, not in pixels. Null extents are returned before
// any margin is added, so an empty object gets no area.
TGRect TGObject::PixelBounds(double zoom) const
{
    TGRect bounds = Extents();
    if (bounds.Null())
        return bounds;
    bounds |= FrameBeyondBounds(*this);
    // The handle radius is divided by the zoom because handles keep their size on screen, while
    // the pen is already in object coordinates. Both reach out from the same edge, so the larger
    // one is enough: with a radius of 4 at zoom 2 and a pen of 3, the margin is 3.
    bounds.Outset(std::max(TGUserDefaults::SelectionHandleRadius() / zoom, PenSize()));
    return WithShadows(bounds, *this, zoom);
}

TGRect TGObject::PixelBounds(TGStrokeworks* env) const
{
    const QTransform& symbol = env->GeometryTransform();
    if (symbol.isIdentity())
        return PixelBounds(env->Zoom());
    // The symbol scales the object, but handles and shadows keep their size, and the pen has its own scale.
    const TGRect extents = Extents(), bounds = Bounds();
    if (extents.Null())
        return extents;
    // The farthest that the extents reach beyond the bounds on one side. Bounds from 10 to 20 with
    // extents from 8 to 21 give 2.
    const double penReach = std::max({bounds.left - extents.left, bounds.top - extents.top,
                                      extents.right - bounds.right, extents.bottom - bounds.bottom});
    TGRect area = symbol.mapRect(extents);
    // The margins are added after mapping, where a symbol's scale no longer affects them. In a
    // symbol scaled by 0.1, a pen reach of 2 would shrink to 0.2, but the outset still adds 2
    // times the pen scale.
    area.Outset(std::max(TGUserDefaults::SelectionHandleRadius() / env->Zoom(),
                         std::max(PenSize(), penReach) * env->PenScale()));
    // Mapped back, so that the caller gets the area in the same coordinates as Extents().
    return symbol.inverted().mapRect(WithShadows(area, *this, env->Zoom()));
}

TGRect UnturnedBox(const TGObject& object)
{
    // For an arc, UnRtRect() is the box of its whole oval, so it is narrowed to the part between
    // the angles.
    const TGRect whole = object.UnRtRect();
    return object.ObjectType() == T::rtArc ? CalcArcBBox(whole, object.StartAngle(), object.ArcAngle(), true)
                                           : whole;
}

TGRect FrameBeyondBounds(const TGObject& object)
{
    // An empty group stands for itself, which keeps index 0 valid. It then fails the kind test
    // below, and the result stays null.
    const bool isGroup = object.ObjectType() == T::xtnlGrp && !object.GroupList().empty();
    const TGObject& part = isGroup ? object.GroupList()[0] : object;
    TGRect around;
    if (part.WhatObjInSet(T::rOval, T::rtArc, T::rrect)) {
        const TGRect frame = UnturnedBox(part);
        for (int i = 0; i < 4; ++i) {
            TGPoint corner = frame.GetPt(i);
            // The pivot is the center of the whole oval, not of the frame. For a quarter arc in a
            // 10 by 10 oval, the frame may be centered at (7.5, 2.5), but it turns about (5, 5).
            corner.Rotate(part.RotationAngle(), part.UnRtRect().MidPt());
            around |= corner;
        }
    }
    return around;
}

bool IsTooSmallToSee(const TGObject& object, double zoom, const QTransform& symbol)
{
    if (object.ObjectType() == T::point)
        return false;
    // The bounds of groups and symbols don't count, since they may contain points, which have bounds without
    // size.
    const TGRect extents = object.Extents();
    TGRect bounds = object.WhatObjInSet(T::grp, T::xtnlGrp, T::user) ? extents : object.Bounds();
    // The scale of a symbol doesn't change the pens.
    const double pen = std::max(extents.Width() - bounds.Width(), extents.Height() - bounds.Height());
    if (!symbol.isIdentity())
        bounds = symbol.mapRect(bounds);
    // The larger side counts, so a long thin object stays visible. With a side of 0.5 and a pen of
    // 0.2, the sum 0.7 is too small at zoom 2 (limit 0.75) but not at zoom 3 (limit 0.5). The
    // negated comparison makes a NaN sum count as too small.
    return !(std::max(bounds.Width(), bounds.Height()) + pen >= TGObject::kMinDrawSize / zoom);
}

bool TGObject::CanSeeObj(TGStrokeworks* env) const
{
    return kRenderingHatch || !IsTooSmallToSee(*this, env->Zoom(), env->GeometryTransform());
}

namespace {

/// The points that decide whether an object is in a polygon: all of them must be inside if `whole` is true,
/// else one.
std::vector<TGPoint> TellingPoints(const TGObject& object, bool whole)
{
    const auto corners = [](const TGRect& r) {
        return std::vector{r.TopLeft(), r.TopRight(), r.BottomRight(), r.BottomLeft()};
    };
    switch (object.ObjectType()) {
    case T::line:
        return {object.Line().p1, object.Line().p2};
    case T::dimLine: {
        std::vector points{object.Line().p1, object.Line().p2};
        constexpr int kPlacedByUser = 0;
        // Text adds points only to the test for a single point, so one corner of it is enough to
        // catch the dimension. The test for the whole line looks at its ends alone.
        if (!whole && object.TextJustification() == kPlacedByUser)
            for (const TGPoint& corner : corners(object.TextRect()))
                points.push_back(corner);
        return points;
    }
    case T::rect:
    case T::rtRect:
    case T::rrect:
    case T::rtArc:
    case T::arc:
    case T::oval:
    case T::rOval:
    case T::kPath:
        return BuildObjectPoly(&object, TGUserDefaults::PolyError()).Points();
    case T::smooth:
    case T::bez:
        if (whole) // control points may be far outside the curve
            return BuildObjectPoly(&object, TGUserDefaults::PolyError()).Points();
        [[fallthrough]];
    case T::poly:
        return object.PolygonRef().Points();
    case T::bits:
    case T::user:
    case T::grp:
    case T::dimArc:
    case T::vector:
    case T::xtnlGrp:
    case T::pict:
    case T::pdf:
    case T::kAdvText:
        return corners(object.Bounds());
    case T::point:
        return {object.DataPoint()};
    default:
        // Other kinds have no points, and IsContainedInPoly() takes that as not contained.
        return {};
    }
}

/// The points that must be inside a polygon for everything visible of an object to be inside.
std::vector<TGPoint> SeenPoints(const TGObject& object)
{
    switch (object.ObjectType()) {
    case T::kAdvText:
        return TGPolygonRef(object.UnRtRect(), object.RotationAngle()).Points();
    case T::dimLine:
        return DimLineCorners(object);
    case T::dimArc: {
        // The text box is turned only if the dimension has rotated text. The points of the arc
        // follow, so both must be inside.
        const bool turned = object.DimFlag(TGDimensionDataRef::rotatedText);
        TGPolygonRef points(object.TextRect(), turned ? FindDATextAngle(object) : 0);
        points.Append(BuildObjectPoly(&object, TGUserDefaults::PolyError()).Points());
        return points.Points();
    }
    default:
        return TellingPoints(object, true);
    }
}

/// Converts the polygon to the coordinates of the symbol's definition. Empty if the symbol has no size.
TGPolygonRef InDefinition(const TGObject& symbol, const TGPolygonRef& polygon)
{
    std::vector<TGPoint> corners;
    // Converting the polygon once spares converting each member. If the symbol doubles its
    // definition, a corner at 20 becomes 10.
    if (QTransform toDefinition; TGSymbolTransformer(nullptr, &symbol).InverseCTM(toDefinition))
        for (const TGPoint& corner : polygon.Points())
            corners.emplace_back(toDefinition.map(QPointF(corner)));
    return TGPolygonRef(corners);
}

/// Whether everything visible of the object is in the polygon. The corners of a bounding box may be empty, so
/// rotated objects and members are tested one by one.
bool IsSeenWithin(const TGObject& object, const TGPolygonRef& polygon)
{
    // If the whole box is inside, so is its content. Only a failure here needs the finer tests.
    if (polygon.Contains(object.Bounds(), true))
        return true;
    const bool isSymbol = object.ObjectType() == T::user;
    if (!isSymbol && !object.WhatObjInSet(T::grp, T::xtnlGrp)) {
        const std::vector<TGPoint> points = SeenPoints(object);
        return !points.empty() && polygon.Contains(TGPolygonRef(points), true);
    }
    const TGPolygonRef around = isSymbol ? InDefinition(object, polygon) : polygon;
    bool isAnyShown = false;
    // Empty or hidden members are skipped, so they can't keep the group out. A nested symbol
    // converts the polygon again, from the coordinates of its parent.
    for (const TGObject& part : isSymbol ? object.SymList() : object.GroupList()) {
        if (part.EmptyObject() || !IsShown(part))
            continue;
        if (!IsSeenWithin(part, around))
            return false;
        isAnyShown = true;
    }
    // A group that shows nothing is not contained, even though no member failed.
    return isAnyShown;
}

} // namespace

bool TGObject::IsContainedInPoly(const TGPolygonRef& polygon, bool whole) const
{
    if (!CanSelect())
        return false;
    // The box of these kinds may have empty corners, so they take the finer route. If one point is
    // enough, TellingPoints() uses the corners of their box.
    if (whole && WhatObjInSet(T::grp, T::xtnlGrp, T::user, T::kAdvText))
        return IsSeenWithin(*this, polygon);
    const std::vector<TGPoint> points = TellingPoints(*this, whole);
    const auto inside = [&polygon](const TGPoint& point) { return polygon.Contains(point); };
    // std::all_of() is true for an empty range, so an object without points must be ruled out
    // first. std::any_of() is false for it anyway.
    return whole ? !points.empty() && std::all_of(points.begin(), points.end(), inside)
                 : std::any_of(points.begin(), points.end(), inside);
}
