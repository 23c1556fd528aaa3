/*
 * Applies line, fill, hatch, shadow and label attributes chosen in menus, and finds out which
 * entries to check. Most menu functions subtract the first command of their range to get a table
 * index, which ChangeToEntry or ChangeToEntryOrNone turns into a shared resource. Change passes
 * that with a setter to ChangeSelectionOrTools, which alters the selected objects in one undo step
 * or, without a selection, the tools. Caps, joins, dialog colors and area labels have no table
 * index and enter at Change. In the other direction, ShownAttributes reads the current values for
 * the check marks.
 */
#include "Tessagram/Documents/AttributeCommands.h"

#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Controls/AttributeGridMenus.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagram/Documents/HatchCommands.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/Changes/ShownAttributes.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Attributes/Tables/AttributeMenus.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGCommandTarget.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/HatchMultiple.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QColorDialog>
#include <QMenu>

namespace {

using Document = TGDrawingDocument;

template <typename Set, typename... Values>
void Change(TGPtr<TGDB> db, Set set, const Values&... values)
{
    // Capturing by reference is fine because the change is run, or dropped, before
    // ChangeSelectionOrTools returns.
    ChangeSelectionOrTools(db, [&] { set(db, values...); });
}

template <typename Set, typename T>
void ChangeToEntry(TGPtr<TGDB> db, Set set, const TGTableRef<T>& table, qint64 index)
{
    // A missing table or an index outside it is ignored before Change is called, so a stray
    // command neither cancels the tool in use nor opens an undo step. The sign is tested before
    // the cast to size_t, which would turn -1 into a huge index.
    if (table && index >= 0 && index < std::ssize(*table))
        Change(db, set, TGSharedResource<T>((*table)[size_t(index)]));
}

template <typename Set, typename T>
void ChangeToEntryOrNone(TGPtr<TGDB> db, Set set, const TGTableRef<T>& table, qint64 index)
{
    // Index 0 stands for "none" and sets an empty resource, so entry 0 of the table can't be
    // chosen this way. It works even if there is no table, since the check for one comes later.
    if (index == 0)
        return Change(db, set, TGSharedResource<T>());
    ChangeToEntry(db, set, table, index);
}

/// The attributes that are checked in the menus: those of the selection or, without one, of the current tool.
TGAttributeRec ShownAttributes(Document& document)
{
    // If the selected objects differ, the last one decides what is checked. With neither a
    // selection nor a tool, the menus show the values of a default record.
    if (const TGSelectionInfo* const selection = document.DB()->GetSelectionInfo(); selection->Count() > 0)
        return *ShownAttributes(*selection->LastObject());
    return CurrentTool() ? CurrentTool()->Attributes() : TGAttributeRec();
}

template <TGAttributeType type, auto choose>
void Fill(Document& document, QMenu& menu)
{
    // Has to precede UpdateAttributeMenu, so that the menu is built with the marks of the current
    // selection or tool and not those of the menu opened before.
    SetCheckedMenuAttributes(TGSharedResource<TGAttributeRec>(ShownAttributes(document)), ~quint32(0));
    UpdateAttributeMenu(&menu, type, [db = document.DB()](qint64 command) {
        // Ends typing in progress before the attribute changes, so that the two don't get mixed
        // up. The callback holds the drawing pointer itself, as it runs after Fill has returned.
        FinishTyping();
        choose(db, command);
    });
}

void HatchAsOneRegion(TGPtr<TGDB> db, qint64 command)
{
    // Removing a hatch is the same for one region or many, so command 0 goes to the ordinary menu
    // function. Other commands differ from it by using HatchMultiple as the setter.
    if (command == 0)
        return doHatchMenu(db, command);
    ChangeToEntry(db, HatchMultiple, GHatchTable(), command - cmdHatchPattern);
}

/// The same as holding Alt in the hatch menu, for desktops where Alt closes menus.
void FillHatchRegion(Document& document, QMenu& menu)
{
    Fill<kHatchAttr, HatchAsOneRegion>(document, menu);
    // Keeps the first action and deletes the rest. mid returns a separate list, so deleting
    // actions, which also takes them out of the menu, does not disturb the loop. With fewer than
    // two actions the list is empty.
    qDeleteAll(menu.actions().mid(1)); // these shortcuts belong to the hatch menu
}

template <short code, auto set, auto value>
void SetValue(Document& document)
{
    // One value is set in an otherwise default record, and the code tells ChangeAttributes which
    // one is meant. The code and the setter in the template arguments must therefore name the same
    // attribute.
    TGAttributeRec values;
    (values.*set)(value);
    Change(document.DB(), ChangeAttributes, code, values);
}

template <TGLineCap cap>
constexpr Command EndCaps(qint64 number)
{
    // The empty braces stand for the condition: the command can run without a selection, as it
    // then changes the tools. The last function decides the check mark. LineJoin is built the same
    // way.
    return {number, SetValue<kChangeEndCaps, &TGAttributeRec::SetEndCaps, cap>, {}, [](Document& d) {
                return ShownAttributes(d).EndCaps() == cap;
            }};
}

template <TGLineJoin join>
constexpr Command LineJoin(qint64 number)
{
    return {number, SetValue<kChangeLineJoin, &TGAttributeRec::SetLineJoin, join>, {}, [](Document& d) {
                return ShownAttributes(d).LineJoin() == join;
            }};
}

// Color dialogs

template <typename Set>
void AskForColor(Document& document, const TGSharedResource<TGColor>& before, Set set)
{
    const TGPtr<TGDB> db = document.DB();
    // Opens with the present color, or black if there is none. Canceling returns an invalid color,
    // and then nothing is changed.
    const QColor chosen = QColorDialog::getColor(before ? before->Color().ToQColor() : QColor(Qt::black));
    // The drawing may have been closed while the dialog was open; ChangeSelectionOrTools tests the
    // pointer before using it.
    if (chosen.isValid())
        Change(db, set, TGSharedResource<TGColor>(TGColor(Platform::Color(chosen))));
}

void AskForShadowColor(Document& document)
{
    // Without a shadow there is no color to read, so the dialog starts with black.
    // AskForHatchColor does the same for a missing hatch.
    const auto shadow = ShownAttributes(document).Shadow();
    AskForColor(document, shadow ? shadow->Color() : kBlackColor(), DoSetShadowColor);
}

void AskForHatchColor(Document& document)
{
    const auto hatch = ShownAttributes(document).Hatch();
    AskForColor(document, hatch ? hatch->HatchColor() : kBlackColor(), DoSetHatchColor);
}

bool HasShadow(const TGObject* object)
{
    return bool(object->Shadow());
}

// Live areas

template <auto shows>
bool ShowsInLabel(const TGObject* object)
{
    // The label is tested before the member pointer is applied to it, so an object without a label
    // simply counts as not showing the value.
    return object->LiveArea() && (*object->LiveArea().*shows)();
}

template <auto shows>
bool LacksInLabel(const TGObject* object)
{
    // Not the plain opposite of ShowsInLabel: objects that can't have a label are in neither
    // group, so they don't affect the check mark.
    return TakesArea(object) && !ShowsInLabel<shows>(object);
}

/// Whether all selected objects with a label show this value in it.
template <auto shows>
bool AllShowInLabels(Document& document)
{
    // The first test keeps the result false for an empty selection, where "none lacks it" would
    // hold trivially. An object that could have a label but has none counts as lacking the value.
    return AnySelected<ShowsInLabel<shows>>(document) && !AnySelected<LacksInLabel<shows>>(document);
}

/// Deletes labels that would show nothing.
template <auto setShown>
void ShowInLabels(TGPtr<TGDB> db, bool show)
{
    for (TGObjectIterator each(db, false, &TGObject::SelectedObjectTest, RequestedLayers); each.Next();) {
        TGObject& object = *each.Object();
        if (!TakesArea(&object))
            continue;
        // Works on a copy, since the label is a shared resource that other objects may use too. An
        // object without a label starts from the defaults.
        TGLiveArea label = object.LiveArea() ? *object.LiveArea() : NewLiveArea(*db);
        (label.*setShown)(show);
        // Hiding the area of a label that shows nothing else leaves it empty, so it is removed. If
        // it also shows the perimeter, it stays.
        object.SetLiveArea(label.ShowArea() || label.ShowPerim() ? TGSharedResource<TGLiveArea>(label)
                                                                 : nullptr);
    }
    db->InvalSelectionInfo();
}

template <auto shows, auto setShown>
constexpr Command LiveLabel(qint64 number)
{
    // The new state is settled once, before any object changes, so all get the same value. In a
    // mixed selection the first use shows the value everywhere, and the next one hides it
    // everywhere.
    return {number, [](Document& d) { Change(d.DB(), ShowInLabels<setShown>, !AllShowInLabels<shows>(d)); },
            AnySelected<TakesArea>, AllShowInLabels<shows>};
}

// clang-format off
const Commands kCommands{
    {.number = cmdLineSubMenu, .fill = Fill<kLineWeightAttr, doLineWeightMenu>, .items = {cmdLineWt, cmdLastLineWt}},
    {.number = cmdDashSubMenu, .fill = Fill<kDashAttr, doDashMenu>, .items = {cmdRemoveDash, cmdLastDash}},
    {.number = cmdArrowSubMenu, .fill = Fill<kArrowsAttr, doArrowMenu>, .items = {cmdNoArrow, cmdLastArrow}},
    {.number = cmdPenColorSubMenu, .fill = Fill<kPenColorAttr, doPenColorMenu>, .items = {cmdPenColor, cmdLastPenColor}},
    {.number = cmdPenPatternSubMenu, .fill = Fill<kPenPatternAttr, doPenPatternMenu>, .items = {cmdPenPattern, cmdLastPenPattern}},
    {.number = cmdFillColorSubMenu, .fill = Fill<kFillColorAttr, doFillColorMenu>, .items = {cmdFillColor, cmdLastFillColor}},
    {.number = cmdFillPatternSubMenu, .fill = Fill<kFillPatternAttr, doFillPatternMenu>, .items = {cmdFillPattern, cmdLastFillPattern}},
    {.number = cmdHatchSubMenu, .fill = Fill<kHatchAttr, doHatchMenu>, .items = {cmdHatchPattern, cmdLastHatchPattern}},
    {.number = kHatchRegionSubmenu, .canRun = HasSelection, .fill = FillHatchRegion},
    {.number = cmdHatchColorSubMenu, .canRun = HasHatch, .fill = Fill<kHatchColorAttr, doHatchColorMenu>, .items = {cmdHatchColor, cmdLastHatchColor}},

    {cmdEndCapsDefault, SetValue<kChangeEndCaps, &TGAttributeRec::SetEndCaps, TGLineCap::round>},
    EndCaps<TGLineCap::butt>(cmdEndCapsButt),
    EndCaps<TGLineCap::round>(cmdEndCapsRound),
    EndCaps<TGLineCap::square>(cmdEndCapsSquare),
    LineJoin<TGLineJoin::miter>(cmdLineJoinMiter),
    LineJoin<TGLineJoin::round>(cmdLineJoinRound),
    LineJoin<TGLineJoin::bevel>(cmdLineJoinBevel),

    {cmdModalPenColor, [](Document& d) { AskForColor(d, ShownAttributes(d).PenColor(), DoSetPenColor); }},
    {cmdModalFillColor, [](Document& d) { AskForColor(d, ShownAttributes(d).FillColor(), DoSetFillColor); }},
    {cmdModalHatchColor, AskForHatchColor, HasHatch},
    {cmdModalShadowColor, AskForShadowColor},
    {cmdRemoveObjectShadow, [](Document& d) { Change(d.DB(), DoRemoveShadow); }, AnySelected<HasShadow>},

    LiveLabel<&TGLiveArea::ShowArea, &TGLiveArea::SetShowArea>(cmdShowHideLiveArea),
    LiveLabel<&TGLiveArea::ShowPerim, &TGLiveArea::SetShowPerim>(cmdShowHideLivePerim),
};
// clang-format on

} // namespace

TGLiveArea NewLiveArea(const TGDB& db)
{
    // Units and accuracy come from the drawing, while color, font and size come from the user's
    // preferences.
    const TGUnitRecord units = db.EffectiveUnits();
    TGLiveArea label(units.AreaUnits(), units.AreaAccuracy());
    label.SetColor(TGSharedResource<TGColor>(TGColor(TGUserDefaults::LiveAreaColor())));
    label.SetTextFont(TGUserDefaults::LiveAreaFont());
    label.SetTextSize(TGUserDefaults::LiveAreaTextSize());
    return label;
}

void ChangeSelectionOrTools(TGPtr<TGDB> db, const std::function<void()>& change)
{
    if (!db)
        return;
    // Comes before the selection is counted and changed, so that a half-finished tool action can't
    // interfere with either.
    TGDrawingToolBase::cancelToolInSession();
    if (!RemarkOfLastPress().isEmpty()) // the remark was about an earlier choice
        SayInStrip({});
    // Leaves before the undo step and the question about locked objects, neither of which applies
    // to tools.
    if (db->CountSelected() == 0)
        return change(); // tools are not part of the undo history
    // Opened before the question about locked objects, so that whatever this question changes
    // falls into the same undo step.
    const TGGesture step(db);
    if (!db->UnlockedOrModifyPermissionGranted())
        return;
    // Marks the old appearance for redrawing. The second call after the change covers the new one,
    // which can be larger, for instance with a thicker line.
    db->InvalSelection();
    // Records the objects for undo, so it must run before the change; afterwards the old values
    // would be gone.
    db->SetSelectUndo();
    change();
    db->InvalSelection();
    // The summary of the selection was made from the old attributes and has to be built anew.
    db->InvalSelectionInfo();
}

TGSharedResource<TGLineEndType> DefaultArrow()
{
    constexpr short kFilledAndCurved = 5;
    return TGSharedResource<TGLineEndType>(TGLineEndType({8.8, 3.0}, TGArrowType::arrow, kFilledAndCurved));
}

void doLineWeightMenu(TGPtr<TGDB> db, qint64 command)
{
    // The first command of the range maps to entry 0 and cmdLineWt + 3 to entry 3. Commands past
    // the end of the table are ignored.
    ChangeToEntry(db, DoSetLineWeight, GPenTable(), command - cmdLineWt);
}

void doArrowMenu(TGPtr<TGDB> db, qint64 command)
{
    // Relies on the commands for the arrow ends being numbered below cmdArrow. Everything from
    // there on selects an arrow from the table.
    if (command >= cmdArrow)
        return ChangeToEntry(db, DoSetArrow, GArrowTable(), command - cmdArrow);
    TGAttributeRec ends;
    // A command that names neither end, such as cmdNoArrow, turns both off. cmdArrowAtBoth matches
    // in both lines.
    ends.SetArrowAtStart(command == cmdArrowAtStart || command == cmdArrowAtBoth);
    ends.SetArrowAtEnd(command == cmdArrowAtEnd || command == cmdArrowAtBoth);
    // Both ends get the default arrow, even one that is switched off; the flags above tell which
    // are wanted.
    ends.SetArrow1(DefaultArrow());
    ends.SetArrow2(DefaultArrow());
    Change(db, DoSetArrowEnds, ends);
}

void doDashMenu(TGPtr<TGDB> db, qint64 command)
{
    // Removal has a command of its own, so here index 0 is a real table entry, unlike in the
    // pattern and hatch menus.
    if (command == cmdRemoveDash)
        return Change(db, DoSetDash, TGSharedResource<TGDashedLine>());
    ChangeToEntry(db, DoSetDash, GDashTable(), command - cmdFirstDash);
}

void doPenColorMenu(TGPtr<TGDB> db, qint64 command)
{
    // The editor gets the command as it is, not an index. Returning here leaves the pen color of
    // the selected objects alone.
    if (TGCommandTarget* const editor = TGCommandTarget::TextEditor())
        return editor->performCommand(command); // the pen color is the color of the text
    ChangeToEntry(db, DoSetPenColor, GColorTable(), command - cmdPenColor);
}

void doFillColorMenu(TGPtr<TGDB> db, qint64 command)
{
    ChangeToEntry(db, DoSetFillColor, GColorTable(), command - cmdFillColor);
}

void doHatchColorMenu(TGPtr<TGDB> db, qint64 command)
{
    ChangeToEntry(db, DoSetHatchColor, GColorTable(), command - cmdHatchColor);
}

void doShadowColorMenu(TGPtr<TGDB> db, qint64 command)
{
    // The color menus share one table and differ in the setter and the first command, so the same
    // position means the same color in each.
    ChangeToEntry(db, DoSetShadowColor, GColorTable(), command - cmdShadowColor);
}

void doLiveAreaColorMenu(TGPtr<TGDB> db, qint64 command)
{
    ChangeToEntry(db, DoSetLiveAreaColor, GColorTable(), command - cmdLiveAreaColor);
}

void doPenPatternMenu(TGPtr<TGDB> db, qint64 command)
{
    // cmdPenPattern itself gives index 0 and removes the pattern; cmdPenPattern + 2 sets entry 2.
    // The fill pattern works alike.
    ChangeToEntryOrNone(db, DoSetPenPattern, GPatternTable(), command - cmdPenPattern);
}

void doFillPatternMenu(TGPtr<TGDB> db, qint64 command)
{
    ChangeToEntryOrNone(db, DoSetFillPattern, GPatternTable(), command - cmdFillPattern);
}

void doHatchMenu(TGPtr<TGDB> db, qint64 command)
{
    // Two commands remove the hatch: 0, which HatchAsOneRegion passes on, and cmdHatchPattern.
    // Without the special case, 0 would give an index outside the table and be ignored.
    ChangeToEntryOrNone(db, DoSetHatch, GHatchTable(), command == 0 ? 0 : command - cmdHatchPattern);
}
