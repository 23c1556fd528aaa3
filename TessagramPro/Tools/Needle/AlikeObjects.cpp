/*
 * Finds objects with a part whose attributes match a source, and applies a look to just those
 * parts. HasAlikePart and AlikeChange descend through the same structure of groups and symbols,
 * the first to test and the second to change. ChangeAlikeObjects passes one restyling function
 * over everything found, because that function remembers which symbol definitions it has already
 * replaced.
 */
#include "TessagramPro/Tools/Needle/AlikeObjects.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/FernSelection.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Object/TGObject.h"

#include <map>

using T = TGObjectType;

namespace {

TGObjectList PartsOf(const TGObject& object)
{
    if (HasMembers(object))
        return object.GroupList();
    return object.ObjectType() == T::user ? object.SymList() : TGObjectList(nullptr);
}

bool HasAlikePart(const TGObject& object, const TGObject& source)
{
    // An object with parts matches only through them; its own attributes are not compared.
    const TGObjectList parts = PartsOf(object);
    if (!parts)
        return AttributesMatch(object, source);
    return std::any_of(parts.begin(), parts.end(),
                       [&](const TGObject& part) { return HasAlikePart(part, source); });
}

class AlikeChange
{
public:
    AlikeChange(const NeedleLook& look, const TGObject& source) : mLook(look), mSource(source) {}

    bool Apply(TGObject& object) { return Apply(mLook, object); }

private:
    bool Apply(const NeedleLook& look, TGObject& object)
    {
        // Symbols ignore the look passed down and use mLook, because their definition is shared by
        // instances that may lie in different groups.
        if (object.ObjectType() == T::user)
            return ApplyToSymbol(object);
        if (!HasMembers(object))
            return AttributesMatch(object, mSource) && look.ApplyTo(object, &mSource);
        bool changed = false;
        // The call runs even if `changed` is already true, so no member is skipped.
        for (TGObject& member : object.GroupList())
            changed |= Apply(look.For(member, object), member);
        if (changed)
            object.SetChanged();
        return changed;
    }

    /// All changed instances of a symbol share one new definition.
    bool ApplyToSymbol(TGObject& instance)
    {
        const TGSymbolDataRef old = instance.SymbolData();
        // A new entry starts empty and stays so if no part changes, which spares later instances
        // the search. Symbols within this one may add entries during the loop below; std::map
        // keeps `entry` valid meanwhile.
        const auto [entry, isNew] = mDefinitions.try_emplace(old.ID());
        if (isNew) {
            TGSymbolDataRef changed = old.Copy();
            changed.SetID(TGUUID());
            bool isOther = false;
            for (TGObject& part : changed.List())
                isOther |= Apply(mLook, part);
            if (isOther)
                entry->second = changed;
        }
        if (!entry->second)
            return false;
        instance.UserData().SetSymbolData(*entry->second);
        instance.SetChanged();
        return true;
    }

    NeedleLook mLook;
    TGObject mSource;
    std::map<TGUUID, std::optional<TGSymbolDataRef>> mDefinitions;
};

void GivePen(TGObject& dimension, const TGSharedResource<TGPattern>& pattern)
{
    if (!HasMembers(dimension))
        return dimension.SetPenPattern(pattern);
    for (TGObject& part : dimension.GroupList())
        part.SetPenPattern(pattern);
}

} // namespace

CaughtObjects AlikeObjects(TGPtr<TGDB> db, const TGObject& source, const std::optional<TGRect>& within)
{
    CaughtObjects alike;
    TGObjectIterator objects(db, false, AllVisUnlockedNonRefObjs, RequestedLayers);
    if (within)
        objects.Within(*within);
    while (objects.Next()) {
        if (HasAlikePart(*objects.Object(), source))
            alike.push_back(objects.Spec());
    }
    return alike;
}

std::function<bool(TGObject&)> RestyleAlike(const NeedleLook& look, const TGObject& source)
{
    // The function owns the AlikeChange and its map of definitions. A copy of the function gets a
    // map of its own, so use the same one for all objects that should share definitions.
    return [change = AlikeChange(look, source)](TGObject& object) mutable { return change.Apply(object); };
}

bool ChangeAlikeObjects(TGPtr<TGDB> db, const TGObject& source, const NeedleLook& look)
{
    // Tries the look on a copy, so that nothing is searched or changed if the source already has
    // it.
    if (TGObject copy = source.Copy(); !look.ApplyTo(copy, &source))
        return false;
    const std::function<bool(TGObject&)> restyle = RestyleAlike(look, source);
    const CaughtObjects objects = WithOtherHalves(AlikeObjects(db, source));
    // Filled before any object changes, in the order of `objects`, so that the index in the
    // callback fits.
    std::vector<bool> hasHiddenLines;
    for (const TGObjectSpec& object : objects)
        hasHiddenLines.push_back(HasHiddenLines(object));
    return ChangeObjects(db, objects, [&](TGObject& object, size_t index) {
        if (!hasHiddenLines[index])
            return void(restyle(object));
        // The order matters: restyle only touches parts that match the source, so the pen comes
        // before it, and the lines are hidden again once the look is on.
        GivePen(object, source.PenPattern()); // so that it looks like its other half
        restyle(object);
        HideLines(object);
    });
}
