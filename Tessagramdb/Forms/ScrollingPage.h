#pragma once

#include <QScrollArea>

#include <optional>

/// A page of a dialog that scrolls if the screen is not high enough for it, for example with large fonts.
/// Otherwise it looks like the page itself. Keeps the page's place in the tab order.
class ScrollingPage : public QScrollArea
{
public:
    explicit ScrollingPage(QWidget* page);

    /// Measures what else is in the window, so that the page scrolls only if it must. Without this call, that
    /// height is estimated.
    void MeasureWindow();

    QSize sizeHint() const override { return OnScreen(widget()->sizeHint()); }
    QSize minimumSizeHint() const override { return OnScreen(widget()->minimumSizeHint()); }

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    QSize OnScreen(QSize whole) const;

    std::optional<int> mRoom; ///< the height that the window has for the page
};

/// Returns the part of the screen that is available for the content of a window.
QSize RoomForWindow(const QWidget& window);
