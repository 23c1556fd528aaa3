/*
 * Handles a click of the eyedropper, which either copies a look into the current tool or applies
 * the tool's look to objects. EyeDropAttr picks the object and then takes one of three paths: pick
 * up, change the selection, or change the clicked object. ApplyAttrToObject does the applying by
 * kind and calls itself for the members of groups. Drops checks the user's filters for the
 * attributes on the way. A stored preference carries over from picking up to applying, and tells
 * whether the tool's text style came from text.
 */
#include "Tessagramdb/Attributes/Changes/EyeDropper.h"

#include "BMUtilities/PreferenceManager.h"
#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/Changes/ShownAttributes.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/ChangeSelected.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Selection/PickedShape.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Text/TGText.h"

#include <algorithm>

using T = TGObjectType;

namespace {

/// True after the eyedropper picked up the look of something other than text. The tool then keeps its
/// previous text style, and that is not applied to other objects, even after a restart.
const QString kLeavesTextStyle = u"TX10.EyeDropperLeavesTextStyle"_qs;

/// Whether the user has held Alt to pick up a look, or has been told to.
bool gKnowsAlt = false;

bool TextStyleIsMeant()
{
    return !CPreferenceManager::GetBoolean(kLeavesTextStyle);
}

// Text filters need more than being switched on. After a look was picked up from a rectangle,
// kDropTextFont is refused even if its filter is on, while kDropPenColor still passes.
bool Drops(EyeDropperFilter filter)
{
    const bool isOfText = filter == kDropTextFont || filter == kDropTextSize || filter == kDropTextStyle;
    return TGUserDefaults::EyeDropperFilters(filter) && (!isOfText || TextStyleIsMeant());
}

// Fills the caller's copy of the tool attributes; the tool itself changes only when the caller
// stores them.
void GetObjectAttr(const TGObject& object, TGToolAttr& attributes)
{
    attributes.Attributes() = *LookToPickUp(object);
    const bool isText = object.ObjectType() == T::kAdvText;
    // Written at every pickup, so that picking up from text makes the text style count again.
    CPreferenceManager::Set(kLeavesTextStyle, !isText);
    if (isText)
        InjectToolTextAttr(object.TextData()->TextStyle(), attributes);
    else
        attributes.SetColor(attributes.Attributes().PenColor());
}

/// `group` contains the object, or is null.
void ApplyPenAndFill(TGObject& object, const TGAttributeRec& from, const TGObject* group)
{
    // The leader of a dimension can be a polygon, but is never filled.
    const bool isLeader = group && DimensionOrLeaderGrp(*group) && TakesArea(&object);
    // A polygon counts as an area unless it is a leader. An object that takes no area counts only
    // as the outline of attached lines, and needs a group for that. Areas accept a look without a
    // pen, because their fill can still show.
    const bool isOfArea = TakesArea(&object) ? !isLeader : group && OutlineOfAttached(*group);
    // Each attribute has its own filter, so one that is switched off keeps the object's present
    // value while the others are applied.
    const auto apply = [&](EyeDropperFilter filter, auto set, const auto& value) {
        if (Drops(filter))
            (object.*set)(value);
    };
    // With the look of an area without an outline, a line would vanish.
    if (from.PenPattern() || isOfArea || object.WhatObjInSet(T::kAdvText, T::bits, T::pdf, T::pict)) {
        apply(kDropPenColor, &TGObject::SetPenColor, from.PenColor());
        apply(kDropPenPattern, &TGObject::SetPenPattern, from.PenPattern());
        apply(kDropPenAlpha, &TGObject::SetPenAlpha, from.PenAlpha());
        apply(kDropPenSize, &TGObject::SetLineWidth, from.PenSize());
        apply(kDropEndCaps, &TGObject::SetEndCaps, from.EndCaps());
        apply(kDropDash, &TGObject::SetDash, from.Dash());
    }
    // Outside the test for the pen, so a look without an outline still passes on its shadow.
    apply(kDropShadow, &TGObject::SetShadow, from.Shadow());
    // Keeps fill and hatch away from lines and from leaders, even if the leader is a polygon.
    if (object.ObjectType() != T::line && !isLeader) {
        apply(kDropHatch, &TGObject::SetHatch, from.Hatch());
        apply(kDropFillColor, &TGObject::SetFillColor, from.FillColor());
        apply(kDropFillPattern, &TGObject::SetFillPattern, from.FillPattern());
        apply(kDropFillAlpha, &TGObject::SetFillAlpha, from.FillAlpha());
    }
    // Also applied if it is null, since an old gradient would hide the new fill.
    if (IsGradientCapable(object.ObjectType()))
        apply(kDropGradient, &TGObject::SetGradient, from.Gradient());
}

/// Applies the shapes of the end marks. In dimensions, the layout decides which ends have one.
void ApplyArrows(TGObject& object, const TGAttributeRec& from, bool inDimension)
{
    if (!inDimension && !object.WhatObjInSet(T::dimLine, T::dimArc)) {
        object.SetArrowAtStart(from.ArrowAtStart());
        object.SetArrowAtEnd(from.ArrowAtEnd());
    }
    // A shape is taken only from an end where the look has a mark. With a mark at the start alone,
    // Arrow1 is replaced and Arrow2 stays.
    if (from.ArrowAtStart())
        object.SetArrow1(from.Arrow1());
    if (from.ArrowAtEnd())
        object.SetArrow2(from.Arrow2());
}

/// Passes the attributes on one by one, since plug-ins decide which members each belongs to.
void ApplyToPlugInObject(TGObject& object, TGAttributeRec from)
{
    // ChangeArrows gives marks at both ends to an object that has none, so a look without marks
    // must not send kChangeArrows.
    const bool hasArrows = from.ArrowAtStart() || from.ArrowAtEnd();
    // A look without a pen pattern would make lines vanish, so its pen attributes are held back,
    // except for splines.
    const bool givesPen = from.PenPattern() || IsSpline(object);
    const std::pair<bool, short> changes[] = {
        {givesPen && Drops(kDropPenColor), kChangePenColor},
        {givesPen && Drops(kDropPenPattern), kChangePenPattern},
        {givesPen && Drops(kDropPenAlpha), kChangePenAlpha},
        {givesPen && Drops(kDropPenSize), kChangePenSize},
        {givesPen && Drops(kDropEndCaps), kChangeEndCaps},
        {givesPen && Drops(kDropDash), kChangeDash},
        {Drops(kDropFillColor), kChangeFillColor},
        {Drops(kDropFillPattern), kChangeFillPattern},
        {Drops(kDropFillAlpha), kChangeFillAlpha},
        {Drops(kDropHatch), kChangeHatch},
        {Drops(kDropArrows) && hasArrows, kChangeArrows},
        {Drops(kDropArrows), kChangeArrowEnds},
    };
    // The order matters for arrows: shapes come before ends. If the look has a mark only at the
    // end, kChangeArrows may first turn on both, and kChangeArrowEnds then turns the start off.
    for (const auto& [isWanted, code] : changes)
        if (isWanted)
            ChangeXTNLAttr(code, &object, from);
    // Set on the object itself, because ChangeGroupAttr does not pass shadow codes on.
    if (Drops(kDropShadow))
        object.SetShadow(from.Shadow());
}

void ApplyTextStyle(TGObject& text, const TGTextStyleRecord& style)
{
    // A filter that is off multiplies its flag by 0 and drops out of the mask. With only font and
    // pen color on, parts is kStyleFont | kStyleColor, and size and face stay as they were.
    const int parts = Drops(kDropTextFont) * TGText::kStyleFont | Drops(kDropTextStyle) * TGText::kStyleFace |
                      Drops(kDropTextSize) * TGText::kStyleSize | Drops(kDropPenColor) * TGText::kStyleColor;
    text.TextData()->ChangeInPlace([&](TGText& each) { each.SetTextStyle(style, short(parts)); });
    text.SetChanged();
}

void ApplyDimensionFont(const TGPtr<TGDB>& db, TGObject& dimension, const TGTextStyleRecord& style)
{
    if (Drops(kDropTextFont))
        dimension.SetTextFont(style.Font());
    if (Drops(kDropTextStyle))
        dimension.SetTextStyle(style.FontTraits());
    if (Drops(kDropTextSize))
        dimension.SetTextSize(style.FontSize());
    // The text rectangle depends on font, style and size, so it is computed again only if at least
    // one of them was applied.
    if (Drops(kDropTextFont) || Drops(kDropTextStyle) || Drops(kDropTextSize))
        RecalDimTextRect(db, dimension);
}

// Applies the look to one object and, in a group, to its members. Plug-in objects leave at once,
// as they distribute the attributes themselves.
void ApplyAttrToObject(const TGPtr<TGDB>& db, TGObject& object, const TGToolAttr& attributes,
                       const TGObject* group = nullptr)
{
    if (object.ObjectType() == T::xtnlGrp)
        return ApplyToPlugInObject(object, attributes.Attributes());
    TGAttributeRec look = attributes.Attributes();
    if (object.ObjectType() == T::grp) {
        // The members get these as well, and would be faded twice.
        look.SetPenAlpha(1);
        look.SetFillAlpha(1);
        look.SetShadow(nullptr);
    }
    ApplyPenAndFill(object, look, group);
    // In a dimension group the members keep their choice of ends and receive only the shapes.
    if (Drops(kDropArrows))
        ApplyArrows(object, attributes.Attributes(), group && DimensionGrp(*group));
    TGTextStyleRecord style;
    ExtractToolTextAttr(attributes, style);
    // The tool's text style is then left over from earlier, so the font color comes from the pen
    // color that was picked up.
    if (!TextStyleIsMeant())
        style.SetFontColor(attributes.Attributes().PenColor());
    if (object.ObjectType() == T::kAdvText) {
        ApplyTextStyle(object, style);
    } else if (object.WhatObjInSet(T::dimLine, T::dimArc)) {
        ApplyDimensionFont(db, object, style);
    } else if (object.ObjectType() == T::grp) {
        // Members get the full attributes, with opacity and shadow, not the reduced look of the
        // group. Passing the group along lets them be recognized as leader, outline or dimension
        // part.
        for (TGObject& member : object.GroupList())
            ApplyAttrToObject(db, member, attributes, &object);
        // Has to follow the loop, which may have filled the attached lines too.
        if (object.SpecialGroupKind() == TGGroupType::attach)
            FillOutlineAlone(object);
        object.SetChanged();
    }
}

} // namespace

TGObject GiverOfLook(TGPtr<TGDB> db, const TGObjectSpec& picked)
{
    return picked->WhatObjInSet(T::user, T::kRef) ? PickedMember(db, picked) : *picked;
}

bool EyeDropAttr(TGPtr<TGDB> db, TGPoint point, bool pressedWithAlt)
{
    const TGPickboardItemRef tool = CurrentTool();
    TGObjectSpec outer, inner;
    if (!tool || !PickObject(db, point, outer, inner))
        return false;
    // Inside a group, the look comes from the member that was hit, not from the group. This has to
    // stay close behind PickObject, since GiverOfLook relies on the latest pick.
    const TGObject giver = GiverOfLook(db, outer->ObjectType() == T::grp ? inner : outer);
    const bool takesUp = pressedWithAlt || BMU::KeyIsDown(BMU::kOptionKey);
    const bool fillsSelection = BMU::KeyIsDown(BMU::kCommandKey);
    // Picking up does not alter the object, so it needs no permission. If permission is refused,
    // the result is still true, because there was an object under the point.
    if (!takesUp && !LayersUnlockedOrPermissionGranted({outer}))
        return true;
    if (!LockedLayerOf(outer))
        outer->Select();
    db->InvalSelection();

    TGToolAttr attributes = tool->ToolAttributes();
    // Alt wins if both keys are held.
    if (takesUp) {
        gKnowsAlt = true;
        GetObjectAttr(giver, attributes);
        tool->SetToolAttributes(attributes);
    } else if (fillsSelection) {
        ChangeSelected(db, [&](TGObject& object) { ApplyAttrToObject(db, object, attributes); });
    } else if (!outer->Locked() || OKToUnlock()) {
        // SetUndo opens the step once, before the loop, so that both halves of a dual dimension
        // are undone together.
        db->SetUndo();
        for (const TGObjectSpec& half : WithOtherHalves({outer})) {
            // Invalidated here with the old look and again below with the new one, as the two may
            // cover different areas. SetUndoOne must run before the lock and the attributes
            // change.
            db->InvalObject(half);
            SetUndoOne(db, half);
            half->SetLocked(false);
            // Applying the look can give hidden lines a pen again, so their state is noted first
            // and restored afterwards.
            const bool hasHiddenLines = HasHiddenLines(half);
            ApplyAttrToObject(db, half, attributes);
            if (hasHiddenLines)
                HideLines(half);
            db->InvalObject(half);
        }
        // The hint appears at most once per run, and not at all if the user has already picked up
        // a look with Alt.
        if (!std::exchange(gKnowsAlt, true))
            SayUntilNextPress(
                u"The object now has the tool's look. To pick up a look instead, undo, and Alt-click"_qs);
    }
    db->InvalSelection();
    db->InvalSelectionInfo();
    return true;
}

const std::vector<TGObjectType>& GradientObjectIDs()
{
    // Built at the first call and shared by later ones, so the returned reference stays valid.
    static const std::vector kGradObjIDs{T::rect, T::rtRect, T::rrect, T::oval, T::rOval,
                                         T::poly, T::smooth, T::bez,   T::kPath};
    return kGradObjIDs;
}

bool IsGradientCapable(TGObjectType kind)
{
    return std::ranges::count(GradientObjectIDs(), kind) > 0;
}
