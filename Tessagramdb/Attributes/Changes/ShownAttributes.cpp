/*
 * Works out which attributes stand for an object on the screen, where a group has to be described
 * by its members. ShownAttributes() picks one telling member, recurses into it, and lets each
 * enclosing group lay its own opacities and shadow over the result on the way out. LookToPickUp()
 * builds on that result, while ForEachLook() walks through the members instead of choosing one.
 * Objects are not modified: a look that differs from the stored one is edited in a copy and
 * wrapped in a new shared resource.
 */
#include "Tessagramdb/Attributes/Changes/ShownAttributes.h"

#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Text/TGText.h"

#include <algorithm>

using Look = TGSharedResource<TGAttributeRec>;
using T = TGObjectType;

namespace {

/// Some plug-ins also pass the opacity on to the members of their groups.
bool LeavesTransparencyToItsMembers(const TGObject& group)
{
    return group.ObjectType() == T::xtnlGrp && ExternalProcedure(&group, &TGMethodTable::ObjectAttr);
}

// Returns the member's own handle if nothing differs, which saves a new record. Otherwise the
// group's values replace those of the member and are not multiplied: pen opacity 1 in a group with
// 0.5 inside a group with 0.8 ends as 0.8.
Look AsDrawnIn(const TGObject& group, const Look& member)
{
    if (LeavesTransparencyToItsMembers(group) ||
        (member->PenAlpha() == group.PenAlpha() && member->FillAlpha() == group.FillAlpha() &&
         member->Shadow() == group.Shadow()))
        return member;
    TGAttributeRec look = *member;
    look.SetPenAlpha(group.PenAlpha());
    look.SetFillAlpha(group.FillAlpha());
    look.SetShadow(group.Shadow());
    return Look(look);
}

Look LookOfText(const TGObject& object)
{
    const TGText* const text = object.TextData();
    if (!text || text->TextColor() == object.PenColor())
        return object.AttributeRef();
    TGAttributeRec look = object.Attributes();
    look.SetPenColor(text->TextColor());
    return Look(look);
}

/// The outline of attached lines has their fill, but no pen of its own.
Look LookOfAttached(const TGObject& outline, const TGObject& piece)
{
    TGAttributeRec look = piece.Attributes();
    look.SetFillColor(outline.FillColor());
    look.SetFillPattern(outline.FillPattern());
    look.SetHatch(outline.Hatch());
    return Look(look);
}

/// A dimension with arrows outside is drawn by its other parts: the dimension line has no pen.
Look LookOfDimension(const TGObjectList& parts)
{
    const TGObject& measuring = parts[kMeasuringPart];
    const auto isDrawn = [](const TGObject& part) { return part.NotEmptyObject() && part.PenPattern(); };
    const auto drawn = std::ranges::find_if(parts, isDrawn);
    // Only the pen pattern is borrowed; weight and color stay those of the measuring part. If no
    // part has a pen, its attributes are returned unchanged.
    if (measuring.PenPattern() || drawn == parts.end())
        return measuring.AttributeRef();
    TGAttributeRec look = measuring.Attributes();
    look.SetPenPattern(drawn->PenPattern());
    return Look(look);
}

/// Returns the member whose look represents the group. A point always has the finest pen, and a cover is
/// painted white, so neither describes the lines around it.
const TGObject* TellingMember(const TGObjectList& members)
{
    const auto isThere = [](const TGObject& member) { return !member.Deleted() && !IsCover(member); };
    const auto hasPen = [&](const TGObject& member) {
        return isThere(member) && !member.WhatObjInSet(T::point, T::pict, T::oldText, T::kAdvText);
    };
    const auto first = std::ranges::find_if(members, isThere);
    if (first == members.end())
        return nullptr;
    // A point followed by a text and a line yields the line; a point with only texts or pictures
    // yields the point itself.
    const auto next = first->ObjectType() == T::point ? std::ranges::find_if(members, hasPen) : first;
    return &*(next == members.end() ? first : next);
}

} // namespace

Look ShownAttributes(const TGObject& object)
{
    if (object.ObjectType() == T::kAdvText)
        return LookOfText(object);
    if (!object.WhatObjInSet(T::grp, T::xtnlGrp))
        return object.AttributeRef();
    const TGObjectList members = object.GroupList();
    const TGObject* const telling = TellingMember(members);
    if (!telling)
        return object.AttributeRef();
    if (DimensionGrp(object))
        return AsDrawnIn(object, LookOfDimension(members));
    const bool isAttached = object.SpecialGroupKind() == TGGroupType::attach && members.size() > 1;
    return AsDrawnIn(object, isAttached ? LookOfAttached(members[0], members[1]) : ShownAttributes(*telling));
}

Look LookToPickUp(const TGObject& object)
{
    const Look shown = ShownAttributes(object);
    // A shape without a pen is a valid look and stays so; only the kinds listed here get a black
    // pen pattern in place of a missing one.
    const bool isArea =
        !object.WhatObjInSet(T::line, T::dimLine, T::dimArc, T::kAdvText) && !DimensionGrp(object);
    if (shown->PenPattern() || isArea)
        return shown;
    TGAttributeRec look = *shown;
    look.SetPenPattern(kBlackPat());
    return Look(look);
}

void ForEachLook(const TGObject& object, const std::function<void(const Look&)>& found)
{
    if (!object.WhatObjInSet(T::grp, T::xtnlGrp, T::kAdvText))
        return found(object.AttributeRef()); // the usual case, perhaps for a million objects
    if (!IsPlainGroup(object) || object.GroupList().empty())
        return found(ShownAttributes(object));
    // Each level wraps the callback, so the innermost group is applied first and the outermost
    // last, as in ShownAttributes(). If all members are deleted, nothing is reported.
    for (const TGObject& member : object.GroupList())
        if (!member.Deleted())
            ForEachLook(member, [&](const Look& look) { found(AsDrawnIn(object, look)); });
}
