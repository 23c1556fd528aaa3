// Every operation must accept every object, including objects without a size and dimensions with missing
// parts. The results must have finite coordinates. An operation that refuses must change nothing, and a
// single undo must restore the drawing.

#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Dimensions/PlaceArea.h"
#include "Tessagramdb/Geometry/Break.h"
#include "Tessagramdb/Geometry/ClipCombine.h"
#include "Tessagramdb/Geometry/OffsetObjects.h"
#include "Tessagramdb/Operations/Attach.h"
#include "Tessagramdb/Operations/Chamfer.h"
#include "Tessagramdb/Operations/Convert.h"
#include "Tessagramdb/Operations/CutWithLine.h"
#include "Tessagramdb/Operations/Fillet.h"
#include "Tessagramdb/Operations/FilletArcs.h"
#include "Tessagramdb/Operations/MakeParallel.h"
#include "Tessagramdb/Operations/TrimAllLines.h"
#include "Tessagramdb/SampleObjects.h"
#include "Tessagramdb/Scenes.h"

#include <functional>

using T = TGObjectType;

namespace {

// The unsound objects below all sit here, so that cuts and picks through this point hit them
// exactly.
constexpr TGPoint kSpot(50, 40);

// Adds to the samples what a drawing can contain but geometry tends to stumble over: lines without
// length, flat boxes, arcs without radius or sweep, polygons with no points or only equal ones,
// and containers and dimensions without members. All are selected, because the commands work on
// the selection.
std::vector<TGObject> SoundAndUnsound()
{
    std::vector<TGObject> objects = SampleObjects();
    for (const T kind : {T::line, T::dimLine, T::guideLine})
        objects.push_back(LineShape(kSpot, kSpot, kind));
    for (const T kind : {T::rect, T::rtRect, T::rrect, T::oval, T::rOval})
        for (const double width : {0, 30})
            objects.push_back(BoxShape(kind, TGRect(kSpot, width, 0)));
    objects.insert(objects.end(), {ArcShape(kSpot, 0, 10, 90), ArcShape(kSpot, 20, 10, 0),
                                   ArcShape(TGRect(kSpot, 20, 0), 10, 90), ArcShape(kSpot, 20, 0, 360)});
    for (const T kind : {T::poly, T::smooth, T::bez})
        for (const std::size_t points : {0, 1, 2, 6})
            objects.push_back(PolyShape(std::vector(points, kSpot), kind));
    for (const T kind : {T::kPath, T::vector, T::grp, T::user, T::kRef})
        objects.emplace_back(kind);
    for (const TGGroupType kind : {TGGroupType::linearDim, TGGroupType::angDim, TGGroupType::radDim,
                                   TGGroupType::leaderDim, TGGroupType::attach})
        objects.emplace_back(T::grp).SetSpecialGroupKind(kind);
    for (TGObject& object : objects)
        object.Select();
    return objects;
}

// A sum is finite only if none of its terms is infinite or NaN, so one test covers several values.
// Groups are checked through their live members, down to any depth.
bool IsFinite(const TGObject& object)
{
    return std::isfinite(ObjectPerimeter(&object) + ObjectArea(&object)) &&
           std::ranges::all_of(Outline(object, 1),
                               [](const TGPoint& p) { return std::isfinite(p.h + p.v); }) &&
           (object.ObjectType() != T::grp || std::ranges::all_of(LiveObjects(object.GroupList()), IsFinite));
}

void ExpectFinite(const std::vector<TGObject>& objects)
{
    // Passes for an empty list, as an operation may refuse an object and return nothing.
    EXPECT_TRUE(std::ranges::all_of(objects, IsFinite));
}

/// Calls `check` for each kind of object, with a drawing that contains two equal ones.
void ForEveryKind(const std::function<void(Scene&)>& check)
{
    const std::vector<TGObject> objects = SoundAndUnsound();
    for (std::size_t i = 0; i < objects.size(); ++i) {
        SCOPED_TRACE(testing::Message() << "object " << i << " of kind " << int(objects[i].ObjectType()));
        // Each object gets a new scene, so nothing that a check does to the drawing carries over
        // to the next kind.
        Scene scene(kPoses[0], {objects[i], objects[i]});
        check(scene);
    }
}

} // namespace

// Runs each command on each kind of object. Depending on the kind, a command may work or refuse;
// both are accepted, as long as the drawing is either unchanged or restored by one undo.
TEST(EveryKind, ACommandOnTheSelectionIsOneStepOrNone)
{
    const std::pair<const char*, void (*)(TGDB&)> commands[] = {
        {"flip", [](TGDB& db) { db.FlipHorizontalCommand(); }},
        {"align", [](TGDB& db) { db.AlignObjectSidesCommand(cmdAlignLeft); }},
        {"align to grid", [](TGDB& db) { db.AlignToGridCommand(); }},
        {"to polygons", [](TGDB& db) { ConvertToPolys(&db, true); }},
        {"to lines", [](TGDB& db) { ConvertToLines(&db); }},
        {"to curves", [](TGDB& db) { ConvertToBezier(&db, true); }},
        {"smooth", [](TGDB& db) { SmoothSelected(&db); }},
        {"unsmooth", [](TGDB& db) { UnsmoothSelected(&db); }},
        {"fit", [](TGDB& db) { OptSmoothSelected(&db); }},
        {"attach", [](TGDB& db) { AttachSelected(&db, true); }},
        {"parallel", [](TGDB& db) { MakeSelectionParallel(&db); }},
        {"trim all", [](TGDB& db) { TrimAllLines(&db); }},
        {"area", [](TGDB& db) { CalcSelectedAreas(&db); }},
        {"cut",
         [](TGDB& db) {
             // Goes through kSpot at a slant, and so straight through the objects that have shrunk
             // to this point.
             CutWithLine(&db, {kSpot - TGPoint(90, 70), kSpot + TGPoint(90, 70)});
         }},
        {"level cut",
         [](TGDB& db) {
             // Runs at the height of kSpot and thus along the flat boxes and arcs, where cut and
             // outline coincide instead of crossing.
             CutWithLine(&db, {kSpot - TGPoint(90, 0), kSpot + TGPoint(90, 0)});
         }},
    };
    for (const auto& [name, command] : commands) {
        SCOPED_TRACE(name);
        ForEveryKind([&](Scene& scene) {
            command(scene.db);
            ExpectFinite(scene.Objects());
            // Undo is tried only if something has changed; after a refusal there is no step to
            // take back.
            EXPECT_TRUE(scene.Unchanged() || scene.UndoRestores());
        });
    }
}

// These functions return new objects instead of changing the drawing, which is why the scene must
// be unchanged at the end, after all calls.
TEST(EveryKind, WhatIsMadeOfAnObjectIsFinite)
{
    ForEveryKind([](Scene& scene) {
        TGDB* db = &scene.db;
        // The first point coincides with the unsound objects, the second is level with it and on
        // the arcs of radius 20, and the third lies off to the side. The first break below gets
        // two different points, except for kSpot itself; the second always gets the same one
        // twice.
        for (const TGPoint& point : {kSpot, TGPoint(70, 40), TGPoint(-30, 11)}) {
            ExpectFinite(LiveObjects(BreakObject(db, scene[0], kSpot, point, false)));
            ExpectFinite(LiveObjects(BreakObject(db, scene[0], point, point, true)));
            ExpectFinite(LiveObjects(CreateParallelOffsetObjects(db, scene[0], point, 5, false, false, 2)));
            if (scene[0]->WhatObjInSet(T::oval, T::arc))
                ExpectFinite({MakeDimensionObject(db, *scene[0], point, false)});
        }
        std::vector<TGObject> combined;
        PerformPolyObjectSetOperation(TPolyOp::Union, scene[0], scene[1], combined);
        ExpectFinite(combined);
        EXPECT_TRUE(scene.Unchanged());
    });
}

// Two equal lines or circles coincide everywhere and have no single crossing to round or bevel.
// The functions must report that, by false or by an empty object, and leave the drawing alone,
// wherever the pick is.
TEST(EveryKind, EqualObjectsMakeNoCorner)
{
    ForEveryKind([](Scene& scene) {
        TGDB* db = &scene.db;
        TGRect circle;
        // Filled in by the fillet functions; the test doesn't read them, since it expects a
        // refusal.
        double start, sweep;
        for (const TGPoint& pick : {kSpot, TGPoint(70, 40), TGPoint(-30, 11)})
            for (const bool given : {false, true}) {
                if (scene[0]->ObjectType() == T::line) {
                    EXPECT_FALSE(Fillet2Lines(db, pick, scene[1], scene[0], circle, start, sweep, 5, given,
                                              false, true, true));
                    EXPECT_TRUE(CreateChamferObject(db, pick, scene[1], scene[0], true).EmptyObject());
                } else if (scene[0]->WhatObjInSet(T::arc, T::oval)) {
                    EXPECT_FALSE(FilletArcNArc(db, pick, scene[1], scene[0], circle, start, sweep, 5, given,
                                               false, true));
                }
            }
        EXPECT_TRUE(scene.Unchanged());
    });
}
