#pragma once

#include "QuorCommon/TGRect.h"

#include <QImage>
#include <QRegion>

/// The preview that the file of a large drawing contains for other programs. The drawing keeps it after
/// saving, so that only changes are painted the next time.
struct PreviewPicture
{
    QImage image; ///< null before the first one is painted
    double pixelsPerPoint = 0;
    double pictureLimit = 0; ///< limit for its pictures, as in GraphicsContext::LimitPictures
    QRegion stale;           ///< outdated parts, in pixels

    /// Marks an area of the drawing as changed.
    void Invalidate(const TGRect& rect);
};
