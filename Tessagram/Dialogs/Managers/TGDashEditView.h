#pragma once

#include <QWidget>

#include <functional>
#include <optional>
#include <vector>

/// Shows the lengths of a dash, enlarged, over a ruler. Each length has a handle at its end, which is dragged
/// sideways.
class TGDashEditView : public QWidget
{
public:
    /// Called while dragging. The view only shows the new length after the next call to Show().
    using Dragged = std::function<void(size_t index, double length)>;
    explicit TGDashEditView(Dragged dragged);

    /// `scale` is in pixels per point.
    void Show(std::vector<double> lengths, double scale, bool rulerInInches);
    QPolygonF grabHandleForDash(size_t index) const;

protected:
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;

private:
    struct Grip
    {
        size_t index;
        double x;
        double length;
    };

    double StartOf(size_t index) const;
    void PaintRuler(QPainter& painter) const;

    Dragged mDragged;
    std::vector<double> mLengths;
    double mScale = 1;
    bool mRulerInInches = false;
    std::optional<Grip> mGrip; // the state at the press
};
