/*
 * Applies changes of pen, fill, arrows, dash, shadow, gradient and hatch to the selection and, for
 * many of them, to the current tool if nothing is selected. Simple changes put their value into a
 * TGAttributeRec and pass it with a change code to ChangeAttributes, which visits the selected
 * objects and has them redrawn. Changes that edit a value each object already has, such as the
 * angle of its hatch, visit the objects themselves and replace the value with an edited copy.
 * Tests on the selected objects, with plain groups opened, decide which shapes are filled and
 * which remark is shown, so it matters whether they run before or after the change.
 */
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"

#include "BMUtilities/FourCharCode.h"
#include "BMUtilities/SystemExtensions.h"
#include "QuorCommon/Turns.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/Changes/EyeDropper.h"
#include "Tessagramdb/Attributes/Changes/PaletteAttributes.h"
#include "Tessagramdb/Attributes/Changes/ShownAttributes.h"
#include "Tessagramdb/Attributes/Changes/SupportsAttribute.h"
#include "Tessagramdb/Attributes/TGAttributeStyle.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/ToolFamilies.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGKeyStep.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/ChangeSelected.h"
#include "Tessagramdb/Operations/HatchMultiple.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

namespace {

/// Applies a change that needs one value: ChangeOne(db, kChangeDash, &TGAttributeRec::SetDash, dash).
template <typename Setter, typename Value>
void ChangeOne(const TGPtr<TGDB>& db, short code, Setter set, const Value& value)
{
    TGAttributeRec values;
    (values.*set)(value);
    ChangeAttributes(db, code, values);
}

/// If some of the selected objects have a shadow, changes only those shadows. Otherwise all get a shadow.
void ChangeShadows(const TGPtr<TGDB>& db, short code, const std::function<void(TGShadow&)>& change)
{
    // Edits a copy and wraps it as a new resource, so a shadow that is shared with other objects
    // is not altered under them. Null starts from a default shadow.
    const auto changed = [&](const TGSharedResource<TGShadow>& before) {
        TGShadow shadow = before ? *before : TGShadow();
        change(shadow);
        return TGSharedResource<TGShadow>(shadow);
    };
    const auto castsOne = [](const auto& look) { return bool(look->Shadow()); };
    if (std::ranges::any_of(db->GetSelectionInfo()->DistinctAttributes(), castsOne))
        return ChangeSelectedInStep(db, [&](TGObject& object) {
            // If one of three selected objects has a shadow, a new blur changes that one and the
            // other two stay without.
            if (object.Shadow())
                object.SetShadow(changed(object.Shadow()));
        });
    // The new shadow starts from that of the current tool, so the values that are not being
    // changed come from there, or from the defaults if the tool has none.
    const TGPickboardItemRef tool = CurrentTool();
    ChangeOne(db, code, &TGAttributeRec::SetShadow, changed(tool ? tool->Attributes().Shadow() : nullptr));
}

/// Changes this value in objects that have one, and in the members of groups.
template <typename T, typename Change>
void ChangeOwn(TGObject& object, const TGSharedResource<T>& (TGObject::*get)() const,
               void (TGObject::*set)(const TGSharedResource<T>&), const Change& change)
{
    if (object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp)) {
        object.SetChanged(); // the group's bounds may grow
        // Nested groups are handled by recursion. Deleted members are still in the list and must
        // be skipped.
        for (TGObject& member : object.GroupList())
            if (!member.Deleted())
                ChangeOwn(member, get, set, change);
    } else if ((object.*get)()) {
        // The getter gives access to a shared value, so a copy is changed and set as a new
        // resource.
        T value = *(object.*get)();
        change(value);
        (object.*set)(TGSharedResource<T>(value));
    }
}

/// Returns false if the current tool draws nothing that can be hatched.
bool HatchTools(const TGPtr<TGDB>& db, const TGSharedResource<TGHatchRecord>& hatch)
{
    const TGPickboardItemRef tool = CurrentTool();
    if (!tool || !HatchableTool(tool->ToolID()))
        return false;
    TGAttributeRec values;
    values.SetHatch(hatch);
    // These are the two steps that ChangeAttributes takes for an empty selection. A null hatch
    // takes them too, which clears the hatch of the tool.
    ChangePaletteAttributes(kChangeHatch, values);
    SetCurrentAttributesForTool(db, tool);
    return true;
}

using Test = bool (*)(const TGObject&);

/// Whether a color can fill the object. Dimensions and plug-in objects decide themselves which parts are
/// filled.
bool IsShape(const TGObject& object)
{
    // Of the groups, only attached ones count, and each as a single shape. AddThose opens plain
    // groups before it applies the test.
    return object.ObjectType() == TGObjectType::grp ? object.SpecialGroupKind() == TGGroupType::attach
                                                    : ObjectSupportsAttribute(&object, FourCharCode("AREA"));
}

/// Whether the object can have a fill behind it. Filling a room with a color should not fill its label.
bool HasBackground(const TGObject& object)
{
    return object.WhatObjInSet(TGObjectType::kAdvText, TGObjectType::bits, TGObjectType::pdf);
}

void AddThose(Test test, const TGObjectSpec& object, std::vector<TGObjectSpec>& found)
{
    // A plain group is never tested or added itself; its members are, at any depth. A group of a
    // rectangle and a nested group of two lines gives three tests.
    if (IsPlainGroup(*object)) {
        for (TGListIterator members(object->GroupList(), false); members.Next();)
            if (!members.Object()->Deleted())
                AddThose(test, members.Spec(), found);
    } else if (test(*object)) {
        found.push_back(object);
    }
}

bool IsFilled(const TGObject& shape)
{
    const auto look = ShownAttributes(shape);
    // A white pattern counts as no fill, just like a missing one.
    return shape.Gradient() || (look->FillPattern() && look->FillPattern() != kWhitePat());
}

bool IsOpen(const TGObject& shape)
{
    constexpr double kRounding = 1e-6;
    if (shape.ObjectType() == TGObjectType::grp) // attached lines; the outline is the first member
        return !shape.GroupList().empty() && IsOpen(shape.GroupList()[0]);
    // The sign is dropped because an arc can run either way. An arc that misses the full turn by
    // less than the rounding counts as closed.
    if (shape.WhatObjInSet(TGObjectType::arc, TGObjectType::rtArc))
        return std::abs(shape.ArcAngle()) < kFullTurn - kRounding;
    // Types that are not named here count as not open, lines included.
    return shape.WhatObjInSet(TGObjectType::poly, TGObjectType::smooth, TGObjectType::bez) &&
           !shape.PolygonRef().KindOfClosed(kCoincidence);
}

bool CanBeHatched(const TGObject& object)
{
    return !object.WhatObjInSet(TGObjectType::line, TGObjectType::point) && !HasBackground(object) &&
           !IsDimensionOrLeader(object);
}

// The code is a template parameter so that each use is a plain function that fits Test, a pointer
// that could not carry a captured code.
template <quint32 code>
bool Supports(const TGObject& object)
{
    return ObjectSupportsAttribute(&object, code);
}

/// Closed shapes have no ends, and the arrows of attached arcs can't be changed.
bool TakesArrow(const TGObject& object)
{
    return Supports<FourCharCode("ARRW")>(object) && !object.Closed() &&
           object.SpecialGroupKind() != TGGroupType::attach;
}

// Walks the selection anew at each call, so the result shows the objects as they are at that
// moment. Callers that need the state before a change must call it first.
std::vector<TGObjectSpec> SelectedOnes(const TGPtr<TGDB>& db, Test test)
{
    std::vector<TGObjectSpec> found;
    for (TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
         selected.Next();)
        AddThose(test, selected.Spec(), found);
    return found;
}

/// Ignores points, since walls have some in their corners.
bool OnlyLinesAreSelected(const TGPtr<TGDB>& db)
{
    const auto isLine = [](const TGObject& object) { return object.ObjectType() == TGObjectType::line; };
    const auto isOther = [](const TGObject& object) {
        return !object.WhatObjInSet(TGObjectType::line, TGObjectType::point);
    };
    // At least one line is required, so a selection of points alone does not pass.
    return !SelectedOnes(db, isLine).empty() && SelectedOnes(db, isOther).empty();
}

/// Shows a remark if none of the selected objects can show a look that was chosen. The user may have meant
/// the next shape, or the area between lines.
void SayIfNoneTakes(Test takes, const TGPtr<TGDB>& db, const QString& look, TGAttributeControl control,
                    const QString& helpsBetweenLines = {})
{
    // With nothing selected the change went to the tool, so there is nothing to say. One object
    // that takes the look is enough to keep silent.
    if (db->CalcSelectNum() == 0 || !SelectedOnes(db, takes).empty())
        return;
    const TGPickboardItemRef tool = CurrentTool();
    QString remark = u"The selection takes no "_qs + look;
    // Capabilities() is a set of bits, and `control` picks the one for this look. This hint goes
    // before the one about lines.
    if (tool && (tool->Capabilities() & control))
        remark += u". To choose it for the tool, press Ctrl+Shift+A first"_qs;
    else if (!helpsBetweenLines.isEmpty() && OnlyLinesAreSelected(db))
        remark += u". If the lines enclose an area, "_qs + helpsBetweenLines;
    SayUntilNextPress(remark);
}

/// Texts ignore their opacity, but not that of a group.
void SayIfLettersStayOpaque(const TGPtr<TGDB>& db, double alpha, Test changes)
{
    // The remark needs a selection of nothing but texts, since any other object may visibly take
    // the opacity. `changes` finds texts where something did change.
    const TGSelectionInfo* const selection = db->GetSelectionInfo();
    const unsigned long texts = selection->Count(TGObjectType::kAdvText);
    SayUntilNextPress(u"Letters have no opacity of their own: group the text first"_qs,
                      alpha < 1 && texts > 0 && texts == selection->Count() &&
                          SelectedOnes(db, changes).empty());
}

/// Fills the selection. If closed shapes are selected, unfilled open ones stay unfilled, since the swing of a
/// door should not be filled along with its room. A null value removes the fill from all of them.
template <typename Value>
void Fill(const TGPtr<TGDB>& db, const Value& value, const std::function<void()>& fill)
{
    // A null value means removal, which open shapes should get as well, so nothing is saved.
    if (!value)
        return fill();
    // Pairs each outline to be kept with its attributes from before the change.
    std::vector<std::pair<TGObjectSpec, TGSharedResource<TGAttributeRec>>> lines;
    const std::vector<TGObjectSpec> shapes = SelectedOnes(db, IsShape);
    // If all shapes are open, they must be what the user wants to fill, so none is saved. The same
    // goes for an empty list, for which all_of is true.
    if (!std::ranges::all_of(shapes, IsOpen))
        for (const TGObjectSpec& shape : shapes)
            if (IsOpen(shape) && !IsFilled(shape) && !ShownAttributes(*shape)->Hatch()) {
                const bool isAttached = shape->ObjectType() == TGObjectType::grp;
                // In an attached group the first member is the outline, and its attributes are the
                // ones to save.
                const TGObjectSpec outline = isAttached ? TGObjectSpec(0, shape->GroupList()) : shape;
                lines.emplace_back(outline, outline->AttributeRef());
            }
    fill();
    // Puts back the whole attribute record, not just the fill, so `fill` must not make other
    // changes that these shapes should keep. With a rectangle and an open arc selected, the arc
    // ends up as it was.
    for (const auto& [line, attributes] : lines)
        line->SetAttributeRef(attributes);
}

// Looks into every kind of group, unlike AddThose, which opens only plain ones.
bool HoldsSymbol(const TGObject& object)
{
    return object.ObjectType() == TGObjectType::user ||
           (object.ObjectType() == TGObjectType::grp &&
            std::ranges::any_of(object.GroupList(), [](const TGObject& member) {
                return !member.Deleted() && HoldsSymbol(member);
            }));
}

/// Whether the line caps hide a gap of the dashes: each cap extends half the pen width into the gap.
bool EndsCloseGaps(const TGAttributeRec& look)
{
    if (!look.Dash() || !look.PenPattern() || look.EndCaps() == TGLineCap::butt)
        return false;
    const std::vector<double>& dashes = look.Dash()->Dashes();
    // Dashes and gaps alternate, so the gaps have odd indexes. Two caps meet in each gap and
    // together cover one pen width: a pen of 4 closes a gap of 3 or 4, but leaves 1 of a gap of 5.
    // One closed gap is enough.
    for (std::size_t gap = 1; gap < dashes.size(); gap += 2)
        if (dashes[gap] <= look.PenSize())
            return true;
    return false;
}

bool ShowsNoGaps(const TGObject& object)
{
    // Symbols are left out because they are not drawn with the attributes they store.
    return object.ObjectType() != TGObjectType::user && EndsCloseGaps(object.Attributes());
}

/// Shows a remark if the line caps hide the gaps, after a change of dash, pen size or caps.
void SayWhatClosesGaps(const TGPtr<TGDB>& db, short code)
{
    if (code != kChangeDash && code != kChangePenSize && code != kChangeEndCaps)
        return;
    // With nothing selected, the look of the current tool is judged, as that is what has just
    // changed.
    const bool areClosed = db->CalcSelectNum() == 0
                               ? CurrentTool() && EndsCloseGaps(CurrentTool()->Attributes())
                               : !SelectedOnes(db, ShowsNoGaps).empty();
    SayUntilNextPress(u"The line ends close the gaps: choose Format ▸ Line Ends ▸ Butt"_qs, areClosed);
}

/// A placed symbol stores the new attributes, but is not drawn with them.
void SayWhatSymbolsKeep(short code)
{
    const bool isColor = code == kChangePenColor || code == kChangeFillColor;
    // Relies on the numeric order of the change codes: those after kChangeLineJoin give no remark.
    // Keep this in mind when adding a code.
    if (code <= kChangeLineJoin)
        SayUntilNextPress(u"A symbol keeps its own %1: convert it to objects first"_qs.arg(
            isColor ? u"colors"_qs : u"look"_qs));
}

} // namespace

// With an empty selection, only the palette and the current tool change, and nothing is redrawn.
// Otherwise each selected object is changed, and the selection is redrawn if at least one of them
// reports a change.
void ChangeAttributes(TGPtr<TGDB> db, short code, const TGAttributeRec& values)
{
    const unsigned long count = db->CalcSelectNum();
    if (count == 0) {
        ChangePaletteAttributes(code, values);
        SetCurrentAttributesForTool(db, CurrentTool());
        return SayWhatClosesGaps(db, code);
    }
    // Must be taken before the change. A thinner pen or a removed shadow makes the objects
    // smaller, and the area they no longer cover has to be redrawn too.
    const TGRect boundsBefore = db->SelectedPixelBounds();
    // Gets its old value back on every way out of the function.
    const QScopedValueRollback one(gOneSelected, count == 1);
    TGAttributeRec own = values;
    bool hasChanged = false, hasSymbol = false;
    ChangeSelectedInStep(db, [&](const TGObjectSpec& object) {
        // `|=` calls SetObjectAttr for every object. With `||`, the objects after the first
        // changed one would be skipped.
        hasChanged |= SetObjectAttr(object, code, own);
        hasSymbol |= HoldsSymbol(object);
    });
    // Comes after the loop because it judges the objects by their new dash, pen size and caps.
    SayWhatClosesGaps(db, code);
    if (hasSymbol)
        SayWhatSymbolsKeep(code);
    if (hasChanged) {
        db->InvalDrawingRect(boundsBefore);
        db->InvalSelection();
        db->InvalSelectionInfo();
    }
    db->UpdateSelectionPresentation();
}

void DoSetLineWeight(TGPtr<TGDB> db, const TGSharedResource<TGPenRecord>& pen)
{
    // Only the size is taken from the pen, which must not be null.
    ChangeOne(db, kChangePenSize, &TGAttributeRec::SetPenSize, pen->PenSize());
    SayIfNoneTakes(Supports<FourCharCode("LNWT")>, db, u"line weight"_qs, kLineWeightControl);
}

void DoSetPenColor(TGPtr<TGDB> db, const TGSharedResource<TGColor>& color)
{
    const QScopedValueRollback byHand(gColorIsChosen, true);
    ChangeOne(db, kChangePenColor, &TGAttributeRec::SetPenColor, color);
}

void DoSetPenPattern(TGPtr<TGDB> db, const TGSharedResource<TGPattern>& pattern)
{
    ChangeOne(db, kChangePenPattern, &TGAttributeRec::SetPenPattern, pattern);
}

void DoSetPenAlpha(TGPtr<TGDB> db, double alpha)
{
    ChangeOne(db, kChangePenAlpha, &TGAttributeRec::SetPenAlpha, alpha);
    // The test matches nothing, so a selection of texts alone always gets the remark: the pen
    // opacity has no part of a text to act on.
    SayIfLettersStayOpaque(db, alpha, [](const TGObject&) { return false; });
}

void DoSetFillColor(TGPtr<TGDB> db, const TGSharedResource<TGColor>& color)
{
    // Texts and images are considered only if no shape is selected, so the label in a selected
    // room stays without a fill.
    std::vector<TGObjectSpec> shapes = SelectedOnes(db, IsShape);
    if (shapes.empty())
        shapes = SelectedOnes(db, HasBackground);
    // Decided before anything changes. It is also true for an empty list, for which the steps
    // below do nothing.
    const bool noneIsFilled = std::ranges::none_of(shapes, IsFilled);
    {
        // The braces end the flag's scope, so it is no longer set when fill patterns are added
        // below.
        const QScopedValueRollback byHand(gColorIsChosen, true);
        ChangeOne(db, kChangeFillColor, &TGAttributeRec::SetFillColor, color);
    }
    if (!noneIsFilled) {
        const auto showsColor = [](const TGObject& shape) { return IsFilled(shape) && !shape.Gradient(); };
        // The color has already been applied. The remark is for the case where each filled shape
        // has a gradient, so that the new color can't be seen.
        return SayUntilNextPress(u"A gradient hides the fill color: choose the fill pattern None first"_qs,
                                 std::ranges::none_of(shapes, showsColor));
    }
    // With a room and the swing of its door selected, the swing is dropped. If all shapes are
    // open, all are kept and filled.
    if (!std::ranges::all_of(shapes, IsOpen))
        std::erase_if(shapes, IsOpen);
    TGAttributeRec solid;
    solid.SetFillPattern(kBlackPat());
    // Sets the pattern only on the chosen shapes, where ChangeAttributes would reach the whole
    // selection. Redrawing them is left to the caller's InvalSelection().
    for (const TGObjectSpec& shape : shapes)
        SetObjectAttr(shape, kChangeFillPattern, solid);
    if (OnlyLinesAreSelected(db))
        SayIfNoneTakes(CanBeHatched, db, u"fill"_qs, kHatchControl, u"click inside with the Paint Bucket"_qs);
}

void DoSetFillPattern(TGPtr<TGDB> db, const TGSharedResource<TGPattern>& pattern)
{
    Fill(db, pattern, [&] { ChangeOne(db, kChangeFillPattern, &TGAttributeRec::SetFillPattern, pattern); });
}

void DoSetFillAlpha(TGPtr<TGDB> db, double alpha)
{
    ChangeOne(db, kChangeFillAlpha, &TGAttributeRec::SetFillAlpha, alpha);
    // A text with a fill pattern has a background that takes the opacity, so the remark would be
    // wrong for it.
    SayIfLettersStayOpaque(db, alpha, [](const TGObject& text) { return bool(text.FillPattern()); });
}

void DoSetArrow(TGPtr<TGDB> db, const TGSharedResource<TGLineEndType>& arrow)
{
    TGAttributeRec values;
    values.SetArrow1(arrow);
    values.SetArrow2(arrow);
    ChangeAttributes(db, kChangeArrows, values);
    SayIfNoneTakes(TakesArrow, db, u"arrow"_qs, kArrowsControl);
}

void DoSetArrowEnds(TGPtr<TGDB> db, const TGAttributeRec& ends)
{
    ChangeAttributes(db, kChangeArrowEnds, ends);
    // Switching off both ends needs no remark, since objects that take no arrow already look that
    // way.
    if (ends.ArrowAtStart() || ends.ArrowAtEnd())
        SayIfNoneTakes(TakesArrow, db, u"arrow"_qs, kArrowsControl);
}

void DoSetDash(TGPtr<TGDB> db, const TGSharedResource<TGDashedLine>& dash)
{
    ChangeOne(db, kChangeDash, &TGAttributeRec::SetDash, dash);
    if (dash)
        SayIfNoneTakes(Supports<FourCharCode("DASH")>, db, u"dash"_qs, kDashControl);
}

void DoSetGradient(TGPtr<TGDB> db, const TGSharedResource<TGGradient>& gradient)
{
    const auto change = [&](TGObject& object) {
        if (!IsGradientCapable(object.ObjectType()))
            return;
        object.SetGradient(gradient);
        // Setting a gradient also sets a solid pattern. Removing the gradient leaves that pattern,
        // so the object stays filled.
        if (gradient)
            object.SetFillPattern(kBlackPat());
    };
    Fill(db, gradient, [&] { ChangeSelectedInStep(db, change); });
}

void DoSetShadowColor(TGPtr<TGDB> db, const TGSharedResource<TGColor>& color)
{
    ChangeShadows(db, kChangeShadowColor, [&](TGShadow& shadow) { shadow.SetColor(color); });
}

void DoSetShadowAlpha(TGPtr<TGDB> db, double alpha)
{
    ChangeShadows(db, kChangeShadowAlpha, [&](TGShadow& shadow) { shadow.SetAlpha(alpha); });
}

void DoSetShadowBlur(TGPtr<TGDB> db, double blur)
{
    ChangeShadows(db, kChangeShadowBlur, [&](TGShadow& shadow) { shadow.SetBlur(blur); });
}

void DoSetShadowOffset(TGPtr<TGDB> db, double TGPoint::*axis, double distance)
{
    ChangeShadows(db, kChangeShadowOffset, [&](TGShadow& shadow) {
        TGPoint offset = shadow.Offset();
        // `axis` points to the coordinate to change, and the other one is kept: with an offset of
        // (3, 3), &TGPoint::v and a distance of 5 give (3, 5).
        offset.*axis = distance;
        shadow.SetOffset(offset);
    });
}

void DoAddShadow(TGPtr<TGDB> db, const TGSharedResource<TGShadow>& shadow)
{
    ChangeOne(db, kAddShadow, &TGAttributeRec::SetShadow, shadow);
}

void DoRemoveShadow(TGPtr<TGDB> db)
{
    // The code alone says what to do, so the record stays empty.
    ChangeAttributes(db, kRemoveShadow, TGAttributeRec());
}

void DoSetHatch(TGPtr<TGDB> db, const TGSharedResource<TGHatchRecord>& hatch)
{
    // HatchTools comes first because it also makes the change. If the tool can't be hatched, a
    // hatch is dropped without effect, while null goes on to ChangeOne, which clears it from the
    // palette.
    if (db->CalcSelectNum() == 0 && (HatchTools(db, hatch) || hatch))
        return;
    // Takes the place of the normal change, so open shapes are not spared here. Removing a hatch
    // ignores Alt.
    if (hatch && TGKeyStep::HasModifierOfMouse(BMU::kOptionKey))
        return HatchMultiple(db, hatch);
    Fill(db, hatch, [&] { ChangeOne(db, kChangeHatch, &TGAttributeRec::SetHatch, hatch); });
    if (hatch)
        SayIfNoneTakes(CanBeHatched, db, u"hatch"_qs, kHatchControl,
                       u"choose Format ▸ Hatch as One Region"_qs);
}

void ChangeHatches(TGPtr<TGDB> db, const std::function<void(TGHatchRecord&)>& change)
{
    ChangeSelectedInStep(
        db, [&](TGObject& object) { ChangeOwn(object, &TGObject::Hatch, &TGObject::SetHatch, change); });
}

void DoSetHatchColor(TGPtr<TGDB> db, const TGSharedResource<TGColor>& color)
{
    ChangeHatches(db, [&](TGHatchRecord& hatch) {
        // The flag is set along with the color, so that a hatch without a color of its own gets
        // one.
        hatch.SetHatchHasColor(true);
        hatch.SetHatchColor(color);
    });
}

void DoSetHatchAngle(TGPtr<TGDB> db, double angle)
{
    ChangeHatches(db, [=](TGHatchRecord& hatch) { hatch.SetHatchAngle(angle); });
}

void DoSetHatchScale(TGPtr<TGDB> db, double scale)
{
    ChangeHatches(db, [=](TGHatchRecord& hatch) { hatch.SetAbsoluteScale(scale); });
}

void DoSetHatchOrigin(TGPtr<TGDB> db, long long origin)
{
    // The cast keeps only 16 bits, so the origin must be one that a short can hold.
    ChangeHatches(db, [=](TGHatchRecord& hatch) { hatch.SetHatchOrigin(short(origin)); });
}

void DoSetHatchLineWeight(TGPtr<TGDB> db, const TGSharedResource<TGPenRecord>& pen)
{
    ChangeHatches(db, [&](TGHatchRecord& hatch) {
        hatch.SetHatchHasLineWeight(true);
        hatch.SetHatchLineWeight(pen->PenSize());
    });
}

void DoSetLiveAreaColor(TGPtr<TGDB> db, const TGSharedResource<TGColor>& color)
{
    ChangeSelectedInStep(db, [&](TGObject& object) {
        // ChangeOwn skips objects that show no area, so none gains a label here.
        ChangeOwn(object, &TGObject::LiveArea, &TGObject::SetLiveArea,
                  [&](TGLiveArea& label) { label.SetColor(color); });
    });
}

void DoAttrStyle(TGPtr<TGDB> db, const TGAttributeStyle& style)
{
    // Pairs each switch of the style with the change it stands for. The arrows need two: one for
    // the marks and one for the ends that show them.
    const std::pair<bool, short> changes[] = {
        {style.PenColorOn(), kChangePenColor},       {style.PenPatternOn(), kChangePenPattern},
        {style.LineWtOn(), kChangePenSize},          {style.ArrowsOn(), kChangeArrows},
        {style.ArrowsOn(), kChangeArrowEnds},        {style.DashesOn(), kChangeDash},
        {style.PenAlphaOn(), kChangePenAlpha},       {style.FillColorOn(), kChangeFillColor},
        {style.FillPatternOn(), kChangeFillPattern}, {style.HatchesOn(), kChangeHatch},
        {style.FillAlphaOn(), kChangeFillAlpha},
    };
    const TGAttributeRec& look = *style.Attributes();
    // One step is opened before the loop, so a single undo takes back the whole style. With
    // nothing selected, only tools change and no step is needed.
    if (db->CalcSelectNum() > 0)
        db->SetUndo();
    for (const auto& [isOn, code] : changes) {
        if (!isOn)
            continue;
        const auto change = [&] { ChangeAttributes(db, code, look); };
        // Patterns and hatches go through Fill, so that open shapes next to closed ones stay
        // unfilled, as they do when set one at a time.
        if (code == kChangeFillPattern)
            Fill(db, look.FillPattern(), change);
        else if (code == kChangeHatch)
            Fill(db, look.Hatch(), change);
        else
            change();
    }
}

TGSharedResource<TGHatchRecord> HatchOfSelection(TGPtr<TGDB> db, TGHatchRecord hatch)
{
    TGObject pattern(TGObjectType::grp);
    for (TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
         selected.Next();)
        pattern.GroupList().Append(nullptr, selected.Spec());
    // `hatch` was passed by value, so the caller's record stays as it is, and the settings not
    // replaced here carry over to the result.
    hatch.SetHatchObject(pattern);
    hatch.SetHatchType(TGHatchType::vector);
    return TGSharedResource<TGHatchRecord>(hatch);
}

void ReplaceHatchWithSelection(TGPtr<TGDB> db, unsigned long index)
{
    const TGTableRef<TGHatchRecord> table = GHatchTable();
    // The index is checked before it is used. A missing table, an index past the end or another
    // hatch type leaves the table and the drawing's change state alone.
    if (!table || index >= table->size() || (*table)[index]->HatchType() != TGHatchType::vector)
        return;
    (*table)[index] = HatchOfSelection(db, *(*table)[index]);
    db->NoteChange();
}
