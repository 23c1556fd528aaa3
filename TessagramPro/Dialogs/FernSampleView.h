#pragma once

#include "QuorCommon/TGPtr.h"

#include <QWidget>

#include <functional>

class TGDB;

namespace Platform {
class GraphicsContext;
}

/// Shows in a dialog what a tool will draw with the settings of the moment: on white paper in light and dark
/// windows, with y growing down. It keeps no settings itself.
class FernSampleView : public QWidget
{
public:
    /// The context is also the current one.
    using Painter = std::function<void(Platform::GraphicsContext& context, const QRectF& bounds)>;

    /// At least as large as the size. A view that is a class of its own needs no painter.
    explicit FernSampleView(QSize size, Painter painter = {});

    /// Without a drawing, or while it is told not to draw, the view is empty.
    TGPtr<TGDB> db() const { return mDB; }
    void setDb(TGPtr<TGDB> db);
    bool doDraw() const { return mDoDraw; }
    void setDoDraw(bool draw);

    QRectF bounds() const { return rect(); }

protected:
    // These draw into the current context.
    virtual void drawRect();
    virtual void drawMyContent();
    void eraseAndDrawContent();
    void frameSampleBox();

    void paintEvent(QPaintEvent* event) override;

private:
    Painter mPainter;
    TGPtr<TGDB> mDB;
    bool mDoDraw = true;
};
