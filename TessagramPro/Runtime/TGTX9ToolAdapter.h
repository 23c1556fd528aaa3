#pragma once

#include "Tessagramdb/External/PlainTools.h"
#include "Tessagramdb/Layers/StLayerOfList.h"

#include <functional>

class BaseTool;
class ToolDock;

/// What a tool's card comes down to (ProceduralTool.h). Any procedure may be missing.
struct ToolProcedures
{
    /// Runs the whole tool from a press at the snapped point; true when it has done something.
    std::function<bool(TGPtr<TGDB>, TGPoint)> draw;
    /// The same for an object that the Reshape command hands over.
    std::function<bool(TGPtr<TGDB>, const TGObjectSpec&)> reshape;
    std::function<void(bool active)> activate;
    std::function<void(TGPtr<TGDB>)> options;
    /// Whenever the pointer, the modifier keys or the view change; with false when the pointer has left.
    std::function<void(TGPtr<TGDB>, bool active)> hover;
    std::function<void()> cursor;
    /// Whether the first step of the tip was done in an earlier entry, and holds.
    std::function<bool()> holdsObject;
    /// Shown while the pointer is over the canvas, and made anew after each press and each dialog. The other
    /// procedures hear nothing of a pointer that is on its buttons.
    std::function<std::unique_ptr<ToolDock>()> dock;
    /// The second press of a double click is the tool's too, and does not put it down.
    bool keepsDoubleClicks = false;
    /// The first click is a plain point, which can as well be typed.
    bool canBeginAt = false;
    /// With one it can begin at a typed point, too, and lengths count where the selection lies.
    bool worksOnSelection = false;
};

/// Makes a palette's tool of such procedures: `item->SetDrawingTool(adapter.bridge())`. All that the press
/// procedure changes is one undo step, or none.
class TGTX9ToolAdapter : public CTGDrawingToolBase
{
public:
    explicit TGTX9ToolAdapter(const ToolProcedures& procedures);
    ~TGTX9ToolAdapter() override;

    /// That of the chosen tool, or the one whose procedure runs; may be null.
    static TGTX9ToolAdapter* CurrentTX9Tool();
    static void SetCurrentTX9Tool(TGTX9ToolAdapter* adapter);

    /// The tool object that is at work; may be null.
    BaseTool* ActiveTool() const { return mActiveTool; }
    void SetActiveTool(BaseTool* tool);
    /// The user has cancelled, and nothing was placed.
    void NoteEscape() { mAbandoned = Abandoned::byEscape; }
    /// The press was a flick of the button, and nothing was placed. That puts the tool down.
    void NoteQuickClick() { mAbandoned = Abandoned::byQuickClick; }
    /// Whether the press procedure was begun at a typed point. Says so once.
    bool TakeTypedClick() { return std::exchange(mClickIsTyped, false); }
    /// Tells the strip above the sheet, when that is another number than before.
    void SetStepsDone(size_t count);
    size_t stepsDone() const override;
    /// Calls the hover and the cursor procedure, although the pointer has not moved.
    void HoverAgain();

    bool keepFinishedWork() override;
    Answer validateUserInterfaceItem(qint64 command) override;
    void performCommand(qint64 command) override;

    void becomeActive() override;
    void becomeInactive() override;
    bool beginsWithRepeatedClicks() override { return mProcedures.keepsDoubleClicks; }
    bool canBeginAt() override;
    void beginAt(const TGPoint& point) override;
    bool pressOnOwnControls(const Event& event) override;
    bool mouseDown(const Event& event) override;
    void reshape(const TGObjectSpec& object) override;
    bool mouseMoved(const Event& event) override;
    bool mouseExited(const Event& event) override;
    bool flagsChanged(const Event& event) override;
    bool cursorUpdate(const Event& event) override;

    bool hasLegacyToolSettings() override { return bool(mProcedures.options); }
    void runLegacyOptions() override;

private:
    class ShownDock;
    enum class Abandoned { no, byEscape, byQuickClick };

    void Activate();
    /// At the end of a procedure that has outlasted the choice of its tool.
    void Leave();
    void Press();
    /// The whole entry, whose session has begun.
    void RunEntry(const std::function<bool(TGPtr<TGDB>)>& procedure);
    bool RunProcedure(const std::function<bool(TGPtr<TGDB>)>& procedure);
    void EndEntry(Abandoned abandoned);
    /// Whose scale counts while a procedure runs.
    StLayerOfList MeasuredLayer();
    void SayScaleOfSelection();
    void Hover(bool active);

    const ToolProcedures mProcedures;
    std::unique_ptr<ShownDock> mDock;
    BaseTool* mActiveTool = nullptr;
    bool mIsPressed = false; ///< the press procedure runs; the canvas may still send events meanwhile
    TGPtr<TGDB> mPressedIn;
    bool mClickIsTyped = false;
    size_t mStepsDone = 0; ///< of the present entry, or of the last one
    Abandoned mAbandoned = Abandoned::no;
    bool mIsHovering = false;
};

/// Makes an adapter the current one for a block.
class StCurrentTX9Tool
{
public:
    explicit StCurrentTX9Tool(TGTX9ToolAdapter* adapter);
    ~StCurrentTX9Tool();
    StCurrentTX9Tool(const StCurrentTX9Tool&) = delete;
    StCurrentTX9Tool& operator=(const StCurrentTX9Tool&) = delete;

private:
    TGTX9ToolAdapter* const mBefore;
};
