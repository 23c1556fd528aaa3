#pragma once

#include "Platform/Input/Event.h"
#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGPoint.h"
#include "Tessagram/Documents/DocumentWindow.h"
#include "Tessagramdb/External/TGToolWindow.h"

#include <vector>

class CanvasSplitViewController;
class InspectorSidebar;
class PositionReadout;
class SidebarsSplitViewController;
class TGCanvasScrollView;
class TGDrawingCanvas;
class TGEditViewController;
class TGHorizontalInspectorView;
class TGTextInspectorController;
class TGToolbar;

/// The window of a drawing: the canvas with its scroll bars and rulers, the bars above and below it, and the
/// sidebar. It keeps the zoom, the visible part, the rulers and the sidebar synchronized with the drawing, in
/// both directions.
class TGDrawingWindowController : public DocumentWindow, public TGToolWindow
{
    Q_OBJECT

public:
    explicit TGDrawingWindowController(TGPtr<TGDBDocument> document);
    ~TGDrawingWindowController() override;

    TGDrawingCanvas* drawingCanvas() const;
    TGCanvasScrollView* drawingScrollView() const { return mDrawingScrollView; }
    CanvasSplitViewController* canvasSplitViewController() const { return mCanvasSplitViewController; }
    SidebarsSplitViewController* sidebarsSplitViewController() const { return mSidebarsSplitViewController; }
    InspectorSidebar* tabbedInspectorController() const { return mTabbedInspectorController; }
    TGHorizontalInspectorView* toolSettingsController() const { return mToolSettingsController; }
    TGToolbar* toolbar() const { return mToolbar; }
    TGTextInspectorController* textInspectorController() const { return mTextInspectorController; }
    void toggleTextBar();
    /// The edit bar in this window's sidebar.
    TGEditViewController* editViewController() const;

    // These open the sidebar if it contains the pane or the tab. The identifiers are in TGAssignedUUID.h.
    void revealTabContainingInspectorWithUUIDString(const QString& uuid);
    void selectInspectorTab(const QString& identifier);

    /// Moves the window down and to the right if it exactly covers another. This happens for a copy of a
    /// drawing, which has the position of the original.
    void uncoverOthers();

    /// Which numbers the Tab key leads to. After choosing a tool, or after typing where a shape begins, these
    /// are the coordinates of the next shape. After undoing a shape, there are none.
    enum class TabLeadsTo { selection, nextPlace, noNumbers };
    /// Stays in effect while the selection changes through commands, until the user selects something.
    void leadTab(TabLeadsTo goal);

    /// Scrolls to show this point of the drawing in the top left corner of the canvas, and repaints before
    /// returning. Position and zoom are limited, and the resulting values are stored in the drawing.
    void showView(const TGPoint& topLeft, double zoom) override;
    void zoomAbout(const TGPoint& fixed, double zoom) override;
    /// Restores the size, zoom and position stored in the drawing.
    void synchronizeScrollViewToDB();

    // These repaint when the program returns to the event loop.
    void invalRulerView();
    void invalCanvasView();
    void invalHandleView();
    void invalSnapView();
    void invalSnapIndicator() { invalSnapView(); }
    void resetSnapView();
    void toggleHandleView();
    void toggleSnapView();

    static void showPalette();
    void dumpDrawingToConsole() const;
    void dumpLayerSummaryToConsole() const;
    /// Flips everything within the drawing's size, as one undo step.
    void flipDrawingVertically();

    void makeCanvasFirstResponder();
    /// Handles the keys for scrolling, zooming, nudging, and for switching objects, layers and tabs. Returns
    /// true if the key was used.
    bool performKeyEquivalent(const Platform::Event& event);

    QWidget& toolCanvas() const override;
    TGPoint snapPointer(const Platform::Event& event) override;
    void forgetPress() override;
    void performKeyCommand(const Platform::Event& key) override;
    bool wheelZooms(const Platform::Event& turn) const override;
    void scrollWithWheel(const Platform::Event& turn) override;
    bool beginTyping() override;
    bool isTyping() const override;
    void endTyping(bool accept) override;
    bool entryBeganTyped() const override { return mBeganTyped; }
    void showReadings(const std::vector<Reading>& readings) override;

protected:
    void changeEvent(QEvent* event) override;

private:
    void addBars();
    void showBarsAsChosen();
    void addSideInspectors();
    void addTopInspectors();
    void showToolSettings();
    void showToolPrompt();
    bool invokeEditWindow();
    bool askForToolsNumbers();
    bool askForFirstPoint();
    bool selectionIsPassedOver() const;
    void invokeToolSettingsView();

    void observeDrawing();
    void boundsDidChange();
    void repaintView();

    TGCanvasScrollView* const mDrawingScrollView;
    CanvasSplitViewController* const mCanvasSplitViewController;
    InspectorSidebar* const mTabbedInspectorController;
    TGHorizontalInspectorView* const mToolSettingsController;
    SidebarsSplitViewController* const mSidebarsSplitViewController;
    TGToolbar* const mToolbar;
    TGTextInspectorController* mTextInspectorController = nullptr;
    PositionReadout* mPositionReadout = nullptr;
    std::vector<Platform::NotificationObserver> mObservers;

    TabLeadsTo mTabLeadsTo = TabLeadsTo::selection;
    bool mBeganTyped = false; ///< whether the current entry began with typed coordinates
};
