/*
 * Keeps one drawing and one object together in a function-local static pair, created on first use
 * and shared by the setter and both getters.
 */
#include "Tessagramdb/CurrentSymbol.h"

#include "Tessagramdb/DB/TGDB.h"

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
