/*
 * Stores the current symbol and its drawing in one shared static pair, finds the frontmost symbol
 * library by matching open documents to the window order, and copies a drawing's objects into a
 * list.
 */
#include "Tessagramdb/DB/CurrentSymbol.h"

#include "Platform/MainWindow.h"
#include "Tessagramdb/DB/TGDB.h"

#include <algorithm>

namespace {

struct Symbol
{
    TGPtr<TGDB> db;
    TGObject object;
};

Symbol& Current()
{
    static Symbol symbol;
    return symbol;
}

} // namespace

void SetCurrentSymbol(TGPtr<TGDB> db, const TGObject& symbol)
{
    Current().db = db;
    Current().object = symbol;
}

const TGObject& CurrentSymbol()
{
    return Current().object;
}

TGPtr<TGDB> CurrentSymbolDB()
{
    return Current().db;
}

TGPtr<TGDB> TopSymWindow()
{
    // The windows must be the outer loop: they run from front to back, so the first match is the
    // frontmost library.
    for (const QWidget* window : Platform::MainWindow::FrontToBack())
        for (const TGDBDocument* document : TGDBDocument::OpenDocuments())
            if (document->Window() == window && document->DocumentKind() == TGDBDocument::Kind::symbolLibrary)
                return document->DB();
    return nullptr;
}

void CompressDBToList(TGPtr<TGDB> db, TGObjectList list, bool& scaleDiffers, TGObjectTest objects,
                      TGLayerFilter layers)
{
    const double scale = db->EffectiveScale();
    // One differing layer is enough. Layers that the filter excludes from copying are compared
    // too.
    scaleDiffers = std::ranges::any_of(
        *db->Layers(), [scale](const auto& layer) { return layer->EffectiveScale() != scale; });
    for (TGObjectIterator each(db, false, objects, layers); each.Next();)
        list.Append(db, each.Object()->Copy());
}
