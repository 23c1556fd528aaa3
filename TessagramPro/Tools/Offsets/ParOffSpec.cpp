/*
 * Builds the parallel of an object from a side and a distance. SetParOffObj asks KindOfParallel
 * what the result will be and takes one of three routes: line, framed shape or path. The result is
 * assembled in a separate object and assigned at the end. An offset that leaves no room gives an
 * object of type T::empty, which ThickenJob tests for.
 */
#include "TessagramPro/Tools/Offsets/ParOffSpec.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/ObjectMeasures.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Tools/Offsets/OffsetPath.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/ParallelPoly.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

bool IsPictureOrText(const TGObject& object)
{
    return object.WhatObjInSet(T::bits, T::pdf, T::kAdvText);
}

/// Returns T::empty for kinds without parallels.
T KindOfParallel(const TGObject& source)
{
    // Comes before the other tests, so whatever has a point list gives a polygon, even if IsShape
    // also accepts it.
    if (HasPointList(source))
        return T::poly;
    if (IsPictureOrText(source))
        return source.RotationAngle() == 0 ? T::rect : T::rtRect;
    const bool hasOwnKind = source.WhatObjInSet(T::line, T::guideLine) || IsShape(source);
    return hasOwnKind ? source.ObjectType() : T::empty;
}

} // namespace

double GetOffAng(TGPoint a, TGPoint b, aDirection side)
{
    // Turns the segment's angle by a quarter and brings it back into one circle. On the
    // counterclockwise side, a segment at 300 degrees gives 300 + 90 = 390, which becomes 30.
    return Zeroto360(GetAngle(a, b) + (side == kCounterclockwise ? 90 : -90));
}

bool HasParallels(const TGObject& object)
{
    // Splines pass whatever their own kind is, because SetParOffObj works on the first object in
    // their group.
    return IsSplineID(&object) || KindOfParallel(object) != T::empty;
}

void aParOffSpec::TakeTypedSide()
{
    if (distance >= 0)
        return;
    distance = -distance;
    Reverse();
}

void aParOffSpec::OffsetLinePts(TGPoint a, TGPoint b, TGPoint& offsetA, TGPoint& offsetB) const
{
    TGLine parallel;
    FindParLine({a, b}, parallel, side == kCounterclockwise ? distance : -distance);
    // Rounding can tilt the parallel slightly. Giving both ends one coordinate keeps it exactly
    // horizontal or vertical.
    if (IsHorizontal(a, b))
        parallel.p1.v = parallel.p2.v;
    else if (IsVertical(a, b))
        parallel.p1.h = parallel.p2.h;
    offsetA = parallel.p1;
    offsetB = parallel.p2;
}

void aParOffSpec::SetOffsetLine(const TGObject& source, TGObject& target) const
{
    TGPoint start, end;
    OffsetLinePts(source.Line().p1, source.Line().p2, start, end);
    target.SetLinePts(start, end);
}

void aParOffSpec::SetOffsetRect(const TGObject& source, TGObject& target) const
{
    const double outward = side == kOutside ? distance : -distance;
    TGRect rect = VisibleFrame(source);
    rect.Outset(outward);
    // A 10 by 4 rectangle moved inward by 2 is left with a height of 4 - 2 * 2 = 0, so it has no
    // parallel.
    if (!(std::min(rect.Width(), rect.Height()) > kCollapsed)) {
        target.SetObjectType(T::empty);
        return;
    }

    target.SetUnRtRect(rect);
    if (!target.WhatObjInSet(T::rect, T::oval))
        target.SetRotationAngle(source.RotationAngle());
    if (target.WhatObjInSet(T::arc, T::rtArc)) {
        target.SetStartAngle(source.StartAngle());
        target.SetArcAngle(source.ArcAngle());
    } else if (target.ObjectType() == T::rrect) {
        // The corner size changes by twice the distance, as width and height do: 10 moved outward
        // by 3 becomes 16. The limit then fits it to the new rectangle.
        double cornerSize = source.OvalRad() + 2 * outward;
        LimitRndRectOvalRad(rect, cornerSize);
        target.SetOvalRad(cornerSize);
    }
}

void aParOffSpec::SetOffsetPath(const TGObject& source, TGObject& target) const
{
    const bool isDrawn = source.ObjectType() == T::poly;
    const TGObject path = isDrawn ? source : ObjectToPoly(source, kOutlineTolerance);
    const auto parallelOf = [&](const TGPolygonRef& outline) {
        // Distance 0 returns the points as they are. ThickenJob uses this for the edge that stays
        // on the source.
        return distance == 0 ? outline.Points()
                             : OffsetPath(*this, outline.Points(), source.Closed(),
                                          isDrawn ? aSharpCorner::mitred : aSharpCorner::squared);
    };
    const std::vector<TGPolygonRef> outlines = OutlinesRoundArea(path.PolygonRef());
    std::vector<TGPoint> parallel;
    if (outlines.size() == 1) {
        parallel = parallelOf(outlines[0]);
    } else {
        TGPolygonRef region;
        // Several outlines are offset one by one and merged. A single one, above, keeps its points
        // just as parallelOf returns them.
        for (const TGPolygonRef& outline : outlines)
            CombinePolys(region, TGPolygonRef(parallelOf(outline)));
        parallel = region.Points();
    }
    if (parallel.size() < 2) {
        target.SetObjectType(T::empty);
        return;
    }
    target.SetPolygonRef(TGPolygonRef(parallel));
    // Two points can't enclose an area, so such a result stays open even for a closed source.
    target.SetClosed(source.Closed() && parallel.size() > 2);
}

void aParOffSpec::SetParOffObj(const TGObject& source, bool fresh, bool likeSource, TGObject& target) const
{
    if (IsSplineID(&source) && !source.GroupList().empty())
        return SetParOffObj(source.GroupList()[0], fresh, likeSource, target);
    const T kind = KindOfParallel(source);
    if (kind == T::empty)
        return;

    // `target` may refer to `source`.
    const bool looksLikeSource = likeSource && !IsPictureOrText(source);
    // Without fresh, starts from the target to keep its attributes. The parallel of a picture or
    // text gets the tool's attributes even with likeSource.
    TGObject parallel = !fresh ? target : looksLikeSource ? NewObjectLike(source, kind) : NewToolObject(kind);
    parallel.SetObjectType(kind);
    parallel.UnshareRecord();
    if (kind == T::line || kind == T::guideLine)
        SetOffsetLine(source, parallel);
    else if (kind == T::poly)
        SetOffsetPath(source, parallel);
    else
        SetOffsetRect(source, parallel);
    target = parallel;
}
