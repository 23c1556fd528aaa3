/*
 * Checks set operations on polygon regions, their conversion from other polygon types and their
 * text form. Regions are built from rectangles or point lists, combined, then judged by area,
 * bounds or vertices. Area ignores the direction of a contour, so holes are told apart by isHole
 * alone, while the vertex comparisons depend on direction and starting point.
 */
#include "QuorCommon/PolygonClip.h"

#include <gtest/gtest.h>

#include <sstream>

namespace {

double Area(const T_contour& contour)
{
    // Sums the cross products of neighbouring vertices, starting from the last one so that the
    // closing edge counts. The contour must not be empty, because back() is undefined on an empty
    // vector.
    double area = 0;
    TGPoint previous = contour.vertices.back();
    for (const TGPoint& vertex : contour.vertices) {
        area += previous.Cross(vertex) / 2;
        previous = vertex;
    }
    return std::abs(area);
}

} // namespace

TEST(PolygonClip, CombinesRegions)
{
    const T_clip_polygon square(TGRect(0, 0, 10, 10)), moved(TGRect(5, 5, 15, 15)),
        apart(TGRect(20, 0, 25, 5)), middle(TGRect(4, 4, 6, 6)), none;
    const struct
    {
        const char* name;
        const T_clip_polygon& subject;
        TPolyOp operation;
        const T_clip_polygon& clip;
        // Whole vectors are compared, so the order of contours matters. The area of an outline
        // includes its holes: square minus middle gives 100 and a hole of 4, not 96.
        std::vector<std::pair<double, bool>> contours; // area, and whether it is a hole
    } cases[] = {
        {"overlap", square, TPolyOp::Intersection, moved, {{25, false}}},
        {"hole", square, TPolyOp::Difference, middle, {{100, false}, {4, true}}},
        {"apart", square, TPolyOp::Union, apart, {{100, false}, {25, false}}},
        {"together", square, TPolyOp::Union, moved, {{175, false}}},
        {"either", square, TPolyOp::ExclusiveOr, moved, {{75, false}, {75, false}}},
        {"with none", square, TPolyOp::Intersection, none, {}},
        {"minus none", square, TPolyOp::Difference, none, {{100, false}}},
    };
    for (const auto& c : cases) {
        const T_clip_polygon result = c.subject.Clip(c.clip, c.operation);
        std::vector<std::pair<double, bool>> contours;
        for (const T_contour& contour : result.Contours())
            contours.emplace_back(Area(contour), contour.isHole);
        EXPECT_EQ(contours, c.contours) << c.name;
    }
}

TEST(PolygonClip, TellsHolesAlsoWhereContoursTouch)
{
    const auto polygon = [](const std::vector<TGPoint>& points) {
        return T_clip_polygon(TGPolygonRef(points));
    };
    const auto area = [](const T_clip_polygon& region) {
        double area = 0;
        for (const T_contour& contour : region.Contours())
            area += contour.isHole ? -Area(contour) : Area(contour);
        return area;
    };
    // Both contain the edge from (2, 4) to (1, 3) and have another edge along h + v = 4, and b
    // crosses itself. A hole taken for an outline would shift the signed sum by twice its area.
    const T_clip_polygon a = polygon({{3, 1}, {2, 4}, {1, 3}}), b = polygon({{2, 4}, {1, 3}, {4, 0}, {1, 2}});
    EXPECT_NEAR(area(a.Clip(b, TPolyOp::ExclusiveOr)),
                area(a.Clip(b, TPolyOp::Difference)) + area(b.Clip(a, TPolyOp::Difference)), 1e-6);
}

TEST(PolygonClip, KeepsEveryDigitOfItsVertices)
{
    const TGRect rect(0.1, 1e7 / 3, 1e5 + 0.1, 1e8 / 3);
    T_clip_polygon polygon(rect);
    // The subject is also the target, so it must be read before it is overwritten.
    T_polygon_clip(TPolyOp::Intersection, polygon, T_clip_polygon(TGRect(-1e9, -1e9, 1e9, 1e9)), polygon);
    EXPECT_EQ(polygon.Bounds(), rect);

    // The ends of a hatch line are exactly on the outline, much more precisely than can be seen.
    const T_clip_polygon triangle(TGPolygonRef(std::vector<TGPoint>{{0, 0}, {3, 0}, {0, 1}}));
    // The slanted side follows v = 1 - h / 3, which gives 2/3 at the cut h = 1.
    const TGRect cut = triangle.Clip(T_clip_polygon(TGRect(1, 0, 9, 9)), TPolyOp::Intersection).Bounds();
    EXPECT_NEAR(cut.bottom, 2 / 3.0, 1e-7);
}

TEST(PolygonClip, KeepsTheOrderOfSharedPolygonsOnly)
{
    const std::vector<TGPoint> abc{{0, 0}, {5, 0}, {5, 5}}, cba{{5, 5}, {5, 0}, {0, 0}};
    // A TGPoly is reversed on conversion and a TGPolygonRef is not, but AddContour below reverses
    // even a TGPolygonRef.
    EXPECT_EQ(T_contour(TGPoly(abc)).vertices, cba);
    const T_contour contour{TGPolygonRef(abc)};
    EXPECT_EQ(contour.vertices, abc);
    const TGPolygonRef back = contour.ConvertToFPoly();
    EXPECT_EQ(back.size(), 4);
    EXPECT_EQ(back.back(), abc.front());
    T_clip_polygon polygon;
    EXPECT_TRUE(polygon.Bounds().Null());
    polygon.AddContour(TGPolygonRef(abc));
    EXPECT_EQ(polygon.Contours()[0].vertices, cba);
}

TEST(PolygonClip, ReadsItsTextAndSurvivesDamage)
{
    const T_clip_polygon polygon =
        T_clip_polygon(TGRect(0.1, 0, 10, 10)).Clip(T_clip_polygon(TGRect(4, 4, 6, 6)), TPolyOp::Difference);
    std::stringstream text;
    // 0.1 has no exact binary form, so getting equal vertices back needs enough digits in the
    // text.
    polygon.Put(text, true);
    const T_clip_polygon read(text, true);
    ASSERT_EQ(read.NumContours(), 2);
    EXPECT_EQ(read.Contours()[0].vertices, polygon.Contours()[0].vertices);
    EXPECT_TRUE(read.Contours()[1].isHole);

    for (const char* damaged : {"", "-3", "2000000000 2000000000 1 2", "x", "1 -5"}) {
        std::istringstream in(damaged);
        EXPECT_TRUE(T_clip_polygon(in, false).Bounds().Null()) << damaged;
    }
}
