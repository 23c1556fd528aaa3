/*
 * Checks the area labels and texts on paths that objects carry: their ink must fall where the
 * drawing call says, their units must follow the drawing's, and their numbers must use the scale
 * of the layer they lie on. The active drawing is shared state, and one test switches it to show
 * that labels do not depend on it.
 */
#include "Tessagramdb/Drawing/ObjectLabels.h"

#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGTextOnPath.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DrawingPage.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gtest/gtest.h>

namespace {

/// Lets these kinds have labels, whatever the program allows.
const TGMethods labelled({TGObjectType::oval}, [](TGMethodTable& table) {
    table.CanChangeAttr = [](const TGObject*, long) { return true; };
});

constexpr double kZoom = 2;

// Bounding box of the ink in drawing units: at zoom 2, pixel 3 covers 1.5 to 2. The page has to
// start at the origin. Pale edges count too, since the threshold is close to white.
TGRect Inked(const QImage& image)
{
    TGRect inked;
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            if (qGray(image.pixel(x, y)) < 250)
                inked |= TGRect(x, y, x + 1, y + 1) / kZoom;
    return inked;
}

} // namespace

TEST(ObjectLabels, AreDrawnWhereTheyAreMeasured)
{
    TGObject oval(TGObjectType::oval);
    oval.SetDataRect(TGRect(30, 30, 150, 90));
    TGLiveArea area;
    area.SetShowArea(true);
    area.SetShowPerim(true);
    area.SetTextSize(10);
    area.SetTextFont(Platform::Font("LiberationSans", 12));
    TGText text;
    text.SetText(QStringLiteral("round and round it goes"));
    text.SetTextFont(Platform::Font("LiberationSans", 12));
    TGAttributeRec attributes = oval.Attributes();
    attributes.SetLiveArea(TGSharedResource<TGLiveArea>(area));
    attributes.SetTextOnPath(TGSharedResource<TGTextOnPath>(TGTextOnPath(text)));
    oval.SetAttributes(attributes);

    const QRectF page(0, 0, 180, 120);
    for (const auto label : {DrawLiveArea, DrawTextOnPath}) {
        TGRect measured;
        const QImage image =
            DrawnOnPage(page, kZoom, [&](TGStrokeworks* env) { label(env, &oval, true, &measured); });
        const TGRect inked = Inked(image);
        ASSERT_FALSE(inked.Null());
        TGRect grown = measured;
        // One unit, or two pixels at this zoom, allows for smoothed edges.
        grown.Outset(1);
        EXPECT_TRUE(grown.Contains(inked)) << qPrintable(inked.Description() + measured.Description());
    }
}

TEST(ObjectLabels, FollowTheDrawingsUnitsOfAreasUnlessTheyHaveTheirOwn)
{
    TGDB db;
    TGUnitRecord units = db.DefaultUnits();
    units.SetAreaUnits(kSquareMetres);
    units.SetAreaAccuracy(4);
    db.SetDefaultUnits(units);
    TGObject group(TGObjectType::grp);
    // The first room has the drawing's own area units and accuracy and so follows them; the second
    // differs in its decimals and must stay as it is.
    for (const int decimals : {4, 2}) {
        TGObject room(TGObjectType::oval);
        room.SetLiveArea(TGSharedResource<TGLiveArea>(TGLiveArea(kSquareMetres, decimals)));
        group.GroupList().Append(nullptr, room);
    }
    db.CurrentList().Append(&db, group)->Select();
    db.SetSelectUndo();
    // Gives the test something to undo that is older than the change of units.
    db.OffsetSelection({10, 10});
    units.SetAreaAccuracy(1);
    db.SetDefaultUnits(units);
    units.SetAreaUnits(kSquareFeet);
    db.SetDefaultUnits(units);
    for (const bool isUndone : {false, true}) {
        if (isUndone)
            db.Undo();
        const TGObjectList rooms = db.CurrentList()[0].GroupList();
        // Four decimals became one, then square metres became square feet. Undoing the move must
        // not bring the old units back.
        EXPECT_EQ(*rooms[0].LiveArea(), TGLiveArea(kSquareFeet, 1));
        EXPECT_EQ(*rooms[1].LiveArea(), TGLiveArea(kSquareMetres, 2));
    }
}

TEST(ObjectLabels, AnAreaIsToldAtTheScaleOfItsOwnLayer)
{
    TGObject room(TGObjectType::oval), group(TGObjectType::grp);
    room.SetDataRect(TGRect(80, 50, 90, 60));
    TGLiveArea label;
    label.SetShowArea(true);
    room.SetLiveArea(TGSharedResource<TGLiveArea>(label));
    group.GroupList().Append(nullptr, room);

    for (const TGObject& object : {room, group}) {
        TGDB db, other;
        const TGObject& stored = *db.CurrentList().Append(&db, object);
        const auto seen = [&] {
            return DrawnOnPage({0, 0, 180, 120}, kZoom, [&](TGStrokeworks* env) { db.DrawDB(env); });
        };
        SetActiveDrawingWindow(&db);
        const double widthAtFullSize = stored.Extents().Width();
        // A huge scale makes the area a longer number and the label wider, which the extents must
        // show at the end.
        db.CurrentLayer()->SetEffectiveScale(1e6);
        const QImage expected = seen();

        db.AddLayer()->SetEffectiveScale(10);
        EXPECT_TRUE(seen() == expected);
        other.SetDefaultUnits(TGUnitRecord(kMiles, 0));
        SetActiveDrawingWindow(&other);
        EXPECT_TRUE(seen() == expected);
        // Leaves no pointer to the two drawings, which end with this round.
        SetActiveDrawingWindow(nullptr);
        EXPECT_TRUE(seen() == expected);
        EXPECT_GT(stored.Extents().Width(), widthAtFullSize + 10);
    }
}
