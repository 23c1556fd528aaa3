#pragma once

#include <QScrollArea>

/// A page of a dialog that scrolls where the screen is too low for it, as with large fonts. Elsewhere it
/// looks like the page alone.
class ScrollingPage : public QScrollArea
{
public:
    explicit ScrollingPage(QWidget* page);

    QSize sizeHint() const override { return OnScreen(widget()->sizeHint()); }
    QSize minimumSizeHint() const override { return OnScreen(widget()->minimumSizeHint()); }

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    QSize OnScreen(QSize whole) const;
};

/// What a window's frame leaves of the screen's height.
int RoomForWindow(const QWidget& window);
