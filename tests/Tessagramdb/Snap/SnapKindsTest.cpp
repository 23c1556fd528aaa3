/*
 * Checks which points each kind of object offers to each snap key, and where they lie. A table of
 * cases pairs a shape, a key and a pointer position with the expected point, and the same table is
 * run on bare shapes in several poses and on shapes inside groups, symbols and references. Another
 * table lists the snaps that each kind of object supports. The remaining tests cover settings,
 * stretched symbols, the search area and the procedures of plug-ins. Expected points depend on the
 * percentage, distance and offset that the fixture sets.
 */
#include "Tessagramdb/Snap/Snapping.h"

#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Operations/Attach.h"
#include "Tessagramdb/Preferences/PreferredLength.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/SampleObjects.h"
#include "Tessagramdb/Snap/SnapSearches.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <map>

using T = TGObjectType;

namespace {

class SnapKinds : public Snapping
{
protected:
    // The expected points count on these values: a quarter of the length, 10 units along it, and
    // an offset of (3, 4) from an end.
    SnapKinds()
    {
        TGUserDefaults::SetSnapPercentAmount(0.25);
        TGUserDefaults::SetSnapDistanceAmount(10);
        TGUserDefaults::SetOffsetSnap({3, 4});
    }
};

// When pointer and expected are equal, the case demands that nothing is found.
struct Case
{
    TGObject object;
    Snap key;
    TGPoint pointer;
    TGPoint expected;
};

TGPoint OnCircle(double radius, double degreesFromTop)
{
    // Angles run clockwise from the top and y grows downward: 0 degrees gives (0, -radius) and 90
    // degrees gives (radius, 0).
    return TGPoint(std::sin(DegToRad(degreesFromTop)), -std::cos(DegToRad(degreesFromTop))) * radius;
}

/// Cases that must work at any rotation of the shapes.
std::vector<Case> Cases()
{
    using enum TGSnapType;
    const TGObject line = LineShape({0, 0}, {100, 0});
    const TGObject rect = BoxShape(T::rect, {0, 0, 100, 60});
    const TGObject oval = BoxShape(T::oval, {0, 0, 100, 60});
    const TGObject small = CircleShape({0, 0}, 20);
    const TGObject arc = ArcShape({0, 0}, 50, 0, 90);
    const TGObject poly = PolyShape({{0, 0}, {100, 0}, {100, 60}});
    // The middle point only shapes the curve, so it is not offered as a vertex although the ends
    // are.
    const TGObject smooth = PolyShape({{0, 0}, {50, 0}, {100, 0}}, T::smooth);
    // The ends are doubled and the two inner points are handles, which are not vertices either.
    const TGObject bezier = PolyShape({{0, 0}, {0, 0}, {30, 0}, {70, 0}, {100, 0}, {100, 0}}, T::bez);
    TGPath twoLines;
    // The two lines are separate parts of one path, so the space between them must not act as an
    // edge.
    for (const double v : {0, 60}) {
        twoLines.MoveTo({0, v});
        twoLines.LineTo({100, v});
    }
    TGObject path(T::kPath);
    path.SetPath(twoLines);
    // Percent and distance are measured from the nearer end: on the line of length 100, the
    // pointer at 60 gives 75, not the closer 50, and a distance of 90. On the line of length 5 the
    // distance point lies beyond the end, at 10. On the arc of radius 50 it lies 10 / 50 = 0.2
    // radians from the start, and a quarter of its 90 degrees back from the end is 67.5.
    return {
        {line, vertex, {3, 2}, {0, 0}},
        {line, vertex, {53, 2}, {50, 0}},
        {line, vertex, {30, 1}, {30, 1}},
        {line, surface, {30, 7}, {30, 0}},
        {line, surface, {104, 1}, {104, 1}},
        {line, center, {10, 1}, {50, 0}},
        {line, endPoint, {60, 1}, {100, 0}},
        {line, percent, {10, 1}, {25, 0}},
        {line, percent, {60, 1}, {75, 0}},
        {line, distance, {60, 1}, {90, 0}},
        {LineShape({0, 0}, {5, 0}), distance, {1, 0}, {10, 0}},
        {rect, vertex, {97, 62}, {100, 60}},
        {rect, vertex, {2, 33}, {0, 30}},
        {rect, surface, {20, 64}, {20, 60}},
        {rect, center, {20, 1}, {50, 30}},
        {rect, endPoint, {60, 59}, {100, 60}},
        {rect, percent, {99, 40}, {100, 45}},
        {rect, distance, {30, 59}, {10, 60}},
        {oval, vertex, {52, 3}, {50, 0}},
        {oval, vertex, {52, 33}, {50, 30}},
        {oval, center, {50, 1}, {50, 30}},
        {oval, endPoint, {90, 48}, {100, 30}},
        {oval, surface, {104, 30}, {100, 30}},
        {small, surface, OnCircle(24, 40), OnCircle(20, 40)},
        {arc, vertex, {2, -48}, {0, -50}},
        {ArcShape({0, 0}, 50, 0, 270), vertex, {2, -2}, {0, 0}},
        {arc, vertex, OnCircle(52, 48), OnCircle(50, 45)},
        {arc, surface, OnCircle(54, 20), OnCircle(50, 20)},
        {arc, surface, OnCircle(52, -3), OnCircle(52, -3)},
        {arc, center, OnCircle(50, 20), {0, 0}},
        {arc, endPoint, OnCircle(50, 60), {50, 0}},
        {arc, percent, OnCircle(50, 60), OnCircle(50, 67.5)},
        {arc, distance, OnCircle(50, 30), OnCircle(50, RadToDeg(0.2))},
        {poly, vertex, {103, 27}, {100, 30}},
        {poly, surface, {104, 20}, {100, 20}},
        {poly, endPoint, {70, 1}, {100, 0}},
        {poly, percent, {100, 50}, {100, 45}},
        {poly, distance, {100, 20}, {100, 10}},
        {PlateWithHole(), vertex, {41, 38}, {41, 38}}, // the middle of the cut
        {PlateWithHole(), surface, {41, 38}, {41, 38}},
        {PlateWithHole(), vertex, {78, 81}, {80, 80}},
        {PlateWithHole(), vertex, {2, 1}, {0, 0}},
        {smooth, vertex, {97, 2}, {100, 0}},
        {smooth, vertex, {52, 2}, {52, 2}},
        {smooth, surface, {30, 4}, {30, 0}},
        {bezier, vertex, {97, 2}, {100, 0}},
        {bezier, vertex, {31, 2}, {31, 2}},
        {bezier, surface, {40, 4}, {40, 0}},
        {bezier, endPoint, {65, 1}, {100, 0}},
        {path, surface, {30, 64}, {30, 60}},
        {path, surface, {48, 30}, {48, 30}}, // between the two lines
    };
}

/// A point where a click finds the object.
TGPoint PointOn(TGDB& db, const TGObject& object)
{
    const TGRect bounds = object.Bounds();
    TGObjectSpec found;
    // The scan moves in steps of one unit from a start that is off the round numbers. Going one
    // unit past the bounds gives flat objects, whose height or width is zero, more than one row or
    // column to try.
    for (double v = bounds.top + bounds.Height() * 0.31; v <= bounds.bottom + 1; ++v)
        for (double h = bounds.left + 0.37; h <= bounds.right + 1; ++h)
            if (FindPickObj(&db, {h, v}, found))
                return {h, v};
    // Records a failure without stopping, so the caller goes on with an empty point.
    ADD_FAILURE() << "never picked";
    return {};
}

} // namespace

TEST_F(SnapKinds, ShapesGiveTheirPointsInEveryPose)
{
    int row = 0;
    for (const Case& c : Cases()) {
        ++row;
        for (const Pose& pose : kPoses) {
            // Shapes from the previous pose would offer their own points, so each pose starts with
            // an empty list.
            db.CurrentList().clear();
            Draw(pose(c.object));
            EXPECT_THAT(At(c.key, pose(c.pointer)), IsAt(pose(c.expected))) << "row " << row << ", " << pose;
        }
    }
}

TEST_F(SnapKinds, MembersOfGroupsSymbolsAndReferencesGiveTheirsWhereTheyAreSeen)
{
    const Pose pose{DegToRad(30), {400, 300}};
    const auto doubled = [](TGObject object) {
        // The copy keeps the case's own object as it is. It is doubled twice and posed several
        // times below, and each use needs the original size.
        object = object.Copy();
        object.Map(nullptr, {0, 0, 1, 1}, {0, 0, 2, 2});
        return object;
    };
    int row = 0;
    for (const Case& c : Cases()) {
        ++row;
        // Each symbol must end up looking like the posed shape: the doubled size is halved by the
        // scale of 0.5, and the nested turns add up to the pose, 50 - 20 = 30 degrees. A scale or
        // turn that is left out or applied twice moves the result.
        const TGObject symbol = SymbolOf({GroupOf({doubled(c.object)})}, pose.shift, 30, {0.5, 0.5}),
                       inner = SymbolOf({doubled(c.object)}, {0, 0}, 50, {0.5, 0.5}),
                       nested = SymbolOf({GroupOf({inner})}, pose.shift, -20, {1, 1});
        const TGObject reference = ReferenceOf({pose(c.object)});

        // Holders are nested up to a symbol in a group in a symbol in a group, so transformations
        // have to be combined over several levels.
        for (const TGObject& holder :
             {GroupOf({GroupOf({pose(c.object)})}), GroupOf({pose(c.object)}, T::xtnlGrp), symbol,
              GroupOf({symbol}), nested, GroupOf({nested}), reference}) {
            db.CurrentList().clear();
            Draw(holder);
            EXPECT_THAT(At(c.key, pose(c.pointer)), IsAt(pose(c.expected)))
                << "row " << row << " in kind " << int(holder.ObjectType());
        }
    }
}

TEST_F(SnapKinds, TheCornersOfARoundRectangleAreFoundWhereItsSidesWouldMeet)
{
    TGObject rounded = BoxShape(T::rrect, {0, 0, 100, 60});
    // A diameter of 60 equals the height, so the short sides vanish into half circles and the
    // corner at (100, 60) is well off the outline.
    rounded.SetOvalRad(60);
    for (const Pose& pose : kPoses) {
        db.CurrentList().clear();
        Draw(pose(rounded));
        for (const auto& [key, pointer] :
             {std::pair(Snap::vertex, TGPoint(97, 62)), {Snap::endPoint, {60, 59}}})
            EXPECT_THAT(At(key, pose(pointer)), IsAt(pose(TGPoint(100, 60)))) << pose;
    }
}

TEST_F(SnapKinds, AttachedArcsOfferWhatEachOfThemDoes)
{
    // The second arc sweeps 140 degrees, so it runs from 90 to 230 and meets the first one at 90.
    for (const TGObject& arc : {ArcShape({0, 0}, 100, 0, 90), ArcShape({0, 0}, 100, 90, 140)})
        Draw(arc).Select();
    AttachObjsInList(&db, db.CurrentList());
    // Copied out because the list it lives in is cleared below.
    const TGObject attached = LiveObjects(db.CurrentList()).back().Copy();
    ASSERT_EQ(attached.SpecialGroupKind(), TGGroupType::attach);
    for (const TGObject& holder : {attached, SymbolOf({attached}, {0, 0}, 0, {1, 1})}) {
        db.CurrentList().clear();
        Draw(holder);
        // These are the ends at 0, 90 and 230 and the middles at 45 and 160. The pointer is a
        // degree and two units away from each.
        for (const double degrees : {0, 45, 90, 160, 230})
            EXPECT_THAT(At(Snap::vertex, OnCircle(102, degrees + 1)), IsAt(OnCircle(100, degrees)));
        // Between those points nothing may be found, and arcs that only join do not count as
        // crossing.
        for (const double degrees : {20, 60, 120, 200}) {
            EXPECT_TRUE(Stays(Snap::vertex, OnCircle(102, degrees))) << degrees;
            EXPECT_TRUE(Stays(Snap::intersection, OnCircle(102, degrees))) << degrees;
        }
    }
}

TEST_F(SnapKinds, EveryKindOffersWhatItShould)
{
    // The letters of the snaps that each kind offers.
    const std::map<T, std::string> offers = {
        {T::line, "VSCE%DOXP"},   {T::dimLine, "VE%DOXP"},   {T::guideLine, "VSC%XP"},
        {T::rect, "VSCE%DOXP"},   {T::rtRect, "VSCE%DOXP"},  {T::rrect, "VSCE%DOXP"},
        {T::kAdvText, "VSCE%DO"}, {T::arc, "VSCE%DOXPT"},    {T::dimArc, "VSCE%DOXPT"},
        {T::rtArc, "VSCEXP"},     {T::oval, "VSCEXPT"},      {T::rOval, "VSCEXP"},
        {T::poly, "VSCE%DOXP"},   {T::smooth, "VSCEXP"},     {T::bez, "VSCEXP"},
        {T::kPath, "VSCE"},       {T::point, "VEDO"},        {T::vector, ""},
        {T::bits, "CE"},          {T::pict, "VC"},           {T::pdf, "VC"},
        {T::grp, "VSCE%DOXP"},    {T::xtnlGrp, "VSCE%DOXP"}, {T::user, "VSCE%DOXP"},
        {T::kRef, "VSCE%DOP"}, // intersections are only found on the layer of references
    };
    db.CurrentLayer()->SetName("Walls");
    db.SetViewRect({-500, -500, 500, 500});
    // Perpendicular and tangent snaps take the last click as their anchor only during an editing
    // session.
    gTGAction = kEditingSession;

    for (TGObject sample : SampleObjects()) {
        if (sample.ObjectType() == T::kAdvText)
            CreateTextObject("Kitchen", 24, false, false, 0.2, {10, 40}, sample);
        sample.SetFillPattern({}); // so that only its outline can be clicked
        SCOPED_TRACE(testing::Message() << "kind " << int(sample.ObjectType()));
        db.CurrentList().clear();
        db.GuideLineList().clear();
        const bool isGuide = sample.ObjectType() == T::guideLine;
        // Guides live in a list of their own. The cast gives both branches the type void.
        isGuide ? DrawGuide(sample.Line().p1, sample.Line().p2) : void(Draw(sample));
        const TGPoint on = PointOn(db, sample);

        std::string offered;
        const auto note = [&](Snap key) {
            // A snap counts as offered when the point moves. Letters are added in the order of the
            // calls, so the strings in the table must keep that order.
            if (!Stays(key, on))
                offered += snapStrings[int(key)];
        };
        // The wide aperture lets a vertex be found from wherever on the outline the point lies.
        TGUserDefaults::SetSnapAperture(300);
        note(Snap::vertex);
        // Alignment uses vertices, so it moves the point exactly when a vertex was found. Guide
        // lines are the exception: they offer vertices but no alignment.
        EXPECT_EQ(Stays(Snap::alignment, on), offered.empty() || isGuide);
        TGUserDefaults::ResetSnapAperture();
        for (const Snap key :
             {Snap::surface, Snap::center, Snap::endPoint, Snap::percent, Snap::distance, Snap::offset})
            note(key);
        // The line is slightly tilted and passes a quarter of a unit below the point, so the
        // crossing is near but not at the point itself.
        Draw(LineShape(on - TGPoint(300, 1), on + TGPoint(300, 1.5)));
        note(Snap::intersection);
        // This line would offer a perpendicular of its own, so it has to go before the next
        // checks.
        db.CurrentList().Delete(db.CurrentList().size() - 1);
        // From at least one side, there are a perpendicular and a tangent that meet the object.
        for (const Snap key : {Snap::perpendicular, Snap::tangent})
            for (const TGPoint& anchor : {TGPoint(-400, 0), TGPoint(0, -400), TGPoint(400, 400)}) {
                db.SetLastClick(anchor);
                // Once one anchor has succeeded the letter is at the end, and the check keeps it
                // from being added again.
                if (!offered.ends_with(snapStrings[int(key)]))
                    note(key);
            }
        // Moves the anchor far away, so that it does not carry over into the next sample.
        db.SetLastClick({-5000, -5000});
        // A kind without a row in the table makes at() throw, so a new sample needs a row as well.
        EXPECT_EQ(offered, offers.at(sample.ObjectType()));
    }
}

TEST_F(SnapKinds, ATypedDistanceIsTheSameAtEveryScale)
{
    Draw(LineShape({0, 0}, {100, 0}));
    db.SetEffectiveScale(50);
    // Typed at a scale of 50, the 20 becomes 20 * 50 / 100 = 10 units at a scale of 100.
    PREFERRED_LENGTH(SnapDistanceAmount).Type(&db, 20);
    db.SetEffectiveScale(100);
    EXPECT_THAT(At(Snap::distance, {20, 1}), IsAt(10, 0));
    // The scale is stored with the setting and would otherwise affect later tests.
    TGUserDefaults::ResetSnapDistanceAmountScale();
}

TEST_F(SnapKinds, AnOffsetStartsFromTheNearerEnd)
{
    Draw(LineShape({0, 0}, {100, 0}));
    Draw(ArcShape({0, 200}, 50, 0, 90));
    EXPECT_THAT(At(Snap::offset, {40, 1}), IsAt(3, 4));
    // The pointer is exactly in the middle, and the tie goes to the second end, (100, 0) + (3, 4).
    EXPECT_THAT(At(Snap::offset, {50, 1}), IsAt(103, 4));
    // The arc ends at (0, 150) and (50, 200). The second is nearer, which gives (53, 204).
    EXPECT_THAT(At(Snap::offset, {40, 170}), IsAt(53, 204));
}

TEST_F(SnapKinds, ASymbolThatIsStretchedOrMirroredSnapsAsItIsDrawn)
{
    const std::vector parts = {LineShape({0, 0}, {40, 0}), LineShape({10, -20}, {10, 60})};
    // The negative factor mirrors the level line: its end at 40 goes to 200 - 3 * 40 = 80, and the
    // crossing at 10 goes to 170.
    Draw(SymbolOf(parts, {200, 200}, 0, {-3, 3}));
    // Scaling comes before turning: the end at 40 becomes 400 and then points down to (600, 600),
    // and the crossing at 10 lands on (600, 300).
    Draw(SymbolOf(parts, {600, 200}, 90, {10, 0.5}));
    EXPECT_THAT(At(Snap::vertex, {83, 204}), IsAt(80, 200));
    EXPECT_THAT(At(Snap::intersection, {174, 204}), IsAt(170, 200));
    EXPECT_THAT(At(Snap::vertex, {604, 594}), IsAt(600, 600));
    EXPECT_THAT(At(Snap::surface, {605, 450}), IsAt(600, 450));
    EXPECT_THAT(At(Snap::intersection, {593, 307}), IsAt(600, 300));
}

TEST_F(SnapKinds, ATurnedSymbolOffersNothingFromBeyondTheAperture)
{
    // The end to the right is nearer, but outside the square in which ends are found. The other end is in a
    // corner of that square.
    TGPoint outside(9.5, 0), corner(8, 8);
    // Turning both points back by 45 degrees cancels the turn of the symbol, so in the drawing
    // they lie at (309.5, 300) and (308, 308). In the symbol's own coordinates they are near (6.7,
    // -6.7) and (11.3, 0), where an upright square would accept the wrong one.
    outside.Rotate(DegToRad(-45));
    corner.Rotate(DegToRad(-45));
    Draw(SymbolOf({LineShape(outside, {200, 0}), LineShape(corner, {200, 90})}, {300, 300}, 45, {1, 1}));
    EXPECT_THAT(At(Snap::vertex, {300, 300}), IsAt(308, 308));
}

TEST_F(SnapKinds, APlugInsProceduresComeFirst)
{
    // The table is registered by its address, so it is static and lasts longer than this test.
    static TGMethodTable methods{};
    methods.Pick = [](TGPtr<TGDB>, const TGPoint&, const TGObject*) { return true; };
    methods.CenterSnap = [](TGPtr<TGDB>, const TGObject*, TGPoint& point) { return point = {7, 7}, true; };
    // Ignores the requested kind and gives a fixed point with a distance of 1.
    methods.Snap = [](TGPtr<TGDB>, short, TGPoint&, TGPoint& out, const TGObject*, double& best,
                      const TGRect&) {
        out = {8, 8};
        best = 1;
    };
    const TGUUID kind;
    AddXTNLObject(kind, nullptr, &methods);
    TGObject object = GroupOf({LineShape({0, 0}, {100, 0})}, T::xtnlGrp);
    // The identifier ties the group to the registered procedures.
    object.SetXTNLObjectUUID(kind);
    // The outer group checks that the procedures are also reached for an object inside another
    // one.
    Draw(GroupOf({object}));

    EXPECT_THAT(At(Snap::center, {30, 1}), IsAt(7, 7));
    EXPECT_THAT(At(Snap::vertex, {30, 1}), IsAt(8, 8));
    // For the surface snap the line inside the object still answers, with the nearest point on it.
    EXPECT_THAT(At(Snap::surface, {30, 1}), IsAt(30, 0));
    EXPECT_TRUE(Stays(Snap::percent, {30, 1})); // its Pick function returns no member
}
