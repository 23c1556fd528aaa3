#pragma once

#include <QWidget>

#include <functional>
#include <optional>
#include <vector>

/// The lengths of a dash, enlarged, over a ruler. Each ends in a handle that is dragged sideways.
class TGDashEditView : public QWidget
{
public:
    /// The view shows a dragged length only when it is given it.
    using Dragged = std::function<void(size_t index, double length)>;
    explicit TGDashEditView(Dragged dragged);

    /// The scale is in pixels a point.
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
    std::optional<Grip> mGrip; // as things were at the press
};
