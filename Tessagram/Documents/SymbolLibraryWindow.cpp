/*
 * Builds the window of a symbol library around one list, which shows the document's drawing and
 * hands each new symbol name back to the document.
 */
#include "Tessagram/Documents/SymbolLibraryWindow.h"

#include "Tessagram/Controls/SymbolListView.h"
#include "Tessagram/Documents/TGSymbolDocument.h"
#include "Tessagram/Pickboard/OpenPickboard.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/LocalizedText.h"

SymbolLibraryWindow::SymbolLibraryWindow(TGSymbolDocument& document)
    : DocumentWindow(TGPtr<TGDBDocument>(&document))
{
    constexpr int kPictureSize = 96;
    constexpr int kAcross = 3; // narrow, so that the drawing to drag symbols to stays visible
    constexpr QSize kBesideCells(24, 540);
    auto* const list = new SymbolListView(
        kPictureSize, LocalizedText(u"Copy objects in a drawing and paste them here to make a symbol."_qs),
        [&document](unsigned long index, const QString& name) { document.renameSymbol(index, name); });
    list->setDb(db());
    setCentralWidget(list);
    // Makes room for three columns and 24 pixels beside them. The size must be set before move(),
    // whose position is computed from the window's width and height.
    resize(kBesideCells + QSize(kAcross * list->gridSize().width(), 0));
    const QRect room = RoomBesidePalette(screen()->availableGeometry());
    move(room.right() - width(), room.center().y() - rect().center().y());
}
