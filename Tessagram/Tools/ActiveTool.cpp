/*
 * Decides which tool is active: a live tool while its key is held, otherwise the palette's current
 * one. Key events arrive through processCanvasLevelEvent(), which picks an entry of the live tool
 * list and stores it in gLiveTool; the queries look the tool up from there each time.
 */
#include "Tessagram/Tools/ActiveTool.h"

#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/Commands/TGPickboard.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

#include <algorithm>

namespace {

struct LiveTool
{
    TGCommandType command;
    TGToolID id;
};

/// If several keys are held, the first tool in this list is active.
constexpr LiveTool kLiveTools[] = {
    {TGCommandType::livePan, panActToolID},
    {TGCommandType::liveZoom, zoomToolID},
    {TGCommandType::liveEyeDropper, eyeDropperToolID},
};

// Points into kLiveTools or is null, so comparing pointers is enough to notice a change.
const LiveTool* gLiveTool = nullptr;

const LiveTool* LiveToolFor(const Platform::Event& event)
{
    // The release of any key ends the live tool, whichever key started it.
    if (event.type == Platform::Event::Type::KeyUp)
        return nullptr;
    const auto commands = TGKeyCommand::CommandsMatchingEvent(event);
    for (const LiveTool& tool : kLiveTools) {
        if (std::ranges::any_of(commands,
                                [&](const auto& command) { return command->Type() == tool.command; }))
            return &tool;
    }
    // A press that matches no live command ends the live tool as well.
    return nullptr;
}

bool SetLiveTool(const LiveTool* live)
{
    // A held key that repeats finds the same entry and stops here, so what the live tool is doing
    // is not cancelled.
    if (live == gLiveTool)
        return false;
    // An entry of the palette's tool continues later, but one of a live tool would not, so cancel it.
    if (const auto leaving = effectiveTool(); leaving && leaving != CurrentTool())
        DrawingToolOf(leaving)->cancelEditing();
    // Set only after the cancelling, because effectiveTool() reads it to find the tool being left.
    gLiveTool = live;
    return true;
}

} // namespace

std::shared_ptr<TGPickboardItem> effectiveTool()
{
    const auto item = gLiveTool ? TGPickboard::GetToolByToolID(gLiveTool->id) : nullptr;
    // A live tool without a drawing tool counts as none, so activeTool() falls back to the
    // palette's.
    return DrawingToolOf(item) ? item : nullptr;
}

std::shared_ptr<TGPickboardItem> activeTool()
{
    const auto live = effectiveTool();
    return live ? live : CurrentTool();
}

TGToolID ActiveToolID()
{
    const auto item = activeTool();
    return item ? item->ToolID() : selectionToolID;
}

std::shared_ptr<TGDrawingToolBase> DrawingToolOf(const std::shared_ptr<TGPickboardItem>& item)
{
    return item ? std::dynamic_pointer_cast<TGDrawingToolBase>(item->DrawingTool()) : nullptr;
}

bool CurrentToolDraws()
{
    // Asks the palette's tool, not the active one, so the answer stays the same during a live pan.
    const auto item = CurrentTool();
    return item && item->ToolType() == TGToolType::drawing;
}

bool processCanvasLevelEvent(const Platform::Event& event)
{
    return SetLiveTool(LiveToolFor(event));
}

void LeaveLiveTool()
{
    SetLiveTool(nullptr);
}
