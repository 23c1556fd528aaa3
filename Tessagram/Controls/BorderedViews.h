#pragma once

// Building blocks for layouts: views with a fill and a border, and some that show where a view lies or what
// is painted anew while a layout is being worked on.

#include "QuorCommon/TGPtr.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPainter>
#include <QScrollArea>
#include <QSlider>
#include <QSplitter>

#include <optional>

class TGDB;

/// What a bordered view paints over its own picture. An invalid colour stands for none.
struct ViewBorder
{
    QColor fillColor;
    QColor strokeColor;
    QColor diagnosticColor;  ///< of the crossed frame; otherwise grey
    bool debug = false;      ///< shows the crossed frame
    bool designTime = false; ///< a faint red tint, for previews of a layout

    void Paint(QWidget& surface) const;
};

/// Whoever changes the border of a view that is showing calls update().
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

/// Shows the crossed frame wherever its content leaves room.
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

/// Shows the crossed frame when it has a colour for it.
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
    QColor backgroundColor; ///< otherwise pink

protected:
    void paintEvent(QPaintEvent*) override;
};

/// Paints a drawing, each area that is painted anew in another tint.
class TGClipView : public QWidget
{
public:
    explicit TGClipView(TGPtr<TGDB> db) : mDB(db) {}

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    TGPtr<TGDB> mDB;
};
