#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <QImage>

#include <vector>

class TGDB;
class TGStrokeworks;

/// Shows the selection where a drag or a stretch would put it. The objects are collected once, so a step
/// costs the same in any drawing; when they are many, they are drawn once into a picture, and only that is
/// moved or stretched.
class DraggedSelection
{
public:
    explicit DraggedSelection(TGPtr<TGDB> db);

    /// What the feedback covers at this offset.
    TGRect Bounds(const TGPoint& offset);
    void Draw(TGStrokeworks* env, const TGRect& dirty, const TGPoint& offset);

    // The same for a stretch that carries one rectangle onto the other.

    TGRect StretchedBounds(const TGRect& from, const TGRect& to);
    void DrawStretched(TGStrokeworks* env, const TGRect& from, const TGRect& to);

private:
    void DrawObjects(TGStrokeworks* env, const TGRect& area, const TGPoint& offset) const;
    void DrawPicture(TGStrokeworks* env, const TGRect& area, const TGPoint& offset);
    void TakePicture(TGStrokeworks* env, const TGRect& area, double scale);

    TGPtr<TGDB> mDB;
    std::vector<TGObjectSpec> mObjects;
    bool mAreMany = false;

    TGRect mBounds;
    double mZoomOfBounds = 0;

    QImage mPicture;
    TGRect mPictureArea; ///< before the offset
    double mPictureScale = 0;
};
