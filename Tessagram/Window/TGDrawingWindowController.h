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

/// The window of one drawing: the canvas with its scroll bars and rulers, the bars above and below it, and
/// the sidebar. It keeps zoom, visible part, rulers and sidebar in step with the drawing, both ways.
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
    /// The docked one.
    TGEditViewController* editViewController() const;

    // These open the sidebar, if it has what they ask for. See TGAssignedUUID.h.
    void revealTabContainingInspectorWithUUIDString(const QString& uuid);
    void selectInspectorTab(const QString& identifier);

    /// A copy remembers the place of the drawing that it was made of: it moves a little lower and to the
    /// right.
    void uncoverOthers();

    /// Whoever takes a tool, or types where a shape begins, goes on with the next. Whoever takes a shape back
    /// has no numbers left that he could mean.
    enum class TabLeadsTo { selection, nextPlace, noNumbers };
    /// It holds for what is selected now, whatever is done to that, until somebody selects by hand.
    void leadTab(TabLeadsTo goal);

    /// Shows this point of the drawing in the canvas's top left corner, at this zoom, on the screen before it
    /// returns. Both are kept within their limits, and the drawing hears what they became.
    void showView(const TGPoint& topLeft, double zoom) override;
    void zoomAbout(const TGPoint& fixed, double zoom) override;
    /// Takes over size, zoom and place from the drawing.
    void synchronizeScrollViewToDB();

    // Drawn anew when the program waits for events again.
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
    /// Top to bottom within the drawing's size, in one undo step.
    void flipDrawingVertically();

    void makeCanvasFirstResponder();
    /// The keys that scroll, zoom, nudge, and go to other objects, layers and tabs. True when the key is
    /// taken.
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

private:
    void addBars();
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
    bool mBeganTyped = false; ///< the present entry
};
