#include "TessagramPro/Operations/KeptShapes.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

using T = TGObjectType;

namespace {

const struct
{
    T kind;
    QString stays;         ///< with a placeholder for "in groups"
    QString becomesShapes; ///< only works on selected objects, not on group members
} kKinds[] = {
    {T::user, u"Symbols%1 stay as they are"_qs, u"choose Convert ▸ To Objects"_qs},
    {T::pdf, u"PDF pages%1 stay as they are"_qs, u"choose Convert ▸ To Objects"_qs},
    {T::kAdvText, u"Text%1 stays horizontal"_qs, u"choose Convert ▸ Text to Outlines"_qs},
};

bool HoldsKind(const TGObject& object, T kind, const std::function<bool(const TGObject&)>& isReached)
{
    const ExternalProcedure saysWhereItIs(&object, &TGMethodTable::Remeasure); // a label that shows its own
                                                                               // position; its text is always
                                                                               // horizontal
    return HasMembers(object) && !saysWhereItIs &&
           std::ranges::any_of(object.GroupList(), [&](const TGObject& member) {
               return isReached(member) &&
                      (member.ObjectType() == kind || HoldsKind(member, kind, isReached));
           });
}

} // namespace

QStringList WhatKeepsItsShape(const std::vector<TGObjectSpec>& objects,
                              const std::function<bool(const TGObject&)>& isReached)
{
    QStringList remarks;
    for (const auto& [kind, stays, becomesShapes] : kKinds) {
        const auto isOfKind = [kind = kind](const TGObjectSpec& each) { return each->ObjectType() == kind; };
        const auto holdsIt = [&, kind = kind](const TGObjectSpec& each) {
            return HoldsKind(*each, kind, isReached);
        };
        if (std::ranges::any_of(objects, isOfKind))
            remarks += stays.arg(QString()) + u": "_qs + becomesShapes + u" first"_qs;
        else if (std::ranges::any_of(objects, holdsIt))
            remarks += stays.arg(u" in groups"_qs) + u": ungroup them first, then "_qs + becomesShapes;
    }
    return remarks;
}
