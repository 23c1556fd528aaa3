#pragma once

#include <QButtonGroup>
#include <QWidget>

/// A box with a marker on each of its nine anchors. The selected one is hollow. A click or the arrow keys
/// select another.
class ScaleToolNSView : public QWidget
{
public:
    using Translation = std::function<QString(const QString&)>;

    ScaleToolNSView(const Translation& text, std::function<void(short anchor)> choose);

    void ShowAnchor(short anchor);

private:
    void paintEvent(QPaintEvent* event) override;

    QButtonGroup mMarkers;
};
