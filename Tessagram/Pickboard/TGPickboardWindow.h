#pragma once

#include <QWidget>

#include <optional>
#include <vector>

class TGPickboardController;
class ToolWindowView;

/// A small window that stays above the drawing windows.
class TGFloatWindow : public QWidget
{
public:
    explicit TGFloatWindow(Qt::WindowFlags flags = {});

    QString description() const;
};

/// The window of a palette, which never takes the keyboard focus. It is too narrow for the desktop's title
/// bars, so it has its own: a grip for moving it, which shows the title while the rows are open.
class TGPickboardWindow : public TGFloatWindow
{
public:
    TGPickboardWindow(TGPickboardController& controller, const QString& uuid);

    ~TGPickboardWindow() override;

    /// All palette windows, including hidden ones, in the order in which they were made.
    static const std::vector<TGPickboardWindow*>& All();

    TGPickboardController& windowController() const { return mController; }
    ToolWindowView* contentView() const { return mToolView; }
    /// The identifier of its palette. The window's position is stored under it.
    const QString& uuid() const { return mUUID; }

    void orderFront();
    /// Moves the window to the corner of the screen, or to the right of other palettes there. If the
    /// application's palette is at the right edge, moves it to the left of the palettes there.
    void takeFreePlace();
    void saveFrame() const;

protected:
    bool event(QEvent* event) override;
    void hideEvent(QHideEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;

private:
    void restoreFrame();
    int gripHeight() const;

    TGPickboardController& mController;
    QString mUUID;
    ToolWindowView* mToolView;
    std::optional<QPointF> mPressed; ///< set until the drag starts
};

/// Moves the window into the available part of its screen. If it is too large, its top left corner stays
/// visible.
void KeepOnScreen(QWidget& window);
