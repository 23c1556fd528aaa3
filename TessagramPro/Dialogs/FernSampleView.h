#pragma once

#include "QuorCommon/TGPtr.h"

#include <QWidget>

#include <functional>

class TGDB;

namespace Platform {
class GraphicsContext;
}

/// Shows in a dialog what a tool will draw with the current settings: on white paper, in light and dark
/// windows, with y increasing downward. The view has no settings of its own.
class FernSampleView : public QWidget
{
public:
    /// The context is also set as the current graphics context.
    using Painter = std::function<void(Platform::GraphicsContext& context, const QRectF& bounds)>;

    /// The view is at least as large as `size`. A subclass needs no painter.
    explicit FernSampleView(QSize size, Painter painter = {});

    /// The view is empty without a drawing, or if drawing is turned off.
    TGPtr<TGDB> db() const { return mDB; }
    void setDb(TGPtr<TGDB> db);
    bool doDraw() const { return mDoDraw; }
    void setDoDraw(bool draw);

    QRectF bounds() const { return rect(); }

protected:
    // These draw with the current graphics context.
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
