/*
 * Rounds the corners of a polygon with arcs that touch both neighbouring segments. GetArcAngles
 * works out one corner, and FilletThePoly walks along the points, appending shortened lines and
 * arcs to a group. The result is that group or, after joining, a single Bezier, which relies on
 * the pieces being in path order.
 */
#include "TessagramPro/Geometry/BezierPoints.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectEnds.h"
#include "TessagramPro/Operations/BezierShapes.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Settings/ToolSettings.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

using T = TGObjectType;

namespace {

struct RoundedCorner
{
    TGPoint centre, t1, t2;
    double startAngle = 0, midAngle = 0, endAngle = 0, radius = 0;
};

TGObject PieceOf(const TGObject& polygon, T kind)
{
    TGObject piece = NewObjectLike(polygon, kind);
    RemoveArrows(piece);
    return piece;
}

void AppendLine(const TGPoint& from, const TGPoint& to, const TGObject& polygon, const TGObjectList& pieces)
{
    // Keeps even the shortest line. A gap would be visible when zoomed in, and would bend the next arc of a
    // Bezier.
    if (AlmostEqualPt(from, to))
        return;
    TGObject line = PieceOf(polygon, T::line);
    line.SetLinePts(from, to);
    SelectAppendObj(line, pieces);
}

void AppendArc(const RoundedCorner& corner, const TGObject& polygon, const TGObjectList& pieces)
{
    TGObject arc = PieceOf(polygon, T::arc);
    // The arc counts its angles from an axis 90 degrees away and in the opposite sense: a start at
    // 30 is passed as 60, and the sweep changes its sign.
    SetArcSangArcAngRectR(90 - corner.startAngle, -GetDeltaAngle(corner.startAngle, corner.endAngle),
                          SetSquareRect(corner.centre, corner.radius), arc);
    SelectAppendObj(arc, pieces);
}

TGObject AsOneBezier(const TGObjectList& pieces, const TGObject& polygon)
{
    TGPoint start, end;
    // The path starts where the first piece does, so the list must not be empty. FilletThePoly
    // checks this before the call.
    GetFirstLastPts(pieces[0], start, end);
    TGObject path;
    StartBez(path, start, start);
    for (const TGObject& piece : pieces)
        if (TGObject curve; CurveToBezier(piece, curve))
            AppendBezSegments(curve, path);
    FinishBez(path, polygon.Closed());
    SetAttrLike(polygon, path);
    return path;
}

} // namespace

bool aAuxPolySet::GetArcAngles(TGPtr<TGDB> db, TGPoint a, TGPoint b, TGPoint c, TGPoint& centre, TGPoint& t1,
                               TGPoint& t2, double& startAngle, double& midAngle, double& endAngle,
                               double& radius) const
{
    const double in = GetAngle(a, b), out = GetAngle(b, c);
    const double wanted = mToScale ? ScaleToLocal(db, mRadius) : mOnPaperRad;
    const double halfTurn = DegToRad(std::abs(GetDeltaAngle(in, out)) / 2);
    // The tangent points lie radius * tan(half the turn) from the corner, but at most half a
    // segment away, so that the arcs at both ends of a segment cannot overlap. For a right-angled
    // turn, a wanted radius of 10 and segments of 12 and 40, this is min(6, 20, 10) = 6, and the
    // radius measured below becomes 6 too.
    const double setBack =
        std::min({LineLength(a, b) / 2, LineLength(b, c) / 2, std::tan(halfTurn) * wanted});
    t1 = RadialPt(b, in, -setBack);
    t2 = RadialPt(b, out, setBack);

    // A straight corner has a setback of 0, and a reversal by 180 degrees makes the tangent points
    // coincide; both stay sharp. Otherwise the centre is where the perpendiculars at these points
    // cross.
    const bool found =
        setBack > 0 && !AlmostEqualPt(t1, t2) && IntxPtsAndAng(t1, t2, -(in + 90), -(out + 90), centre);
    if (found) {
        startAngle = GetAngle(centre, t1);
        midAngle = GetAngle(centre, b);
        endAngle = GetAngle(centre, t2);
    }
    radius = LineLength(centre, t1);
    return found;
}

void aAuxPolySet::FilletThePoly(TGPtr<TGDB> db, const TGObject& polygon, TGObject& result) const
{
    if (polygon.ObjectType() != T::poly || polygon.PolygonRef().size() < 2) {
        result = polygon.Copy();
        return;
    }
    const std::vector<TGPoint> points = polygon.PolygonRef().Points();
    const std::size_t last = points.size() - 1;
    // In a closed polygon, the corner at the last point is the corner at the first.
    const auto cornerAt = [&](std::size_t i) -> std::optional<RoundedCorner> {
        RoundedCorner c;
        // The index wraps past the repeated first point: a closed triangle has 4 points, so last
        // is 3, and the corner at 3 lies between points 2 and 1. An open polygon has no corner at
        // its last point.
        const bool found = (i < last || polygon.Closed()) &&
                           GetArcAngles(db, points[i - 1], points[i], points[i % last + 1], c.centre, c.t1,
                                        c.t2, c.startAngle, c.midAngle, c.endAngle, c.radius);
        return found ? std::optional(c) : std::nullopt;
    };

    const TGObject group(T::grp);
    const TGObjectList pieces = group.GroupList();
    const std::optional<RoundedCorner> closing = cornerAt(last);
    // A closed polygon begins behind the arc of its first corner, which the last pass of the loop
    // then appends.
    TGPoint reached = closing ? closing->t2 : points.front();
    for (std::size_t i = 1; i <= last; ++i) {
        const std::optional<RoundedCorner> corner = cornerAt(i);
        AppendLine(reached, corner ? corner->t1 : points[i], polygon, pieces);
        if (corner)
            AppendArc(*corner, polygon, pieces);
        reached = corner ? corner->t2 : points[i];
    }
    result = pieces.empty() ? polygon.Copy() : mDoBeziers ? AsOneBezier(pieces, polygon) : group;
}
