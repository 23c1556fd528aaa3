/*
 * Checks how a symbol library and a drawing exchange objects by copy, cut, paste and import. A box
 * copied from the drawing becomes a named symbol in the library, and that symbol then goes back
 * into the drawing or on to another library. The current index of the library's list decides which
 * symbol is renamed, copied or cut, so tests set it first. StartTessagram runs once, before the
 * first document is made.
 */
#include "Tessagram/Documents/TGSymbolDocument.h"

#include "Kitextras/Views.h"
#include "Tessagram/Application/StartAndEnd.h"
#include "Tessagram/Documents/Files/ImportFiles.h"
#include "Tessagram/Documents/Files/OpenDocuments.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Object/TGObject.h"

#include <gtest/gtest.h>

#include <QListView>
#include <QMainWindow>
#include <QMenuBar>
#include <QPointer>
#include <QTemporaryDir>
#include <QUrl>

namespace {

class SymbolLibraries : public testing::Test
{
protected:
    static void SetUpTestSuite() { StartTessagram(); }

    void SetUp() override
    {
        drawing = NewDocument();
        library = NewLibrary();
    }
    void TearDown() override
    {
        delete drawing;
        delete library;
    }

    // copy() takes the selection, so the new box is selected first; SetUndo comes before the
    // change that it covers.
    void CopyRedBox()
    {
        TGObject box(TGObjectType::rect);
        box.SetDataRect({100, 100, 140, 120});
        box.SetPenColor(kRedColor());
        drawing->DB()->SetUndo();
        drawing->DB()->CurrentList().Append(drawing->DB(), box)->Select();
        drawing->copy();
    }
    QStringList Names() const
    {
        QStringList names;
        for (const TGObject& symbol : library->DB()->SymbolList())
            names.append(symbol.SymbolName());
        return names;
    }
    // Looked up again at each call, because tests put another document in library.
    QListView& List() const { return *library->Window()->findChild<QListView*>(); }

    // A QPointer turns null when its document is deleted, so TearDown does no harm after a test
    // that deleted one itself.
    QPointer<TGDrawingDocument> drawing;
    QPointer<TGDocument> library;
};

} // namespace

TEST_F(SymbolLibraries, ObjectsBecomeSymbolsThatAreSavedAndUsedInDrawings)
{
    EXPECT_FALSE(library->isEdited());
    CopyRedBox();
    // Plain objects give a new symbol at each paste, even if it is the same box, and each paste is
    // an undo step of its own.
    library->paste();
    library->paste();
    EXPECT_EQ(Names(), QStringList({"Symbol 1", "Symbol 2"}));
    library->UndoManager()->Undo();
    EXPECT_EQ(Names(), QStringList("Symbol 1"));
    EXPECT_TRUE(library->isEdited());

    List().setCurrentIndex(List().model()->index(0, 0));
    EXPECT_EQ(CurrentSymbolDB(), library->DB());
    ASSERT_TRUE(List().model()->setData(List().currentIndex(), "Red box"));

    const QTemporaryDir folder;
    const QString path = folder.filePath("boxes.tx10Lib");
    // Written by the translator and not by the document, so the content can be read back after the
    // edited library is deleted.
    ASSERT_TRUE(WriteFileWithXTNLTranslator(SymbolTranslator(), library->DB(), QUrl::fromLocalFile(path)));
    delete library;
    library = OpenDocument(path);
    ASSERT_TRUE(library);
    EXPECT_EQ(Names(), QStringList("Red box"));
    EXPECT_FALSE(library->isEdited());
    EXPECT_EQ(ActiveDrawingWindow(), drawing->DB()) << "symbols are taken from the library for this drawing";

    List().setCurrentIndex(List().model()->index(0, 0));
    drawing->clear();
    // The box was drawn around (120, 110), but a paste goes to the middle of the visible part,
    // which is compared below.
    drawing->showView({200, 100}, 1);
    library->copy();
    EXPECT_FALSE(library->isEdited());
    drawing->paste();
    TGObjectSpec pasted;
    ASSERT_TRUE(drawing->DB()->FirstSelectedObj(pasted));
    EXPECT_EQ(pasted->SymbolName(), "Red box");
    EXPECT_EQ(pasted->SymList()[0].PenColor(), kRedColor());
    const TGPoint middle = drawing->visibleRect().MidPt();
    EXPECT_NEAR(pasted->Bounds(drawing->DB()).MidPt().h, middle.h, 1);
    EXPECT_NEAR(pasted->Bounds(drawing->DB()).MidPt().v, middle.v, 1);

    // The paste brought the definition along, so the import adds nothing; once that is deleted,
    // the same file adds it again.
    ASSERT_TRUE(ImportFile(*drawing, path, nullptr));
    EXPECT_EQ(drawing->DB()->SymbolList().size(), 1u) << "the drawing had it already";
    drawing->DB()->DeleteSymbol(0);
    ASSERT_TRUE(ImportFile(*drawing, path, nullptr));
    EXPECT_EQ(drawing->DB()->SymbolList().size(), 1u);
}

TEST_F(SymbolLibraries, SymbolsGoFromOneLibraryToAnotherAsTheyAre)
{
    CopyRedBox();
    library->paste();
    List().setCurrentIndex(List().model()->index(0, 0));
    List().model()->setData(List().currentIndex(), "Red box");
    library->cut();
    EXPECT_EQ(Names(), QStringList());
    EXPECT_FALSE(library->hasSelection());

    // TearDown deletes just the document that library points to at the end, so the first one needs
    // a pointer and a delete here.
    const QPointer<TGDocument> first = library;
    library = NewLibrary();
    library->paste();
    // Unlike a plain object, a symbol keeps its name and is not added twice.
    library->paste();
    EXPECT_EQ(Names(), QStringList("Red box"));
    delete first;
}

TEST_F(SymbolLibraries, TheWindowHasOnlyTheCommandsOfLibraries)
{
    const auto* const window = qobject_cast<QMainWindow*>(library->Window());
    QStringList menus;
    for (const QAction* menu : window->menuBar()->actions()) {
        if (menu->isVisible())
            menus.append(menu->text());
    }
    EXPECT_EQ(menus, QStringList({"&File", "&Edit", "Wi&ndow", "&Help"}));
    for (const qint64 command : {cmdImport, cmdSelectAll})
        EXPECT_FALSE(FindMenuItemMatchingCommand(AllMenuItems(window->menuBar()), command));
}
