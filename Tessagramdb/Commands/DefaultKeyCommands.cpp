/*
 * Holds the built-in keyboard shortcuts as a table and turns it into a command list. Each row
 * names what it triggers (a command type, a menu command or a tool) and the shortcuts for it.
 * `DefaultKeyCommands` goes through the rows from top to bottom; for each one, `CommandFor` makes
 * the matching kind of key command, which then gets its shortcuts and is added to the list. The
 * table may name a command in several rows and a key for several commands: Return, for example, is
 * listed for both `lastTool` and `invokeEnter`. To change a default, only the table has to be
 * edited.
 */
#include "Tessagramdb/Commands/KeyCommandList.h"

#include <variant>

namespace {

using Type = TGCommandType;

// Modifiers are combined with `|`, and 0 stands for a key pressed alone. `{kCtrl | kShift, u'z'}`
// is thus Z with both keys held.
constexpr quint64 kShift = Platform::Event::Shift;
constexpr quint64 kCtrl = Platform::Event::Ctrl;
constexpr quint64 kAlt = Platform::Event::Alt;
constexpr quint64 kMeta = Platform::Event::Meta;
// Handled like a modifier, so a digit on the keypad differs from the same digit in the main row. A
// command that should react to both needs both: `cmdNormalSize` lists 0 with `kCtrl` and again
// with `kCtrl | kPad`. The arrow keys for nudging and paging carry this flag too.
constexpr quint64 kPad = Platform::Event::Keypad;

// Wraps the identifier together with a name, which gives tools a type of their own in the variant
// below.
struct Tool
{
    TGToolID id;
    // Read as Latin-1, so characters outside that set would come out garbled.
    const char* name;
};

// One row of the table. Rows are filled by position, so the order of the two fields matters.
struct DefaultCommand
{
    // The type of the value decides what kind of command the row makes, not its number. A menu
    // command that has no constant is therefore written as `TGMenuCommand(10490)`, since a bare
    // number wouldn't say which kind is meant.
    std::variant<TGCommandType, TGMenuCommand, Tool> what;
    // Alternatives, each of which is a complete combination: `zoomOutNow` has Ctrl and minus, a
    // plain 2, and Ctrl with the minus of the keypad. Rows with `TGShortcut()` hold one default
    // shortcut, which is not the same as an empty list. `kNoCharacter` is used where a row gives
    // modifiers but no key, as for `liveZoom`.
    std::vector<TGShortcut> shortcuts;
};

// A key is named by what it types without Shift: a capital or a brace would match no press.
// clang-format off
const DefaultCommand kDefaults[] = {
    {Type::snapGrid, {{0, u'g'}, {kShift, u'g'}}},
    {Type::snapVertex, {{0, u'v'}, {kShift, u'v'}}},
    {Type::snapAlign, {{0, u'a'}, {kShift, u'a'}}},
    {Type::snapInter, {{0, u'x'}, {kShift, u'x'}}},
    {Type::snapSurface, {{0, u's'}, {kShift, u's'}}},
    {Type::snapTangent, {{0, u't'}, {kShift, u't'}}},
    {Type::snapPerp, {{0, u'p'}, {kShift, u'p'}}},
    {Type::snapCenter, {{0, u'c'}, {kShift, u'c'}}},
    {Type::snapEndPt, {{0, u'e'}, {kShift, u'e'}}},
    {Type::snapPercent, {{0, u'5'}, {kShift, u'5'}, {kPad, u'5'}, {kShift | kPad, u'5'}}},
    {Type::snapDist, {{0, u'd'}, {kShift, u'd'}}},
    {Type::snapOffset, {{0, u'o'}, {kShift, u'o'}}},
    {Type::snapPercentOptions, {{kAlt, u'5'}, {kAlt | kPad, u'5'}}},
    {Type::snapDistOptions, {{kAlt, u'd'}}},
    {Type::snapOffsetOptions, {{kAlt, u'o'}}},
    {cmdTessagramPreferences, {{kCtrl, u','}}},
    {cmdQuit, {{kCtrl, u'q'}}},
    {cmdNew, {{kCtrl, u'n'}}},
    {cmdNewLibrary, {{kCtrl | kShift, u'n'}}},
    {cmdOpen, {{kCtrl, u'o'}}},
    {cmdClose, {{kCtrl, u'w'}}},
    {cmdSave, {{kCtrl, u's'}}},
    {cmdSaveAs, {{kCtrl | kAlt, u's'}}},
    {cmdDuplicateFile, {{kCtrl | kShift, u's'}}},
    {cmdPrint, {{kCtrl, u'p'}}},
    {cmdPageSetup, {{kCtrl | kShift, u'p'}}},
    {cmdUndo, {{kCtrl, u'z'}}},
    {cmdRedo, {{kCtrl | kShift, u'z'}, {kCtrl, u'y'}}},
    {cmdCut, {{kCtrl, u'x'}}},
    {cmdCopy, {{kCtrl, u'c'}}},
    {cmdPaste, {{kCtrl, u'v'}}},
    {cmdPasteAtMouse, {{kCtrl | kShift, u'v'}}},
    {cmdPasteOptions, {{kCtrl | kAlt, u'v'}}},
    {cmdPasteAndMatchStyle, {{kCtrl | kAlt | kShift, u'v'}}},
    {cmdClear, {{0, kOldBackspaceCharacter}}},
    {cmdClear, {{0, kBackspaceCharacter}}},
    {cmdClear, {{0, kDeleteCharacter}}},
    {cmdClear, {{0, kClearCharacter}}},
    {cmdClear, {{0, kDeleteCharacter}}},
    {cmdDuplicate, {{kCtrl, u'd'}}},
    {cmdModalDuplicate, {{kCtrl | kAlt, u'd'}}},
    {cmdSelectAll, {{kCtrl, u'a'}}},
    {cmdSelectAdjoining, {TGShortcut()}},
    {cmdSelectAdjoiningOptions, {{kAlt, kNoCharacter}}},
    {cmdDeselectAll, {{kCtrl | kShift, u'a'}}},
    {cmdEdit, {{kCtrl, u'e'}}},
    {cmdReshape, {{kCtrl, u'r'}}},
    {cmdAttach, {TGShortcut()}},
    {cmdParallelPolygon, {TGShortcut()}},
    {cmdModalParallelPolygon, {{kAlt, kNoCharacter}}},
    {cmdPlaceArea, {TGShortcut()}},
    {cmdPlaceAreaOptions, {{kAlt, kNoCharacter}}},
    {cmdConvertToLines, {TGShortcut()}},
    {cmdConvertToPolygons, {TGShortcut()}},
    {cmdBringToFront, {{kCtrl | kShift, u']'}}},
    {cmdBringForward, {{kCtrl, u']'}}},
    {cmdSendBackward, {{kCtrl, u'['}}},
    {cmdSendToBack, {{kCtrl | kShift, u'['}}},
    {cmdGroup, {{kCtrl, u'g'}}},
    {cmdUngroup, {{kCtrl, u'u'}}},
    {cmdLock, {{kCtrl, u'l'}}},
    {cmdUnlock, {{kCtrl | kShift, u'l'}}},
    {cmdFlipHorizontal, {{0, u'f'}}},
    {cmdLayerWindow, {{kAlt, u'l'}}},
    {cmdZoomOut, {{kCtrl | kPad, u'4'}}},
    {cmdNormalSize, {{0, u'n'}, {kCtrl, u'0'}, {kCtrl | kPad, u'0'}}},
    {cmdReduceToFitDrawing, {{kCtrl, u'f'}}},
    {cmdReduceToFitContent, {{kCtrl | kShift, u'f'}}},
    {cmdDrawingSetup, {{kCtrl | kAlt, u'p'}}},
    {cmdDrawingSetupSize, {{kCtrl | kAlt | kShift, u'p'}}},
    {cmdDrawingSetupShow, {{kMeta | kCtrl | kAlt | kShift, u'p'}}},
    {cmdDrawingSetupSnap, {{kMeta | kCtrl | kAlt | kShift, u'p'}}},
    {cmdDrawingSetupUnits, {{kMeta | kCtrl | kAlt | kShift, u'p'}}},
    {cmdFind, {{kCtrl | kAlt | kShift, u'f'}}},
    {cmdFindAgain, {{kCtrl | kAlt | kShift, u'g'}}},
    {cmdShowFontPanel, {{kMeta | kCtrl | kShift, u't'}}},
    {cmdFontShowColorPanel, {{kMeta | kCtrl | kShift, u'c'}}},
    {cmdSetFontSizeBigger, {{kMeta | kCtrl | kShift, u'='}}},
    {cmdSetFontSizeSmaller, {{kMeta | kCtrl | kShift, u'-'}}},
    {cmdBold, {{kCtrl | kShift, u'b'}, {kCtrl, u'b'}}},
    {cmdItalic, {{kCtrl | kShift, u'i'}, {kCtrl, u'i'}}},
    {cmdUnderline, {{kCtrl | kShift, u'u'}}},
    {cmdOutline, {{kCtrl | kShift, u'o'}}},
    {cmdCondense, {{kCtrl | kShift, u'c'}}},
    {cmdExtend, {{kCtrl | kShift, u'e'}}},
    {cmdTextCopyStyle, {{kCtrl | kAlt, u'c'}}},
    {cmdTextPasteStyle, {{kCtrl | kAlt, u'v'}}},
    {cmdLeftJustify, {{kCtrl | kAlt, u'['}}},
    {cmdCenterJustify, {{kCtrl | kAlt, u'\\'}}},
    {cmdRightJustify, {{kCtrl | kAlt, u']'}}},
    {TGMenuCommand(10490), {{kMeta | kCtrl, u'r'}}},
    {TGMenuCommand(10491), {{kMeta | kCtrl, u'c'}}},
    {TGMenuCommand(10492), {{kMeta | kCtrl, u'v'}}},
    {cmdMinimize, {{kCtrl, u'm'}}},
    {cmdRotate, {{0, u'r'}}},
    {cmdModalRotate, {{kAlt, u'r'}}},
    {cmdMirror, {TGShortcut()}},
    {cmdModalMirror, {{kAlt, kNoCharacter}}},
    {cmdMove, {TGShortcut()}},
    {cmdModalMove, {{kAlt, kNoCharacter}}},
    {kShowToolMenu, {{kCtrl, u't'}}},
    {cmdTessagramHelp, {{0, kF1Character}}},
    // Many keyboards have a plus without Shift; on the others it is the key of "=".
    {Type::zoomInNow, {{kCtrl, u'='}, {0, u'1'}, {kCtrl, u'+'}, {kCtrl | kShift, u'='}, {kCtrl | kPad, u'+'}}},
    {Type::zoomOutNow, {{kCtrl, u'-'}, {0, u'2'}, {kCtrl | kPad, u'-'}}},
    {Type::previousViewNow, {{0, u'3'}}},
    {Type::invokeEditWindow, {{0, kTabCharacter}}},
    {Type::invokeToolOptionsInspector, {{kShift, kTabCharacter}}},
    {Type::invokeToolOptionsPopover, {{kMeta, kTabCharacter}}},
    {Type::lastTool, {{0, kReturnCharacter}}},
    {Type::lastTool, {{kPad, kEnterCharacter}}},
    {Type::invokeEnter, {{0, kReturnCharacter}}},
    {Type::invokeEnter, {{kPad, kEnterCharacter}}},
    {Type::invokeCancel, {{0, kEscapeCharacter}}},
    {Type::pageUp, {{kShift | kPad, kUpCharacter}}},
    {Type::pageDn, {{kShift | kPad, kDownCharacter}}},
    {Type::pageLt, {{kShift | kPad, kLeftCharacter}}},
    {Type::pageRt, {{kShift | kPad, kRightCharacter}}},
    {Type::nudgeUp, {{kPad, kUpCharacter}}},
    {Type::nudgeDn, {{kPad, kDownCharacter}}},
    {Type::nudgeLt, {{kPad, kLeftCharacter}}},
    {Type::nudgeRt, {{kPad, kRightCharacter}}},
    {Type::redraw, {{0, u'0'}}},
    {Type::redraw, {{kPad, u'0'}}},
    {Type::stepUp, {{0, u']'}}},
    {Type::stepDn, {{0, u'['}}},
    {Tool{zoomToolID, "Zoom"}, {{kCtrl, u'1'}}},
    {Type::selectObjectSidebarItem, {{kPad, u'1'}}},
    {Type::selectLayerSidebarItem, {{kPad, u'2'}}},
    {Type::selectLayerSidebarItem, {{kPad, u'3'}}},
    {Type::selectSymbolSidebarItem, {{kPad, u'4'}}},
    {Type::livePan, {{0, u' '}}},
    {Type::liveZoom, {{kCtrl | kAlt, kNoCharacter}}},
    {Type::liveEyeDropper, {{kMeta | kAlt, kNoCharacter}}},
};
// clang-format on

TGKeyCommand CommandFor(const DefaultCommand& row)
{
    // `get_if` returns null unless the row holds this type. A row holds exactly one, so the order
    // of the two tests doesn't matter.
    if (const Tool* const tool = std::get_if<Tool>(&row.what))
        return TGKeyCommand(tool->id, QString::fromLatin1(tool->name));
    if (const TGMenuCommand* const number = std::get_if<TGMenuCommand>(&row.what))
        return TGKeyCommand(*number);
    // Only a command type is left at this point. If another type is added to the variant, it needs
    // a test above, or `std::get` throws `std::bad_variant_access` here.
    return TGKeyCommand(std::get<TGCommandType>(row.what));
}

} // namespace

// Builds the list anew on each call, so a caller can change the result without touching the table.
// The table contains vectors and is filled while the program starts; calling this from the
// initializer of a global in another source file could read it before it is ready.
TGKeyCommandList DefaultKeyCommands()
{
    TGKeyCommandList commands;
    for (const DefaultCommand& row : kDefaults) {
        // Each row makes its own command, even if an earlier row names the same one. `lastTool`
        // gets one command with Return and another with Enter on the keypad, whereas the five
        // shortcuts of `zoomInNow` share one.
        const TGKeyCommandRef command(CommandFor(row));
        // Done before the command is added, so that `AddCommand` receives it complete with its
        // shortcuts.
        command->SetShortcuts(row.shortcuts);
        AddCommand(commands, command);
    }
    return commands;
}
