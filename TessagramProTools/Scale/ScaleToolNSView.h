#pragma once

#include <QButtonGroup>
#include <QWidget>

/// A box with a marker on each of its nine anchors. The chosen one is hollow, and a click or the arrow keys
/// choose another.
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
