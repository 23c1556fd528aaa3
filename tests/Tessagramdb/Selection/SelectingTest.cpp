/*
 * Checks which objects a marquee, a swipe, a lasso or a followed chain takes. The gesture helpers
 * ask the live selection functions what a gesture would affect and turn the answer into list
 * indexes, so expected values are positions in drawing order, counted from 0. Those functions
 * leave the selection as it is. SelectRect, DrawLiveHandles and SelectAdjoining do change it, and
 * Selected reads it back.
 */
#include "Tessagramdb/Selection/LiveSelection.h"

#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/SampleObjects.h"
#include "Tessagramdb/Scenes.h"
#include "Tessagramdb/Selection/SelectAdjoining.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Text/CreateTextObject.h"

#include <QScopedValueRollback>

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using T = TGObjectType;
using enum SelectionType;

namespace {

class Selecting : public testing::Test
{
protected:
    // Returns the object in the list itself, so a test can select, hide or delete it after
    // drawing.
    TGObject& Draw(const TGObject& object) { return *db.CurrentList().Append(&db, object); }

    std::vector<long> Selected()
    {
        std::vector<long> indexes;
        for (TGObjectIterator objects(&db, false, &TGObject::SelectedObjectTest, AllLayers); objects.Next();)
            indexes.push_back(objects.Spec().Index());
        return indexes;
    }

    // The flag paired with each object has to match its present selection, not the one the gesture
    // would lead to.
    static std::vector<long> Indexes(const TGAffectedObjects& objects)
    {
        std::vector<long> indexes;
        for (const auto& [object, selected] : objects) {
            EXPECT_EQ(selected, object->Selected());
            indexes.push_back(object.Index());
        }
        return indexes;
    }

    // Without toggle, objects that are already selected are left out. With it, a marquee reports
    // all that would be selected afterwards, while Swipe and Lasso report the objects whose state
    // would flip.
    std::vector<long> Marquee(const TGRect& rect, SelectionType type, bool toggle = false)
    {
        return Indexes(ObjectsAffectedByLiveSelection(&db, rect, type, toggle));
    }
    std::vector<long> Swipe(const std::vector<TGPoint>& path, bool toggle = false)
    {
        return Indexes(ObjectsAffectedBySwipeSelection(&db, TGPolygonRef(path), toggle));
    }
    std::vector<long> Lasso(const std::vector<TGPoint>& polygon, bool toggle = false)
    {
        return Indexes(ObjectsAffectedByPolySelection(&db, TGPolygonRef(polygon), toggle));
    }

    TGDB db;
};

} // namespace

TEST_F(Selecting, ARectangleGoesByExtentsAndAMarqueeByShapes)
{
    Draw(LineShape({0, 0}, {100, 100}));
    Draw(LineShape({70, 10}, {80, 10}));
    const TGRect corner(60, 0, 100, 30);
    // The diagonal's bounds overlap this corner, but the line itself is already at v = 60 where
    // the corner begins, so only the short line is touched. From h = 20 on, the wider rectangle
    // does meet it.
    EXPECT_THAT(Marquee(corner, touching), ElementsAre(1));
    EXPECT_THAT(Marquee({20, 0, 100, 30}, touching), ElementsAre(0, 1));
    EXPECT_THAT(Marquee({20, 0, 100, 30}, enclosed), ElementsAre(1));

    EXPECT_EQ(SelectRect(&db, false, enclosed, corner), db.CurrentList()[1].Extents());
    // SelectRect goes by extents, so here the diagonal counts as touched. The short line is
    // selected already, and the returned rectangle covers only what was added.
    EXPECT_EQ(SelectRect(&db, false, touching, corner), db.CurrentList()[0].Extents());
    EXPECT_THAT(Selected(), ElementsAre(0, 1));
    DeSelObject(0, db.CurrentList());
    // Toggling selects the diagonal, which was just deselected, and drops the short line.
    SelectRect(&db, true, touching, corner);
    EXPECT_THAT(Selected(), ElementsAre(0));
}

TEST_F(Selecting, OfAReferenceOnlyWhatItShowsIsTouched)
{
    TGObject walls(T::grp);
    walls.GroupList().Append(nullptr, LineShape({0, 10}, {100, 10}));
    walls.GroupList().Append(nullptr, LineShape({0, 90}, {100, 90}));
    TGReferenceDataRef site;
    site.SetLayerNames({"Walls"});
    site.SetObjList(TGObjectList(nullptr, walls));
    // Of the line at 10 only the part up to h = 50 is seen, and the line at 90 not at all. The
    // mask's own edge is no target either.
    site.SetClipMask(TGPolygonRef(TGRect(0, 0, 50, 50)));
    TGObject reference(T::kRef);
    reference.SetReferenceData(site);
    Draw(reference);
    EXPECT_THAT(Marquee({20, 5, 30, 15}, touching), ElementsAre(0));
    EXPECT_THAT(Marquee({20, 20, 30, 40}, touching), IsEmpty());
    EXPECT_THAT(Marquee({45, 20, 60, 40}, touching), IsEmpty()) << "across the mask";
    EXPECT_THAT(Marquee({20, 45, 30, 95}, touching), IsEmpty()) << "what lies outside the mask";
    EXPECT_THAT(Marquee({60, 5, 70, 15}, touching), IsEmpty());
    EXPECT_THAT(Swipe({{20, 5}, {20, 40}}), ElementsAre(0));
}

TEST_F(Selecting, OfAGroupOrSymbolWhatItHoldsIsTouched)
{
    TGObject room(T::grp);
    room.GroupList().Append(nullptr, LineShape({0, 10}, {100, 10}));
    // Stretches the bounds of the whole down to 75, so there is empty space between the two lines
    // that a gesture must not take for a hit.
    room.GroupList().Append(nullptr, LineShape({20, 70}, {30, 75}));
    TGSymbolDataRef definition;
    definition.List().Append(nullptr, room);
    TGObject symbol(T::user);
    symbol.UserData().SetSymbolData(definition);
    for (const TGObject& object : {room, symbol}) {
        db.CurrentList().clear();
        Draw(object);
        EXPECT_THAT(Marquee({20, 5, 30, 15}, touching), ElementsAre(0));
        EXPECT_THAT(Marquee({10, 60, 40, 90}, touching), ElementsAre(0)) << "round a part of it";
        EXPECT_THAT(Marquee({50, 20, 90, 60}, touching), IsEmpty());
        EXPECT_THAT(Swipe({{50, 20}, {90, 60}}), IsEmpty());
    }
}

TEST_F(Selecting, EveryKindIsTakenByEveryGesture)
{
    for (const TGObject& sample : SampleObjects()) {
        SCOPED_TRACE(testing::Message() << "kind " << int(sample.ObjectType()));
        db.CurrentList().clear();
        TGRect all = Draw(sample).Bounds();
        // The margin keeps the outline clear of the object, so a swipe along it crosses nothing
        // while a marquee or lasso of the same size encloses it.
        all.Outset(100);
        EXPECT_THAT(Marquee(all, enclosed), ElementsAre(0));
        EXPECT_THAT(Marquee(all + TGPoint(1000, 0), touching), IsEmpty());
        EXPECT_THAT(Swipe(TGPolygonRef(all).Points()), IsEmpty());
        if (sample.ObjectType() != T::guideLine) // guide lines belong to no layer
            EXPECT_THAT(Lasso(TGPolygonRef(all).Points()), ElementsAre(0));
        if (sample.ObjectType() == T::point)
            continue;
        // The left half ends at the middle of the object, so it touches the object without
        // enclosing it.
        const TGRect half(all.TopLeft(), all.BottomMid());
        EXPECT_THAT(Marquee(half, enclosed), IsEmpty());
        EXPECT_THAT(Marquee(half, touching), ElementsAre(0));
        // Goes down the middle and then across it, so the path crosses the object in both
        // directions.
        EXPECT_THAT(Swipe({all.TopMid(), all.BottomMid(), all.MidLeft(), all.MidRight()}), ElementsAre(0));
    }
}

TEST_F(Selecting, WhatIsHiddenDeletedOrOfAnExcludedKindIsLeftAlone)
{
    Draw(LineShape({10, 10}, {90, 10})).SetHidden(true);
    Draw(LineShape({10, 20}, {90, 20})).SetDeleted(true);
    Draw(CircleShape({50, 50}, 10));
    // Switches off ovals alone. The circle is visible and lies in the way of each gesture, so this
    // filter is the only thing that spares it.
    const QScopedValueRollback noOvals(gSelDiscrim, SelDiscrimT(T::oval, false));
    const TGRect all(0, 0, 100, 100);
    EXPECT_TRUE(SelectRect(&db, true, touching, all).Null());
    EXPECT_THAT(Marquee(all, touching), IsEmpty());
    EXPECT_THAT(Swipe({{50, 0}, {50, 100}}), IsEmpty());
    EXPECT_THAT(Lasso(TGPolygonRef(all).Points()), IsEmpty());
}

TEST_F(Selecting, ATogglingMarqueeShowsWhatItThenSelects)
{
    Draw(LineShape({500, 10}, {590, 10})).Select();
    Draw(LineShape({10, 20}, {90, 20})).Select();
    Draw(LineShape({10, 30}, {90, 30}));
    Draw(LineShape({500, 40}, {590, 40}));
    Draw(LineShape({500, 50}, {590, 50})).Select();
    const TGRect rect(0, 0, 100, 100);
    EXPECT_THAT(Marquee(rect, enclosed), ElementsAre(2));
    // Object 1 is inside and selected, so it drops out. Object 2 is inside and joins, while 0 and
    // 4 are outside and stay selected.
    EXPECT_THAT(Marquee(rect, enclosed, true), ElementsAre(0, 2, 4));

    // This call also carries out the selection, even with nothing to draw on, and must end with
    // the indexes the toggling marquee announced.
    for (const TGObjectSpec& object : MarqueeCandidates(&db, rect, true))
        DrawLiveHandles(nullptr, object, enclosed, rect, true, true);
    EXPECT_THAT(Selected(), ElementsAre(0, 2, 4));
}

TEST_F(Selecting, ASwipeTakesWhatItCrosses)
{
    Draw(CircleShape({85, 15}, 5)); // in a corner of the segment's bounds
    Draw(CircleShape({50, 50}, 5));
    TGObject group(T::grp);
    group.GroupList().Append(nullptr, LineShape({0, 50}, {10, 90}));
    group.GroupList().Append(nullptr, LineShape({60, 10}, {70, 10}));
    Draw(group);
    EXPECT_THAT(Swipe({{0, 0}, {100, 100}}), ElementsAre(1));
    // The last stretch is at v = 17 where it passes h = 85, which is within the first circle. The
    // result is in list order, although the path meets the second circle first.
    EXPECT_THAT(Swipe({{100, 100}, {0, 0}, {100, 20}}), ElementsAre(0, 1));
    EXPECT_THAT(Swipe({{65, 50}, {65, 0}}), ElementsAre(2));

    SelObject(1, db.CurrentList());
    // The circle is selected now, so a plain swipe has nothing to add, and a toggling one reports
    // it.
    EXPECT_THAT(Swipe({{0, 0}, {100, 100}}), IsEmpty());
    EXPECT_THAT(Swipe({{0, 0}, {100, 100}}, true), ElementsAre(1));
}

TEST_F(Selecting, APolygonTakesWhatLiesWhollyInside)
{
    Draw(LineShape({10, 10}, {40, 10}));
    Draw(LineShape({10, 20}, {90, 20}));
    Draw(LineShape({10, 30}, {40, 30})).Select();
    // Inside means h + v below 100. The second line ends at 90 + 20 = 110 and is left out, and the
    // third is inside but already selected.
    EXPECT_THAT(Lasso({{0, 0}, {100, 0}, {0, 100}}), ElementsAre(0));
    EXPECT_THAT(Lasso({{0, 0}, {100, 0}, {0, 100}}, true), ElementsAre(0, 2));
}

TEST_F(Selecting, APolygonTakesACurveThatIsSeenInside)
{
    // The control points are at h = 110, but the curve reaches only 50 * 0.25 + 110 * 0.75 = 95.
    // It therefore fits a lasso that ends at 100 and not one that ends at 90.
    Draw(PolyShape({{50, 10}, {50, 10}, {110, 10}, {110, 90}, {50, 90}, {50, 90}}, T::bez));
    Draw(PolyShape({{50, 10}, {110, 50}, {50, 90}, {-10, 50}, {50, 10}}, T::smooth));
    TGPath path;
    path.MoveTo({50, 10});
    path.CurveTo({110, 10}, {110, 90}, {50, 90});
    TGObject pathObject(T::kPath);
    pathObject.SetPath(path);
    Draw(pathObject);
    // Control points are outside the first lasso, and corners of the bounds are outside the second.
    EXPECT_THAT(Lasso(TGPolygonRef(TGRect(0, 5, 100, 95)).Points()), ElementsAre(0, 1, 2));
    EXPECT_THAT(Lasso({{50, -20}, {130, 50}, {50, 120}, {-30, 50}, {50, -20}}), ElementsAre(0, 1, 2));
    EXPECT_THAT(Lasso(TGPolygonRef(TGRect(0, 5, 90, 95)).Points()), IsEmpty());
}

TEST_F(Selecting, APolygonTakesWhatIsSeenInsideWhereverTheCornersOfItsBoxLie)
{
    const double slant = DegToRad(45);
    TGObject level(T::grp), text, symbol(T::user);
    level.GroupList().Append(nullptr, BoxShape(T::rect, {-60, -8, 0, 8}));
    level.GroupList().Append(nullptr, CircleShape({50, 0}, 8));
    TGObject& dimension = *level.GroupList().Append(nullptr, LineShape({-40, 0}, {40, 0}, T::dimLine));
    dimension.SetTextRect({-10, -9, 10, -1});
    dimension.SetDimFlag(TGDimensionDataRef::rotatedText, true);
    dimension.SetDimFlag(TGDimensionDataRef::arrowsInside, true);
    // Reaches far outside both lassos, so the group is taken only if hidden members are
    // disregarded.
    level.GroupList().Append(nullptr, LineShape({0, 0}, {0, 500}))->SetHidden(true);
    TGObject turned = level.Copy();
    turned.Rotate(&db, slant, {});
    CreateTextObject("Living room 24.5 m2", 16, false, false, 0, {}, text);
    text.SetRotationAngle(slant);
    // Moves the middle of the text to the origin, round which the group and the symbol are turned
    // too.
    text.Offset(nullptr, -text.Bounds().MidPt());
    TGSymbolDataRef definition;
    definition.List().Append(nullptr, level);
    symbol.UserData().SetSymbolData(definition);
    symbol.SetSymHScale(-1);
    symbol.SetSymbolAngle(slant);
    for (const TGObject& object : {turned, text, symbol})
        Draw(object);
    EXPECT_THAT(Lasso({{-60, -80}, {80, 60}, {60, 80}, {-80, -60}}), ElementsAre(0, 1, 2));
    // The same slanted band cut short. It ends about 56.6 from the origin, while the turned circle
    // reaches 50 + 8 = 58.
    EXPECT_THAT(Lasso({{-60, -80}, {50, 30}, {30, 50}, {-80, -60}}), IsEmpty());
}

// From the first line the chain goes through {100, 0} to the arc and on to the Bezier, and through
// {0, 0} to the polygon. At {100, 0} two objects fit, and the arc is taken because it lies in
// front.
TEST_F(Selecting, AChainIsFollowedBothWaysAndRoundOnce)
{
    Draw(LineShape({100, 0}, {0, 0})).Select();
    Draw(LineShape({100, 0}, {150, -50})); // a branch behind the arc
    Draw(ArcShape({100, 50}, 50, 0, 180));
    // The first and last points are control points away from the curve, so the ends that count are
    // {0, 100} and {101.5, 100}. The gap of 1.5 to the arc's end is bridged, but the gap of 2.5 to
    // the next line is not.
    Draw(PolyShape({{-9, 9}, {0, 100}, {30, 130}, {70, 130}, {101.5, 100}, {9, 9}}, T::bez));
    Draw(LineShape({0, 102.5}, {0, 200})); // too far away
    Draw(PolyShape({{0, 0}, {-30, 20}, {0, 50}}));
    Draw(LineShape({0, 50}, {0, 70})).SetHidden(true);
    db.SelectAdjoining();
    EXPECT_THAT(Selected(), ElementsAre(0, 2, 3, 5));
    // Following a chain changes only the selection and leaves nothing to undo.
    EXPECT_FALSE(db.UndoAvailable());

    db.CurrentList().clear();
    for (int side = 0; side < 4; ++side)
        Draw(LineShape(TGRect(0, 0, 50, 50).GetPt(side), TGRect(0, 0, 50, 50).GetPt(side + 1)));
    SelObject(0, db.CurrentList());
    SelObject(1, db.CurrentList());
    // A chain is followed from a single selected object. With two selected, the selection stays as
    // it was.
    db.SelectAdjoining();
    EXPECT_THAT(Selected(), ElementsAre(0, 1));
    DeSelObject(1, db.CurrentList());
    db.SelectAdjoining();
    EXPECT_THAT(Selected(), ElementsAre(0, 1, 2, 3));
}

TEST_F(Selecting, AChainCanBeShownWithoutSelectingIt)
{
    Draw(LineShape({0, 10}, {30, 10}));
    Draw(LineShape({30, 10}, {60, 10}));
    Draw(LineShape({70, 10}, {99, 10}));
    const QImage picture = DrawnOnPage({0, 0, 100, 20}, 1, [this](TGStrokeworks* env) {
        AddAdjoiningSpec(&db, env, TGObjectSpec(0, db.CurrentList()));
    });
    // The starting line itself is not drawn, only the one that joins it at {30, 10}. The third
    // begins 10 beyond the end of the second and is no part of the chain.
    EXPECT_EQ(picture.pixelColor(15, 10), Qt::white);
    EXPECT_NE(picture.pixelColor(45, 10), Qt::white);
    EXPECT_EQ(picture.pixelColor(85, 10), Qt::white);
    EXPECT_THAT(Selected(), IsEmpty());
}
