#pragma once

#include "QuorCommon/TGRect.h"

#include <QWidget>

#include <functional>

class TGObject;

/// One object at actual size on a framed piece of white paper.
class PaperSample : public QWidget
{
public:
    /// Asked at each painting. Hatches, dashes and arrows that it makes for the occasion are not kept.
    using Sample = std::function<TGObject(const TGRect& bounds)>;
    explicit PaperSample(Sample sample);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    Sample mSample;
};
