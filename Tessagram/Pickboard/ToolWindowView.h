#pragma once

#include "Platform/NotificationCenter.h"
#include "Tessagram/Pickboard/ToolGridView.h"

#include <QTimer>

#include <map>
#include <optional>
#include <set>

class ToolItemViewForWindow;

/// The tools in a palette's window. Usually, each row is closed, and shows the tool that was last chosen in
/// it. Holding the mouse button or dragging opens all rows. After moving the pointer, or holding the button
/// longer than for a slow click, the tool under the pointer is the current tool, and stays current when the
/// button is released. With Shift, the rows stay open until Shift is released too.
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

    /// True from a press in any palette until its end. Tools that become current during that time are not
    /// chosen yet.
    static bool tracking();
    static void setTracking(bool tracking);

    bool isPopped() const { return mUnpopped.has_value(); }
    void popPickboard();
    void unpopPickboard();
    /// The bounds of the window with closed rows.
    QRect unpoppedRect() const;

    /// The tools that the closed rows show.
    TGPickboard::Items toolsInRows() const;
    void showInItsRow(const TGPickboardItemRef& tool);

    /// Returns no value if the tool is not in this view.
    std::optional<Location> locationOfTool(const TGPickboardItemRef& tool) const;
    Location gridLocationForTool(const TGPickboardItemRef& tool) const;
    ToolItemViewForWindow* viewFromTool(const TGPickboardItemRef& tool) const;

    /// Shows the tool's options beside its cell. Does nothing if it has none.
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
    /// The state from the press to its end. Points are in screen coordinates, since the window moves if the
    /// rows need more room.
    struct Press
    {
        QPointF startPt;
        QPointF pointer;
        bool isAimed = false; ///< whether the tool under the pointer counts, instead of the pressed one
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
