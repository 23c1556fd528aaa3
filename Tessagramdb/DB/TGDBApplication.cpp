#include "Tessagramdb/DB/TGDBApplication.h"

#include <algorithm>

namespace {

std::vector<TGDBDocument*>& Documents()
{
    // Created on first use, so a document constructed during static initialization can already
    // register.
    static std::vector<TGDBDocument*> documents;
    return documents;
}

TGDBDelegate* gDelegate = nullptr;

} // namespace

TGDBCanvas& TGDBCanvas::None()
{
    static TGDBCanvas none;
    return none;
}

TGDBDocument::TGDBDocument()
{
    Documents().push_back(this);
}

TGDBDocument::~TGDBDocument()
{
    TurnPtrsNull();
    std::erase(Documents(), this);
}

TGDBDocument& TGDBDocument::None()
{
    // The tagged constructor skips registration, so OpenDocuments() does not list this one.
    static TGDBDocument none{NoDocument()};
    return none;
}

const std::vector<TGDBDocument*>& TGDBDocument::OpenDocuments()
{
    return Documents();
}

TGDBDelegate* TGDBDelegate::Current()
{
    static TGDBDelegate idle;
    return gDelegate ? gDelegate : &idle;
}

void TGDBDelegate::SetCurrent(TGDBDelegate* delegate)
{
    gDelegate = delegate;
}
