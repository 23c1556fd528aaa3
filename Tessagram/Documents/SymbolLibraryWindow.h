#pragma once

#include "Platform/NotificationCenter.h"
#include "Tessagram/Documents/DocumentWindow.h"

class QListView;
class SymbolModel;
class TGSymbolDocument;

/// Shows the symbols of a library, each with its picture and its name. The one that is selected becomes the
/// program's current symbol.
class SymbolLibraryWindow : public DocumentWindow
{
public:
    explicit SymbolLibraryWindow(TGSymbolDocument& document);

protected:
    void changeEvent(QEvent* event) override;

private:
    void symbolsChanged();

    SymbolModel* const mSymbols;
    QListView* const mList;
    Platform::NotificationObserver mListObserver;
    Platform::NotificationObserver mBackgroundObserver;
};
