/*
 * Builds the hints that tell the user which kinds of object keep their shape under a distorting
 * tool, and which Convert command turns them into shapes first. WhatKeepsItsShape() walks the
 * fixed table kKinds, so the remarks follow the table's order, whatever the order of the objects.
 * For a kind that is not found among the objects themselves, HoldsKind() searches their groups.
 */
#include "TessagramPro/Operations/KeptShapes.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

using T = TGObjectType;

namespace {

const struct
{
    T kind;
    QString stays;         ///< with a placeholder for "in groups"
    QString becomesShapes; ///< in the Convert menu; only works on selected objects, not on group members
} kKinds[] = {
    {T::user, u"Symbols%1 stay as they are"_qs, u"To Objects"_qs},
    {T::pdf, u"PDF pages%1 stay as they are"_qs, u"To Objects"_qs},
    {T::kAdvText, u"Texts%1 stay horizontal"_qs, u"Text to Outlines"_qs},
};

// Searches the members at any depth. A member that fails `isReached` is skipped together with
// whatever it contains, so a text inside an unreached inner group does not count.
bool HoldsKind(const TGObject& object, T kind, const std::function<bool(const TGObject&)>& isReached)
{
    return HasMembers(object) && !IsDimensionPoint(object) && // its text is always horizontal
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
        // Gives at most one remark per kind, and an object outside a group takes precedence. With
        // one loose PDF page and another in a group, just the remark for the loose one appears.
        // `isReached` is not asked about the objects themselves, only about group members.
        if (std::ranges::any_of(objects, isOfKind))
            remarks += stays.arg(QString()) + u": undo, select them, and choose Object ▸ Convert ▸ "_qs +
                       becomesShapes;
        else if (std::ranges::any_of(objects, holdsIt))
            remarks += stays.arg(u" in groups"_qs) +
                       u": undo, ungroup them, and choose Object ▸ Convert ▸ "_qs + becomesShapes;
    }
    return remarks;
}
