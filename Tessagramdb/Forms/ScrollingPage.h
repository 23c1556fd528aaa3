#pragma once

#include <QScrollArea>

/// A page of a dialog that scrolls if the screen is not high enough for it, for example with large fonts.
/// Otherwise it looks like the page itself.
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

/// Returns the height of the screen that is available for the content of a window.
int RoomForWindow(const QWidget& window);
