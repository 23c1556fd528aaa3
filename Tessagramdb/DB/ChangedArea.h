#pragma once

#include "Tessagramdb/Lists/TGObjectSequence.h"

/// What has to be drawn again when many objects change: a rectangle around their pixel bounds. The list's
/// columns tell it without a look at the objects, those excepted whose bounds are stale.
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
