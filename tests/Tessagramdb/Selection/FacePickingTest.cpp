/*
 * Checks which straight edge PickFace reports near a point, and for which objects it reports none.
 * The cases go from plain shapes through nested groups and symbols to round shapes, a plug-in's
 * own method and other layers. Scene puts the shapes into a drawing, and the pose that moves them
 * is also applied to the point asked for and to the expected face.
 */
#include "Tessagramdb/Selection/FacePicking.h"

#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/ToolsInHand.h"

using T = TGObjectType;

namespace {

TGObject GroupOf(const TGObject& member, TGObject group = TGObject(T::grp))
{
    group.GroupList().Append(nullptr, member);
    return group;
}

/// Shows the member at its given position, although the definition contains it elsewhere.
TGObject SymbolOf(TGObject member)
{
    TGSymbolDataRef definition;
    // The offset and the origin cancel out: a corner at (0, 0) is stored at (500, 500) and shows
    // at (0, 0) again. A search that ignored the origin would miss by 500.
    member.Offset(nullptr, {500, 500});
    definition.List().Append(nullptr, member);
    definition.SetOrigin({500, 500});
    TGObject instance(T::user);
    instance.UserData().SetSymbolData(definition);
    return instance;
}

} // namespace

TEST(FacePicking, FindsTheEdgeAtAnyDepth)
{
    const TGObject line = LineShape({100, 0}, {100, 50}), box = BoxShape(T::rect, {0, 0, 100, 50});
    TGPath outline;
    outline.MoveTo({0, 0});
    outline.LineTo({100, 0});
    outline.LineTo({100, 50});
    TGObject path(T::kPath);
    path.SetPath(outline);
    const TGObject objects[] = {line,
                                box,
                                PolyShape({{0, 0}, {100, 0}, {100, 50}, {0, 0}}),
                                path,
                                GroupOf(GroupOf(box)),
                                SymbolOf(box),
                                GroupOf(SymbolOf(line)),
                                GroupOf(box, TGObject(T::xtnlGrp, TGUUID()))};
    for (const Pose& pose : kPoses)
        for (const TGObject& object : objects) {
            SCOPED_TRACE(testing::Message() << pose << ", number " << &object - objects);
            Scene scene(pose, {object});
            // The point is one unit beside the edge from (100, 0) to (100, 50), which all the
            // objects contain.
            const FacePickRec picked = PickFace(&scene.db, pose(TGPoint(101, 20)));
            EXPECT_TRUE(picked.found);
            EXPECT_TRUE(Joins(picked.face, pose(TGPoint(100, 0)), pose(TGPoint(100, 50))));
            // The result names the shape that owns the edge, not the group or symbol around it.
            EXPECT_FALSE(picked.object.WhatObjInSet(T::empty, T::grp, T::user, T::xtnlGrp));
        }
}

TEST(FacePicking, OfRoundShapesOnlyCirclesCount)
{
    Scene scene(
        {}, {CircleShape({}, 10), BoxShape(T::oval, {100, -10, 140, 10}), ArcShape({200, 0}, 10, 0, 180)});
    // A circle is found although it has no edge to return, so its face is null. The oval of 40 by
    // 20 is not found, but is still named as the object.
    const FacePickRec circle = PickFace(&scene.db, {10, 0}), oval = PickFace(&scene.db, {100, 0});
    EXPECT_TRUE(circle.found && circle.face.Null());
    EXPECT_TRUE(!oval.found && oval.object.NotEmptyObject());
    // (210, 0) lies on the half circle, which runs clockwise from the top, and yet not even an
    // object is returned. Nothing is near (50, 50).
    for (const TGPoint point : {TGPoint(210, 0), TGPoint(50, 50)})
        EXPECT_TRUE(!PickFace(&scene.db, point).found && PickFace(&scene.db, point).object.EmptyObject());
}

TEST(FacePicking, APlugInMayKnowItsOwnFaces)
{
    const TGUUID kind;
    static TGMethodTable* const methods = CreateMethodTable();
    methods->PickFace = [](TGPtr<TGDB>, const TGPoint& point, const TGObject& object) {
        // (7, 7) is not on the line, so this face can only come from the plug-in's method.
        return FacePickRec{true, {point, {7, 7}}, object};
    };
    AddXTNLObject(kind, nullptr, methods);
    Scene scene({}, {GroupOf(LineShape({0, 0}, {100, 0}), TGObject(T::xtnlGrp, kind))});
    EXPECT_EQ(PickFace(&scene.db, {50, 0}).face, TGLine({50, 0}, {7, 7}));
}

TEST(FacePicking, DimensionsReachTheLayersThatSnapsReach)
{
    Scene scene({}, {LineShape({0, 0}, {100, 0})});
    scene.db.ChangeCurrentLayer(scene.db.AddLayer());
    // The line is on the layer that was current before. With this setting off PickFace no longer
    // reaches it, while the dimension points depend on the drawing's own snap setting.
    TGUserDefaults::SetAllLayers(false);
    EXPECT_FALSE(PickFace(&scene.db, {50, 0}).found);
    EXPECT_TRUE(GetFaceDimensionPts(&scene.db, {50, 0}).found);
    scene.db.SetSnapAllVisibleLayers(false);
    EXPECT_FALSE(GetFaceDimensionPts(&scene.db, {50, 0}).found);
    TGUserDefaults::ResetAllLayers();
}
