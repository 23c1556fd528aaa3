/*
 * Checks which point a snap search delivers when vertices, guide lines, the grid and other
 * candidates compete. A test fills the fixture's drawing through Draw or DrawGuide, searches with
 * one key held at a pointer position, and compares the snapped point; Stays expects the pointer to
 * come back unchanged. Reaches are meant in screen pixels, so distances in drawing units are
 * divided by the zoom wherever it varies. User defaults, the clock, the live keys and the globals
 * for dragging and paths outlive the drawing, so a test that changes them has to put them back.
 */
#include "Tessagramdb/Snap/Snapping.h"

#include "Harness/Pictures.h"
#include "Platform/Clock.h"
#include "Platform/Input/InputState.h"
#include "Platform/NotificationCenter.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Snap/SnapCandidates.h"

#include <QPainter>
#include <QScopeGuard>
#include <QScopedValueRollback>

using T = TGObjectType;

TEST_F(Snapping, WithoutAKeyVerticesComeBeforeTheGrid)
{
    Draw(LineShape({0.3, 0.3}, {100.3, 0.3}));
    // The fixture switches both snaps off, so this must be checked before they are turned on: the
    // line's end is only 2.4 units away and still nothing is found.
    EXPECT_FALSE(Snapped(db, Snap::none, {2, 2}).Drawable());
    db.SetObjectSnap(true);
    db.SetGridSnap(true);

    // With both snaps on, the grid is not consulted once a vertex is within reach; providedType
    // tells which of the two delivered the point.
    const SnapRecord vertex = Snapped(db, Snap::none, {2, 2});
    EXPECT_THAT(vertex.snappedPt, IsAt(0.3, 0.3));
    EXPECT_EQ(vertex.providedType, Snap::vertex);

    // If the snap of a key finds nothing, the same applies.
    const SnapRecord grid = Snapped(db, Snap::center, {200.3, 200.3});
    // The expected point is computed from the units, so the test does not depend on the default
    // grid spacing. The record keeps the requested key apart from the kind that was finally
    // provided.
    EXPECT_THAT(grid.snappedPt, IsAt(db.DefaultUnits().GridPoint({200.3, 200.3})));
    EXPECT_EQ(grid.providedType, Snap::grid);
    EXPECT_EQ(grid.requestedType, Snap::center);
    // The center key finds nothing here and falls back to the vertex 5.9 units away.
    EXPECT_THAT(At(Snap::center, {2, 6}), IsAt(0.3, 0.3));
    // The grid key skips the vertices: (0.3, 0.3) is only 0.14 away, yet the grid point wins.
    EXPECT_THAT(At(Snap::grid, {0.4, 0.4}), IsAt(0, 0));
}

TEST_F(Snapping, TemporaryPointsAndTheLastClickCompeteWithVertices)
{
    Draw(LineShape({102, 100}, {300, 100}));
    db.TemporarySnapPoints() = {{98, 100}, {200, 200}};
    db.SetLastClick({100, 106});
    // A tie goes to the temporary point and not to the vertex at (102, 100).
    EXPECT_THAT(At(Snap::vertex, {100, 100}), IsAt(98, 100)); // both are equally near
    EXPECT_THAT(At(Snap::vertex, {100.5, 100}), IsAt(102, 100));
    // The last click is 2 units away, the temporary point at (98, 100) about 4.5.
    EXPECT_THAT(At(Snap::vertex, {100, 104}), IsAt(100, 106));
    // A temporary point 3 units away does not catch, although a vertex reaches much farther. Two
    // units, as above, are near enough.
    EXPECT_TRUE(Stays(Snap::vertex, {203, 200}));
}

TEST_F(Snapping, WhatIsMeasuredComesBeforeItsDimensions)
{
    // A dimension comes in two forms, a single dimension line and a group marked as a dimension,
    // and both have to give way to real objects.
    TGObject plain = LineShape({100, 90}, {200, 90}, TGObjectType::dimLine);
    Draw(GroupOf({LineShape({100, 96}, {100, 50}), LineShape({200, 96}, {200, 50})}))
        .SetSpecialGroupKind(TGGroupType::linearDim);
    Draw(plain);
    // As long as only dimensions are near, they catch like other objects.
    EXPECT_THAT(At(Snap::vertex, {100, 95}), IsAt(100, 96));
    Draw(LineShape({100, 100}, {200, 100}));
    // The end of the real line is 5 units away and the dimension's only 1, but being measured
    // counts more than being near.
    EXPECT_THAT(At(Snap::vertex, {100, 95}), IsAt(100, 100));
    // The real line ends 11 units away here, out of reach, so the dimension's end at distance 1 is
    // taken again.
    EXPECT_THAT(At(Snap::vertex, {200, 89}), IsAt(200, 90));
}

TEST_F(Snapping, VerticesCatchFromTheSameDistanceOnTheScreen)
{
    Draw(LineShape({100, 100}, {100, 900}));
    for (const double zoom : {0.25, 1.0, 8.0}) {
        db.SetZoom(zoom);
        // The reach is 9 pixels at each zoom. At zoom 0.25, 8.9 pixels are 35.6 units; the line is
        // so long that its middle, 400 units or 100 pixels away, cannot interfere.
        EXPECT_THAT(At(Snap::vertex, {100 + 8.9 / zoom, 100}), IsAt(100, 100));
        EXPECT_TRUE(Stays(Snap::vertex, {100 + 9.1 / zoom, 100}));
    }
}

TEST_F(Snapping, OfAHoleThatIsDrawnAsADotOnlyTheCentreCatches)
{
    const TGPoint centre(100, 100);
    for (const double zoom : {0.1, 1.0, 8.0}) {
        db.SetZoom(zoom);
        const TGPoint pixel(1 / zoom, 0);
        for (const double turn : {0., 45.}) {
            // Replaces the contents by the same circle twice, once inside a symbol and once plain,
            // with the radius given in pixels. The symbol doubles its parts, hence the halved
            // radius of the circle in it.
            const auto drawn = [&](double radius) {
                const TGObject hole = CircleShape({0, 0}, radius / 2 / zoom);
                db.CurrentList().clear();
                Draw(SymbolOf({hole}, centre, turn, {2, 2}));
                Draw(CircleShape(centre, radius / zoom));
            };
            drawn(3);
            // With a radius of 3 pixels the point on the edge is 1 pixel away and the centre 4,
            // and yet the centre catches.
            EXPECT_THAT(At(Snap::vertex, centre + pixel * 4), IsAt(centre));
            // The end key does not offer the edge of such a dot either, even with the pointer
            // exactly on it.
            EXPECT_THAT(At(Snap::endPoint, centre + pixel * 3), IsAt(centre + pixel * 3));
            drawn(4.5);
            // From a radius of 4.5 pixels the edge catches again, half a pixel from the pointer.
            EXPECT_THAT(At(Snap::vertex, centre + pixel * 4), IsAt(centre + pixel * 4.5));
        }
    }
}

TEST_F(Snapping, WhoClicksInAHoleGetsItsCentreAndNotTheEndsOfItsCentreLines)
{
    const TGPoint centre(100, 100);
    // A horizontal line between two signed distances from the centre. The line across(-40, 46),
    // for example, has its middle at 3, exactly where its row clicks.
    const auto across = [&](double from, double to) {
        return LineShape(centre + TGPoint(from, 0), centre + TGPoint(to, 0));
    };
    const TGObject hole = CircleShape(centre, 5), line = across(-3, 3);
    // All distances are pixels from the centre of a hole with radius 5. In the rows with only the
    // hole, a click at 3 goes to the centre although the edge is just 2 away, and a click at 4
    // goes to the edge. In the symbols, a vertical line of 1.5 to each side is turned by 90
    // degrees and doubled, which gives the same horizontal line from -3 to 3.
    const struct
    {
        const char* what;
        std::vector<TGObject> objects;
        double click; ///< horizontal distances from the center
        double result;
    } rows[] = {
        {"the line ends there", {hole, line}, 3, 0},
        {"both are in a group", {GroupOf({hole, line})}, 3, 0},
        {"the line is in a group", {hole, GroupOf({line})}, -3, 0},
        {"in a symbol",
         {SymbolOf({CircleShape({}, 2.5), LineShape({0, -1.5}, {0, 1.5})}, centre, 90, {2, 2})},
         3,
         0},
        {"its middle lies beside the centre", {hole, across(-40, 46)}, 3, 0},
        {"an outer part begins there", {hole, across(3, 30)}, 3, 0},
        {"it ends further off", {hole, across(-7, 7)}, 7, 7},
        {"it ends on the edge", {hole, across(5, 30)}, 3, 5},
        {"there is no circle", {line}, 3, 3},
        {"an arc is no hole", {ArcShape(centre, 5, 0, 90), line}, 3, 3},
        {"nor is that of a symbol",
         {SymbolOf({ArcShape({}, 2.5, 0, 90), LineShape({0, -1.5}, {0, 1.5})}, centre, 90, {2, 2})},
         3,
         3},
        {"a corner of another object", {hole, line, PolyShape({centre + TGPoint(3, 0), {200, 300}})}, 3, 3},
        {"beside the edge", {hole}, 3, 0},
        {"on the edge", {hole}, 4, 5},
    };
    for (const double zoom : {0.1, 1.0, 8.0}) {
        db.SetZoom(zoom);
        for (const auto& row : rows) {
            db.CurrentList().clear();
            for (const TGObject& object : row.objects) {
                // Shrinks or enlarges the object about the centre by 1 / zoom, so that the numbers
                // of the rows stay pixels: at zoom 8 the radius becomes 0.625 units. Mapping works
                // on a copy because the rows are used again for the next zoom.
                Draw(object.Copy()).Map(&db, TGRect(centre, 1, 1), TGRect(centre, 1 / zoom, 1 / zoom));
            }
            EXPECT_THAT(At(Snap::vertex, centre + TGPoint(row.click / zoom, 0)),
                        IsAt(centre + TGPoint(row.result / zoom, 0)))
                << row.what << " at " << zoom;
        }
    }
}

TEST_F(Snapping, TheMiddleOfASideThatIsHardlySeenCatchesNobody)
{
    const double width = 6;
    const TGPoint corner(100, 100), middle = corner + TGPoint(width / 2, 0);
    // Each of these shapes has a side of 6 units from the corner to the right, once as part of a
    // box, once alone and once in a polygon.
    for (const TGObject& frame : {BoxShape(T::rect, TGRect(corner, corner + TGPoint(width, 300))),
                                  LineShape(corner, corner + TGPoint(width, 0)),
                                  PolyShape({corner, corner + TGPoint(width, 0), {200, 300}})}) {
        db.CurrentList().clear();
        Draw(frame);
        db.SetZoom(1);
        // The pointer is 0.5 from the middle and 2.5 from the corner. At zoom 1 the side is 6
        // pixels long, too short for its middle to count, so the farther corner wins.
        EXPECT_THAT(At(Snap::vertex, middle - TGPoint(0.5, 0)), IsAt(corner));
        // The percent key asks for a place along the side and is not subject to this limit.
        EXPECT_THAT(At(Snap::percent, middle - TGPoint(0.5, 0)), IsAt(middle));
        // Now the side measures 6.6 pixels, and its middle catches.
        db.SetZoom(1.1);
        EXPECT_THAT(At(Snap::vertex, middle - TGPoint(0.5, 0)), IsAt(middle));
    }
}

TEST_F(Snapping, TheCentreKeyFindsACentreNearThePointer)
{
    const TGPoint hole(200, 200);
    Draw(CircleShape({200, 500}, 300)).SetFillPattern({}); // its edge runs through the hole
    const TGObject bolt = CircleShape(hole, 0.2);          // too small to be drawn
    // The same tiny circle stands alone, in a group and in a symbol, which doubles its radius of
    // 0.1.
    for (const TGObject& object :
         {bolt, GroupOf({bolt}), SymbolOf({CircleShape({}, 0.1)}, hole, 30, {2, 2})}) {
        Draw(object);
        EXPECT_THAT(At(Snap::center, hole + TGPoint(4, 3)), IsAt(hole));
        // Removes the object just drawn, so that only the large circle remains for the next one.
        db.CurrentList().Delete(db.CurrentList().size() - 1);
    }
    Draw(CircleShape(hole + TGPoint(8, 0), 3));
    Draw(bolt);
    // The tiny circle is 5 units away and the centre of the other one only 3, so the nearer centre
    // wins.
    EXPECT_THAT(At(Snap::center, hole + TGPoint(5, 0)), IsAt(hole + TGPoint(8, 0)));
    // Farther away, the object under the pointer counts.
    EXPECT_THAT(At(Snap::center, {500, 500}), IsAt(200, 500));
}

TEST_F(Snapping, TheEndKeyFindsTheCornerOfAPictureFromOutside)
{
    const TGRect frame(100, 100, 300, 200);
    TGObject photo(T::bits);
    photo.SetImage(QImage(4, 2, QImage::Format_Mono));
    photo.SetDestRect(frame);
    photo.SetCropRect(frame);
    Draw(photo);
    // The corner is 7.8 units from the pointer, which lies outside the picture. From (90, 94) it
    // would be 11.7, too far.
    EXPECT_THAT(At(Snap::endPoint, {95, 94}), IsAt(100, 100));
    EXPECT_TRUE(Stays(Snap::endPoint, {90, 94}));
    // Inside the picture the reach does not matter: the nearest corner is taken from 72 units
    // away.
    EXPECT_THAT(At(Snap::endPoint, {160, 140}), IsAt(100, 100));
    // The end of a line under the pointer counts if it is nearer.
    Draw(LineShape({94, 94}, {20, 94}));
    EXPECT_THAT(At(Snap::endPoint, {95, 94}), IsAt(94, 94));
    // Of the line under the pointer the near end is meant, 34 units away; the other is 40 away,
    // and the picture's corner slightly more.
    EXPECT_THAT(At(Snap::endPoint, {60, 94}), IsAt(94, 94));

    db.CurrentList().clear();
    // The frame is 200 by 100 around (200, 150). A quarter turn makes it reach from (150, 50) to
    // (250, 250), so (250, 50) becomes a corner.
    photo.SetRotationAngle(std::numbers::pi / 2);
    Draw(photo);
    EXPECT_THAT(At(Snap::endPoint, {254, 46}), IsAt(250, 50));

    TGObject group(T::grp);
    group.GroupList().Append(nullptr, photo);
    db.CurrentList().clear();
    Draw(group);
    EXPECT_THAT(At(Snap::endPoint, {254, 46}), IsAt(250, 50)) << "in a group";
}

TEST_F(Snapping, LayersTakePartWhenTheyAreVisibleSnappableAndInReach)
{
    Draw(LineShape({0, 0}, {100, 0}));
    const std::shared_ptr<TGLayer> other = db.CurrentLayer();
    // The line stays on the former layer, and the new current layer is empty, so that whatever
    // catches below comes from the other layer.
    db.ChangeCurrentLayer(db.AddLayer("Work"));
    // Tells whether the line on the other layer catches. The two keys must agree, since both have
    // to respect the same layer rules.
    const auto snaps = [this] {
        const bool vertex = !Stays(Snap::vertex, {2, 1});
        EXPECT_EQ(!Stays(Snap::center, {2, 1}), vertex);
        return vertex;
    };
    db.SetSnapAllVisibleLayers(true);
    // A locked layer still takes part. It stays locked for the rest of the test, while each other
    // condition is broken alone and then restored.
    other->SetLocked(true);
    EXPECT_TRUE(snaps());
    other->SetSnapable(false);
    EXPECT_FALSE(snaps());
    other->SetSnapable(true);
    other->SetVisible(false);
    EXPECT_FALSE(snaps());
    other->SetVisible(true);
    // Now only the current layer is searched, and it holds nothing.
    db.SetSnapAllVisibleLayers(false);
    EXPECT_FALSE(snaps());
}

TEST_F(Snapping, WhatIsNotSeenCatchesNothing)
{
    // Collects what each kind of snap from vertex to offset finds beside the object. A second line
    // stands near the pointer, so an unseen object would also be noticed if it merely disturbed
    // the search for that line.
    const auto snapsBeside = [this](const TGObject& object, bool isDeleted = false) {
        db.CurrentList().clear();
        Draw(LineShape({3, -20}, {3, 20}));
        Draw(object).SetDeleted(isDeleted);
        std::vector<TGPoint> places;
        for (int kind = int(Snap::vertex); kind <= int(Snap::offset); ++kind)
            places.push_back(At(Snap(kind), {1, 2}));
        return places;
    };
    const TGObject line = LineShape({0, 0}, {100, 0}), dimension = LineShape({0, 0}, {100, 0}, T::dimLine);
    TGObject hidden = line, dimensions = GroupOf({line});
    hidden.SetHidden(true);
    dimensions.SetSpecialGroupKind(TGGroupType::linearDim);
    // A deleted object serves as the measure for an unseen one.
    const std::vector<TGPoint> alone = snapsBeside(line, true);
    // Without this the comparisons below would prove nothing, since the line might not matter even
    // when visible.
    EXPECT_NE(snapsBeside(line), alone);
    const auto symbol = [](const TGObject& part) { return SymbolOf({part}, {0, 0}, 0, {1, 1}); };
    for (const TGObject& object : {hidden, GroupOf({hidden}), symbol(hidden)})
        EXPECT_EQ(snapsBeside(object), alone);
    for (const TGObject& object : {dimension, dimensions, symbol(dimension)}) {
        // Shown dimensions do change the result, so the equality after hiding them means
        // something.
        EXPECT_NE(snapsBeside(object), alone);
        TGUserDefaults::SetHideDimensions(true);
        EXPECT_EQ(snapsBeside(object), alone);
        // The setting belongs to the user defaults and would otherwise reach later tests.
        TGUserDefaults::ResetHideDimensions();
    }
}

TEST_F(Snapping, GuideLinesCatchAlongTheirLengthButHaveNoEnds)
{
    Draw(LineShape({20, 50}, {80, 50}));
    DrawGuide({0, 50}, {500, 50});
    // A guide line catches at the foot of the perpendicular from the pointer, here 4 units away.
    EXPECT_THAT(At(Snap::vertex, {333, 54}), IsAt(333, 50));
    // The pointer lies on both lines, whose middles are at 50 and 250; the guide line's is taken.
    EXPECT_THAT(At(Snap::center, {60, 50}), IsAt(250, 50));
    // A guide line offers no ends, so the drawn line beneath the pointer provides one.
    EXPECT_THAT(At(Snap::endPoint, {60, 50}), IsAt(80, 50));
    // DrawGuide makes the guide lines visible, so they can be hidden only after it was called.
    db.SetGuidelinesVisible(false);
    EXPECT_TRUE(Stays(Snap::vertex, {333, 54}));
}

TEST_F(Snapping, PointsOnAGuideLineSnapToIntersectionsCornersAndTheGrid)
{
    DrawGuide({0, 50}, {500, 50});
    DrawGuide({200, 0}, {220, 500});
    DrawGuide({0, 105}, {500, 105});
    // The slanted guide line moves 20 units to the right over a height of 500, so at 50 it has
    // reached 200 + 20 * 50 / 500 = 202.
    const TGPoint crossing(202, 50);
    Draw(LineShape({300, 50}, {340, 90}));
    Draw(LineShape({400, 54}, {440, 90}));
    for (const double zoom : {1.0, 4.0}) {
        db.SetZoom(zoom);
        // The offsets are pixels. In some of them the guide line is nearer than the intersection
        // or the corner on it, which still has to win.
        for (const TGPoint& off : {TGPoint(5, 2), TGPoint(-2, 5), TGPoint(-4, -4)}) {
            EXPECT_THAT(At(Snap::vertex, crossing + off / zoom), IsAt(crossing));
            EXPECT_THAT(At(Snap::vertex, TGPoint(300, 50) + off / zoom), IsAt(300, 50));
        }
    }
    db.SetZoom(1);
    // The guide line is 1 unit away and the corner at (400, 54) about 3.2, so the pointer just
    // drops onto the guide line.
    EXPECT_THAT(At(Snap::vertex, {401, 51}), IsAt(401, 50)) << "the corner is beside the guide line";
    EXPECT_THAT(At(Snap::vertex, {401, 53}), IsAt(400, 54));
    Draw(SymbolOf({LineShape({0, 0}, {0, -20}), LineShape({4, 3}, {4, 20})}, {450, 50}, 0, {1, 1}));
    // In the drawing the parts begin at (450, 50), on the guide line, and at (454, 53). The second
    // is slightly nearer, 2.5 against 2.7, but the corner on the guide line is preferred.
    EXPECT_THAT(At(Snap::vertex, {452.5, 51}), IsAt(450, 50));
    db.GuideLineList().Append(&db, GroupOf({LineShape({600, 0}, {600, 500}, T::guideLine),
                                            LineShape({550, 300}, {900, 300}, T::guideLine)}));
    // Guide lines inside a group cross like single ones; the pointer is 5 units from their
    // intersection.
    EXPECT_THAT(At(Snap::vertex, {604, 297}), IsAt(600, 300)) << "in a guide grid";

    TGUnitRecord units = db.DefaultUnits();
    units.SetGridSize({10, 10});
    units.SetGridSnap(true);
    db.SetDefaultUnits(units);
    // The point on the guide line moves on to the grid point there, because the guide line itself
    // runs through grid points.
    EXPECT_THAT(At(Snap::vertex, {133, 52}), IsAt(130, 50));
    EXPECT_THAT(At(Snap::vertex, {133, 106}), IsAt(133, 105)) << "which is between the grid points";
}

TEST_F(Snapping, TheFacesOfAWallOnAGuideLineCanBeClickedWhereAnotherOneMeetsThem)
{
    // The slanted guide line is at 200 + 20 * 100 / 500 = 204 here, and at 204.2 where it meets
    // the face at 105.
    const TGPoint crossing(204, 100);
    DrawGuide({0, 100}, {500, 100});
    DrawGuide({200, 0}, {220, 500});
    for (const double line : {95, 100, 105})
        Draw(LineShape({20, line}, {480, line}));
    Draw(LineShape({20, 107}, {480, 107}, T::dimLine));
    // The last click is a candidate too and must not draw the points at the face back to the
    // crossing.
    db.SetLastClick(crossing);
    // The first of these pointers lies exactly on the dimension line at 107, which must not keep
    // the face from catching.
    for (const TGPoint& beside : {TGPoint(0, 2), {0, -1}, {1, 1}, {3, 1}})
        EXPECT_THAT(At(Snap::vertex, TGPoint(204.2, 105) + beside), IsAt(204.2, 105));
    for (const TGPoint& beside : {TGPoint(0, 2), {0, -2}, {5, 1}, {2, 2}})
        EXPECT_THAT(At(Snap::vertex, crossing + beside), IsAt(crossing));
}

TEST_F(Snapping, BesideAGuideLineTheNearestOutlineIsMeant)
{
    DrawGuide({100, 0}, {100, 500});
    DrawGuide({0, 300}, {500, 300});
    // Kept as a reference because the object in the list itself is selected at the end.
    TGObject& face = Draw(LineShape({104, 20}, {104, 480}));
    Draw(LineShape({103, 303}, {300, 303}));
    Draw(LineShape({96, 4.1}, {96, 21.2})); // by rounding, its end is not quite on it
    Draw(LineShape({112, 404}, {300, 404}));
    Draw(CircleShape({400, 300}, 4));
    // Distances decide between guide line and face: at (103, 200) they are 3 and 1, at (101.5,
    // 200) 1.5 and 2.5. Corners may win from farther away than a face: at (94, 17.7) the corner is
    // about 4 away and its face 2. At (102, 302) the intersection of the guide lines, 2.8 away,
    // beats the corner at 1.4.
    const struct
    {
        const char* what;
        TGPoint pointer, result;
    } rows[] = {
        {"the face of a wall", {103, 200}, {104, 200}},
        {"also from farther away", {108.5, 200}, {104, 200}},
        {"the corner of a wall, not its face", {94, 17.7}, {96, 21.2}},
        {"a nearer corner, not the face", {109, 402}, {112, 404}},
        {"the guide line", {101.5, 200}, {100, 200}},
        {"the guide line is nearer", {97, 200}, {100, 200}},
        {"its intersection with the face", {106, 298}, {104, 300}},
        {"that of guide lines, not the corner beside it", {102, 302}, {100, 300}},
        {"the center of a hole", {403, 303}, {400, 300}},
    };
    for (const auto& row : rows)
        EXPECT_THAT(At(Snap::vertex, row.pointer), IsAt(row.result)) << row.what;

    TGUnitRecord units = db.DefaultUnits();
    units.SetGridSize({8, 8});
    units.SetGridSnap(true);
    db.SetDefaultUnits(units);
    // 104 and 200 are both multiples of 8, so the grid point lies on the face itself.
    EXPECT_THAT(At(Snap::vertex, {103, 203}), IsAt(104, 200)) << "a grid point on the face";
    units.SetGridSize({10, 10});
    db.SetDefaultUnits(units);
    // 104 is no multiple of 10, so only the position along the face is rounded, from 203 to 200.
    EXPECT_THAT(At(Snap::vertex, {103, 203}), IsAt(104, 200)) << "on the grid along the face";
    EXPECT_THAT(At(Snap::vertex, {253, 302.5}), IsAt(250, 303)) << "on the grid along a horizontal line";
    db.SetZoom(4);
    // At zoom 4 the guide line is 4.5 units or 18 pixels away, the face only 2 pixels.
    EXPECT_THAT(At(Snap::vertex, {104.5, 203}), IsAt(104, 200)) << "the guide line is out of reach";
    db.SetZoom(1);

    // Pretends that a drag has begun on the face. As a selected object it moves along with the
    // pointer and must not catch it, so the guide line does.
    const QScopedValueRollback drag(gDraggedFrom, std::optional(TGPoint(104, 100)));
    face.Select();
    EXPECT_THAT(At(Snap::vertex, {103, 203}), IsAt(100, 200)) << "the face itself is dragged";
}

TEST_F(Snapping, SearchesTellNobody)
{
    Draw(LineShape({0, 0}, {100, 0}));
    DrawGuide({0, 50}, {500, 50});
    // Differs from the user default on purpose: a search that carried the drawing's setting over
    // to the default would change it and be heard.
    db.SetSnapAllVisibleLayers(!TGUserDefaults::AllLayers());
    int heard = 0;
    std::vector<Platform::NotificationObserver> observers;
    for (const char* name : {"TGDBGuidelineVisibilityChangedNotification", "_AllLayers_ChangeNotification"})
        observers.push_back(
            Platform::NotificationCenter::Default().Observe(name, [&](const auto&) { ++heard; }));
    // Runs through the snap kinds numbered 0 to 12 again and again while the pointer moves.
    for (int i = 0; i < 100; ++i)
        At(Snap(i % 13), {double(i), 1});
    EXPECT_EQ(heard, 0);

    db.SetGuidelinesVisible(false);
    TGUserDefaults::SetAllLayers(!TGUserDefaults::AllLayers());
    // Real changes are heard, one for each name, so the zero above does not come from observers
    // that are deaf.
    EXPECT_EQ(heard, 2);
    TGUserDefaults::ResetAllLayers();
}

TEST_F(Snapping, TheBoxesLeaveOutNothingThatAPlainWalkFinds)
{
    std::mt19937 random(1);
    // With whole numbers, so that many points are equally near.
    const auto place = [&random](double reach) { return TGPoint(RandomPoint(random, reach).Rounded()); };
    for (int i = 0; i < 1500; ++i) {
        const TGPoint at = place(300), size = place(20);
        const TGObject shapes[] = {LineShape(at, at + size), BoxShape(T::rect, TGRect(at, at + size)),
                                   ArcShape(at, 12, i, 70), GroupOf({CircleShape(at, 6)})};
        // Every seventh object is deleted. As 4 and 7 have no common factor, each of the four
        // shapes occurs both deleted and not.
        Draw(shapes[i % 4]).SetDeleted(i % 7 == 0);
    }
    for (int i = 0; i < 150; ++i) {
        // If the walk finds nothing, expected remains the target, just as At returns the pointer.
        TGPoint target = place(320), expected = target;
        double best = kNothingFound;
        const TGPoint found = At(Snap::vertex, target);
        const TGRect rect = SquareAround(target, TGUserDefaults::SnapAperture());
        for (const TGObject& object : db.CurrentList())
            if (!object.Deleted() && NaiveSectTRect(object.Bounds(), rect))
                FindSnapObject(&db, kMeasureBoth, target, expected, &object, best, rect);
        EXPECT_EQ(found, expected);
    }
}

TEST_F(Snapping, ALongSearchGivesWayToInputButNotForLookingAtTheBoxes)
{
    double now = 0, tick = 0;
    // A clock that moves on by tick with each reading. With tick at 0 time stands still; otherwise
    // a search grows longer the more often it looks at the clock.
    Platform::SetClock([&] { return now += tick; });
    Platform::InputState::SetLiveKeys([] { return Platform::InputState::KeySet().set(0); });
    // The clock refers to local variables, so it has to be replaced before they are gone. Being
    // declared after them, this guard runs first.
    const auto restore = qScopeGuard([] {
        Platform::SetClock({});
        Platform::InputState::SetLiveKeys({});
    });
    for (int i = 0; i < 20; ++i)
        Draw(LineShape({0, 0}, {100, double(i)}));
    db.SetObjectSnap(true);

    TGSnapAbortContext context(&db, 1'000'000);
    // Time that passed before the search, here 5 milliseconds, does not count against it, although
    // a key is reported as held.
    now += 0.005;
    EXPECT_THAT(Snapped(db, Snap::none, {2, 1}, &context).snappedPt, IsAt(0, 0));

    EXPECT_THAT(db.SnapOrGridPt({2, 1}), IsAt(0, 0));
    tick = 0.0002;
    // Each look at the clock now costs 0.2 milliseconds, and with input waiting the search is
    // given up: the pointer comes back as it was, and the last snap is still that of the search
    // before.
    EXPECT_THAT(db.SnapOrGridPt({3, 1}), IsAt(3, 1));
    EXPECT_THAT(db.LastSnap().unsnappedPt, IsAt(2, 1));
    tick = 0;
    // The same point snaps once time stands still, so the abandoned search has left no result
    // behind for it.
    EXPECT_THAT(db.SnapOrGridPt({3, 1}), IsAt(0, 0));

    // Unlike a movement, a click must always snap, since no later event repeats its position.
    QWidget canvas;
    QMouseEvent press(QEvent::MouseButtonPress, {}, QPointF(), Qt::LeftButton, Qt::LeftButton, {});
    QApplication::sendEvent(&canvas, &press);
    tick = 0.0002;
    // The clock runs as in the abandoned search, but after the press the search is carried
    // through.
    EXPECT_THAT(db.SnapOrGridPt({2, 2}), IsAt(0, 0));
}

// Intersections

TEST_F(Snapping, OutlinesCrossInEveryPose)
{
    // The circle meets the level line at 40, because 30 and 40 are the legs of a right triangle
    // with hypotenuse 50.
    const TGObject level = LineShape({-100, 30}, {100, 30}), circle = CircleShape({0, 0}, 50);
    // Without a crossing the pointer must stay. That holds for the line ending at 29, one unit
    // short of the level line, and for the circles 73.5 apart whose radii add up to 70. The
    // slanted line does cross, but at (50, 30), far from the pointer. In the plate the level line
    // meets the invisible cut at (30, 30), which must not count, while the plate's left side does.
    const struct
    {
        std::vector<TGObject> objects;
        TGPoint pointer;
        std::optional<TGPoint> crossing;
    } cases[] = {
        {{level, LineShape({0, 0}, {40, 60})}, {24, 27}, {{20, 30}}},
        {{level, LineShape({20, 0}, {20, 30})}, {24, 27}, {{20, 30}}},
        {{level, LineShape({20, 0}, {20, 29})}, {24, 27}, {}},
        {{level, LineShape({-100, 27}, {100, 31})}, {0, 29}, {}},
        {{level, circle}, {43, 33}, {{40, 30}}},
        {{level, ArcShape({0, 0}, 50, 90, 35)}, {43, 33}, {{40, 30}}},
        {{level, BoxShape(T::rect, {10, 0, 70, 80})}, {66, 33}, {{70, 30}}},
        {{circle, CircleShape({80, 0}, 50)}, {43, 33}, {{40, 30}}},
        {{circle, CircleShape({70, 0}, 20)}, {48, 3}, {{50, 0}}},
        {{circle, CircleShape({0, 0}, 47)}, {48, 3}, {}},
        {{circle, CircleShape({52, 52}, 20)}, {36, 37}, {}},
        {{PolyShape({{0, 0}, {200, 200}, {200, 0}, {0, 200}})}, {103, 99}, {{100, 100}}},
        {{level, PlateWithHole()}, {32, 27}, {}},
        {{level, PlateWithHole()}, {-3, 27}, {{0, 30}}},
        {{GroupOf({level}), GroupOf({circle})}, {43, 33}, {{40, 30}}},
    };
    for (const auto& c : cases)
        for (const Pose& pose : kPoses) {
            db.CurrentList().clear();
            for (const TGObject& object : c.objects)
                Draw(pose(object));
            // Objects, pointer and expected point all go through the same pose, so one row serves
            // for each of them.
            EXPECT_THAT(At(Snap::intersection, pose(c.pointer)), IsAt(pose(c.crossing.value_or(c.pointer))))
                << "row " << &c - cases << ", " << pose;
        }
}

TEST_F(Snapping, GuideLinesAndReferencesAreCrossedToo)
{
    DrawGuide({0, 50}, {500, 50});
    // Must be built while the first layer is current, since ReferenceOf ties the contents to the
    // current layer by its name.
    const TGObject reference = ReferenceOf({LineShape({70, 0}, {70, 300})});
    const std::shared_ptr<TGLayer> shown = db.CurrentLayer();
    db.ChangeCurrentLayer(db.AddLayer("References"));
    db.SetSnapAllVisibleLayers(true);
    Draw(reference);
    EXPECT_THAT(At(Snap::intersection, {73, 53}), IsAt(70, 50));
    EXPECT_THAT(At(Snap::vertex, {73, 297}), IsAt(70, 300));
    // Hiding the layer of the contents is enough, although the layer that holds the reference
    // remains visible.
    shown->SetVisible(false);
    EXPECT_TRUE(Stays(Snap::intersection, {73, 53}));
    EXPECT_TRUE(Stays(Snap::vertex, {73, 297}));
}

// Alignment

TEST_F(Snapping, AlignmentReachesAllVerticesInViewAtAnyZoom)
{
    db.SetZoom(4);
    db.SetViewRect({400, 400, 600, 550});
    Draw(LineShape({500, 410}, {450, 300}));
    Draw(LineShape({501, 390}, {560, 300})); // out of view
    // The vertex at (500, 410) is 130 units or 520 pixels away, but only 1 unit to the side. The
    // one at (501, 390) would be exactly in line, but lies above the view.
    const SnapRecord record = Snapped(db, Snap::alignment, {501, 540});
    EXPECT_THAT(record.snappedPt, IsAt(500, 540));
    EXPECT_THAT(record.hSnap, IsAt(500, 410));
    EXPECT_TRUE(record.snappedH && !record.snappedV);

    // 2.25 units are 9 pixels at zoom 4, just too many for an alignment.
    const SnapRecord beside = Snapped(db, Snap::alignment, {502.25, 540});
    EXPECT_THAT(beside.snappedPt, IsAt(502.25, 540));
    EXPECT_FALSE(beside.snappedH);
}

TEST_F(Snapping, TheEndOfAPathIsAlignedWithAsVerticesAre)
{
    // Nothing is drawn, so only the end of the path can provide the alignment. The rollback
    // restores the global for later tests.
    const QScopedValueRollback end(gEndOfPath, std::optional(TGPoint(100, 100)));
    EXPECT_THAT(At(Snap::alignment, {104, 300}), IsAt(100, 300));
}

TEST_F(Snapping, OfVerticesInLineTheNearestGuidesAndGuideLinesDoNotHideThem)
{
    Draw(LineShape({100, 200}, {100, 20}));
    DrawGuide({0, 400}, {500, 400});
    // Both ends of the line are at 100; the one at 200 is nearer to the pointer than the one at
    // 20.
    EXPECT_THAT(Snapped(db, Snap::alignment, {103, 300}).hSnap, IsAt(100, 200));
    // The horizontal position comes from the vertices and the vertical one from the guide line,
    // and both hold at once.
    EXPECT_THAT(At(Snap::alignment, {103, 405}), IsAt(100, 400));
}

// The indicator

TEST_F(Snapping, TheGridIsMarkedOnlyWhenItWasAskedFor)
{
    db.SetGridSnap(true);
    // Without a key the grid point is still used, but empty bounds mean that nothing is drawn for
    // it.
    EXPECT_TRUE(Snapped(db, Snap::none, {40, 40}).Bounds(nullptr, 1).Null());
    EXPECT_FALSE(Snapped(db, Snap::grid, {40, 40}).Bounds(nullptr, 1).Null());
}

TEST_F(Snapping, TheIndicatorIsSharpAndOfOneSizeAndStaysWithinItsBounds)
{
    constexpr int kSide = 60;
    QImage sheet(4 * kSide, kSide, QImage::Format_ARGB32_Premultiplied);
    int column = 0;
    for (const double zoom : {0.125, 1.0, 3.0, 640.0}) {
        // Puts the point at 0, 0.27, 0.54 and 0.81 of a pixel in turn, so that lines which are not
        // aligned to the pixels would be blurred.
        const double shift = 0.27 * column; // between the pixels
        SnapRecord record(&db, TGPoint(40 + shift, 40 + shift) / zoom);
        record.providedType = Snap::alignment;
        record.snappedH = record.snappedV = true;
        // Both guides begin 8 pixels from the edge of the page, so the picture has the same size
        // at each zoom.
        record.hSnap.v = record.vSnap.h = 8 / zoom;
        const QImage picture = DrawnOnPage({0, 0, kSide / zoom, kSide / zoom}, zoom, [&](TGStrokeworks* env) {
            // What the drawing reports must agree with the bounds computed without drawing.
            EXPECT_EQ(record.DrawGuides(env, 0), record.Bounds(nullptr, zoom));
        });
        const TGRect bounds = record.Bounds(nullptr, zoom) * zoom;
        int solid = 0;
        for (int y = 0; y < kSide; ++y)
            for (int x = 0; x < kSide; ++x) {
                // A pixel counts as within the bounds if its middle is; each pixel outside has to
                // stay white.
                EXPECT_TRUE(picture.pixelColor(x, y) == Qt::white ||
                            bounds.Contains(TGPoint(x + 0.5, y + 0.5)));
                // Only nearly full strokes are counted. A line lying between two pixels would be
                // spread over both in a lighter shade and be missing here.
                solid += picture.pixelColor(x, y).green() < 8;
            }
        EXPECT_GE(solid, 2 * 38) << "at zoom " << zoom;
        // The temporary painter ends with this statement, so the sheet is free for the next one.
        QPainter(&sheet).drawImage(kSide * column++, 0, picture);
    }
    EXPECT_TRUE(MatchesPicture(sheet, "SnapIndicator"));
}
