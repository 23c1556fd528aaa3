/*
 * Holds the table of all menu rows and the functions that they run or ask. The order of the rows
 * is the structure: a menu lasts until the next menu row, a submenu until its end row. A row
 * stores plain functions that take a document, so small adapters and templates give that form to
 * members of TGDB and to the static functions of TGUserDefaults. The fill functions make items
 * from lists that are known only at run time, and their actions run later, when the menu has
 * closed.
 */
#include "Tessagram/Application/MenuItems.h"

#include "Tessagram/Documents/DocumentFiles.h"
#include "Tessagram/Documents/TGDrawingDocument.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/MenuCommands.h"
#include "Tessagramdb/DB/DuplicateOffsets.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/ViewRec.h"
#include "Tessagramdb/Dimensions/PlaceArea.h"
#include "Tessagramdb/External/TGFileTranslator.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/RotateSelection.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QApplication>
#include <QClipboard>
#include <QFileInfo>
#include <QMenu>
#include <QMimeData>

#include <algorithm>
#include <functional>
#include <type_traits>

namespace {

using Item = MenuItem;
using Document = TGDrawingDocument;

// Starts a top-level menu. It has no end row: the next such row, or the end of the table, closes
// it.
constexpr Item Menu(const char* title)
{
    return {.kind = Item::Kind::menu, .title = title};
}
// Needs a kEndOfSubmenu after it, even if it has a fill function and no rows of its own. Without
// one, the rows that follow would be read as part of the submenu, up to the next top-level menu.
constexpr Item Submenu(const char* title, DocumentFunction<void, QMenu&> fill = {})
{
    return {.kind = Item::Kind::submenu, .title = title, .fill = fill};
}
constexpr Item kEndOfSubmenu{.kind = Item::Kind::endOfSubmenu};
constexpr Item kSeparator{.kind = Item::Kind::separator};
// A row for a key alone, with neither title nor command number. The function is a plain pointer,
// so a lambda passed here can't capture anything.
constexpr Item Keys(QKeyCombination key, void (*run)(Document&))
{
    return {.keys = {key}, .run = run};
}

// What can be done now

bool HasSelection(TGDocument& document)
{
    // Takes the base class, as it needs nothing that only a drawing has. Functions with a Document
    // parameter are for drawings alone.
    return document.hasSelection();
}

bool CanUndo(TGDocument& document)
{
    return document.UndoManager()->CanUndo();
}

bool CanRedo(TGDocument& document)
{
    // Asks the document, whereas CanUndo asks the undo manager.
    return document.canRedo();
}

bool CanPaste(TGDocument&)
{
    // Can be null, which counts as nothing to paste. Otherwise one known format is enough,
    // whatever else the clipboard offers. The document has no say in this.
    const QMimeData* const offered = QGuiApplication::clipboard()->mimeData();
    return offered && std::ranges::any_of(
                          tgPBReadTypes, [offered](const QString& type) { return offered->hasFormat(type); });
}

bool HasPreviousView(Document& document)
{
    // A zoom of 0 stands for "no previous view", so the item is disabled until there is a view to
    // return to.
    return document.DB()->GetPreviousView().Zoom() > 0;
}

// What takes more than one call

template <void (TGDB::*select)()>
void Select(Document& document)
{
    // The offsets are reset before the selection changes, as in the row of Deselect All. A new
    // command that selects should use this template, or do the same. In the next line the database
    // is dereferenced first and the member function called on the result, because * binds more
    // tightly than .* does.
    ResetOffsets();
    (*document.DB().*select)();
}

/// With permission to modify the selection.
template <auto change>
void Modify(Document& document)
{
    // Asked before anything changes. If the user refuses, the command ends without a trace.
    if (!document.selectionIsUnlockedOrPermissionGrantedToModify())
        return;
    // The parameter is either a member function, as in Modify<&TGDB::BringToFront>, or a free
    // function that takes the database, as in Modify<RotateLeft>. if constexpr is needed because
    // neither call compiles for the other kind.
    if constexpr (std::is_member_function_pointer_v<decltype(change)>)
        (*document.DB().*change)();
    else
        change(document.DB());
}

// Switches a setting of the program, not of the drawing, which is why the document has no name. If
// HideHatches returns false, set gets true, and the item then shows its titleWhenOn. Both
// functions are template arguments, so that each pair yields a plain function for a row; their
// types must match exactly, including the const bool& of the setter.
template <bool (*isOn)(), bool (*set)(const bool&)>
void Flip(Document&)
{
    set(!isOn());
}

// Gives a getter without parameters the form that isOn expects. Use it with the same getter as
// Flip, or the item would show the state of another setting.
template <bool (*isOn)()>
bool IsOn(Document&)
{
    return isOn();
}

void FitRect(Document& document, const TGRect& rect)
{
    constexpr double kMargin = 0.03;
    TGRect shown = rect;
    shown.Outset(kMargin * std::max(rect.Width(), rect.Height()));
    document.zoomToFitRect(shown);
}

// Submenus that are made when they open

void AddItem(QMenu& menu, const QString& title, qint64 command, std::function<void()> run)
{
    // Qt takes a single & for the mark of a mnemonic and would hide it. A file named "R&D" is
    // passed on as "R&&D" and appears as "R&D". The copy is needed because replace changes the
    // string in place.
    QAction* const action = menu.addAction(QString(title).replace(u'&', QStringLiteral("&&")));
    // The item is a plain QAction, which has no field for a command number, so the number travels
    // as its data.
    action->setData(command);
    // Once the menu is closed: the command may run dialogs, and the menu is made anew.
    QObject::connect(action, &QAction::triggered, qApp, std::move(run), Qt::QueuedConnection);
}

// Offers the translators that can export this document. The list is asked anew at each call, so it
// follows the document's present state.
void FillExport(TGDocument& document, QMenu& menu)
{
    // Counts along with the translators, so the numbers follow their order in FileTranslators().
    qint64 command = cmdTranslator;
    for (const auto& translator : FileTranslators()) {
        if (CanExport(document, *translator))
            AddItem(menu, translator->Name() + u'…', command,
                    [self = TGPtr<TGDBDocument>(&document), translator] {
                        // The action runs from the event loop, and the document may be gone by
                        // then. The cast is sound because the pointer was made from a TGDocument.
                        if (self)
                            ExportDocument(static_cast<TGDocument&>(*self), translator);
                    });
        // Also counts translators that were left out, so a number means the same translator for
        // each document. If the second of three can't export, the third still has cmdTranslator +
        // 2.
        ++command;
    }
}

// The item shows only the file name, while the action keeps the full path. Two files with the same
// name in different folders look alike but have different numbers.
void FillRecentImports(Document& document, QMenu& menu)
{
    // The numbers go on from here by position in the list: the third file has 22002. They belong
    // to a place in the list, not to a file, and change their meaning when the list does.
    constexpr qint64 kFirstRecentImport = 22000;
    const QVariantList files = TGUserDefaults::RecentImportFiles();
    // Runs parallel to the list of files: the name at an index is that of the translator for the
    // file at the same index.
    const QVariantList names = TGUserDefaults::RecentImportTranslatorNames();
    for (qsizetype i = 0; i < files.size(); ++i) {
        const QString path = files[i].toString();
        // names.value gives an empty value if the list of names is shorter, where names[i] would
        // be out of range. The path and name are copied into the action, since both lists are gone
        // when it runs.
        AddItem(menu, QFileInfo(path).fileName(), kFirstRecentImport + i,
                [self = TGPtr<TGDBDocument>(&document), path, name = names.value(i).toString()] {
                    if (self)
                        ImportFile(static_cast<Document&>(*self), path, FindTranslatorWithName(name));
                });
    }
}

// These items all have the same command number, so only their titles tell them apart.
// completeBaseName cuts off just the last suffix: "Plan.v2.xyz" becomes "Plan.v2". The action
// needs no document, as it opens a new one from the path.
void FillStationery(TGDocument&, QMenu& menu)
{
    for (const QString& path : readableStationery())
        AddItem(menu, QFileInfo(path).completeBaseName(), cmdStationeryFile,
                [path] { openStationery(path); });
}

using Defaults = TGUserDefaults;
// Short names that keep each row of the table on one line. Combined with a key by |, they give the
// QKeyCombination that a row stores.
constexpr auto kShift = Qt::SHIFT, kAlt = Qt::ALT;
constexpr auto kCtrl = Qt::CTRL;

// clang-format off
constexpr Item kItems[] = {
    Menu("&File"),
    {.title = "&New", .command = cmdNew, .keys = {kCtrl | Qt::Key_N}, .run = [](TGDocument&) { NewDocument(); }},
    {.title = "New &Library", .command = cmdNewLibrary, .keys = {kCtrl | kShift | Qt::Key_N}, .run = [](TGDocument&) { NewLibrary(); }},
    Submenu("New from S&tationery", FillStationery),
    kEndOfSubmenu,
    {.title = "&Open…", .command = cmdOpen, .keys = {kCtrl | Qt::Key_O}, .run = [](TGDocument&) { ChooseAndOpenDocuments(); }},
    kSeparator,
    {.title = "&Close", .command = cmdClose, .keys = {kCtrl | Qt::Key_W}, .run = [](TGDocument& d) { d.Window()->close(); }},
    {.title = "&Save", .command = cmdSave, .keys = {kCtrl | Qt::Key_S}, .run = [](TGDocument& d) { SaveDocument(d); }},
    {.title = "Save &As…", .command = cmdSaveAs, .keys = {kCtrl | kAlt | Qt::Key_S}, .run = [](TGDocument& d) { SaveDocumentAs(d); }},
    kSeparator,
    {.title = "&Import…", .command = cmdImport, .run = ChooseAndImport},
    Submenu("I&mport Again", FillRecentImports),
    kEndOfSubmenu,
    Submenu("&Export", FillExport),
    kEndOfSubmenu,
    kSeparator,
    {.title = "&Quit", .command = cmdQuit, .keys = {kCtrl | Qt::Key_Q}, .run = [](TGDocument&) { Quit(); }},

    Menu("&Edit"),
    {.title = "&Undo", .command = cmdUndo, .keys = {kCtrl | Qt::Key_Z}, .run = [](TGDocument& d) { d.UndoManager()->Undo(); }, .canRun = CanUndo},
    {.title = "&Redo", .command = cmdRedo, .keys = {kCtrl | kShift | Qt::Key_Z}, .run = [](TGDocument& d) { d.UndoManager()->Redo(); }, .canRun = CanRedo},
    kSeparator,
    {.title = "Cu&t", .command = cmdCut, .keys = {kCtrl | Qt::Key_X}, .run = [](TGDocument& d) { d.cut(); }, .canRun = HasSelection},
    {.title = "&Copy", .command = cmdCopy, .keys = {kCtrl | Qt::Key_C}, .run = [](TGDocument& d) { d.copy(); }, .canRun = HasSelection},
    {.title = "&Paste", .command = cmdPaste, .keys = {kCtrl | Qt::Key_V}, .run = [](TGDocument& d) { d.paste(); }, .canRun = CanPaste},
    {.title = "&Delete", .command = cmdClear, .keys = {Qt::Key_Delete, Qt::Key_Backspace}, .run = [](TGDocument& d) { d.clear(); }, .canRun = HasSelection},
    {.title = "Dup&licate", .command = cmdDuplicate, .keys = {kCtrl | Qt::Key_D}, .run = [](Document& d) { d.DB()->DuplicateSelection(); }, .canRun = HasSelection},
    kSeparator,
    {.title = "Select &All", .command = cmdSelectAll, .keys = {kCtrl | Qt::Key_A}, .run = Select<&TGDB::SelectAll>},
    {.title = "D&eselect All", .command = cmdDeselectAll, .keys = {kCtrl | kShift | Qt::Key_A},
     .run = [](Document& d) { ResetOffsets(); d.DB()->UnselectAll(); }, .canRun = HasSelection},
    {.title = "Select &Inverse", .command = cmdSelectInverse, .run = Select<&TGDB::SelectInverse>},

    Menu("&Arrange"),
    {.title = "Bring to &Front", .command = cmdBringToFront, .keys = {kCtrl | kShift | Qt::Key_BracketRight}, .run = Modify<&TGDB::BringToFront>, .canRun = HasSelection},
    {.title = "Bring For&ward", .command = cmdBringForward, .keys = {kCtrl | Qt::Key_BracketRight}, .run = Modify<&TGDB::BringForward>, .canRun = HasSelection},
    {.title = "Send Back&ward", .command = cmdSendBackward, .keys = {kCtrl | Qt::Key_BracketLeft}, .run = Modify<&TGDB::SendBackward>, .canRun = HasSelection},
    {.title = "Send to &Back", .command = cmdSendToBack, .keys = {kCtrl | kShift | Qt::Key_BracketLeft}, .run = Modify<&TGDB::SendToBack>, .canRun = HasSelection},
    kSeparator,
    {.title = "&Group", .command = cmdGroup, .keys = {kCtrl | Qt::Key_G}, .run = Modify<&TGDB::GroupSelected>, .canRun = HasSelection},
    {.title = "&Ungroup", .command = cmdUngroup, .keys = {kCtrl | Qt::Key_U}, .run = Modify<&TGDB::UngroupSelected>, .canRun = HasSelection},
    kSeparator,
    {.title = "&Lock", .command = cmdLock, .keys = {kCtrl | Qt::Key_L}, .run = [](Document& d) { d.DB()->LockSelected(); }, .canRun = HasSelection},
    {.title = "U&nlock", .command = cmdUnlock, .keys = {kCtrl | kShift | Qt::Key_L}, .run = [](Document& d) { d.DB()->UnlockSelected(true); }, .canRun = HasSelection},
    {.title = "&Hide Selection", .command = cmdHideSelection, .run = [](Document& d) { d.DB()->HideSelected(); }, .canRun = HasSelection},
    {.title = "&Show All Objects", .command = cmdShowAllObjects, .run = [](Document& d) { d.DB()->ShowAllObjects(); }},
    {.title = "&Invert Hidden", .command = cmdInvertHide, .run = [](Document& d) { d.DB()->InvertHidden(); }},
    kSeparator,
    Submenu("&Rotate"),
    {.title = "&Left", .command = cmdRotateLeft, .run = Modify<RotateLeft>, .canRun = HasSelection},
    {.title = "&Right", .command = cmdRotateRight, .run = Modify<RotateRight>, .canRun = HasSelection},
    {.title = "&180°", .command = cmdRotate180, .run = Modify<Rotate180>, .canRun = HasSelection},
    {.title = "to &Zero", .command = cmdRotateToZero, .run = Modify<RotateToZero>, .canRun = HasSelection},
    kEndOfSubmenu,
    kSeparator,
    {.title = "R&eshape", .command = cmdReshape, .keys = {kCtrl | Qt::Key_R}, .run = [](Document& d) { d.reshape(); }, .canRun = [](Document& d) { return d.canReshape(); }},
    {.title = "&Place Area", .command = cmdPlaceArea, .run = [](Document& d) { CalcSelectedAreas(d.DB()); }, .canRun = HasSelection},

    Menu("&View"),
    {.title = "Zoom &In", .command = cmdZoomIn, .keys = {kCtrl | Qt::Key_Equal, Qt::Key_1}, .run = [](Document& d) { d.zoomIn(); }},
    {.title = "Zoom &Out", .command = cmdZoomOut, .keys = {kCtrl | Qt::Key_Minus, Qt::Key_2}, .run = [](Document& d) { d.zoomOut(); }},
    {.title = "&Actual Size", .command = cmdNormalSize, .keys = {Qt::Key_N}, .run = [](Document& d) { d.zoomToActualSize(); }},
    {.title = "Fit &Drawing", .command = cmdReduceToFitDrawing, .keys = {kCtrl | Qt::Key_F}, .run = [](Document& d) { d.zoomToFitDrawing(); }},
    {.title = "Fit &Content", .command = cmdReduceToFitContent, .keys = {kCtrl | kShift | Qt::Key_F}, .run = [](Document& d) { FitRect(d, d.DB()->ObjectExtents()); }},
    {.title = "Fit &Selection", .command = cmdDisplaySelection, .run = [](Document& d) { FitRect(d, d.DB()->SelectedBounds()); }, .canRun = HasSelection},
    {.title = "&Previous View", .command = cmdPreviousView, .keys = {Qt::Key_3}, .run = [](Document& d) { d.previousView(); }, .canRun = HasPreviousView},
    kSeparator,
    {.title = "&Rulers", .command = cmdToggleRulers, .run = [](Document& d) { d.toggleRulers(); }, .isOn = [](Document& d) { return d.DB()->RulerOn(); }},
    {.title = "&Grid", .command = cmdToggleGrid, .run = [](Document& d) { d.DB()->SetGridOn(!d.DB()->GridOn()); }, .isOn = [](Document& d) { return d.DB()->GridOn(); }},
    {.title = "G&uidelines", .command = cmdShowHideGuideLines, .run = [](Document& d) { d.toggleGuidelines(); }, .isOn = [](Document& d) { return d.DB()->GuidelinesVisible(); }},
    {.title = "S&nap to Grid", .command = cmdToggleGridSnap, .run = [](Document& d) { d.DB()->SetGridSnap(!d.DB()->GridSnap()); }, .isOn = [](Document& d) { return d.DB()->GridSnap(); }},
    {.title = "&WYSIWYG Line Weights", .command = cmdWYSIWYGLineWeights, .run = [](Document& d) { d.WYSIWYGCommand(); }, .isOn = [](Document& d) { return d.DB()->WYSIWYG(); }},
    kSeparator,
    {.title = "Hide Dimensions", .command = cmdHideDimensions, .run = Flip<Defaults::HideDimensions, Defaults::SetHideDimensions>, .isOn = IsOn<Defaults::HideDimensions>, .titleWhenOn = "Show Dimensions"},
    {.title = "Hide Hatches", .command = cmdHideHatches, .run = Flip<Defaults::HideHatches, Defaults::SetHideHatches>, .isOn = IsOn<Defaults::HideHatches>, .titleWhenOn = "Show Hatches"},
    {.title = "Hide Shadows", .command = cmdHideShadows, .run = Flip<Defaults::HideShadows, Defaults::SetHideShadows>, .isOn = IsOn<Defaults::HideShadows>, .titleWhenOn = "Show Shadows"},
    {.title = "Hide Transparency", .command = cmdHideTransparency, .run = Flip<Defaults::HideTransparency, Defaults::SetHideTransparency>, .isOn = IsOn<Defaults::HideTransparency>, .titleWhenOn = "Show Transparency"},

    Keys(Qt::Key_0, [](Document& d) { d.forceRedraw(); }),
    Keys(Qt::Key_Up, [](Document& d) { d.nudgeCommand(TGCommandType::nudgeUp); }),
    Keys(Qt::Key_Down, [](Document& d) { d.nudgeCommand(TGCommandType::nudgeDn); }),
    Keys(Qt::Key_Left, [](Document& d) { d.nudgeCommand(TGCommandType::nudgeLt); }),
    Keys(Qt::Key_Right, [](Document& d) { d.nudgeCommand(TGCommandType::nudgeRt); }),
    Keys(Qt::Key_BracketRight, [](Document& d) { d.stepUpDownCommand(TGCommandType::stepUp); }),
    Keys(Qt::Key_BracketLeft, [](Document& d) { d.stepUpDownCommand(TGCommandType::stepDn); }),
    Keys(kShift | Qt::Key_Up, [](Document& d) { d.scrollCommand(TGCommandType::pageUp); }),
    Keys(kShift | Qt::Key_Down, [](Document& d) { d.scrollCommand(TGCommandType::pageDn); }),
    Keys(kShift | Qt::Key_Left, [](Document& d) { d.scrollCommand(TGCommandType::pageLt); }),
    Keys(kShift | Qt::Key_Right, [](Document& d) { d.scrollCommand(TGCommandType::pageRt); }),
};
// clang-format on

} // namespace

std::span<const MenuItem> MenuItems()
{
    // The table is constant and lasts until the program ends, so callers may keep references to
    // its rows, as the items in MainMenu.cpp do.
    return kItems;
}
