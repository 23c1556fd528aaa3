#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Object/TGObject.h"

// The definitions that a drawing offers, each behind one instance in its symbol list. Placed instances keep
// their definition whatever happens to the list.

void TGDB::AddSymbol(TGSymbolDataRef symbol)
{
    if (!ValidScribble())
        return;
    TGObject instance(TGObjectType::user);
    instance.UserData().SetSymbolData(symbol);
    mImpl->symbols.Append(this, instance);
    NoteChange();
    PostStateChangeNotification(QStringLiteral("TGDBSymbolListChangedNotification"));
}

void TGDB::DeleteSymbol(unsigned long index)
{
    if (!ValidScribble() || index >= mImpl->symbols.size())
        return;
    mImpl->symbols.Delete(index);
    long& selected = mImpl->selectedSymbol;
    if (selected == long(index))
        selected = -1;
    else if (selected > long(index))
        --selected;
    NoteChange();
    PostStateChangeNotification(QStringLiteral("TGDBSymbolListChangedNotification"));
}
