/*
 * Applies one attribute change, given as a code and a record of values, to an attribute record, an
 * object or a group. SetObjectAttr fetches the procedure for the object's kind, which the tables
 * at the end assign. For ordinary kinds, ChangeAttrRec checks that the kind takes the code, lets
 * ChangeAttribute edit a copy of the record, and stores the copy if it differs. Groups choose
 * members by code and group kind and send most changes back through SetObjectAttr, so nested
 * groups work too. The flag gOneSelected is shared along the way and is cleared on entering a
 * group.
 */
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"

#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/Attributes/Changes/SupportsAttribute.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"
#include "Tessagramdb/Text/TGTextIterator.h"

#include <initializer_list>

using T = TGObjectType;

// ChangeGroupAttr sets this to false and does not restore it, so it has to be set again before a
// later change that relies on it.
bool gOneSelected = false;
bool gColorIsChosen = false;

namespace {

// A null pattern and a white one count the same, since a new color would show with neither.
bool PaintsNothing(const TGSharedResource<TGPattern>& pattern)
{
    return !pattern || pattern->GetPattern() == TGWhitePattern();
}

/// Whether a missing or white pattern must become solid, so that the new color is visible.
bool Appears(const TGSharedResource<TGColor>& color, const TGSharedResource<TGColor>& before,
             const TGSharedResource<TGPattern>& pattern)
{
    // For example, with one object selected and a white pattern, going from red to blue returns
    // true. Setting red again returns false unless gColorIsChosen is set, so the pattern then
    // stays white.
    return gOneSelected && (gColorIsChosen || color != before) && PaintsNothing(pattern);
}

// Takes over one property of `from`, chosen by the code, and keeps the other three as they are in
// the record.
void ChangeShadow(short code, const TGSharedResource<TGShadow>& from, TGAttributeRec& record)
{
    // Without a source shadow there is nothing to copy, and if the record already holds that same
    // shadow, no property can differ.
    if (!from || from == record.Shadow())
        return;
    // A record without a shadow starts from the default one, which is why a change of blur alone
    // is enough to add a shadow. The edit works on a copy, so other holders of the old shared
    // shadow do not see it.
    TGShadow shadow = record.Shadow() ? *record.Shadow() : TGShadow();
    switch (code) {
    case kChangeShadowColor:
        shadow.SetColor(from->Color());
        break;
    case kChangeShadowAlpha:
        shadow.SetAlpha(from->Alpha());
        break;
    case kChangeShadowBlur:
        shadow.SetBlur(from->Blur());
        break;
    case kChangeShadowOffset:
        shadow.SetOffset(from->Offset());
        break;
    }
    record.SetShadow(TGSharedResource<TGShadow>(shadow));
}

// Both shapes are stored, even for an end that shows no mark, so they are at hand when
// ChangeArrowEnds later turns that end on.
void ChangeArrows(const TGAttributeRec& values, TGAttributeRec& record)
{
    record.SetArrow1(values.Arrow1());
    record.SetArrow2(values.Arrow2());
    // If one end already has a mark, the choice of ends stays. With start off and end on, the
    // start remains off; with both off, both are turned on, or the new shape would not be seen.
    if (!record.ArrowAtStart() && !record.ArrowAtEnd()) {
        record.SetArrowAtStart(true);
        record.SetArrowAtEnd(true);
    }
}

// Turning an end off keeps its shape in the record. A shape is taken from the values only for an
// end that is being turned on and has none yet, so a shape chosen earlier survives.
void ChangeArrowEnds(const TGAttributeRec& values, TGAttributeRec& record)
{
    record.SetArrowAtStart(values.ArrowAtStart());
    record.SetArrowAtEnd(values.ArrowAtEnd());
    if (values.ArrowAtStart() && !record.Arrow1())
        record.SetArrow1(values.Arrow1());
    if (values.ArrowAtEnd() && !record.Arrow2())
        record.SetArrow2(values.Arrow2());
}

} // namespace

void ChangeAttribute(short code, const TGAttributeRec& values, TGAttributeRec& record)
{
    // A code without a case, such as 8, leaves the record as it was.
    switch (code) {
    case kChangePenSize:
        return record.SetPenSize(values.PenSize());
    case kChangePenColor:
        // Must come before SetPenColor, because Appears compares the new color with the one still
        // in the record. The fill color below needs the same order.
        if (Appears(values.PenColor(), record.PenColor(), record.PenPattern()))
            record.SetPenPattern(kBlackPat());
        return record.SetPenColor(values.PenColor());
    case kChangePenPattern:
        return record.SetPenPattern(values.PenPattern());
    case kChangePenAlpha:
        return record.SetPenAlpha(values.PenAlpha());
    case kChangeFillColor:
        if (Appears(values.FillColor(), record.FillColor(), record.FillPattern()))
            record.SetFillPattern(kBlackPat());
        return record.SetFillColor(values.FillColor());
    case kChangeFillPattern:
        return record.SetFillPattern(values.FillPattern());
    case kChangeFillAlpha:
        return record.SetFillAlpha(values.FillAlpha());
    case kChangeArrows:
        return ChangeArrows(values, record);
    case kChangeArrowEnds:
        return ChangeArrowEnds(values, record);
    case kChangeDash:
        return record.SetDash(values.Dash());
    case kChangeHatch:
        return record.SetHatch(values.Hatch());
    case kChangeEndCaps:
        return record.SetEndCaps(values.EndCaps());
    case kChangeLineJoin:
        return record.SetLineJoin(values.LineJoin());
    case kChangeShadowColor:
    case kChangeShadowAlpha:
    case kChangeShadowBlur:
    case kChangeShadowOffset:
        return ChangeShadow(code, values.Shadow(), record);
    case kRemoveShadow:
        return record.SetShadow(nullptr);
    case kAddShadow:
        if (!record.Shadow())
            record.SetShadow(values.Shadow());
        return;
    }
}

namespace {

// Tells by kind whether an ordinary object accepts a code. The lists name the kinds that refuse,
// so a kind that is not listed accepts: a line takes a pen size but no fill color and no hatch.
bool Takes(const TGObject* object, short code)
{
    const auto isNone = [object](auto... kinds) { return !object->WhatObjInSet(kinds...); };
    switch (code) {
    case kChangePenSize:
    case kChangeDash:
        return isNone(T::point, T::pict, T::oldText, T::kAdvText);
    case kChangePenPattern:
        return isNone(T::pict, T::oldText, T::kAdvText);
    case kChangePenColor:
        return isNone(T::pict);
    case kChangeFillColor:
    case kChangeFillPattern:
        return isNone(T::point, T::line, T::pict);
    case kChangeArrows:
    case kChangeArrowEnds:
        return isNone(T::point, T::rect, T::rtRect, T::pict, T::rrect, T::oval, T::rOval, T::oldText,
                      T::kAdvText);
    case kChangeHatch:
        return isNone(T::line, T::grp, T::xtnlGrp, T::pict, T::point, T::dimArc, T::dimLine);
    case kChangeEndCaps:
        return ObjectSupportsAttribute(object, FourCharCode("CAPS"));
    case kChangeLineJoin:
        return ObjectSupportsAttribute(object, FourCharCode("JOIN"));
    // Opacity and shadow codes end up here and are accepted for any kind. An unknown code does
    // too, but ChangeAttribute then changes nothing, so ChangeAttrRec still returns false.
    default:
        return true;
    }
}

/// Changes the color of the text itself, which is stored apart from the pen color.
bool ChangeTextColor(TGObject* object, const TGSharedResource<TGColor>& color)
{
    TGText* text = object->TextData();
    if (!text || !color)
        return false;
    bool differs = false;
    // Stops at the first run with another color. With runs in red, red and blue and the new color
    // red, the third run differs, and the whole text is then set to red.
    for (TGTextIterator runs(text, TGTextIterator::kColor); !differs && runs.Next();) {
        // A run without a color of its own counts as black, so choosing black for such text is no
        // change.
        const auto own = runs.Attribute().value<Platform::Color>();
        differs = (own.IsNull() ? Platform::Colors::Black : own) != color->Color();
    }
    if (differs) {
        // Text and pen color are set together, so that code reading the object's pen color gets
        // the color of its text.
        text->SetTextColor(color);
        object->SetPenColor(color);
    }
    return differs;
}

} // namespace

// The shapes stay stored in the object, as only the switches for the two ends are cleared.
void RemoveArrows(TGObject& object)
{
    object.SetArrowAtStart(false);
    object.SetArrowAtEnd(false);
}

void RemoveLabels(TGObject& object)
{
    TGAttributeRec look = object.Attributes();
    look.SetLiveArea(nullptr);
    look.SetTextOnPath(nullptr);
    object.SetAttributes(look);
}

// Edits a copy of the object's record, so the object is not touched until it is clear that the
// result differs.
bool ChangeAttrRec(short code, TGObject* object, TGAttributeRec& values)
{
    // Has to precede Takes, which accepts a pen color for text and would let the change reach the
    // record but not the text runs.
    if (code == kChangePenColor && object->WhatObjInSet(T::oldText, T::kAdvText))
        return ChangeTextColor(object, values.PenColor());
    if (!Takes(object, code))
        return false;
    TGAttributeRec attributes = object->Attributes();
    ChangeAttribute(code, values, attributes);
    // Setting a value that the object already has ends here, without a call of SetAttributes, and
    // counts as no change.
    if (attributes == object->Attributes())
        return false;
    object->SetAttributes(attributes);
    return true;
}

bool SetObjectAttr(const TGObjectSpec& spec, short code, TGAttributeRec& values)
{
    // A spec may refer to no object; this counts as nothing changed.
    TGObject* object = spec;
    if (!object)
        return false;
    // A gradient would hide the new pattern.
    if (code == kChangeFillPattern && object->Gradient() && values.FillPattern() != object->FillPattern())
        object->SetGradient(nullptr);
    // A kind without a procedure ignores the change.
    const auto change = object->ObjectAttrProc();
    return change && change(code, object, values);
}

// Uses |= rather than a short-circuiting ||, so the members after the first changed one are still
// processed.
bool ChangListAttr(short code, TGAttributeRec& values, const TGObjectList& list)
{
    bool hasChanged = false;
    for (TGListIterator members(list, false); members.Next();)
        if (!members.Object()->Deleted())
            hasChanged |= SetObjectAttr(members.Spec(), code, values);
    return hasChanged;
}

namespace {

using K = TGGroupType;

// Changes a single part by its position in the group. A group with too few members is left alone,
// and the result is false.
bool ChangeMember(unsigned long index, short code, TGAttributeRec& values, const TGObjectList& members)
{
    return index < members.size() && SetObjectAttr(TGObjectSpec(index, members), code, values);
}

/// Changes only the shapes of the end marks. Which ends have one follows from the dimension's layout.
bool ChangeMembersArrows(std::initializer_list<unsigned long> indexes, const TGAttributeRec& values,
                         const TGObjectList& members)
{
    // Calls the setters directly instead of going through ChangeArrows, which would turn on both
    // ends of a part that has no marks.
    bool hasChanged = false;
    // Positions past the end are skipped: with three members, {0, 3, 4} changes member 0 only.
    for (const unsigned long index : indexes) {
        if (index >= members.size())
            continue;
        TGObject& member = members[index];
        const TGSharedResource<TGAttributeRec> before = member.AttributeRef();
        member.SetArrow1(values.Arrow1());
        member.SetArrow2(values.Arrow2());
        hasChanged |= member.AttributeRef() != before;
    }
    return hasChanged;
}

/// Whether the dimension has an invisible dimension line, as with arrows outside. If no part has a pen, the
/// user may have chosen that, so returns false.
bool DrawsOnlyOtherParts(const TGObject& dimension, const TGObjectList& parts)
{
    // Needs at least one part, for the index here and for begin() + 1 below; ChangeStroke checks
    // for an empty list first.
    if (!DimensionGrp(dimension) || parts[kMeasuringPart].PenPattern())
        return false;
    const bool hasArrowParts = PartsShowArrowsOutside(dimension);
    // Looks for a nonempty part after the first that is drawn, or that belongs to a dimension with
    // arrows outside. One is enough to show that the missing pen of the dimension line comes from
    // the layout.
    return std::any_of(parts.begin() + 1, parts.end(), [=](const TGObject& part) {
        return part.NotEmptyObject() && (hasArrowParts || part.PenPattern());
    });
}

/// Keeps the dimension line invisible in such dimensions, and the outline of attached lines, which is only
/// there to be filled.
bool ChangeStroke(short code, TGAttributeRec& values, const TGObject* group, const TGObjectList& members)
{
    const K kind = group->SpecialGroupKind();
    // Must be found out before the change, since a new pen pattern reaches the members and would
    // hide the evidence.
    const bool staysInvisible =
        !members.empty() && (kind == K::attach || DrawsOnlyOtherParts(*group, members));
    const bool hasChanged = ChangListAttr(code, values, members);
    // Takes back what the list change may have given to the first member, which is the dimension
    // line or the outline.
    if (staysInvisible)
        members[0].SetPenPattern(kNonePat());
    return hasChanged;
}

bool FillAttached(short code, TGObject* group, TGAttributeRec& values)
{
    // The change reaches the attached lines as well as their outline, so FillOutlineAlone has to
    // run afterwards.
    const bool hasChanged = ChangListAttr(code, values, group->GroupList());
    FillOutlineAlone(*group);
    return hasChanged;
}

// Sends a change to the members that it concerns, which depend on the kind of the group. Members
// are addressed by position, so this relies on the order in which the parts are stored.
bool ChangeSpecialGroup(short code, TGObject* group, TGAttributeRec& values)
{
    const TGObjectList members = group->GroupList();
    const K kind = group->SpecialGroupKind();
    switch (code) {
    case kChangePenSize:
    case kChangeDash:
        return ChangListAttr(code, values, members);
    case kChangeHatch:
        return kind == K::attach ? FillAttached(code, group, values) : ChangListAttr(code, values, members);
    case kChangePenColor:
    case kChangePenPattern:
        return ChangeStroke(code, values, group, members);
    case kChangeFillColor:
    // Attached lines are filled through their outline, radius and diameter dimensions through
    // member 0, and leaders through member 1. Other kinds pass the fill on to their whole list.
    case kChangeFillPattern:
        if (kind == K::attach)
            return FillAttached(code, group, values);
        if (kind == K::radDim || kind == K::diamDim)
            return ChangeMember(0, code, values, members);
        if (kind == K::leaderDim)
            return ChangeMember(1, code, values, members);
        return ChangListAttr(code, values, members);
    case kChangeArrows:
        if (kind == K::attach)
            return false;
        if (kind == K::leaderDim)
            return ChangeMember(0, code, values, members);
        // The positions differ by kind: 0, 3 and 4 for linear and angular dimensions, 0 and 1 for
        // radius and diameter.
        if (kind == K::linearDim || kind == K::angDim)
            return ChangeMembersArrows({0, 3, 4}, values, members);
        if (kind == K::radDim || kind == K::diamDim)
            return ChangeMembersArrows({0, 1}, values, members);
        return ChangListAttr(code, values, members);
    case kChangeArrowEnds:
        // These kinds do not let the user choose the ends, so the change is refused instead of
        // reaching member 0.
        if (kind == K::linearDim || kind == K::radDim || kind == K::diamDim || kind == K::attach)
            return false;
        return ChangeMember(0, code, values, members);
    // End caps, line joins and shadows are not passed on to the parts of special groups.
    default:
        return false;
    }
}

/// A group is drawn with its own opacity, the same for pen and fill.
bool ChangeGroupAlpha(short code, TGObject* group, const TGAttributeRec& values)
{
    // The members keep their own opacity, or they would be faded twice. Either code sets both
    // values: a fill opacity of 0.5 also makes the pen opacity 0.5.
    const double alpha = code == kChangePenAlpha ? values.PenAlpha() : values.FillAlpha();
    const TGSharedResource<TGAttributeRec> before = group->AttributeRef();
    group->SetPenAlpha(alpha);
    group->SetFillAlpha(alpha);
    return group->AttributeRef() != before;
}

} // namespace

bool ChangeGroupAttr(short code, TGObject* object, TGAttributeRec& values)
{
    // Keeps Appears false for the members. Otherwise a new color would give a solid pattern to
    // members that were meant to have none.
    gOneSelected = false;
    object->SetChanged(); // the group's bounds may grow
    // Has to come before the test for plain groups, because these codes, 4 and 7, are below
    // kChangeLineJoin and would be passed on to the members.
    if (code == kChangePenAlpha || code == kChangeFillAlpha)
        return ChangeGroupAlpha(code, object, values);
    // Codes up to 16 go to the members of a plain group; the shadow codes, from 17 on, are
    // refused.
    if (object->SpecialGroupKind() == K::plain)
        return code <= kChangeLineJoin && ChangListAttr(code, values, object->GroupList());
    const bool hasChanged = ChangeSpecialGroup(code, object, values);
    // A special group that changed has the whole window redrawn, provided that a drawing is
    // active.
    if (const TGPtr<TGDB> db = ActiveDrawingWindow(); db && hasChanged)
        db->InvalWindow();
    return hasChanged;
}

bool ChangeXTNLAttr(short code, TGObject* object, TGAttributeRec& values)
{
    // A plug-in's own procedure decides alone, and its result is returned as it is. Without one,
    // the object is treated as a group.
    if (const ExternalProcedure own(object, &TGMethodTable::ObjectAttr); own)
        return own(code, object, values);
    return ChangeGroupAttr(code, object, values);
}

namespace {

// These constants pair kinds with procedures while static objects are initialized. A new kind must
// be added to the list whose procedure suits it, or this file gives it none.
const TGMethods sOrdinary({T::line,      T::dimLine, T::rect,  T::rtRect,  T::rrect,  T::rtArc,
                           T::arc,       T::oval,    T::rOval, T::poly,    T::smooth, T::bits,
                           T::user,      T::point,   T::bez,   T::dimArc,  T::vector, T::pict,
                           T::guideLine, T::pdf,     T::kPath, T::kAdvText},
                          [](TGMethodTable& table) { table.ObjectAttr = ChangeAttrRec; });
const TGMethods sGroups({T::grp}, [](TGMethodTable& table) { table.ObjectAttr = ChangeGroupAttr; });
const TGMethods sExternals({T::xtnlGrp}, [](TGMethodTable& table) { table.ObjectAttr = ChangeXTNLAttr; });

} // namespace
