/*
 * Checks what starting the library sets up, how the layer of the selection becomes current, and
 * how a key press that ends a tool is remembered. These rest on state outside the drawing, such as
 * the active drawing and the remembered key, so the order of the steps matters.
 */
#include "Tessagramdb/LibraryStart.h"

#include "Kitextras/Files.h"
#include "Tessagramdb/Commands/EventUtilities.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/TGFileTranslator.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gtest/gtest.h>

#include <QDir>

using Platform::Event;

TEST(LibraryStart, MakesTheFolderForStationeryAndTheFileTranslators)
{
    ITGApplication();
    EXPECT_TRUE(QDir(ApplicationSupportPath()).exists("Stationery"));
    EXPECT_FALSE(FileTranslators().empty());
}

TEST(LibraryStart, TheSelectionsLayerBecomesCurrent)
{
    // Has to come before a drawing is made active below.
    EXPECT_FALSE(HandleGotoLayer({}, 0)); // no drawing is open

    TGDB drawing;
    SetActiveDrawingWindow(&drawing);
    drawing.AddLayer();
    for (const auto& layer : *drawing.Layers())
        layer->LayerList().Append(&drawing, TGObject(TGObjectType::line));
    const auto select = [&](int layer) {
        drawing.GetLayer(layer)->LayerList()[0].Select();
        // Selecting an object directly does not tell the drawing, whose stored selection info
        // would otherwise be out of date.
        drawing.InvalSelectionInfo();
    };

    drawing.ChangeCurrentLayer(0UL);
    drawing.UnselectAll();
    select(1);
    EXPECT_TRUE(HandleGotoLayer({}, 0));
    EXPECT_EQ(drawing.CurrentLayerIndex(), 1u);

    // Adds to the selection on the other layer. The command still counts as handled, but the
    // current layer stays.
    select(0);
    EXPECT_TRUE(HandleGotoLayer({}, 0));
    EXPECT_EQ(drawing.CurrentLayerIndex(), 1u); // the selection is on two layers
}

TEST(EventUtilities, KeysThatLeaveAToolAreKeptInMindUntilCleared)
{
    const auto key = [](Event::Type type, quint16 code) {
        Event event;
        event.type = type;
        event.key = code;
        return event;
    };
    constexpr quint16 kLetter = 0, kReturn = 36, kEscape = 53, kEnter = 76;
    for (const quint16 code : {kReturn, kEscape, kEnter}) {
        // The remembered stop lasts from one call to the next, so each pass has to start without
        // it.
        ClearToolStop();
        EXPECT_FALSE(StopToolEntry(key(Event::Type::KeyUp, code)));
        EXPECT_FALSE(StopToolEntry(key(Event::Type::KeyDown, kLetter)));
        EXPECT_TRUE(StopToolEntry(key(Event::Type::KeyDown, code)));
        // A letter does not stop a tool by itself, but the earlier key still counts, also when
        // asked without an event.
        EXPECT_TRUE(StopToolEntry(key(Event::Type::KeyDown, kLetter)));
        EXPECT_TRUE(StopToolEntry());
    }
}
