/*
 * Carries out the editing commands of a symbol library on the symbol list of its TGDB and
 * exchanges symbols with the clipboard. Pasting and deleting run inside changeSymbols, which
 * copies the list first and registers an undo step if the number of symbols differs afterwards;
 * renaming registers a step of its own. Cutting, copying and clearing take the selected index as
 * it is, so hasSelection must be true before they are called.
 */
#include "Tessagram/Documents/TGSymbolDocument.h"

#include "Tessagram/Application/TGApplicationDelegate.h"
#include "Tessagram/Documents/SymbolLibraryWindow.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeMapper.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/DB/CurrentSymbol.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

bool HoldsOnlySymbols(TGPtr<TGDB> db)
{
    // A clipboard without visible objects also gives true. The loop in paste then has nothing to
    // add, instead of a new symbol being made from nothing.
    for (TGObjectIterator each(db, false, &TGObject::VisibleObjectTest, AllLayers); each.Next();) {
        if (each.Object()->ObjectType() != TGObjectType::user)
            return false;
    }
    return true;
}

} // namespace

void TGSymbolDocument::makeWindowControllers()
{
    setWindow(std::make_unique<SymbolLibraryWindow>(*this));
}

// Changes. Symbols are not part of the drawing's own undo steps.

void TGSymbolDocument::changeSymbols(const std::function<void()>& change)
{
    const TGObjectList before = DB()->SymbolList().Copy();
    change();
    if (DB()->SymbolList().size() != before.size())
        registerWayBackTo(before);
}

void TGSymbolDocument::registerWayBackTo(TGObjectList symbols)
{
    UndoManager()->Register([this, symbols] {
        // The present list is saved before it is replaced, so each step registers its own
        // opposite. After a paste that turned 3 symbols into 4, undo saves the 4 and restores the
        // 3, and redo does the reverse.
        registerWayBackTo(DB()->SymbolList().Copy());
        DB()->SetSymbolList(symbols);
    });
}

void TGSymbolDocument::renameSymbol(unsigned long index, const QString& name)
{
    if (index >= DB()->SymbolList().size())
        return;
    const QString before = DB()->SymbolList()[index].SymbolName();
    UndoManager()->Register([this, index, before] { renameSymbol(index, before); });
    RenameSymbol(DB(), index, name);
}

// Commands

bool TGSymbolDocument::hasSelection() const
{
    return DB()->SelectedSymbolIndex() >= 0;
}

void TGSymbolDocument::cut()
{
    // Must come first, since clear deletes the symbol that copy reads.
    copy();
    clear();
}

void TGSymbolDocument::copy()
{
    TGObject instance = DB()->SymbolList()[(unsigned long)DB()->SelectedSymbolIndex()].Copy();
    const TGPtr<TGDB> drawing = FrontDrawingWindow();
    instance.SetSymbolPt(drawing ? drawing->ViewRect().MidPt() : instance.SymOrigin());
    TGDB page;
    page.SetDefaultDrawingScale(instance.SymScale());
    page.CurrentList().Append(&page, instance)->Select();
    page.CopyCommand(TGClipboard());
}

void TGSymbolDocument::paste()
{
    PasteboardToClipWind();
    const TGPtr<TGDB> clipboard = TGClipboard();
    changeSymbols([&] {
        if (!HoldsOnlySymbols(clipboard))
            return DB()->CreateSymbolFromClipboard(clipboard);
        const StAddSymbolsToList symbols(DB());
        for (TGObjectIterator each(clipboard, false, &TGObject::VisibleObjectTest, AllLayers); each.Next();) {
            TGAttributeMapper(DB()).AddListAttr(each.Object()->SymList());
            each.Object()->Copy();
        }
    });
}

void TGSymbolDocument::clear()
{
    changeSymbols([this] { DB()->DeleteSymbol((unsigned long)DB()->SelectedSymbolIndex()); });
}
