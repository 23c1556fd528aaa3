#pragma once

// Building blocks for layouts: views with a fill and a border, and some for debugging, which show the bounds
// of a view or what is repainted.

#include "QuorCommon/TGPtr.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPainter>
#include <QScrollArea>
#include <QSlider>
#include <QSplitter>

#include <optional>

class TGDB;

/// Paints a fill and a border over a view's own content. Invalid colors are not painted.
struct ViewBorder
{
    QColor fillColor;
    QColor strokeColor;
    QColor diagnosticColor;  ///< for the frame with diagonals; gray if invalid
    bool debug = false;      ///< shows a frame with diagonals
    bool designTime = false; ///< shows a faint red tint, for previews of a layout

    void Paint(QWidget& surface) const;
};

/// Call update() after changing the border of a visible view.
template <typename Base>
class Bordered : public Base, public ViewBorder
{
public:
    using Base::Base;

protected:
    void paintEvent(QPaintEvent* event) override
    {
        Base::paintEvent(event);
        Paint(*this);
    }
};

using BorderedView = Bordered<QWidget>;
using TGImageView = Bordered<QLabel>;
using TGSlider = QSlider;

class BorderedStackView : public BorderedView
{
public:
    QVBoxLayout* const stack = new QVBoxLayout(this);
};

class TGSizedView : public BorderedView
{
public:
    std::optional<double> preferredWidth;
    std::optional<double> preferredHeight;
};

/// Shows a frame with diagonals where the content leaves room.
class TGScrollView : public QScrollArea, public ViewBorder
{
protected:
    void paintEvent(QPaintEvent*) override;
};

class BorderlessSplitView : public QSplitter
{
public:
    BorderlessSplitView() { setHandleWidth(0); }
};

/// Shows a frame with diagonals if diagnosticColor is valid.
class TGSplitView : public Bordered<BorderlessSplitView>
{
protected:
    void paintEvent(QPaintEvent* event) override;
};

class BlueView : public BorderedView
{
public:
    BlueView() { fillColor = QColor::fromRgbF(0.7f, 0.7f, 1, 0.7f); }
};

class RedView : public QWidget
{
public:
    QColor backgroundColor; ///< pink if invalid

protected:
    void paintEvent(QPaintEvent*) override;
};

/// Paints a drawing, with a random tint for each repainted area.
class TGClipView : public QWidget
{
public:
    explicit TGClipView(TGPtr<TGDB> db) : mDB(db) {}

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    TGPtr<TGDB> mDB;
};
