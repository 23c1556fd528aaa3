/*
 * Checks a sample house plan the way a user would meet it. The fixture writes the plan into a
 * temporary folder, opens it from there and keeps the open document for the test. The tests read
 * the database behind that document, add objects to it, or compare pictures of its canvas. Places
 * in the house are given in meters and converted by At(). Open() can be called again within a test
 * and then replaces the document, so whatever was taken from the earlier one has to be fetched
 * anew.
 */
#include "SamplePlan.h"

#include "Harness/Pictures.h"
#include "Harness/SavedDrawing.h"
#include "Tessagram/Application/StartAndEnd.h"
#include "Tessagram/Documents/AttributeCommands.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/Files/SaveDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "TessagramPro/Tools/Flood/FloodCheck.h"
#include "Tessagramdb/Attributes/Changes/EyeDropper.h"
#include "Tessagramdb/Attributes/Changes/ShownAttributes.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Dimensions/MakeDimensions.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/PlaceSymbols.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Text/TGText.h"

#include <QPointer>
#include <QTemporaryDir>

class SamplePlan : public testing::Test
{
protected:
    static void SetUpTestSuite() { StartTessagram(); }

    // Google Test creates a new fixture object for each test, so a test may change and even save
    // its plan without affecting the next one.
    void SetUp() override
    {
        ASSERT_TRUE(SaveSamplePlan(path));
        Open();
    }
    void TearDown() override { delete document; }

    void Open()
    {
        // The QPointer turns null when its document is destroyed. The first call therefore deletes
        // null, and TearDown() has nothing left to delete if opening fails.
        delete document;
        document = dynamic_cast<TGDrawingDocument*>(OpenDocument(path));
        ASSERT_TRUE(document);
        // A fixed size makes pictures taken before and after reopening comparable pixel by pixel.
        document->Window()->resize(900, 700);
        document->DB()->SetDeferInvalNotifications(true); // despite its name, `true` posts them at once
    }
    /// The drawing as the canvas shows it, after repainting only what was invalidated.
    QImage Seen() const
    {
        TGDrawingCanvas& canvas = *document->drawingWindowController()->drawingCanvas();
        canvas.redrawNow();
        return canvas.grab().toImage();
    }

    /// Converts meters from the northwest corner of the house.
    static TGPoint At(const TGPoint& place) { return (place + TGPoint(3.1, 2.75)) * kMeter; }

    // Points on paper for one meter at a scale of 1:50: 1000 mm / 50 = 20 mm, which is about 56.7
    // points.
    static constexpr double kMeter = 1000 / 50.0 * 72 / 25.4;
    // Must be declared before path, because members are initialized in this order and path is
    // built from the folder. The directory is removed together with the fixture.
    const QTemporaryDir folder;
    const QString path = folder.filePath("plan.tx10");
    QPointer<TGDrawingDocument> document;
};

TEST_F(SamplePlan, ShowsTheHouse)
{
    EXPECT_TRUE(MatchesPicture(Picture(*document->DB()), "SamplePlan"));
}

TEST_F(SamplePlan, EachWallDoorAndCupboardCanBeMovedAlone)
{
    constexpr double kIntoNeighbors = 0.1; // the fills of walls reach into them
    const struct
    {
        const char* name;
        // place is a point on the object, where it is picked; size is the width and height
        // expected of its bounds. Both are in meters, and the sizes fit together: the east wall is
        // 8.2 - 2 * 0.36 = 7.48 high because it stands between the north and south walls.
        TGPoint place, size;
    } rows[] = {{"north", {3, 0.18}, {11.6, 0.36}},           {"east", {11.42, 2}, {0.36, 7.48}},
                {"south", {6, 8.02}, {11.6, 0.36}},           {"west", {0.18, 2}, {0.36, 7.48}},
                {"middle", {7.5, 3.54}, {10.88, 0.12}},       {"kitchen, hall", {3.36, 2}, {0.12, 3.12}},
                {"hall, bath", {5.86, 1}, {0.12, 3.12}},      {"bath, study", {8.36, 2}, {0.12, 3.12}},
                {"living, bedroom", {6.66, 6}, {0.12, 4.24}}, {"door", {4.12, 4}, {0.9, 1.05}},
                {"window", {7.3, 0.1}, {0.9, 0.4}},           {"wardrobe", {5.5, 1}, {0.6, 1.44}}};
    const TGPtr<TGDB> plan = document->DB();
    plan->SetZoom(2);
    for (const auto& row : rows) {
        SCOPED_TRACE(row.name);
        TGObjectSpec object, part;
        ASSERT_TRUE(PickObject(plan, At(row.place), object, part));
        // Width and height are compared together, as the distance between the two sizes taken as
        // points.
        EXPECT_LT(LineLength(object->Bounds(plan).Size() / kMeter, row.size), kIntoNeighbors);
        const auto look = ShownAttributes(GiverOfLook(plan, part));
        EXPECT_TRUE(look->PenPattern() && look->FillPattern()) << "another one can look like it";
    }
    TGObjectSpec window, part;
    ASSERT_TRUE(PickObject(plan, At({7.3, 0.1}), window, part));
    // The north wall reaches from 0 to 0.36, so the window may extend at most 2 cm into the room.
    EXPECT_LT(window->Bounds(plan).bottom, At({0, 0.38}).v) << "it would hide a part of the sink";
}

TEST_F(SamplePlan, ItsWallsAndClosedDoorsBoundTheRooms)
{
    const TGPtr<TGDB> plan = document->DB();
    document->showView({0, 0}, 0.5);
    std::vector<TGRect> rooms;
    // The floors provide the expected rooms, so their bounds are copied before the layer is hidden
    // below.
    for (const TGObject& floor : plan->FindLayer(u"Floors"_qs)->LayerList())
        if (floor.LiveArea())
            rooms.push_back(floor.Bounds(plan));
    ASSERT_EQ(rooms.size(), 6u);
    // With these layers hidden, their edges can't stop the search, and what is still visible has
    // to enclose the room by itself.
    for (const QString& layer : {u"Floors"_qs, u"Furniture"_qs})
        plan->FindLayer(layer)->SetVisible(false);
    for (const TGRect& room : rooms) {
        const std::optional<FloodRegion> found = FindClosedArea(plan, room.MidPt(), FloodDoors::closed);
        ASSERT_TRUE(found);
        // The rooms are rectangles. A gap in a wall would let the region grow beyond its room, and
        // a stray line inside would make it smaller.
        EXPECT_NEAR(ObjectArea(&found->outline), room.Width() * room.Height(), 0.01);
    }
}

TEST_F(SamplePlan, ItsNextDimensionIsInMetresToo)
{
    // The line is 72 / 2.54 points or 1 cm long on paper, which stands for 50 cm at 1:50.
    const TGObject dimension = MakeDimensionObject(document->DB(), TGLine({0, 0}, {72 / 2.54, 0}), {14, -20});
    EXPECT_EQ(StringWithDimensionSymbolsRemoved(dimension.GroupList()[0].DimText()), u"0.50"_qs);
    EXPECT_EQ(document->DB()->NudgeString(), u"0.025 m"_qs);
}

TEST_F(SamplePlan, WhatIsAddedIsWrittenLikeWhatIsThere)
{
    const TGPtr<TGDB> plan = document->DB();
    const TGObject added =
        MakeDimensionObject(plan, TGLine({0, 0}, {72 / 2.54, 0}), {14, -20}).GroupList()[0];
    int dimensions = 0, areas = 0;
    for (TGObjectIterator all(plan, false, &TGObject::VisibleObjectTest, AllLayers); all.Next();) {
        const TGObject& object = *all.Object();
        // The counter is raised inside the condition. As it starts at 0, the result is nonzero and
        // doesn't influence the branch.
        if (const TGObject* const own = MeasuringPartOf(object); own && ++dimensions) {
            EXPECT_EQ(added.TextFont().Name(), own->TextFont().Name());
            EXPECT_EQ(added.TextSize(), own->TextSize());
        }
        if (object.LiveArea() && ++areas)
            EXPECT_EQ(NewLiveArea(*plan).AreaAccuracy(), object.LiveArea()->AreaAccuracy());
    }
    // Without these two checks, a plan that has no dimensions or areas would pass, since the loop
    // would compare nothing.
    EXPECT_GT(dimensions, 0);
    EXPECT_GT(areas, 0);
}

TEST_F(SamplePlan, ItsNextTreeIsAsLargeAsTheOthers)
{
    const TGPtr<TGDB> plan = document->DB();
    // Each symbol found replaces the current one, so the last one in the plan is used for the new
    // symbol.
    for (TGObjectIterator all(plan, false, &TGObject::VisibleObjectTest, AllLayers); all.Next();)
        if (all.Object()->ObjectType() == TGObjectType::user)
            SetCurrentSymbol(plan, *all.Object());
    EXPECT_EQ(MakeSymbol(plan, {}, false).SymHScale(), 1);
}

TEST_F(SamplePlan, TheFiguresOfItsTableLineUp)
{
    const TGPtr<TGDB> plan = document->DB();
    // The same unit also occurs in texts elsewhere; the table is recognized by its place in the
    // right quarter of the drawing.
    const double tableLeft = 0.75 * plan->DrawingSize().h;
    std::vector<double> ends;
    for (TGObjectIterator all(plan, false, &TGObject::VisibleObjectTest, AllLayers); all.Next();)
        if (const TGText* text = all.Object()->TextData())
            if (text->GetText().endsWith(u"m²") && text->Bounds().left > tableLeft) {
                ends.push_back(text->Bounds().right);
                EXPECT_EQ(text->TextAlignmet(), Platform::TextAlignment::Right)
                    << "also when they are changed";
            }
    // This has to stop the test when nothing is found, because min and max of an empty range are
    // undefined.
    ASSERT_EQ(ends.size(), 7u);
    EXPECT_NEAR(std::ranges::min(ends), std::ranges::max(ends), 1);
}

TEST_F(SamplePlan, LooksTheSameAfterEveryWayBack)
{
    TGDB& plan = *document->DB();
    document->showView({200, 150}, 2);
    // Seen() repaints just the invalidated parts, so a change that forgets to invalidate something
    // leaves old pixels behind and shows up as a difference.
    const QImage view = Seen();
    const auto isBack = [&](const char* name) { return SamePicture(Seen(), view, name); };

    document->scrollCommand(TGCommandType::pageDn);
    EXPECT_NE(Seen(), view);
    document->showView({200, 150}, 2);
    EXPECT_TRUE(isBack("scrolled"));
    document->zoomIn();
    EXPECT_NE(Seen(), view);
    document->previousView();
    EXPECT_TRUE(isBack("zoomed"));

    plan.SelectAll();
    plan.SetNudgeAmount(30);
    document->nudgeCommand(TGCommandType::nudgeRt);
    // The selection is cleared before each picture from here on, so that the pictures differ by
    // the drawing alone.
    plan.UnselectAll();
    const QImage moved = Seen();
    EXPECT_NE(moved, view);
    document->UndoManager()->Undo();
    plan.UnselectAll();
    EXPECT_TRUE(isBack("undone"));
    document->UndoManager()->Redo();
    plan.UnselectAll();
    EXPECT_TRUE(SamePicture(Seen(), moved, "redone"));

    // The file is saved in the redone state, which is why the reopened drawing is compared with
    // moved and not with view.
    ASSERT_TRUE(SaveDocument(*document));
    Open();
    // plan refers to the database of the document that Open() has just deleted, so the new
    // document is asked for its own.
    EXPECT_EQ(document->DB()->Zoom(), 2) << "the view is kept in the file";
    EXPECT_TRUE(SamePicture(Seen(), moved, "reopened"));
}
