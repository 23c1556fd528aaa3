#pragma once

#include "Tessagram/Documents/DocumentWindow.h"

class TGSymbolDocument;

/// Shows the symbols of a library.
class SymbolLibraryWindow : public DocumentWindow
{
public:
    explicit SymbolLibraryWindow(TGSymbolDocument& document);
};
