#include "Tessagramdb/Object/MemberBoxes.h"

#include "Tessagramdb/Object/TGSymbols.h"

TGRect UnionOfMembers(TGPtr<TGDB> db, const TGObjectList& members, TGObjectBox box)
{
    TGRect all;
    for (const TGObject& member : members)
        if (member.NotEmptyObject() && !member.Deleted())
            all |= (member.*box)(db);
    return all;
}

TGRect UnionOfSymbolParts(TGPtr<TGDB> db, const TGObject& instance, TGObjectBox box)
{
    const TGPoint offset = CalcUserOffsetAmnt(db, instance);
    TGRect all;
    for (const TGObject& part : instance.SymList())
        if (part.NotEmptyObject() && !part.Deleted()) {
            TGObject drawn = part.Copy();
            TransformUserItem(db, instance, drawn, offset);
            all |= (drawn.*box)(db);
        }
    return all;
}
