/*
 * Drives symbol drops and guide line drags on the canvas with real Qt events and checks what ends
 * up in the drawing. Library fills a second document through the clipboard, DragOutOf has that
 * library's list view make the drag data, and Drop sends the enter and drop events straight to the
 * canvas, so no drag loop runs. The fixture's document, db and window stand for the drawing shown
 * last, and Show changes them.
 */
#include "Tessagram/Documents/DocumentWindow.h"
#include "Tessagram/Documents/TGSymbolDocument.h"
#include "Tessagram/Documents/TGSymbolDragItem.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "scenarios/Scenario.h"

#include <QDropEvent>
#include <QListView>
#include <QMimeData>

namespace {

class Drops : public Scenario
{
protected:
    /// A library with one symbol. The box from which it was made stays in the drawing, selected.
    TGDocument* Library()
    {
        Given({BoxShape(TGObjectType::rect, {100, 100, 140, 120})});
        db->SelectAll();
        document->copy();
        TGDocument* const library = NewLibrary();
        library->paste();
        return library;
    }
    static std::unique_ptr<QMimeData> DragOutOf(const TGDocument& library)
    {
        QListView& symbols = *library.Window()->findChild<QListView*>();
        symbols.setCurrentIndex(symbols.model()->index(0, 0)); // by the press
        return std::unique_ptr<QMimeData>(symbols.model()->mimeData({symbols.currentIndex()}));
    }
    bool Drop(const QMimeData& data, const TGPoint& point)
    {
        // Entering is judged by the format alone, so damaged data of the right format is still
        // accepted here and has to be refused by the drop.
        QDragEnterEvent enter(At(point).toPoint(), Qt::CopyAction, &data, Qt::LeftButton, {});
        QCoreApplication::sendEvent(canvas, &enter);
        EXPECT_EQ(enter.isAccepted(), data.hasFormat(TGPasteboardTypeTGObject));
        QDropEvent drop(At(point), Qt::CopyAction, &data, Qt::LeftButton, {});
        QCoreApplication::sendEvent(canvas, &drop);
        return drop.isAccepted();
    }
    /// Presses in the middle of the ruler above the canvas, and drags into the drawing.
    void PressInRuler() { player->Press({300, -8}).Move({300, 40}); }
};

} // namespace

TEST_F(Drops, ASymbolLandsWithItsDefinitionInAStepOfItsOwn)
{
    const TGDocument* const library = Library();
    const TGRect defined = library->DB()->SymbolList()[0].Bounds();
    ASSERT_TRUE(Drop(*DragOutOf(*library), {300, 200}));
    ASSERT_EQ(Objects().size(), 2u);
    EXPECT_EQ(Objects()[1].SymbolPt(), TGPoint(300, 200));
    EXPECT_TRUE(!Objects()[0].Selected() && Objects()[1].Selected());
    EXPECT_EQ(library->DB()->SymbolList()[0].Bounds(), defined);

    // Index 0 is the definition that the first drop brought along. Placing it again must reuse it,
    // so the list stays at one symbol.
    const std::unique_ptr<QMimeData> own(TGSymbolDragItem::NewMimeData(db, 0));
    ASSERT_TRUE(Drop(*own, {400, 200}));
    EXPECT_EQ(db->SymbolList().size(), 1u);
    EXPECT_EQ(Objects()[2].SymbolPt(), TGPoint(400, 200));
    // Three objects less two steps leaves the box: each drop is exactly one step.
    Undo();
    Undo();
    EXPECT_EQ(Objects().size(), 1u);
}

TEST_F(Drops, ADrawingThatTakesASymbolFromAnotherComesToTheFront)
{
    const TGDocument* const library = Library();
    ASSERT_TRUE(Drop(*DragOutOf(*library), {300, 200}));
    // Made before Show, while db is still the first drawing. The last drop below therefore brings
    // a symbol from a window other than the one it lands in.
    const std::unique_ptr<QMimeData> own(TGSymbolDragItem::NewMimeData(db, 0));
    const TGDocument* const first = document;
    Show(NewDocument());
    BringToFront(*library->Window());
    player->Run();
    ASSERT_TRUE(Drop(*DragOutOf(*library), {300, 200}));
    player->Run();
    EXPECT_TRUE(library->Window()->isActiveWindow()) << "for the next symbol";
    EXPECT_EQ(library->DB()->SelectedSymbolIndex(), -1) << "Delete would remove it from the library";
    // The library's place is what differs from the drop before: beside the drawing it no longer
    // stays active, and the drawing comes to the front.
    library->Window()->move(window->geometry().right(), 0); // beside the drawing
    ASSERT_TRUE(Drop(*DragOutOf(*library), {350, 200}));
    player->Run();
    EXPECT_TRUE(window->isActiveWindow()) << "Delete is for what was placed";
    BringToFront(*first->Window());
    player->Run();
    ASSERT_TRUE(Drop(*own, {400, 200}));
    EXPECT_EQ(ActiveDrawingWindow(), db) << "remarks are about this drawing";
    player->Run();
    EXPECT_TRUE(window->isActiveWindow());
    EXPECT_EQ(ActiveDrawingWindow(), db);
}

TEST_F(Drops, WhatMakesNoObjectIsRefusedAndLeavesNoStep)
{
    const TGDocument* const library = Library();
    // The data outlives the library, which is deleted before the drop.
    const auto closed = DragOutOf(*library);
    delete library;
    const std::unique_ptr<QMimeData> beyond(TGSymbolDragItem::NewMimeData(db, 5));
    QMimeData damaged, text;
    damaged.setData(TGPasteboardTypeTGObject, "<plist");
    text.setText("Kitchen");

    // The place in the undo history is compared as well as the objects, because a refused drop
    // could leave an empty step behind.
    const quint64 before = UndoPlace();
    for (const QMimeData* data : {closed.get(), beyond.get(), &damaged, &text})
        EXPECT_FALSE(Drop(*data, {300, 200}));
    EXPECT_EQ(UndoPlace(), before);
    EXPECT_EQ(Objects().size(), 1u);
}

TEST_F(Drops, AGuideLineObeysTheSnapKeysAndEscape)
{
    Given({LineShape({200, 100}, {200, 300})});
    // The button is still down after PressInRuler, so the chain that follows has to release it.
    PressInRuler();
    player->Move(At({201, 160})).KeyDown(Qt::Key_Escape).KeyUp(Qt::Key_Escape).Release(At({201, 160})).Run();
    EXPECT_TRUE(LiveObjects(db->GuideLineList()).empty());

    PressInRuler();
    // C is held until after the release. The line's centre is at (200, 200), so the guide line
    // lands at 200 and not at the mouse's 160.
    player->Move(At({201, 160})).KeyDown(Qt::Key_C, "c").Release(At({201, 160})).KeyUp(Qt::Key_C).Run();
    const std::vector<TGObject> guides = LiveObjects(db->GuideLineList());
    ASSERT_EQ(guides.size(), 1u);
    EXPECT_EQ(guides[0].Line().p1.v, 200);
    EXPECT_FALSE(TestSnap(TGSnapType::center));

    Hold(Qt::Key_T, "t");
    EXPECT_EQ(RequestedSnapTypeFromKeys(), TGSnapType::tangent) << "only the guide line has no use for it";
    LetGo(Qt::Key_T);
}
