#pragma once

#include "QuorCommon/TGRect.h"

#include <QWidget>

#include <functional>

class TGObject;

/// Shows one object at actual size on white paper with a frame.
class PaperSample : public QWidget
{
public:
    /// Called at each repaint. Hatches, dashes and arrows that it creates are discarded afterwards.
    using Sample = std::function<TGObject(const TGRect& bounds)>;
    explicit PaperSample(Sample sample);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    Sample mSample;
};
