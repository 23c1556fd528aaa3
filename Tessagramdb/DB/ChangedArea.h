#pragma once

#include "Tessagramdb/Lists/TGObjectSequence.h"

/// Collects the area to repaint when many objects change: a rectangle around their pixel bounds. Uses the
/// boxes that the list stores, so only objects with outdated bounds are measured.
class ChangedArea
{
public:
    explicit ChangedArea(double zoom) : mZoom(zoom) {}

    void Add(const TGObjectSequence& list, unsigned long place);
    TGRect Rect() const;

private:
    double mZoom;
    TGRect mMeasured;
    TGObjectSequence::Box mKnown = TGObjectSequence::Box::Nothing();
};
