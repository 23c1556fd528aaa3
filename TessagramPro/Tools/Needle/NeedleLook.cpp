/*
 * Carries the look of one object to others. TakeFrom fills a NeedleLook from the source and notes
 * in its results which attributes that object can show; ApplyTo copies an attribute if it was
 * chosen, was picked up and is relevant to the target. Both walk one table that ties each
 * attribute to its flags, its test and its copy function, while fonts, letter colors and gradients
 * are handled beside it. For groups, ApplyToParts goes down to the members and has For adapt the
 * look to each before it is applied.
 */
#include "TessagramPro/Tools/Needle/NeedleLook.h"

#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Text/TextLooks.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/Changes/EyeDropper.h"
#include "Tessagramdb/Attributes/Changes/ShownAttributes.h"
#include "Tessagramdb/Attributes/SameWhenStored.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

using T = TGObjectType;

namespace {

/// One attribute, with everything that the needle needs to copy it.
struct Row
{
    bool NeedleChoiceRec::*choice;
    bool NeedleResults::*result;
    bool (*isRelevant)(const TGObject&);
    void (*copy)(const TGAttributeRec& from, TGAttributeRec& to);
    // One flag can stand for several changes, as that of the arrows does for two.
    std::initializer_list<short> changes; ///< for kinds that have their own procedure
};

using C = NeedleChoiceRec;
using R = NeedleResults;
using A = TGAttributeRec;

// A new row is enough for an attribute to be picked up, applied and copied. The gradient has no
// row because it goes along with the fill pattern, under a condition of its own.
const Row kRows[] = {
    {&C::DoPenColor,
     &R::HasPenColor,
     PenColorRelevant,
     [](const A& from, A& to) { to.SetPenColor(from.PenColor()); },
     {kChangePenColor}},
    {&C::DoPenPattern,
     &R::HasPenPattern,
     PenPatternRelevant,
     [](const A& from, A& to) { to.SetPenPattern(from.PenPattern()); },
     {kChangePenPattern}},
    {&C::DoPenAlpha,
     &R::HasPenAlpha,
     PenAlphaRelevant,
     [](const A& from, A& to) { to.SetPenAlpha(from.PenAlpha()); },
     {kChangePenAlpha}},
    {&C::DoFillAlpha,
     &R::HasFillAlpha,
     FillAlphaRelevant,
     [](const A& from, A& to) { to.SetFillAlpha(from.FillAlpha()); },
     {kChangeFillAlpha}},
    {&C::DoFillColor,
     &R::HasFillColor,
     FillColorRelevant,
     [](const A& from, A& to) { to.SetFillColor(from.FillColor()); },
     {kChangeFillColor}},
    {&C::DoHatch,
     &R::HasHatch,
     HatchRelevant,
     [](const A& from, A& to) { to.SetHatch(from.Hatch()); },
     {kChangeHatch}},
    {&C::DoFillPattern,
     &R::HasFillPattern,
     FillPatternRelevant,
     [](const A& from, A& to) { to.SetFillPattern(from.FillPattern()); },
     {kChangeFillPattern}},
    {&C::DoArrows,
     &R::HasArrows,
     ArrowsRelevant,
     [](const A& from, A& to) {
         // The end flags travel with the shapes, since GiveOnlyShapeOfArrowheads reads them
         // afterwards to tell which shapes the source showed.
         to.SetArrow1(from.Arrow1());
         to.SetArrow2(from.Arrow2());
         to.SetArrowAtStart(from.ArrowAtStart());
         to.SetArrowAtEnd(from.ArrowAtEnd());
     },
     {kChangeArrows, kChangeArrowEnds}},
    {&C::DoPenSize,
     &R::HasPenSize,
     PenSizeRelevant,
     [](const A& from, A& to) {
         to.SetPenSize(from.PenSize());
         to.SetEndCaps(from.EndCaps());
     },
     {kChangePenSize}},
    {&C::DoDashPattern,
     &R::HasDashPattern,
     DashPatternRelevant,
     [](const A& from, A& to) { to.SetDash(from.Dash()); },
     {kChangeDash}},
};

TGTextStyleRecord TextOf(const TGObject& object)
{
    TGTextStyleRecord style;
    if (IsDimension(object)) {
        style.SetFont(object.TextFont());
        style.SetFontSize(object.TextSize());
        style.SetFontTraits(object.TextStyle());
    } else {
        GetTextObjAttr(object, true, true, true, style);
    }
    return style;
}

bool SameFont(const TGTextStyleRecord& a, const TGTextStyleRecord& b)
{
    return a.Font() == b.Font();
}

bool ApplyText(const NeedleLook& look, TGObject& object)
{
    const NeedleChoiceRec& choices = look.choices;
    if (!look.results.HasFont || !FontSizeStyleRelevant(object) ||
        !(choices.DoFont || choices.DoFontSize || choices.DoFontStyle))
        return false;
    const TGTextStyleRecord before = TextOf(object);
    if (IsDimension(object)) {
        if (choices.DoFont)
            object.SetTextFont(look.text.Font());
        if (choices.DoFontSize)
            object.SetTextSize(look.text.FontSize());
        if (choices.DoFontStyle)
            object.SetTextStyle(look.text.FontTraits());
        // The space that the text takes depends on its font, so the rectangle is worked out again
        // once the new values are in.
        RecalDimTextRect(ActiveDrawingWindow(), object);
    } else {
        SetTextObjAttr(look.text, choices.DoFont, choices.DoFontSize, choices.DoFontStyle, object);
    }
    return !SameFont(before, TextOf(object));
}

/// Text has its own color.
bool ApplyLetterColor(const NeedleLook& look, TGObject& object)
{
    if (!IsATextObj(object) || !look.choices.DoPenColor || !look.results.HasPenColor)
        return false;
    const RGBColor color = *look.attributes.PenColor();
    RGBColor before;
    GetTextObjColor(&object, before);
    SetTextObjColor(color, object);
    return color != before;
}

/// Changes an object whose kind has a procedure for attributes, but no test for which of them it shows. So it
/// gets only those that the source had.
bool ApplyToExternal(const NeedleLook& look, TGObject& object)
{
    TGAttributeRec values = look.attributes;
    bool changed = false;
    // The |= carries out each change; a short-circuiting || would skip the rest after the first
    // success.
    for (const Row& row : kRows) {
        if (look.choices.*row.choice && look.results.*row.result)
            for (const short change : row.changes)
                changed |= ChangeXTNLAttr(change, &object, values);
    }
    return changed;
}

/// A dimension determines which ends have arrowheads, so a look only changes their shape.
void GiveOnlyShapeOfArrowheads(const TGObject& part, TGAttributeRec& given)
{
    // With a head at the end alone, both shapes become that of the end; with heads at both ends,
    // each keeps its own; with none, the part keeps the shapes it has. The part's own flags then
    // decide where they show.
    const bool atStart = given.ArrowAtStart(), atEnd = given.ArrowAtEnd();
    const TGSharedResource<TGLineEndType> first = given.Arrow1(), second = given.Arrow2();
    given.SetArrow1(atStart ? first : atEnd ? second : part.Arrow1());
    given.SetArrow2(atEnd ? second : atStart ? first : part.Arrow2());
    given.SetArrowAtStart(part.ArrowAtStart());
    given.SetArrowAtEnd(part.ArrowAtEnd());
}

/// The look for an object without a fill. If it is that of an area without an outline, the object keeps its
/// pen, or else it would vanish.
NeedleLook KeepingPen(NeedleLook look)
{
    // Clears choices and not attributes, since ApplyTo copies a row just when it is chosen.
    // Without DoPenColor, ApplyLetterColor leaves letters alone too.
    NeedleChoiceRec& set = look.choices;
    if (!look.attributes.PenPattern())
        set.DoPenSize = set.DoPenColor = set.DoPenPattern = set.DoPenAlpha = set.DoDashPattern = false;
    return look;
}

/// Whether the needle works on the members of the object.
bool IsOpen(const TGObject& object)
{
    using namespace XTNLObjectUUID;
    const auto isOneOf = [&](auto... kinds) { return ((object.XTNLObjectUUID() == kinds) || ...); };
    return object.ObjectType() == T::grp || (object.ObjectType() == T::xtnlGrp &&
                                             isOneOf(ParOffsetObjID, BallTextObjID, NewBallTextObjID,
                                                     MarkerObjID, FullMiterPanelObjID, PartMiterPanelObjID));
}

} // namespace

// Goes by the choices alone: neither results nor relevance are asked, so a chosen attribute
// overwrites that of the target even if the source has none.
void CopyAttributes(const NeedleChoiceRec& choices, const TGAttributeRec& from, TGAttributeRec& to)
{
    for (const Row& row : kRows)
        if (choices.*row.choice)
            row.copy(from, to);
    if (choices.DoFillPattern)
        to.SetGradient(from.Gradient());
}

bool NeedleLook::TakeFrom(const TGObject& object)
{
    if (IsCover(object))
        return false; // its look isn't visible
    const bool hasText = FontSizeStyleRelevant(object);
    // Both refusals come before the first write, so the look picked up earlier survives them.
    if (!hasText && std::ranges::none_of(kRows, [&](const Row& row) { return row.isRelevant(object); }))
        return false;
    const auto shown = LookToPickUp(object);
    for (const Row& row : kRows) {
        // Set for each row, true or false, so that no flag is left from the object before. The
        // attribute of an irrelevant row keeps its old value, but the flag stops ApplyTo from
        // copying it.
        results.*row.result = row.isRelevant(object);
        if (results.*row.result)
            row.copy(*shown, attributes);
    }
    if (withGradient && GradientRelevant(object))
        attributes.SetGradient(object.Gradient());
    results.HasFont = hasText;
    if (hasText)
        text.SetFont(TextOf(object).Font());
    return true;
}

bool NeedleLook::ApplyTo(TGObject& object, const TGObject* alike) const
{
    const bool hasFill = enclosesFill || IsShape(object) || IsSplineID(&object);
    // Calls itself once at most: KeepingPen clears DoPenPattern, so this test fails the second
    // time.
    if (results.HasPenPattern && !attributes.PenPattern() && choices.DoPenPattern && !hasFill)
        return KeepingPen(*this).ApplyTo(object, alike);
    // Tool objects leave here, so `alike` and the steps for letters and fonts below have no effect
    // on them.
    if (object.ObjectType() == T::xtnlGrp)
        return ApplyToExternal(*this, object);
    // A copy, so that the object is written once, and just if the result differs.
    TGAttributeRec changed = object.Attributes();
    for (const Row& row : kRows) {
        if (choices.*row.choice && results.*row.result && row.isRelevant(object))
            row.copy(attributes, changed);
    }
    if (withGradient && choices.DoFillPattern && results.HasFillPattern && GradientRelevant(object))
        changed.SetGradient(attributes.Gradient());
    // Has to follow the rows, since it needs the end flags of the source, which it then replaces
    // by those of the dimension.
    if (IsDimension(object))
        GiveOnlyShapeOfArrowheads(object, changed);
    if (alike && object.Arrow1())
        changed.SetArrow1(object.Arrow1());
    if (alike && object.Arrow2())
        changed.SetArrow2(object.Arrow2());

    const bool looksDifferent = !(changed == object.Attributes());
    if (looksDifferent)
        object.SetAttributes(changed);
    // Kept in variables because the final || would skip these calls once the attributes differ.
    const bool hasOtherColor = ApplyLetterColor(*this, object);
    const bool changesLetters = !alike || alike->ObjectType() == object.ObjectType();
    const bool hasOtherFont = changesLetters && ApplyText(*this, object);
    return looksDifferent || hasOtherColor || hasOtherFont;
}

// Protects an attribute of the member by writing its own value into the copied look, so that
// copying it back changes nothing.
NeedleLook NeedleLook::For(const TGObject& member, const TGObject& group) const
{
    const TGObject* const outline = OutlineOfAttached(group);
    const bool isLeader = DimensionOrLeaderGrp(group) && IsShape(member);
    const bool isFilled = outline && (outline->FillPattern() || outline->Hatch());
    // The whole || is the condition. Lines attached to a filled outline may lose their pen, as the
    // fill stays visible; with an unfilled one they keep it.
    NeedleLook look = (outline && !isFilled) || isLeader ? KeepingPen(*this) : *this;
    // Set anew for each group, so a nested group doesn't inherit the fill of the one around it.
    look.enclosesFill = isFilled;
    TGAttributeRec& given = look.attributes;
    if (outline == &member) {
        given.SetPenPattern(member.PenPattern());
    } else if (outline || isLeader) {
        given.SetFillPattern(member.FillPattern());
        given.SetGradient(member.Gradient());
        given.SetHatch(member.Hatch());
    }
    if (DimensionGrp(group) && !IsDimension(member))
        GiveOnlyShapeOfArrowheads(member, given);
    return look;
}

bool ApplyToParts(const NeedleLook& look, TGObject& object,
                  const std::function<bool(const TGObject&)>& isMeant)
{
    // With a test, some tool objects open too, so that it can judge their members; without one
    // they stay whole.
    const bool opens = isMeant ? IsOpen(object) : object.ObjectType() == T::grp;
    if (!opens)
        return (!isMeant || isMeant(object)) && look.ApplyTo(object);
    bool changed = false;
    // Each level adapts the look that the level above has already adapted. The call stands to the
    // right of |=, so later members get their turn after one has changed.
    for (TGObject& member : object.GroupList())
        changed |= ApplyToParts(look.For(member, object), member, isMeant);
    if (changed)
        object.SetChanged();
    return changed;
}

// Expects that the point already hit the object: one that isn't open is returned without a test.
const TGObject* PartUnder(TGPtr<TGDB> db, TGPoint point, const TGObject& object)
{
    if (!IsOpen(object))
        return &object;
    const PickInfoBase pick(db);
    const TGObjectList members = object.GroupList();
    // Starts with the last member, which wins where members overlap. The index is signed so that
    // it can drop to -1 and end the loop, and an empty group starts there.
    for (auto index = long(members.size()) - 1; index >= 0; --index) {
        const TGObject& member = members[(unsigned long)index];
        // The first member hit decides. If it is a group with no member under the point, the
        // result is null, and the members before it aren't tried.
        if (pick.PickOneObject(point, &member))
            return PartUnder(db, point, member);
    }
    return nullptr;
}

bool AttributesMatch(const TGObject& object, const TGObject& source)
{
    const auto shown = ShownAttributes(object), wanted = ShownAttributes(source);
    const TGAttributeRec &a = *shown, &b = *wanted;
    const bool samePaint = a.PenColor() == b.PenColor() && a.FillColor() == b.FillColor() &&
                           a.FillPattern() == b.FillPattern() && a.PenPattern() == b.PenPattern();
    if (!samePaint)
        return false;
    // For two texts, paint and font settle it. A text and an object of another kind go on to the
    // tests of pen and arrows.
    if (IsATextObj(object) && IsATextObj(source))
        return SameFont(TextOf(object), TextOf(source));
    return SameWhenStored(a.PenAlpha(), b.PenAlpha()) && SameWhenStored(a.FillAlpha(), b.FillAlpha()) &&
           SameWhenStored(a.PenSize(), b.PenSize()) && a.Arrow1() == b.Arrow1() && a.Arrow2() == b.Arrow2() &&
           a.Dashed() == b.Dashed();
}
