/*
 * Checks how regions with holes are handled when they are stored as one polygon. Such a polygon
 * goes from one ring to the next along a cut and later returns along the same cut, so the cut is
 * passed twice in opposite directions. The tests split polygons into their rings, time the search
 * for cuts, and make sure that cuts add nothing to the perimeter, the stroked outline or a filled
 * path in a PDF. Expected outlines and drawings are built from the same three squares, or from
 * rounded ones in their places.
 */
#include "Tessagramdb/Geometry/Cuts.h"

#include "Harness/Pictures.h"
#include "Harness/WorkTimer.h"
#include "Platform/Pdf/PdfContent.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Scenes.h"

#include <gtest/gtest.h>

#include <QBuffer>
#include <QPdfWriter>

using T = TGObjectType;
using Points = std::vector<TGPoint>;

namespace {

const Points kOuter{{0, 0}, {80, 0}, {80, 80}, {0, 80}, {0, 0}},
    kHole{{20, 20}, {40, 20}, {40, 40}, {20, 40}, {20, 20}},
    kOther{{50, 50}, {70, 50}, {70, 70}, {50, 70}, {50, 50}};

Points Joined(const std::vector<Points>& parts)
{
    Points all;
    for (const Points& part : parts)
        all.insert(all.end(), part.begin(), part.end());
    return all;
}

} // namespace

TEST(Cuts, TheEdgesOfARegionAreFoundWhereverItIsCut)
{
    const Points first{{0, 0}};
    // An empty list of outlines means that the polygon must come back whole. That holds for a spur
    // that goes out and back without a ring at its end, and for two fields that share a side. The
    // order of the rings counts too: going from hole to hole, the inner ring kOther comes before
    // kHole, from which it is reached.
    const struct
    {
        const char* name;
        Points polygon;
        std::vector<Points> outlines;
    } cases[] = {
        {"from its first corner", Joined({kOuter, kHole, first, kOther, first}), {kOuter, kHole, kOther}},
        {"from another corner",
         Joined({{{0, 0}, {80, 0}}, kHole, {{80, 0}, {80, 80}, {0, 80}, {0, 0}}}),
         {kOuter, kHole}},
        {"from hole to hole", Joined({kOuter, kHole, kOther, {{20, 20}, {0, 0}}}), {kOuter, kOther, kHole}},
        {"with a point on the way", Joined({kOuter, {{10, 10}}, kHole, {{10, 10}, {0, 0}}}), {kOuter, kHole}},
        {"a side that only leads out and back",
         Joined({kOuter, {{-20, 0}, {-40, 0}, {-40, -20}, {-40, 0}, {-20, 0}, {0, 0}}}),
         {}},
        {"two fields with a side in common",
         {{40, 0}, {40, 40}, {80, 40}, {80, 0}, {40, 0}, {0, 0}, {0, 40}, {40, 40}, {40, 0}},
         {}},
    };
    for (const auto& [name, polygon, outlines] : cases) {
        SCOPED_TRACE(name);
        std::vector<Points> found;
        for (const TGPolygonRef& outline : OutlinesWithoutCuts(TGPolygonRef(polygon)))
            found.push_back(outline.Points());
        EXPECT_EQ(found, outlines.empty() ? std::vector<Points>{polygon} : outlines);
    }
}

TEST(Cuts, AreFoundAsFastWhereTheCornersLieOnAGrid)
{
    // Builds a staircase whose corners move right and down in turn: (0, 0), (1, 0), (1, 1), (2, 1)
    // and so on, times the pitch. The closing line is the long diagonal, so no side is passed
    // twice and the search has to look at the whole polygon.
    const auto timeAt = [](double pitch) {
        Points stairs;
        for (int i = 0; i < 200; ++i)
            stairs.emplace_back((i + 1) / 2 * pitch, i / 2 * pitch);
        stairs.push_back(stairs.front());
        const TGPolygonRef polygon(stairs);
        const WorkTimer timer;
        for (int i = 0; i < 1000; ++i)
            EXPECT_FALSE(HasCuts(polygon));
        return timer.Milliseconds();
    };
    // A busy machine makes some of the counts take longer, so only the shortest ones are compared.
    long onGrid = std::numeric_limits<long>::max(), beside = onGrid;
    // Both pitches are timed in each round, so a slow spell of the machine affects them alike.
    for (int round = 0; round < 10; ++round) {
        onGrid = std::min(onGrid, timeAt(9));
        beside = std::min(beside, timeAt(8.7));
    }
    // The fixed allowance of 50 ms keeps very short times from failing on the ratio alone.
    EXPECT_LT(onGrid, 3 * beside + 50);
}

TEST(Cuts, CountForNeitherLengthNorPen)
{
    TGObject region = PolyShape(Joined({kOuter, kHole, {{0, 0}}}));
    // 4 * 80 for the outer ring and 4 * 20 for the hole; the cut would add twice its length.
    EXPECT_DOUBLE_EQ(ObjectPerimeter(&region), 400);
    TGPath rings;
    rings.RRect({0, 0, 80, 80}, 8);
    rings.RRect({20, 20, 40, 40}, 8);
    TGObject path(T::kPath), curve;
    path.SetPath(rings);
    ASSERT_TRUE(PathToObj(rings, curve));
    EXPECT_NEAR(ObjectPerimeter(&curve), ObjectPerimeter(&path), 1e-6);

    // Draws the objects on a page of their own, so that one region and two separate rings can be
    // compared as pictures.
    const auto seen = [](const std::vector<TGObject>& objects) {
        return DrawnOnPage({-10, -10, 100, 100}, 2, [&](TGStrokeworks* env) {
            for (const TGObject& object : objects)
                DrawItem(env, &object, nullptr);
        });
    };
    const TGSharedResource<TGDashedLine> dashed(TGDashedLine(0, 0, {6, 4}));
    for (const auto& dash : {TGSharedResource<TGDashedLine>(), dashed}) {
        // The separate rings have no cut, so they show how the region's outline must look. With
        // dashes, the pattern must also run along each ring as it does on a ring that stands
        // alone.
        std::vector<TGObject> edges{PolyShape(kOuter), PolyShape(kHole)};
        for (TGObject* each : {&region, &edges[0], &edges[1]}) {
            each->SetFillPattern(kNonePat());
            each->SetDash(dash);
        }
        EXPECT_TRUE(SamePicture(seen({region}), seen(edges), "region"));
    }
}

TEST(Cuts, AreNoPartOfAFilledPathOnPaper)
{
    TGPath rings;
    rings.RRect({20, 20, 40, 40}, 8);
    rings.RRect({50, 50, 70, 70}, 8);
    TGObject path(T::kPath), curve;
    path.SetPath(rings);
    ASSERT_TRUE(PathToObj(rings, curve));
    // The same kind of region in three forms: a polygon with a cut, a curve made from a path, and
    // the path itself. Each is taken by value, since its patterns are changed below.
    for (TGObject region : {PolyShape(Joined({kHole, kOther, {{20, 20}}})), curve, path}) {
        SCOPED_TRACE(int(region.ObjectType()));
        region.SetPenPattern(kNonePat());
        region.SetFillPattern(kBlackPat());
        QByteArray pdf;
        QBuffer buffer(&pdf);
        buffer.open(QIODevice::WriteOnly);
        {
            QPdfWriter writer(&buffer);
            writer.setPageSize(QPageSize(QSizeF(100, 100), QPageSize::Point));
            writer.setPageMargins({});
            Platform::GraphicsContext context(&writer, Platform::GraphicsContext::Axis::Down);
            DrawItem(TGStrokeworks::Create(&context, 1, true, 0.1).get(), &region);
        }
        const std::vector<Platform::PdfElement> content = Platform::ReadPdfContent(pdf);
        ASSERT_EQ(content.size(), 1u);
        const QPainterPath& filled = std::get<Platform::PdfOutline>(content[0]).path;
        // One subpath for each ring. A cut left in the path would join them into one.
        EXPECT_EQ(filled.toSubpathPolygons().size(), 2);
    }
}
