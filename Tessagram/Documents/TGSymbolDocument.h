#pragma once

#include "Tessagram/Documents/TGDocument.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <functional>

/// A library of symbols: a drawing without a page, whose symbols others use. They come in and go out through
/// the clipboard.
class TGSymbolDocument : public TGDocument
{
public:
    TGSymbolDocument() : TGDocument(Kind::symbolLibrary) {}

    void makeWindowControllers() override;

    bool hasSelection() const override;
    void cut() override;
    /// Pasted into the front drawing, the symbol lies where the user looks.
    void copy() override;
    /// Symbols are taken over as they are; of anything else a new one is made.
    void paste() override;
    void clear() override;

    void renameSymbol(unsigned long index, const QString& name);

private:
    void changeSymbols(const std::function<void()>& change);
    void registerWayBackTo(TGObjectList symbols);
};
