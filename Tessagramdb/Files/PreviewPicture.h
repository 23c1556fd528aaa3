#pragma once

#include "QuorCommon/TGRect.h"

#include <QImage>
#include <QRegion>

/// What the file of a large drawing shows to other programs. The drawing keeps it after saving, so that the
/// next time only what has changed is painted.
struct PreviewPicture
{
    QImage image; ///< null until there is one
    double pixelsPerPoint = 0;
    double pictureLimit = 0; ///< of the pictures in it, as GraphicsContext::LimitPictures takes it
    QRegion stale;           ///< in pixels

    /// The drawing looks different there.
    void Invalidate(const TGRect& rect);
};
