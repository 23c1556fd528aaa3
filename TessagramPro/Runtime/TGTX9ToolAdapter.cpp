#include "TessagramPro/Runtime/TGTX9ToolAdapter.h"

#include "Platform/Input/Cursor.h"
#include "Platform/NotificationCenter.h"
#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Feedback/FernBuffer.h"
#include "TessagramPro/Feedback/TickleJob.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ScopeSavers.h"
#include "TessagramPro/Runtime/StTrace.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/External/TGToolWindow.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Layers/TGLayer.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QScopedValueRollback>

#include <algorithm>

namespace {

TGTX9ToolAdapter* gChosenTool = nullptr;
/// Set while one of its procedures runs. The user can choose another tool in the meantime.
TGTX9ToolAdapter* gCalledTool = nullptr;
/// The tool that the user has left while its press procedure is running. It is deactivated when the procedure
/// returns, which needs what the activation has set up. The tool that was chosen next is activated after
/// that.
TGTX9ToolAdapter* gLeavingTool = nullptr;

} // namespace

/// A dock with a picture of its own, which is only redrawn when it would look different.
class TGTX9ToolAdapter::ShownDock
{
public:
    ShownDock(TGPtr<TGDB> db, std::unique_ptr<ToolDock> dock) : mDock(std::move(dock)), mPicture(db) {}

    TGPtr<TGDB> DB() const { return mPicture.DB(); }
    bool IsUnderPointer() const { return DB() && !mDock->Pick(DB()).NoButtonPicked(); }
    void Show()
    {
        const std::pair look(mDock->Pick(DB()), DB()->ViewRect());
        if (std::exchange(mLook, look) != look)
            mPicture.Show([this](TGStrokeworks* env) { mDock->Draw(DB(), env); });
    }

private:
    std::unique_ptr<ToolDock> mDock;
    FernBuffer mPicture;
    std::optional<std::pair<ButtonPick, TGRect>> mLook;
};

StCurrentTX9Tool::StCurrentTX9Tool(TGTX9ToolAdapter* adapter) : mBefore(std::exchange(gCalledTool, adapter))
{
}

StCurrentTX9Tool::~StCurrentTX9Tool()
{
    gCalledTool = mBefore;
}

TGTX9ToolAdapter::TGTX9ToolAdapter(const ToolProcedures& procedures) : mProcedures(procedures) {}

TGTX9ToolAdapter::~TGTX9ToolAdapter()
{
    if (gChosenTool == this)
        gChosenTool = nullptr;
    if (gLeavingTool == this)
        gLeavingTool = nullptr;
}

TGTX9ToolAdapter* TGTX9ToolAdapter::CurrentTX9Tool()
{
    return gCalledTool ? gCalledTool : gChosenTool;
}

void TGTX9ToolAdapter::SetCurrentTX9Tool(TGTX9ToolAdapter* adapter)
{
    gChosenTool = adapter;
}

void TGTX9ToolAdapter::SetActiveTool(BaseTool* tool)
{
    mActiveTool = tool;
    mDock.reset();
}

void TGTX9ToolAdapter::SetStepsDone(size_t count)
{
    if (std::exchange(mStepsDone, count) != count)
        ToolStepDidChange();
}

size_t TGTX9ToolAdapter::stepsDone() const
{
    const size_t held = mProcedures.holdsObject && mProcedures.holdsObject() ? 1 : 0;
    return std::max(held, bridge()->inEditingSession() ? mStepsDone : 0);
}

// Calls that are passed on to the running tool

bool TGTX9ToolAdapter::keepFinishedWork()
{
    if (!mActiveTool)
        return false;
    if (const TGToolWindow* const window = TGToolWindow::Of(db()); window && window->isTyping())
        FinishTyping();
    return mActiveTool->KeepFinishedWork();
}

TGCommandTarget::Answer TGTX9ToolAdapter::validateUserInterfaceItem(qint64 command)
{
    return mActiveTool ? mActiveTool->validateUserInterfaceItem(command) : Answer::notMine;
}

void TGTX9ToolAdapter::performCommand(qint64 command)
{
    mActiveTool->performCommand(command);
}

void TGTX9ToolAdapter::becomeActive()
{
    if (std::exchange(gChosenTool, this) == this)
        return;
    if (gLeavingTool == this)
        gLeavingTool = nullptr; // it was not deactivated yet
    else if (!gLeavingTool)
        Activate();
}

void TGTX9ToolAdapter::Activate()
{
    const StCurrentTX9Tool current(this);
    if (mProcedures.activate)
        mProcedures.activate(true);
}

void TGTX9ToolAdapter::becomeInactive()
{
    if (gChosenTool != this)
        return;
    gChosenTool = nullptr;
    Hover(false);
    ShutDownGTickleBuffer();
    if (gLeavingTool)
        return; // this one was not activated yet
    if (mIsPressed)
        gLeavingTool = this;
    else if (mProcedures.activate)
        mProcedures.activate(false);
}

void TGTX9ToolAdapter::Leave()
{
    gLeavingTool = nullptr;
    if (mProcedures.activate)
        mProcedures.activate(false);
    if (!gChosenTool)
        return;
    gChosenTool->Activate();
    gChosenTool->HoverAgain();
    if (const TGPtr<TGDB> drawing = ActiveDrawingWindow())
        drawing->UpdateSelectionPresentation(); // without a selection, it shows the tool's attributes
}

// The press

/// A press on the dock does not start an entry, and a double click there does not return to the Selection
/// Tool.
bool TGTX9ToolAdapter::pressOnOwnControls(const Event&)
{
    if (!mProcedures.dock || !db() || mIsPressed)
        return false;
    {
        const StCurrentTX9Tool current(this);
        if (!mProcedures.dock()->Press(db()))
            return false;
    }
    ToolStepDidChange(); // the setting may have completed the first step
    HoverAgain();
    return true;
}

bool TGTX9ToolAdapter::mouseDown(const Event& event)
{
    if (mIsPressed) {
        // If a press activates another drawing, it arrives before the running procedure knows that its entry
        // has ended. The procedure would mistake the new entry for its own.
        if (db() != mPressedIn)
            bridge()->cancelEditing();
        return true;
    }
    BaseToolModeRec::NoteShiftKey(event);
    Press();
    return true;
}

bool TGTX9ToolAdapter::canBeginAt()
{
    TGObjectSpec selected;
    return mProcedures.canBeginAt ||
           (mProcedures.worksOnSelection && db() && db()->FirstSelectedObj(selected));
}

void TGTX9ToolAdapter::beginAt(const TGPoint& point)
{
    {
        const SnapSetter exactly(false, false);
        db()->SnapOrGridPt(point);
    }
    mClickIsTyped = true;
    FollowPress({.type = Event::Type::LeftMouseDown});
    Press();
    mClickIsTyped = false;
}

void TGTX9ToolAdapter::Press()
{
    RunEntry([this](TGPtr<TGDB> drawing) {
        return mProcedures.draw && mProcedures.draw(drawing, drawing->SnappedPt());
    });
}

void TGTX9ToolAdapter::reshape(const TGObjectSpec& object)
{
    RunEntry(
        [&](TGPtr<TGDB> drawing) { return mProcedures.reshape && mProcedures.reshape(drawing, object); });
}

void TGTX9ToolAdapter::RunEntry(const std::function<bool(TGPtr<TGDB>)>& procedure)
{
    mAbandoned = Abandoned::no;
    mStepsDone = 0;
    const bool didSomething = RunProcedure(procedure);
    if (bridge()->inEditingSession())
        EndEntry(didSomething ? Abandoned::no : mAbandoned);
    HoverAgain();
}

/// The canvas never receives the release, so its rule for quick clicks is applied here.
void TGTX9ToolAdapter::EndEntry(Abandoned abandoned)
{
    abandoned == Abandoned::no ? bridge()->completeEditing() : bridge()->cancelEditing();
    if (abandoned == Abandoned::byQuickClick)
        PutToolDownByQuickClick();
}

StLayerOfList TGTX9ToolAdapter::MeasuredLayer()
{
    return {db(), mProcedures.worksOnSelection && db() ? ListOfSelection(db()) : TGObjectList(nullptr)};
}

bool TGTX9ToolAdapter::RunProcedure(const std::function<bool(TGPtr<TGDB>)>& procedure)
{
    const TGPtr<TGDB> drawing = db();
    if (!drawing)
        return false;
    const StTrace trace(Q_FUNC_INFO);
    const StCurrentTX9Tool current(this);
    const StLayerOfList layer = MeasuredLayer();
    const auto entryEnd = Platform::NotificationCenter::Default().Observe(
        u"TGToolEntryDidEndNotification"_qs, [&drawing](const auto&) { StLayerOfList::EndAll(drawing); });
    const QScopedValueRollback pressed(mIsPressed, true);
    mPressedIn = drawing;
    const bool didSomething = procedure(drawing);
    if (TGToolWindow* const window = TGToolWindow::Of(drawing))
        window->forgetPress();
    if (gLeavingTool == this)
        Leave();
    return didSomething;
}

// Hovering

/// Shows which scale is used. The rulers show the scale of the current layer, but selected objects may be on
/// others.
void TGTX9ToolAdapter::SayScaleOfSelection()
{
    const double scale = db()->EffectiveScale(); // of the layer on which lengths are measured
    const TGSelectionInfo* const selection = db()->GetSelectionInfo();
    const auto isAsShown = [&](const std::shared_ptr<TGLayer>& layer) {
        return layer->EffectiveScale() == scale || !selection || selection->Count(layer->LayerID()) == 0;
    };
    if (scale == db()->CurrentLayer()->EffectiveScale() && std::ranges::all_of(*db()->Layers(), isAsShown))
        EndRemarkOfScale();
    else
        SayWhichScaleCounts(*db(), scale);
}

void TGTX9ToolAdapter::Hover(bool active)
{
    const bool wasHovering = std::exchange(mIsHovering, active);
    if (!active || (mDock && mDock->DB() != db()))
        mDock.reset();
    if (!db() || !(active ? !mIsPressed && gChosenTool == this : wasHovering))
        return;

    const StCurrentTX9Tool current(this);
    const StLayerOfList layer = MeasuredLayer();
    if (active && mProcedures.worksOnSelection)
        SayScaleOfSelection();
    if (active && mProcedures.dock && !mDock)
        mDock = std::make_unique<ShownDock>(db(), mProcedures.dock());
    if (mDock && mDock->IsUnderPointer())
        CleanUpGTickleBuffer();
    else if (mProcedures.hover)
        mProcedures.hover(db(), active);
    if (mDock)
        mDock->Show();
}

void TGTX9ToolAdapter::HoverAgain()
{
    BozoGTickleBufferLastGhost();
    mDock.reset();
    if (!mIsHovering || gChosenTool != this)
        return;
    Hover(true);
    cursorUpdate({});
}

bool TGTX9ToolAdapter::mouseMoved(const Event& event)
{
    BaseToolModeRec::NoteShiftKey(event);
    Hover(true);
    return false;
}

bool TGTX9ToolAdapter::mouseExited(const Event&)
{
    Hover(false);
    return false;
}

bool TGTX9ToolAdapter::flagsChanged(const Event& event)
{
    BaseToolModeRec::NoteShiftKey(event);
    HoverAgain();
    return false;
}

bool TGTX9ToolAdapter::cursorUpdate(const Event&)
{
    if (mIsPressed || !db())
        return true;
    const StCurrentTX9Tool current(this);
    if (mProcedures.cursor && !(mDock && mDock->IsUnderPointer()))
        mProcedures.cursor();
    else
        Platform::SetCursor(Qt::ArrowCursor);
    return true;
}

void TGTX9ToolAdapter::runLegacyOptions()
{
    if (!db() || !(mProcedures.options || mProcedures.dock))
        return;
    const StCurrentTX9Tool current(this);
    const StLayerOfList layer = MeasuredLayer();
    if (mProcedures.options)
        mProcedures.options(db());
    else
        mProcedures.dock()->ChooseInMenu(db()); // the dock has the only settings
    ToolStepDidChange();
    HoverAgain();
}
