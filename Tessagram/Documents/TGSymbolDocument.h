#pragma once

#include "Tessagram/Documents/TGDocument.h"
#include "Tessagramdb/Lists/TGObjectList.h"

#include <functional>

/// A library of symbols: a drawing without a page, whose symbols are used by other drawings. Symbols are
/// added and copied through the clipboard.
class TGSymbolDocument : public TGDocument
{
public:
    TGSymbolDocument() : TGDocument(Kind::symbolLibrary) {}

    void makeWindowControllers() override;

    bool hasSelection() const override;
    void cut() override;
    /// The symbol will be pasted into the visible part of the front drawing.
    void copy() override;
    /// Adds symbols from the clipboard unchanged, and makes a new symbol from any other objects.
    void paste() override;
    void clear() override;

    void renameSymbol(unsigned long index, const QString& name);

private:
    void changeSymbols(const std::function<void()>& change);
    void registerWayBackTo(TGObjectList symbols);
};
