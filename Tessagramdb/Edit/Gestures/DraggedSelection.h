#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <QImage>

#include <vector>

class TGDB;
class TGStrokeworks;

/// Shows the selection where a drag or a stretch would place it. The objects are collected only once, so each
/// step takes the same time in any drawing. If there are many, they are drawn once to a picture, and only the
/// picture is moved or stretched.
class DraggedSelection
{
public:
    explicit DraggedSelection(TGPtr<TGDB> db);

    /// Returns the area of the feedback at this offset.
    TGRect Bounds(const TGPoint& offset);
    void Draw(TGStrokeworks* env, const TGRect& dirty, const TGPoint& offset);

    // The same for a stretch that maps one rectangle to the other.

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
