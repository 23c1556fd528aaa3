#pragma once

#include "Tessagramdb/External/PlainTools.h"
#include "Tessagramdb/Layers/StLayerOfList.h"

#include <functional>

class BaseTool;
class ToolDock;

/// The procedures of a tool, made from its card (ProceduralTool.h). Any of them may be missing.
struct ToolProcedures
{
    /// Runs the whole tool from a press at the snapped point. Returns true if it has done something.
    std::function<bool(TGPtr<TGDB>, TGPoint)> draw;
    /// The same for an object for which the user has chosen the Reshape command.
    std::function<bool(TGPtr<TGDB>, const TGObjectSpec&)> reshape;
    std::function<void(bool active)> activate;
    std::function<void(TGPtr<TGDB>)> options;
    /// Called whenever the pointer, the modifier keys or the view change, and with false when the pointer has
    /// left the canvas.
    std::function<void(TGPtr<TGDB>, bool active)> hover;
    std::function<void()> cursor;
    /// Whether the first step of the tip was done in an earlier entry, and is still valid.
    std::function<bool()> holdsObject;
    /// Creates the buttons shown while the pointer is over the canvas. Called again after each press and each
    /// dialog. While the pointer is over the buttons, the other procedures are not called.
    std::function<std::unique_ptr<ToolDock>()> dock;
    /// Whether the second press of a double click also goes to the tool, instead of returning to the
    /// Selection Tool.
    bool keepsDoubleClicks = false;
    /// The first click is a plain point, so its coordinates can be typed instead.
    bool canBeginAt = false;
    /// If something is selected, the tool can also begin at typed coordinates, and lengths use the scale of
    /// the selection's layer.
    bool worksOnSelection = false;
};

/// Connects these procedures to a palette item: `item->SetDrawingTool(adapter.bridge())`. All changes made by
/// one press procedure are a single undo step, or none.
class TGTX9ToolAdapter : public CTGDrawingToolBase
{
public:
    explicit TGTX9ToolAdapter(const ToolProcedures& procedures);
    ~TGTX9ToolAdapter() override;

    /// Returns the adapter whose procedure is running or, if there is none, that of the chosen tool. May be
    /// null.
    static TGTX9ToolAdapter* CurrentTX9Tool();
    static void SetCurrentTX9Tool(TGTX9ToolAdapter* adapter);

    /// The tool object that is running; may be null.
    BaseTool* ActiveTool() const { return mActiveTool; }
    void SetActiveTool(BaseTool* tool);
    /// Must be called if the user has canceled and nothing was placed.
    void NoteEscape() { mAbandoned = Abandoned::byEscape; }
    /// Must be called if the press was only a quick click and nothing was placed. The program then returns to
    /// the Selection Tool.
    void NoteQuickClick() { mAbandoned = Abandoned::byQuickClick; }
    /// Whether the press procedure was started with typed coordinates. Returns true only once.
    bool TakeTypedClick() { return std::exchange(mClickIsTyped, false); }
    /// Updates Tool Settings if the number has changed.
    void SetStepsDone(size_t count);
    size_t stepsDone() const override;
    /// Calls the hover and cursor procedures, although the pointer has not moved.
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
    /// Deactivates a tool whose procedure was still running when the user chose another tool.
    void Leave();
    void Press();
    /// Runs a whole entry. Its editing session must have begun.
    void RunEntry(const std::function<bool(TGPtr<TGDB>)>& procedure);
    bool RunProcedure(const std::function<bool(TGPtr<TGDB>)>& procedure);
    void EndEntry(Abandoned abandoned);
    /// Returns the layer whose scale is used while a procedure runs.
    StLayerOfList MeasuredLayer();
    void SayScaleOfSelection();
    void Hover(bool active);

    const ToolProcedures mProcedures;
    std::unique_ptr<ShownDock> mDock;
    BaseTool* mActiveTool = nullptr;
    bool mIsPressed = false; ///< the press procedure is running; the canvas may still send events
    TGPtr<TGDB> mPressedIn;
    bool mClickIsTyped = false;
    size_t mStepsDone = 0; ///< of the current entry, or of the last one
    Abandoned mAbandoned = Abandoned::no;
    bool mIsHovering = false;
};

/// Makes an adapter the current one until the end of the scope.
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
