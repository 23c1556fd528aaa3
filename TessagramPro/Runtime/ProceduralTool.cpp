/*
 * Turns tool cards, which describe tools as data and function pointers, into working tools.
 * ToolSet::Install enters each card in a common map, adds its palette item if needed, and binds
 * procedures that refer back to the card. Later presses, hovering, docks and options run through
 * these procedures, while the lookup functions search the map. Cards must therefore outlive their
 * tools, and a lookup finds a tool only after its set has been installed.
 */
#include "TessagramPro/Runtime/ProceduralTool.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Runtime/BasicPointDraw.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/TGExternal.h"

#include <map>

namespace {

std::map<TGToolID, const ToolCard*>& Cards()
{
    // Created at first use and never deleted, so the map is available whatever the order in which
    // static objects are built and destroyed.
    static auto* const cards = new std::map<TGToolID, const ToolCard*>;
    return *cards;
}

QString Translated(const char* text)
{
    // Uses the bundle that is current at the time of the call.
    return TGExternal::currentBundle().Text(QString::fromUtf8(text));
}

// In the palette

unsigned PropertiesOf(const ToolCard& card)
{
    const bool isALook = card.row == ToolRow::lineStyles || card.row == ToolRow::favoriteLines;
    // The bits for options and looks follow from other fields of the card, so a card need not
    // repeat them in its properties.
    return card.properties | kToolIsProcedural | (card.options || card.dialog ? kToolHasOptions : 0) |
           (isALook ? kToolIsALook : 0);
}

/// Returns the attributes of a drawing tool. Without them, the first objects of the new tool would be
/// invisible.
TGToolAttr FirstAttributes(const ToolCard& card)
{
    // A tool that can fill starts like the polygon tool, any other like the line tool.
    const TGToolID plain = card.capabilities & kFillPatternControl ? polygonToolID : lineToolID;
    const TGPickboardItemRef model = TGPickboard::GetToolByToolID(plain);
    return model ? model->ToolAttributes() : TGToolAttr();
}

void AddItem(const ToolCard& card)
{
    const TGPickboardItemRef item =
        AddToolToRow(card.row, card.place, card.id, card.type, Translated(card.name));
    item->SetToolProperties(PropertiesOf(card));
    item->SetToolAttributes(FirstAttributes(card));
    item->SetToolTip(Translated(card.tip));
    item->SetToolPainter(card.icon);
    if (card.image)
        item->SetToolImageURL(QString::fromUtf8(card.image));
    // Runs last, so that it can override what was set above.
    if (card.look)
        card.look(*item);
}

// While the tool is used

void Activate(const ToolCard& card, bool active)
{
    // The other modes are reset before this tool's mode is set up, so the reset cannot undo the
    // setup. Both cursors are called if the first is given, so a card must supply two or none.
    if (card.mode && active) {
        ResetAllToolModes();
        if (card.modeCursors[0])
            card.mode->SetUp(card.mode->TheMode(), card.modeCursors[0](), card.modeCursors[1]());
    }
    if (card.activate)
        card.activate(active);
    // A style is taken on activation, but given back on deactivation only if the card asks for it.
    if (card.style && active)
        ActivateStyleTool(*card.style);
    else if (card.style && card.givesStyleBack)
        DeactivateStyleTool(*card.style);
}

void ShowWhatIsDue(const ToolCard& card, TGPtr<TGDB> db, TGStrokeworks* env)
{
    // Without a preview of its own, a tool shows the object that it would drop at the snapped
    // point. One of the two functions must exist, which Hover checks.
    card.preview ? card.preview(db, env) : DrawObj(db, env, card.drop(db, db->SnappedPt()), kStrokeDraw);
}

void Preview(const ToolCard& card, TGPtr<TGDB> db, bool active)
{
    TickleJob job(db, active);
    if (!active)
        return job.ClearDrawing();
    // Shift and the combinations of several keys show no preview.
    if (const ModKeys keys = GetModKeys(); keys != kNoModKeys && keys != kOptionOnly && keys != kCommandOnly)
        return job.CleanUpDrawing();
    job.Show([&](TGStrokeworks* env) { ShowWhatIsDue(card, db, env); });
}

void Hover(const ToolCard& card, TGPtr<TGDB> db, bool active)
{
    if (card.mode && active)
        card.mode->Update();
    // A card's own hover procedure replaces the preview entirely. A card with just a mode gets no
    // more than the update above.
    if (card.hover)
        card.hover(db, active);
    else if (card.preview || card.drop)
        Preview(card, db, active);
}

// Dock, options and help

QString TitleOf(const ToolCard& card)
{
    // Takes the name from the palette, and is empty for a tool that has no item there.
    const TGPickboardItemRef item = TGPickboard::GetToolByToolID(card.id);
    return item ? item->ToolDisplayName() : QString();
}

void ShowHelp(const ToolCard& card, TGPtr<TGDB> db)
{
    HelpWindow(db, TitleOf(card), card.help).RunDialog();
}

void RunOptions(const ToolCard& card, TGPtr<TGDB> db)
{
    // A dialog of the card's own replaces everything below, including the two updates at the end.
    if (card.dialog)
        return card.dialog(db);
    FWDialog dialog(db, TitleOf(card));
    card.options(dialog);
    if (!card.help.IsEmpty())
        dialog.Help([&] { ShowHelp(card, db); });
    dialog.RunDialog();
    SetCurrentAttributesForTool(db, CurrentTool()); // the options may include the tool's pen
    PostToolDidChangeNotification();                // the tool's icon may have changed
}

std::unique_ptr<ToolDock> MakeDockOf(const ToolCard& card)
{
    std::vector<ToolDock::Row> rows = card.dock ? card.dock() : std::vector<ToolDock::Row>();
    // Adds the gear unless one of the card's own rows already opens the options. A card with
    // options and help but no dock gets two rows: gear, then help.
    if ((card.options || card.dialog) && std::ranges::none_of(rows, &ToolDock::Row::opensOptions))
        rows.push_back(ToolDock::Gear());
    if (!card.help.IsEmpty())
        rows.push_back(ToolDock::Help([&card](TGPtr<TGDB> db) { ShowHelp(card, db); }));
    return std::make_unique<ToolDock>(rows);
}

// The lambdas capture the card by reference. It refers to the card itself and not to this
// function's parameter, so they stay valid after the return as long as the card exists.
ToolProcedures ProceduresOf(const ToolCard& card)
{
    ToolProcedures procedures;
    procedures.draw = card.press;
    // Takes precedence over press if a card has both.
    if (card.drop)
        procedures.draw = [&card](TGPtr<TGDB> db, TGPoint click) {
            return DropObject(db, click, [&](TGPoint place) { return card.drop(db, place); });
        };
    procedures.reshape = card.reshape;
    procedures.activate = [&card](bool active) { Activate(card, active); };
    if (card.options || card.dialog)
        procedures.options = [&card](TGPtr<TGDB> db) { RunOptions(card, db); };
    if (card.hover || card.preview || card.drop || card.mode)
        procedures.hover = [&card](TGPtr<TGDB> db, bool active) { Hover(card, db, active); };
    procedures.holdsObject = card.holdsObject;
    procedures.cursor = card.cursor ? card.cursor : SetBasicDrawingToolCursor;
    // Depends on procedures.options, so it must come after the options have been set.
    if (card.dock || procedures.options || !card.help.IsEmpty())
        procedures.dock = [&card] { return MakeDockOf(card); };
    procedures.keepsDoubleClicks = card.keepsDoubleClicks;
    procedures.canBeginAt = card.needs == ToolNeeds::nothing;
    procedures.worksOnSelection = card.needs == ToolNeeds::selection;
    return procedures;
}

} // namespace

void ToolSet::Install() const
{
    for (const ProceduralTool* const tool : tools) {
        const ToolCard& card = tool->Card();
        // If two cards share an ID, the one installed later wins.
        Cards()[card.id] = &card;
        // An item that is already in the palette is kept, so a second installation does not
        // duplicate it.
        if (card.row != ToolRow::none && !TGPickboard::GetToolByToolID(card.id))
            AddItem(card);
        // A delegate takes the place of all procedures that would be made from the card.
        if (card.delegate)
            BindTool(card.id, card.delegate(), card.capabilities);
        else
            BindTool(card.id, ProceduresOf(card), card.capabilities);
        if (card.start)
            card.start();
    }
}

void ToolSet::Keys(SettingKeys& key) const
{
    for (const StoredSetting* const setting : settings)
        setting->Keys(key);
}

const ToolSet& LibraryTools()
{
    return gOurTools;
}

const ToolCard* FindToolCard(const TGToolID& id)
{
    const auto found = Cards().find(id);
    return found == Cards().end() ? nullptr : found->second;
}

TGPickboardItemRef ToolThatReshapes(const TGObject& object)
{
    // The map is ordered by tool ID, so if several tools can reshape the object, the one that
    // comes first in that order is chosen.
    const auto found = std::ranges::find_if(
        Cards(), [&](const auto& entry) { return entry.second->reshapes && entry.second->reshapes(object); });
    return found == Cards().end() ? TGPickboardItemRef() : TGPickboard::GetToolByToolID(found->first);
}

// The setting keeps the pointer to the key and a reference to the mode, so both must live as long
// as the setting does.
StoredSetting::StoredSetting(const char* key, ToolModeRec& mode, short first, ToolSet& home)
    : StoredSetting(
          [=, &mode](SettingKeys& keys) {
              // The visitor works on a copy, and SetMode is called only if the visitor has changed
              // it. Passing over the settings without changing them thus leaves the modes alone.
              short stored = mode.TheMode();
              keys(QString::fromLatin1(key), stored, 0, 1);
              if (stored != mode.TheMode())
                  mode.SetMode(stored);
          },
          home)
{
    // Gives the mode its default before any stored value is applied.
    mode.SetMode(first);
}

void ShowOfferedTools()
{
    for (const auto& [id, card] : Cards())
        if (card->isOffered)
            ShowToolInRow(card->row, TGPickboard::GetToolByToolID(id), *card->isOffered);
}

void ShowToolHelp(const TGToolID& id, TGPtr<TGDB> db)
{
    // Does nothing for an unknown ID or a card without help.
    if (const ToolCard* const card = FindToolCard(id); card && !card->help.IsEmpty())
        ShowHelp(*card, db);
}

void ShowToolHelp(TGPtr<TGDB> db)
{
    if (const TGTX9ToolAdapter* const tool = TGTX9ToolAdapter::CurrentTX9Tool())
        ShowToolHelp(tool->bridge()->toolID(), db);
}
