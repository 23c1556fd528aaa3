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

/// The window of a palette, which never takes the keyboard. It is too narrow for the desktop's title bars and
/// has its own: a grip to move it by, which shows the title while the rows are open.
class TGPickboardWindow : public TGFloatWindow
{
public:
    TGPickboardWindow(TGPickboardController& controller, const QString& uuid);

    ~TGPickboardWindow() override;

    /// The open and the hidden ones, in the order in which they were made.
    static const std::vector<TGPickboardWindow*>& All();

    TGPickboardController& windowController() const { return mController; }
    ToolWindowView* contentView() const { return mToolView; }
    /// Its palette's, under which its place is stored.
    const QString& uuid() const { return mUUID; }

    void orderFront();
    /// In the corner of the screen, or to the right of the palettes that are there.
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
    std::optional<QPointF> mPressed; ///< until it is a drag
};

/// Moves a window into the usable part of its screen; of one that is too large the top left corner shows.
void KeepOnScreen(QWidget& window);
