// The sidebar of a drawing window, and its Tool Settings.

#include "Platform/MainWindow.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagram/Documents/TGDocument.h"
#include "Tessagram/Inspectors/InspectorSidebar.h"
#include "Tessagram/Inspectors/InspectorWrapper.h"
#include "Tessagram/Inspectors/TGCoordinateEntryViewController.h"
#include "Tessagram/Inspectors/TGEditViewController.h"
#include "Tessagram/Inspectors/TGFloatingInspectorManager.h"
#include "Tessagram/Inspectors/TGHorizontalInspectorView.h"
#include "Tessagram/Tools/ActiveTool.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagram/Window/CanvasSplitViewController.h"
#include "Tessagram/Window/SidebarsSplitViewController.h"
#include "Tessagram/Window/TGDrawingCanvas.h"
#include "Tessagram/Window/TGDrawingWindowController.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/SelectionTools.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Snap/SnapCandidates.h"

#include <QApplication>
#include <QTimer>

namespace {

/// Whether the tool moves, rotates, repeats, measures or draws something, instead of only picking, viewing or
/// selecting.
bool HasAPlaceToBegin(const TGPickboardItem& tool)
{
    const ToolCard* const card = FindToolCard(tool.ToolID());
    return tool.ToolType() == TGToolType::drawing || (card && card->row != ToolRow::selection);
}

/// Whether the tool neither changes nor creates selected objects: it selects points or measures.
bool LeavesSelectionAlone(const TGPickboardItem& tool)
{
    const ToolCard* const card = FindToolCard(tool.ToolID());
    return card && card->needs == ToolNeeds::nothing && tool.ToolType() == TGToolType::worksOnSelection &&
           !card->capabilities && card->row != ToolRow::selection;
}

/// Without a selection, a click with a tool that moves, rotates or repeats selects an object.
bool BeginsWithSelecting(const TGPickboardItem& tool, TGPtr<TGDB> db)
{
    const ToolCard* const card = FindToolCard(tool.ToolID());
    return card && card->needs == ToolNeeds::selection && !HasSelection(db);
}

/// Nothing else on the screen shows that the picture can be cropped.
bool CanCrop(const TGPickboardItem& tool, TGPtr<TGDB> db)
{
    const TGSelectionInfo* const selection = db->GetSelectionInfo();
    return tool.ToolID() == selectionToolID && selection->Count() == 1 &&
           IsPicture(*selection->FirstObject());
}

QString PromptFor(const TGPickboardItem& tool, TGPtr<TGDB> db, size_t stepsDone)
{
    if (BeginsWithSelecting(tool, db))
        return WindowText("Nothing is selected: click an object, Shift-click to add more");
    if (CanCrop(tool, db))
        return WindowText("Drag a handle to stretch the picture; Shift keeps its proportions, Ctrl crops it, "
                          "Ctrl+Shift crops a corner freely");
    if (gReshapedObject) // the tip says how to draw a new object
        return WindowText("Drag the points, and press Return to finish");
    return tool.TipForStep(stepsDone);
}

} // namespace

// The sidebar

void TGDrawingWindowController::addSideInspectors()
{
    mCanvasSplitViewController->addSidebarView(mTabbedInspectorController);
    const auto hideWhenEmpty = [this] {
        mCanvasSplitViewController->setSidebarIsEmpty(mTabbedInspectorController->count() == 0);
    };
    hideWhenEmpty();
    connect(mTabbedInspectorController, &InspectorSidebar::tabsChanged, this, hideWhenEmpty);
    connect(mCanvasSplitViewController, &CanvasSplitViewController::sidebarVisibilityChanged, this,
            [this](bool visible) { db()->SetSidebarVisible(visible); });
    connect(drawingCanvas(), &TGDrawingCanvas::editWindowInvoked, this,
            &TGDrawingWindowController::invokeEditWindow);
}

TGEditViewController* TGDrawingWindowController::editViewController() const
{
    return static_cast<TGEditViewController*>(
        &mTabbedInspectorController->wrapperWithUUIDString(TGAssignedUUID::editViewID)->inspector());
}

void TGDrawingWindowController::revealTabContainingInspectorWithUUIDString(const QString& uuid)
{
    if (mTabbedInspectorController->revealTabContainingInspectorWithUUIDString(uuid))
        mCanvasSplitViewController->setSidebarVisible(true);
}

void TGDrawingWindowController::selectInspectorTab(const QString& identifier)
{
    if (!mTabbedInspectorController->showsTabWithIdentifier(identifier))
        return;
    mTabbedInspectorController->selectTabViewItemWithIdentifier(identifier);
    mCanvasSplitViewController->setSidebarVisible(true);
}

bool TGDrawingWindowController::invokeEditWindow()
{
    if (const auto tool = std::dynamic_pointer_cast<TGDrawingTool>(DrawingToolOf(CurrentTool())))
        tool->measureFromHere();
    TGEditViewController* const bar = TGEditViewController::current();
    const bool hasNumbers = bar && bar->editWindowHasEditableFields();
    const bool passesOver = hasNumbers && selectionIsPassedOver();
    if ((!hasNumbers || passesOver) && askForToolsNumbers())
        return true;
    if (!hasNumbers || (passesOver && mTabLeadsTo == TabLeadsTo::noNumbers))
        return false;
    TGFloatingInspectorManager::sharedManager().revealWithUUID(TGAssignedUUID::editViewID);
    return bar->activateEdit();
}

/// Asks for the point where the tool begins. If the tool needs none or already has one, moves the keyboard
/// focus to its options.
bool TGDrawingWindowController::askForToolsNumbers()
{
    return askForFirstPoint() || (CurrentToolDraws() && mToolSettingsController->becomeKeyResponder());
}

bool TGDrawingWindowController::selectionIsPassedOver() const
{
    if (TGDrawingToolBase::toolInSession() && db()->EditHandler() != db()->TGEditHandler())
        return false; // the fields show the tool's entry
    const auto tool = CurrentTool();
    if (!tool)
        return false;
    if (LeavesSelectionAlone(*tool))
        return true;
    if (mTabLeadsTo == TabLeadsTo::selection)
        return false;
    return HasAPlaceToBegin(*tool) ||
           (mTabLeadsTo == TabLeadsTo::noNumbers && tool->ToolID() != selectionToolID);
}

void TGDrawingWindowController::leadTab(TabLeadsTo goal)
{
    mTabLeadsTo = HasSelection(db()) ? goal : TabLeadsTo::selection;
}

/// Before the first click, shows fields for its coordinates in the Tool Settings, until they are entered or
/// canceled.
bool TGDrawingWindowController::askForFirstPoint()
{
    const auto tool = DrawingToolOf(CurrentTool());
    if (!tool || tool->inEditingSession() || !tool->canBeginAt() || tool->canvas() != drawingCanvas())
        return false;
    auto panel = std::make_unique<TGCoordinateEntryViewController>();
    TGCoordinateEntryViewController* const shown = panel.get();
    shown->setDb(db());
    shown->coordinateData()->SetAnchorPt(db()->SnappedPt());
    // Delayed, since the tool may run its own event loop, while this view must be removed.
    shown->whenEntered([this, tool](const TGPoint& point, std::shared_ptr<Platform::HeldKeys> heldKeys) {
        mBeganTyped = true;
        QTimer::singleShot(0, this, [tool, point, heldKeys = std::move(heldKeys)]() mutable {
            heldKeys.reset(); // the held keys go to the tool
            tool->beginAt(point);
        });
    });
    shown->enterAtClickOn(*drawingCanvas());
    const QString how = WindowText("Length and angle are measured from X, Y to the start");
    const auto showSettingsAgain = [this, how] {
        SayUntilNextPress(how, false); // a text may have been opened there, with its own remark
        showToolSettings();
    };
    connect(qApp, &QApplication::focusChanged, shown,
            [this, shown, showSettingsAgain](QWidget*, const QWidget* now) {
                if (now && !shown->isAncestorOf(now))
                    QMetaObject::invokeMethod(this, showSettingsAgain, Qt::QueuedConnection);
            });
    mSidebarsSplitViewController->expandInspector();
    mToolSettingsController->addInspectorView(std::move(panel));
    SayInStrip(how);
    return mToolSettingsController->becomeKeyResponder();
}

// The Tool Settings

void TGDrawingWindowController::addTopInspectors()
{
    auto& center = Platform::NotificationCenter::Default();
    const auto show = [this](const Platform::Notification&) { showToolSettings(); };
    const QWidget* const window = this;
    mObservers.push_back(center.Observe(kToolDidChangeNotification, show));
    mObservers.push_back(center.Observe(kToolChangedNotification, [this](const Platform::Notification&) {
        leadTab(TabLeadsTo::nextPlace);
        // By now, the tool has chosen default values that suit the drawing.
        if (auto* const options = dynamic_cast<Form*>(mToolSettingsController->controllerForContainedView()))
            options->Refresh();
    }));
    mObservers.push_back(center.Observe(
        u"TGToolEntryDidEndNotification"_qs, drawingCanvas(), [this](const Platform::Notification&) {
            leadTab(std::exchange(mBeganTyped, false) ? TabLeadsTo::nextPlace : TabLeadsTo::selection);
        }));
    mObservers.push_back(center.Observe(
        kHistoryDidMoveNotification, db()->DBValue(), [this](const Platform::Notification& moved) {
            if (moved.info.value(u"number"_qs).toBool())
                leadTab(TabLeadsTo::noNumbers);
            else if (mTabLeadsTo == TabLeadsTo::noNumbers)
                leadTab(TabLeadsTo::selection); // to type another value, if the user has undone a change
        }));
    for (const QString& name : {kToolStepDidChangeNotification, kToolRemarkDidChangeNotification})
        mObservers.push_back(
            center.Observe(name, [this](const Platform::Notification&) { showToolPrompt(); }));
    auto* const soon = new QTimer(this); // the selection changes in bursts
    soon->setSingleShot(true);
    soon->callOnTimeout(this, [this] {
        showToolPrompt();
        leadTab(mTabLeadsTo); // the selection may be empty by now
    });
    mObservers.push_back(center.Observe(u"TGDBSelectionInfoInvalidNotification"_qs, db()->DBValue(),
                                        [soon](const Platform::Notification&) { soon->start(); }));
    mObservers.push_back(
        center.Observe(u"TGDBLayerStateChangedNotification"_qs, db()->DBValue(),
                       [this](const Platform::Notification&) { RenewRemarkOfScale(*db()); }));
    mObservers.push_back(center.Observe(Platform::MainWindow::kDidBecomeMainNotification, window, show));
    mObservers.push_back(center.Observe(Platform::MainWindow::kDidBecomeMainNotification, window,
                                        [this](const auto&) { drawingCanvas()->becomeFirstResponder(); }));
    mObservers.push_back(center.Observe(Platform::MainWindow::kDidResignMainNotification, window, show));
    connect(drawingCanvas(), &TGDrawingCanvas::coordinateEntryInvoked, this,
            &TGDrawingWindowController::askForFirstPoint);
    connect(drawingCanvas(), &TGDrawingCanvas::toolSettingsViewInvoked, this,
            &TGDrawingWindowController::invokeToolSettingsView);
    showToolSettings();
}

/// Only the main window shows them.
void TGDrawingWindowController::showToolSettings()
{
    // Removes the previous view first, which stores a value that is being typed.
    mToolSettingsController->addInspectorView(nullptr);
    showToolPrompt();
    const auto tool = Platform::MainWindow::Current() == this ? DrawingToolOf(CurrentTool()) : nullptr;
    if (!tool)
        return mToolSettingsController->setName(WindowText("Tool Settings:"));
    if (!tool->inEditingSession()) {
        tool->setDb(db());
        tool->setCanvas(drawingCanvas());
    }
    mToolSettingsController->setName(CurrentTool()->ToolDisplayName() + u':');
    std::unique_ptr<QWidget> options = tool->toolSettingsViewController();
    if (auto* const form = dynamic_cast<Form*>(options.get()))
        form->setDb(db()); // where a typed length is stored, even if another drawing comes to the front
    mToolSettingsController->addInspectorView(std::move(options));
}

void TGDrawingWindowController::showToolPrompt()
{
    const auto item = Platform::MainWindow::Current() == this ? CurrentTool() : nullptr;
    const auto tool = DrawingToolOf(item);
    if (!tool)
        return mToolSettingsController->setPrompt({});
    const QString remark = ToolRemark(db());
    const QString& scale = RemarkOfScale();
    mToolSettingsController->setPrompt(
        (scale.isEmpty() ? scale : scale + u". "_qs) +
        (remark.isEmpty() ? PromptFor(*item, db(), tool->stepsDone()) : remark));
}

void TGDrawingWindowController::invokeToolSettingsView()
{
    if (!mToolSettingsController->controllerForContainedView()) {
        // The tool may have its options in a dialog.
        if (const auto tool = DrawingToolOf(CurrentTool()); tool && !tool->inEditingSession())
            tool->runLegacyOptions();
        return;
    }
    mSidebarsSplitViewController->expandInspector();
    mToolSettingsController->becomeKeyResponder();
}
