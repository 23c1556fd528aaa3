#pragma once

// A procedural tool is a card: all that the program knows of it, in the tool's own file. Whoever defines a
// ProceduralTool has it in its palette, with picture, tip, dock, options, help, key and stored settings. No
// other file names it.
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
//         const double size = ScaleToLocal(db, gRgPlyChoices.TheDia); // the size is one in the real world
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

/// What has to be there before the tool can do its work. Where it is not, the strip says so.
enum class ToolNeeds {
    nothing,
    object,         ///< one to click on
    objectToChange, ///< one that is not locked; a group counts as one
    shapeToChange,  ///< one that is neither locked nor in a group
    selection,
};

struct ToolCard
{
    /// A tool without a constant in TGToolID.h has one of its own here: TGUUID::Literal("…").
    TGToolID id;

    // In the palette. An item of the main palette has all this in its description, and needs none of it here.

    const char* name = nullptr; ///< says how it differs from the plain tool; also the title of its windows
    const char* tip = nullptr;  ///< the gesture, steps in brackets, and what Shift, Ctrl and Alt do to it
    ToolRow row = ToolRow::none;
    int place = 0; ///< in the row
    /// For tools that the user can take out of their row.
    const bool* isOffered = nullptr;
    /// One of the pictures that are drawn in code (ToolIcon.h, DimIcon.h) …
    void (*icon)(std::shared_ptr<TGPickboardItem>*, TGStrokeworks*, TGTRect<short>) = nullptr;
    /// … or the path of an SVG file, ":/TessagramPro/Tools/Pen.svg".
    const char* image = nullptr;
    TGToolType type = TGToolType::drawing;
    /// Bits of TGToolProperty; those for options and for the kind of tool follow by themselves.
    unsigned properties = 0;
    /// What its first pen and arrows are, where they are not those of a plain line.
    void (*look)(TGPickboardItem&) = nullptr;

    /// Which attribute controls it uses.
    unsigned capabilities = 0;
    ToolNeeds needs = ToolNeeds::nothing;
    /// Said of a click on anything else, such as "Works on lines".
    const char* takes = nullptr;
    /// Whether it still holds what the first step of its tip takes up.
    bool (*holdsObject)() = nullptr;

    /// Once, when the program starts and the settings are read: for the kinds of objects that it makes.
    void (*start)() = nullptr;

    // At work

    /// A tap on Shift changes it. It lasts from use to use.
    ToolModeRec* mode = nullptr;
    QCursor (*modeCursors[2])() = {}; ///< shown for a moment after such a tap
    /// Makes the object that a click places. Drag, typed place, preview and Escape come with it …
    TGObject (*drop)(TGPtr<TGDB>, TGPoint) = nullptr;
    /// … or this runs the whole tool from a press at the snapped point; true when it has done something.
    bool (*press)(TGPtr<TGDB>, TGPoint) = nullptr;
    /// Edits an object that the Reshape command hands over …
    bool (*reshape)(TGPtr<TGDB>, const TGObjectSpec&) = nullptr;
    /// … which it does with these.
    bool (*reshapes)(const TGObject&) = nullptr;
    /// When the tool is chosen, and when it is left.
    void (*activate)(bool active) = nullptr;
    /// The line style that it takes when it is chosen, where the user wants tools to borrow them …
    const LineStyleSlot* style = nullptr;
    /// … and whether what is changed meanwhile becomes the style's.
    bool givesStyleBack = false;
    /// What a press would do, shown at the pointer unless Shift is held.
    void (*preview)(TGPtr<TGDB>, TGStrokeworks*) = nullptr;
    /// In place of a preview: whenever pointer, modifier keys or view change; with false when the pointer has
    /// left.
    void (*hover)(TGPtr<TGDB>, bool active) = nullptr;
    /// Without one, it is that of drawing tools.
    void (*cursor)() = nullptr;
    /// The second press of a double click is the tool's too, and does not put it down.
    bool keepsDoubleClicks = false;
    /// In place of all that: the application drives the tool, and asks this.
    std::unique_ptr<CTGDrawingToolDelegate> (*delegate)() = nullptr;

    // Beside the work

    /// Gear and question mark follow by themselves, the gear unless a number stands for it.
    std::vector<ToolDock::Row> (*dock)() = nullptr;
    void (*options)(FWDialog&) = nullptr;
    /// In place of these rows: runs a dialog of the tool's own.
    void (*dialog)(TGPtr<TGDB>) = nullptr;
    ToolHelp help;
};

class ProceduralTool;
class StoredSetting;

/// The tools and the stored settings of one library or plug-in. Each has its own, for the others cannot see
/// the variable below.
struct ToolSet
{
    std::vector<const ProceduralTool*> tools;
    std::vector<const StoredSetting*> settings;

    /// Binds the tools to their items, and makes the items that no palette has. Once, when a plug-in starts.
    void Install() const;
    /// Takes each setting to the user's file, or back.
    void Keys(SettingKeys& key) const;
};
[[gnu::visibility("hidden")]] inline constinit ToolSet gOurTools;
/// That of the library, which a plug-in installs beside its own.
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

/// Null for a tool that has no card.
const ToolCard* FindToolCard(const TGToolID& id);
/// The item of the tool that the Reshape command gives such an object to; null when there is none.
TGPickboardItemRef ToolThatReshapes(const TGObject& object);

/// A global of the tool's that the user's file keeps under that key.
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
    /// A mode that was never chosen is the first one.
    StoredSetting(const char* key, ToolModeRec& mode, short first, ToolSet& home = gOurTools);
    /// For whatever needs more than a row.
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

/// Makes the palettes show the tools that are offered now, and no others.
void ShowOfferedTools();

void ShowToolHelp(const TGToolID& id, TGPtr<TGDB> db);
/// Of the tool that is at work.
void ShowToolHelp(TGPtr<TGDB> db);
