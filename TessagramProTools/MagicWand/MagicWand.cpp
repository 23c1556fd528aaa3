/*
 * Finds the objects that look like a model and selects them. GoodWandObj reduces the model to a
 * kind, a type and a list of comparisons, its votes; Matches then tests each candidate against
 * these. kAttributes joins each setting to a test of whether the attribute is visible on the model
 * and a test of whether two objects agree on it. GoodWandObj must return true before Matches or
 * ForAllAlike is used. WillSelectByWand only lists what a click would select, and SelectByWand
 * does the selecting, both through ForAllAlike.
 */
#include "TessagramProTools/MagicWand/MagicWand.h"

#include "Tessagramdb/Attributes/Changes/ShownAttributes.h"
#include "Tessagramdb/Attributes/SameWhenStored.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

using T = TGObjectType;

namespace {

template <typename... Types>
bool IsOneOf(T type, Types... types)
{
    return ((type == types) || ...);
}

bool HasLook(T type)
{
    // The range relies on the order of the enum: a type inserted between line and smooth gets a
    // look as well.
    return (type >= T::line && type <= T::smooth) ||
           IsOneOf(type, T::bits, T::point, T::bez, T::dimArc, T::vector, T::kAdvText, T::toolText);
}

bool IsDimension(T type)
{
    return IsOneOf(type, T::dimLine, T::dimArc);
}

// Which attributes are visible on a model of this type

bool Always(T, const TGAttributeRec&)
{
    return true;
}

bool ShowsPattern(T type, const TGAttributeRec&)
{
    return type != T::point;
}

bool HasStroke(T type)
{
    // Names the types without a stroke, so that T::empty, which stands for a leader, counts as
    // having one.
    return !IsOneOf(type, T::bits, T::point, T::vector, T::kAdvText, T::toolText);
}

bool ShowsStroke(T type, const TGAttributeRec&)
{
    return HasStroke(type);
}

bool ShowsArrows(T type, const TGAttributeRec&)
{
    return HasStroke(type) && !IsOneOf(type, T::rect, T::rtRect, T::rrect, T::oval, T::rOval);
}

bool ShowsFill(T type, const TGAttributeRec&)
{
    return !IsOneOf(type, T::line, T::point, T::vector);
}

bool ShowsFillColor(T type, const TGAttributeRec& model)
{
    // For types from rect to smooth, a fill colour shows only with a fill pattern. Other types
    // that have a fill show their colour without one.
    const bool needsPattern = type >= T::rect && type <= T::smooth;
    return ShowsFill(type, model) && !(needsPattern && model.FillPattern() == kNonePat());
}

using A = TGAttributeRec;
using Set = aMagicWandSet;

// Each row holds the setting, whether the attribute is visible on the model, and whether two
// objects agree. The order matters, because dimensions may use only the first rows.
const struct
{
    bool Set::*isAsked;
    bool (*isSeen)(T modelType, const A& model);
    bool (*isSame)(const A& a, const A& b);
} kAttributes[] = {
    {&Set::MatchPenColor, Always, [](const A& a, const A& b) { return a.PenColor() == b.PenColor(); }},
    {&Set::MatchLineSize, ShowsStroke,
     [](const A& a, const A& b) { return SameWhenStored(a.PenSize(), b.PenSize()); }},
    // On dimensions, the attributes below are ignored.
    {&Set::MatchPenAlpha, Always,
     [](const A& a, const A& b) { return SameWhenStored(a.PenAlpha(), b.PenAlpha()); }},
    {&Set::MatchPenPattern, ShowsPattern,
     [](const A& a, const A& b) { return a.PenPattern() == b.PenPattern(); }},
    {&Set::MatchDashPattern, ShowsStroke, [](const A& a, const A& b) { return a.Dash() == b.Dash(); }},
    {&Set::MatchArrows, ShowsArrows,
     [](const A& a, const A& b) {
         return a.ArrowAtStart() == b.ArrowAtStart() && a.ArrowAtEnd() == b.ArrowAtEnd() &&
                a.Arrow1() == b.Arrow1() && a.Arrow2() == b.Arrow2();
     }},
    {&Set::MatchFillColor, ShowsFillColor,
     [](const A& a, const A& b) { return a.FillColor() == b.FillColor(); }},
    {&Set::MatchFillAlpha, ShowsFillColor,
     [](const A& a, const A& b) { return SameWhenStored(a.FillAlpha(), b.FillAlpha()); }},
    {&Set::MatchFillPattern, ShowsFill,
     [](const A& a, const A& b) { return a.FillPattern() == b.FillPattern(); }},
    {&Set::MatchHatch, ShowsFill, [](const A& a, const A& b) { return a.Hatch() == b.Hatch(); }},
};
// Counts the rows above the comment in the table, pen colour and line size. It must change if a
// row is added there.
constexpr size_t kAttributesOfDimensions = 2;

/// The type and the attributes by which an object is compared.
struct Look
{
    // Stays empty for objects without a look; callers test this before they read the attributes.
    T type = T::empty;
    TGSharedResource<TGAttributeRec> attributes;
    bool isLeader = false;
};

TGSharedResource<TGAttributeRec> WithPatternOf(const TGObject& second, const TGObject& first)
{
    // The first member's attributes are shared as they are if they have a pen pattern. Otherwise a
    // copy takes the pattern of the second, and the group's own member stays unchanged.
    if (first.PenPattern() != kNonePat())
        return first.AttributeRef();
    TGAttributeRec attributes = first.Attributes();
    attributes.SetPenPattern(second.PenPattern());
    return TGSharedResource<TGAttributeRec>(attributes);
}

/// Dimensions are groups, and look like their first member. Returns an empty look for other groups, and for a
/// dimension without its members.
Look LookOfGroup(const TGObject& group)
{
    const TGGroupType kind = group.SpecialGroupKind();
    const bool isRound = kind == TGGroupType::radDim || kind == TGGroupType::diamDim;
    const bool isLeader = kind == TGGroupType::leaderDim;
    if (!isRound && !isLeader && kind != TGGroupType::linearDim && kind != TGGroupType::angDim)
        return {};
    const TGObjectList members = group.GroupList();
    // Guards the access below: round dimensions read two members, the others one. A radius
    // dimension with a single member therefore has no look.
    if (members.size() < (isRound ? 2 : 1))
        return {};
    const TGObject& first = members[0];
    return {first.ObjectType(), isRound ? WithPatternOf(members[1], first) : first.AttributeRef(), isLeader};
}

Look LookOf(const TGObject& object)
{
    if (object.ObjectType() == T::grp)
        return LookOfGroup(object);
    return HasLook(object.ObjectType()) ? Look{object.ObjectType(), ShownAttributes(object)} : Look();
}

} // namespace

void aMagicWandSet::Keys(SettingKeys& key)
{
    key("MatchObj", MatchObj);
    key("MatchPenColor", MatchPenColor);
    key("MatchPenAlpha", MatchPenAlpha);
    key("MatchPenPattern", MatchPenPattern);
    key("MatchLineSize", MatchLineSize);
    key("MatchFillColor", MatchFillColor);
    key("MatchFillAlpha", MatchFillAlpha);
    key("MatchFillPattern", MatchFillPattern);
    key("MatchHatch", MatchHatch);
    key("MatchArrows", MatchArrows);
    key("MatchDashPattern", MatchDashPattern);
    key("YellowHilite", YellowHilite);
}

bool aMagicWandSet::CanMatchSomething() const
{
    // The type alone is enough. YellowHilite isn't in the table and doesn't count, as it compares
    // nothing.
    return MatchObj ||
           std::ranges::any_of(kAttributes, [this](const auto& each) { return this->*each.isAsked; });
}

bool MagicWand::GoodWandObj(const TGObject& model)
{
    // Lets the same wand take another model without keeping the comparisons of the last one.
    mVotes.clear();
    // Objects of plug-ins are compared by their UUID alone, so this returns before any attributes
    // are read.
    if (model.ObjectType() == T::xtnlGrp) {
        mKind = Kind::external;
        mExternalKind = model.XTNLObjectUUID();
        return true;
    }
    const Look look = LookOf(model);
    if (look.type == T::empty)
        return false;
    // Leaders are tested first, because the type of their first member could make them look like
    // another kind.
    mKind = look.isLeader ? Kind::leader : IsDimension(look.type) ? Kind::dimension : Kind::object;
    // The members of a leader have several types, so every attribute counts.
    mType = look.isLeader ? T::empty : look.type;
    mAttributes = look.attributes;
    // Comes last, because AddVotes reads mType and mAttributes. Dimensions are limited to pen
    // colour and line size only while the type must match too.
    AddVotes(mKind == Kind::dimension && mSettings.MatchObj);
    return true;
}

void MagicWand::AddVotes(bool penOnly)
{
    for (const auto& attribute :
         std::span(kAttributes).first(penOnly ? kAttributesOfDimensions : std::size(kAttributes)))
        if (mSettings.*attribute.isAsked && attribute.isSeen(mType, *mAttributes))
            mVotes.push_back(attribute.isSame);
}

bool MagicWand::Matches(const TGObject& candidate) const
{
    // Without MatchObj there is nothing else to compare, so a plug-in's object then matches
    // nothing, not even itself.
    if (mKind == Kind::external)
        return mSettings.MatchObj && candidate.ObjectType() == T::xtnlGrp &&
               candidate.XTNLObjectUUID() == mExternalKind;
    const Look look = LookOf(candidate);
    // Leaders match only leaders, and other objects never match a leader.
    if (look.type == T::empty || look.isLeader != (mKind == Kind::leader))
        return false;
    if (mKind == Kind::leader && !mSettings.MatchObj)
        return false;
    // Any dimension will do here, so a dimLine can match a dimArc. For plain objects, the check
    // below wants exactly the same type.
    if (mSettings.MatchObj && mKind == Kind::dimension && !IsDimension(look.type))
        return false;
    if (mSettings.MatchObj && mKind == Kind::object && look.type != mType)
        return false;
    // all_of is true for an empty list, so without this condition a wand with neither type nor
    // votes would match every object that gets this far. With MatchObj and no votes, the type
    // alone decides. Equal attributes pass without a vote.
    return (mSettings.MatchObj || !mVotes.empty()) &&
           (look.attributes == mAttributes || std::ranges::all_of(mVotes, [&](SameAttribute isSame) {
                return isSame(*look.attributes, *mAttributes);
            }));
}

void MagicWand::ForAllAlike(TGPtr<TGDB> db, const std::optional<TGRect>& within,
                            const std::function<void(const TGObjectIterator&)>& work) const
{
    // Hidden and locked objects are left out by the iterator, before Matches sees them.
    TGObjectIterator objects(db, false, &TGObject::VisibleUnlockedObjectTest, UnlockedRequestedLayers);
    if (within)
        objects.Within(*within);
    while (objects.Next())
        if (Matches(*objects.Object()) && objects.Object()->CanSelect())
            work(objects);
}

std::optional<WandSelection> WillSelectByWand(TGPtr<TGDB> db, const aMagicWandSet& settings,
                                              const TGObject& model, bool toggles,
                                              const std::optional<TGRect>& within)
{
    MagicWand wand(settings);
    // No value means that the object can't be a model. A selection with an empty list means that
    // nothing was caught.
    if (!wand.GoodWandObj(model))
        return {};
    WandSelection selection;
    selection.how = toggles ? SelectBy::toggling : SelectBy::replacing;
    wand.ForAllAlike(db, within, [&](const TGObjectIterator& objects) {
        // Toggling an object in the other state would work against the click. If the model is
        // selected, only selected objects are listed, so all of them are removed.
        if (!toggles || objects.Object()->Selected() == model.Selected())
            selection.objects.push_back(objects.Spec());
    });
    return selection;
}

bool SelectByWand(TGPtr<TGDB> db, const aMagicWandSet& settings, const TGObject& model, bool toggles)
{
    MagicWand wand(settings);
    if (!wand.GoodWandObj(model))
        return false;
    // Read before anything changes, because the model can be among the objects changed in the
    // loop. Reading it there would turn the direction around halfway. When replacing, it is false,
    // as everything is unselected first.
    const bool wasSelected = toggles && model.Selected();
    if (!toggles)
        db->UnselectAll(false);
    TGRect changed;
    wand.ForAllAlike(db, {}, [&](const TGObjectIterator& objects) {
        TGObject& object = *objects.Object();
        // With a selected model and three matches, two of them selected, those two are unselected
        // and the third is left alone.
        if (object.Selected() != wasSelected)
            return;
        object.SetSelected(!wasSelected);
        changed |= object.PixelBounds(db->Zoom());
    });
    // Redraws once for the joined bounds of the changed objects, after the loop, instead of once
    // per object.
    db->InvalSelectionBuffer(changed);
    db->InvalSelectionInfo();
    db->UpdateSelectionPresentation();
    return true;
}
