#pragma once

// A procedural tool is described by a card (ToolCard) in its own source file. Defining a ProceduralTool with
// this card is enough: the tool is then in its palette, with icon, tip, dock, options, help, shortcut and
// stored settings. No other file mentions it.
//
//     #include "TessagramPro/Icons/ToolIcon.h"
//     #include "TessagramPro/Runtime/ProceduralTool.h"
//     #include "TessagramPro/Text/UnitConversions.h"
//     #include "Tessagramdb/Object/TGObject.h"
//
//     struct RgPlyChoiceRec : SettingsRecord<RgPlyChoiceRec>
//     {
//         double TheDia = 54;
//         short NbrSides = 6;
//
//         void Keys(SettingKeys& key)
//         {
//             key.AboveZero("TheDia", TheDia);
//             key("NbrSides", NbrSides, 3);
//         }
//     } gRgPlyChoices;
//     const StoredSetting kStored("RgPlyChoices", gRgPlyChoices);
//
//     TGObject PolygonAt(TGPtr<TGDB> db, TGPoint center)
//     {
//         const double size = ScaleToLocal(db, gRgPlyChoices.TheDia); // the size is a real-world length
//         …
//     }
//
//     const ProceduralTool kTool({
//         .id = fwRegularPolygonToolID,
//         .name = "Regular Polygon, Fixed",
//         .tip = "Click where the polygon goes; its sides and size are in the options.",
//         .row = ToolRow::polygons,
//         .place = 3,
//         .icon = DrawRegPolygonIcon,
//         .drop = PolygonAt,
//         .options = [](FWDialog& dialog) {
//             auto& set = dialog.Edit(gRgPlyChoices);
//             dialog.Whole("Sides:", set.NbrSides, 3);
//             dialog.GlobalLength("Size:", set.TheDia, LengthSign::aboveZero);
//         },
//         .help = {.steps = {"Click at the center of the polygon."}},
//     });

#include "TessagramPro/Dialogs/HelpWindow.h"
#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/BindTools.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Runtime/ToolRows.h"
#include "TessagramPro/Settings/SettingsRecord.h"

/// What must exist before the tool can work. If it is missing, Tool Settings says so.
enum class ToolNeeds {
    nothing,
    object,         ///< an object to click on
    objectToChange, ///< an object that is not locked; a group counts as one object
    shapeToChange,  ///< an object that is neither locked nor in a group
    selection,
};

struct ToolCard
{
    /// A tool without a constant in TGToolID.h defines its ID here: TGUUID::Literal("…").
    TGToolID id;

    // The palette item. Tools of the main palette leave this part empty, since the description of that
    // palette contains it.

    const char* name = nullptr; ///< says how the tool differs from the plain one; also the title of its
                                ///< windows
    const char* tip = nullptr;  ///< describes the gesture, with its steps in brackets, and what Shift, Ctrl
                                ///< and Alt change
    ToolRow row = ToolRow::none;
    int place = 0; ///< the position in the row
    /// For a tool that the user can remove from its row: whether it is shown.
    const bool* isOffered = nullptr;
    /// The icon: either a function that draws it (ToolIcon.h, DimIcon.h) …
    void (*icon)(std::shared_ptr<TGPickboardItem>*, TGStrokeworks*, TGTRect<short>) = nullptr;
    /// … or the path of an SVG file, ":/TessagramPro/Tools/Pen.svg".
    const char* image = nullptr;
    TGToolType type = TGToolType::drawing;
    /// Bits of TGToolProperty. Those for options and for the kind of tool are added automatically.
    unsigned properties = 0;
    /// Sets the tool's first pen and arrows, if they are not those of a plain line.
    void (*look)(TGPickboardItem&) = nullptr;

    /// A mask of the attribute controls that the tool uses.
    unsigned capabilities = 0;
    ToolNeeds needs = ToolNeeds::nothing;
    /// The remark after a click on any other object, such as "Works on lines".
    const char* takes = nullptr;
    /// Whether the object that the first step of the tip asks for is already known, from an earlier entry.
    bool (*holdsObject)() = nullptr;

    /// Called once, when the program has started and read the settings. Registers the kinds of objects that
    /// the tool makes.
    void (*start)() = nullptr;

    // While the tool is used. An entry is one use, from the first press until the result is placed or
    // canceled.

    /// A tap on Shift switches this mode, which stays the same from one entry to the next.
    ToolModeRec* mode = nullptr;
    QCursor (*modeCursors[2])() = {}; ///< shown briefly after such a tap
    /// Creates the object that a click places. Dragging, typed coordinates, preview and Escape then work
    /// automatically.
    TGObject (*drop)(TGPtr<TGDB>, TGPoint) = nullptr;
    /// In place of `drop`: runs the whole tool from a press at the snapped point. Returns true if it has done
    /// something.
    bool (*press)(TGPtr<TGDB>, TGPoint) = nullptr;
    /// Edits an object for which the user has chosen the Reshape command.
    bool (*reshape)(TGPtr<TGDB>, const TGObjectSpec&) = nullptr;
    /// Whether the Reshape command uses this tool for the object.
    bool (*reshapes)(const TGObject&) = nullptr;
    /// Called when the tool is chosen, and when it is left.
    void (*activate)(bool active) = nullptr;
    /// The line style that the tool uses while it is chosen, if the user lets tools borrow styles.
    const LineStyleSlot* style = nullptr;
    /// Whether changes that the user makes to the tool's attributes are also saved in that style.
    bool givesStyleBack = false;
    /// Draws what a press would do at the pointer. Not called while Shift is held.
    void (*preview)(TGPtr<TGDB>, TGStrokeworks*) = nullptr;
    /// In place of `preview`: called whenever the pointer, the modifier keys or the view change, and with
    /// false when the pointer has left the canvas.
    void (*hover)(TGPtr<TGDB>, bool active) = nullptr;
    /// Sets the cursor. Without it, the cursor of drawing tools is used.
    void (*cursor)() = nullptr;
    /// Whether the second press of a double click also goes to the tool, instead of returning to the
    /// Selection Tool.
    bool keepsDoubleClicks = false;
    /// In place of all these procedures: the application runs the tool, and calls this delegate.
    std::unique_ptr<CTGDrawingToolDelegate> (*delegate)() = nullptr;

    // Dock, options and help

    /// The buttons at the bottom of the window. Those for options and help are added automatically, the
    /// former unless one of these rows already opens the options.
    std::vector<ToolDock::Row> (*dock)() = nullptr;
    void (*options)(FWDialog&) = nullptr;
    /// In place of `options`: runs a dialog of the tool's own.
    void (*dialog)(TGPtr<TGDB>) = nullptr;
    ToolHelp help;
};

class ProceduralTool;
class StoredSetting;

/// The tools and the stored settings of one library or plug-in. Each has its own gOurTools, which the others
/// cannot see.
struct ToolSet
{
    std::vector<const ProceduralTool*> tools;
    std::vector<const StoredSetting*> settings;

    /// Connects the tools to their palette items, and creates items that no palette has. Must be called once,
    /// when a plug-in starts.
    void Install() const;
    /// Writes the settings to the user's file, or reads them from it.
    void Keys(SettingKeys& key) const;
};
[[gnu::visibility("hidden")]] inline constinit ToolSet gOurTools;
/// Returns the tools of this library, which a plug-in installs in addition to its own.
const ToolSet& LibraryTools();

class ProceduralTool
{
public:
    explicit ProceduralTool(const ToolCard& card, ToolSet& home = gOurTools) : mCard(card)
    {
        home.tools.push_back(this);
    }
    ProceduralTool(const ProceduralTool&) = delete;
    ProceduralTool& operator=(const ProceduralTool&) = delete;

    const ToolCard& Card() const { return mCard; }

private:
    const ToolCard mCard;
};

/// Returns null for a tool without a card.
const ToolCard* FindToolCard(const TGToolID& id);
/// Returns the palette item of the tool that the Reshape command uses for the object, or null if there is
/// none.
TGPickboardItemRef ToolThatReshapes(const TGObject& object);

/// A global variable of a tool that is stored in the user's settings file under this key.
class StoredSetting
{
public:
    template <typename Setting, typename... Range>
    requires(!std::same_as<Setting, ToolModeRec>)
        [[gnu::visibility("hidden")]] StoredSetting(const char* key, Setting& setting, Range... range)
        : StoredSetting(
              [=, &setting](SettingKeys& keys) { keys(QString::fromLatin1(key), setting, range...); })
    {
    }
    /// Stores the mode of a tool. Until the user chooses one, it is `first`.
    StoredSetting(const char* key, ToolModeRec& mode, short first, ToolSet& home = gOurTools);
    /// For a setting that needs more than one key.
    explicit StoredSetting(std::function<void(SettingKeys&)> rows, ToolSet& home = gOurTools)
        : mRows(std::move(rows))
    {
        home.settings.push_back(this);
    }
    StoredSetting(const StoredSetting&) = delete;
    StoredSetting& operator=(const StoredSetting&) = delete;

    void Keys(SettingKeys& key) const { mRows(key); }

private:
    std::function<void(SettingKeys&)> mRows;
};

/// Updates the palettes, so that they show exactly the tools that are offered.
void ShowOfferedTools();

void ShowToolHelp(const TGToolID& id, TGPtr<TGDB> db);
/// For the tool that is in use.
void ShowToolHelp(TGPtr<TGDB> db);
