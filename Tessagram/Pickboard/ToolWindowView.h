#pragma once

#include "Platform/NotificationCenter.h"
#include "Tessagram/Pickboard/ToolGridView.h"

#include <QTimer>

#include <map>
#include <optional>
#include <set>

class ToolItemViewForWindow;

/// The tools in a palette's window. At rest each row is closed and shows the tool last chosen in it. A press
/// that lasts or moves opens all rows; once it moves, or has lasted longer than a slow click, the tool under
/// the pointer is the current one, and stays so when the button is released. With Shift the rows stay open
/// until Shift is released too.
class ToolWindowView : public ToolGridView
{
public:
    struct Location
    {
        int row = 0;
        int column = 0;
    };

    explicit ToolWindowView(QWidget* parent = nullptr);
    ~ToolWindowView() override;

    /// From a press in any palette until its end. Tools that become current meanwhile are only passed over.
    static bool tracking();
    static void setTracking(bool tracking);

    bool isPopped() const { return mUnpopped.has_value(); }
    void popPickboard();
    void unpopPickboard();
    /// Where the window is while the rows are closed.
    QRect unpoppedRect() const;

    /// What the closed rows show.
    TGPickboard::Items toolsInRows() const;
    void showInItsRow(const TGPickboardItemRef& tool);

    /// None for a tool that is not shown here.
    std::optional<Location> locationOfTool(const TGPickboardItemRef& tool) const;
    Location gridLocationForTool(const TGPickboardItemRef& tool) const;
    ToolItemViewForWindow* viewFromTool(const TGPickboardItemRef& tool) const;

    /// The tool's options, beside its cell; nothing for a tool without any.
    void openPopoverForItem(const TGPickboardItemRef& item);

protected:
    double scale() const override;
    QRect syncViews() override;
    void placeWindow() override;

    void showEvent(QShowEvent* event) override;
    void contextMenuEvent(QContextMenuEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;

private:
    /// From the press to its end. Points are the desktop's, since the window moves when it must make room.
    struct Press
    {
        QPointF startPt;
        QPointF pointer;
        bool isAimed = false; ///< at what lies under the pointer, no longer at what was pressed
        bool keepPopped = false;
        TGPickboardItemRef pressedTool;
        TGPickboardItemRef currentToolOnEntry;
        TGPickboardItemRef savedPreviousTool;
    };

    struct Unpopped
    {
        QRect frame;
        QString title;
    };

    TGPickboardItemRef toolAt(const QPointF& desktopPoint) const;
    TGPickboardItemRef toolMeantBy(const Press& press) const;
    TGPickboardItemRef toolShownIn(const TGPickboard::Items& row) const;
    double largestScale() const;
    void followPointer(const QPointF& desktopPoint);
    void stayOpenWhileShiftIsHeld();
    void endPress(bool wantsOptions);

    std::map<TGPickboardItemRef, ToolItemViewForWindow*> mViews;
    std::set<TGPickboardItemRef> mSelectedToolInRow;
    TGPickboardItemRef mCurrentTool;
    std::optional<Press> mPress;
    std::optional<Unpopped> mUnpopped;
    QTimer mPopTimer;
    QTimer mAimTimer;
    Platform::NotificationObserver mToolObserver;
    Platform::NotificationObserver mAttributesObserver;
};
