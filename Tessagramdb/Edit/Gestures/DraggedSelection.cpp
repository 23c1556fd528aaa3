/*
 * Collects the selected objects once and then shows them at any offset or stretch. Light
 * selections are drawn object by object; heavy ones go through a cached picture, which a drag
 * shifts and a stretch maps. The bounds are cached per zoom and the picture per scale, both
 * without the offset, so that moving the pointer alone does not invalidate them. The collection is
 * not refreshed, so an instance must not outlive a change of the selection.
 */
#include "Tessagramdb/Edit/Gestures/DraggedSelection.h"

#include "QuorCommon/TGMatrix3x3.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Drawing/BitmapCapture.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Drawing/DrawSelection.h"
#include "Tessagramdb/Object/ObjectWeight.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QPainter>

#include <algorithm>

namespace {

/// With this many objects, drawing them is too slow to follow the pointer.
constexpr unsigned long kMany = 2000;

/// The longest side of the picture for a stretched selection, in pixels. If the selection is larger on the
/// screen, the picture has a lower resolution.
constexpr double kLongestSide = 4000;

double ScaleOf(const TGStrokeworks* env)
{
    // The absolute value keeps the scale positive if the view is mirrored.
    return std::abs(env->Context()->ToPixels().m11());
}

} // namespace

DraggedSelection::DraggedSelection(TGPtr<TGDB> db) : mDB(db)
{
    unsigned long count = 0;
    for (TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
         selected.Next();) {
        mObjects.push_back(selected.Spec());
        // Weighing stops at the limit, since only reaching it matters: at 1999, a weight of 500
        // gives 2499 and later objects are not weighed. They are still collected.
        if (count < kMany)
            count += ObjectWeight(*selected.Object());
    }
    mAreMany = count >= kMany;
    // Appended after the decision, so these objects are drawn but do not count towards the limit.
    std::ranges::copy(OtherHalvesOfSelection(db), std::back_inserter(mObjects));
}

TGRect DraggedSelection::Bounds(const TGPoint& offset)
{
    if (const double zoom = mDB->Zoom(); zoom != mZoomOfBounds) {
        mZoomOfBounds = zoom;
        mBounds = {};
        for (const TGObjectSpec& object : mObjects)
            mBounds |= object->PixelBounds(zoom);
    }
    // Null bounds mean that there is nothing to show, so they are returned without the offset.
    return mBounds.Null() ? mBounds : mBounds + offset;
}

void DraggedSelection::Draw(TGStrokeworks* env, const TGRect& dirty, const TGPoint& offset)
{
    TGRect area = env->Context()->ClipBounds();
    // A null dirty rectangle stands for the whole clip area; otherwise the work is limited to what
    // both share.
    if (!dirty.Null() && !SectTRect(area, dirty, area))
        return;
    if (mAreMany)
        DrawPicture(env, area, offset);
    else
        DrawObjects(env, area, offset);
}

void DraggedSelection::DrawObjects(TGStrokeworks* env, const TGRect& area, const TGPoint& offset) const
{
    for (const TGObjectSpec& object : mObjects)
        if (NaiveSectTRect(object->PixelBounds(env) + offset, area))
            DrawOffsetObj(env, object, offset);
}

void DraggedSelection::DrawPicture(TGStrokeworks* env, const TGRect& area, const TGPoint& offset)
{
    TGRect needed;
    // The picture is kept in positions before the drag, so the area to fill is moved back by the
    // offset. With an offset of 30, the strip from 100 to 200 needs the part from 70 to 170.
    if (!SectTRect(area - offset, Bounds({}), needed) || needed.Empty())
        return;
    const double scale = ScaleOf(env);
    if (scale != mPictureScale || !mPictureArea.Contains(needed)) {
        // Adds half a view on every side, so that the picture can be reused for some time.
        const TGPtr<TGDBCanvas> canvas = mDB->Canvas();
        TGRect ample = (canvas ? area | canvas->VisibleRect() : area) - offset;
        // A view of 800 by 600 grows by 400 and 300 on each side to 1600 by 1200, and is then cut
        // to the bounds of the selection.
        ample.Outset(ample.Size() / 2);
        TakePicture(env, ample & Bounds({}), scale);
    }

    // Shifting by whole pixels lets the picture be copied without resampling, which is why
    // smoothing can be off below.
    TGPoint wholePixels = offset * scale;
    wholePixels.GridFit(false);
    const QRectF place = mPictureArea + wholePixels / scale;
    env->Context()->Draw(place, [&](QPainter& painter) {
        painter.setRenderHint(QPainter::SmoothPixmapTransform, false);
        painter.setRenderHint(QPainter::Antialiasing, false);
        painter.drawImage(place, mPicture);
    });
}

TGRect DraggedSelection::StretchedBounds(const TGRect& from, const TGRect& to)
{
    if (!mAreMany)
        return MappedSelectionPixelBounds(mDB, from, to);
    TGRect bounds = Bounds({});
    bounds.Transform(TGMatrix3x3().Map(from, to));
    return bounds;
}

void DraggedSelection::DrawStretched(TGStrokeworks* env, const TGRect& from, const TGRect& to)
{
    if (!mAreMany)
        return DrawMappedSelection(env, mDB, from, to);
    const QTransform stretch = TGMatrix3x3().Map(from, to);
    TGRect seen;
    // A stretch to zero width or height cannot be inverted, and the inverse is needed below to
    // find the source part.
    if (!stretch.isInvertible() ||
        !SectTRect(StretchedBounds(from, to), TGRect(env->Context()->ClipBounds()), seen))
        return;
    const TGRect whole = Bounds({});
    // A selection of 10000 by 3000 at scale 1 gets the scale 0.4, thus a picture of 4000 by 1200
    // pixels.
    const double scale = std::min(ScaleOf(env), kLongestSide / std::max(whole.Width(), whole.Height()));
    if (scale != mPictureScale)
        TakePicture(env, whole, scale);

    // If the picture is stretched far, the whole of it would exceed the coordinate range.
    const TGRect part = stretch.inverted().mapRect(QRectF(seen));
    // From drawing units to pixels of the picture: with its left edge at 100 and scale 0.4,
    // position 150 is pixel 20.
    const QRectF pixels = (part - mPictureArea.TopLeft()) * scale;
    env->Context()->Draw(seen, [&](QPainter& painter) {
        painter.setTransform(stretch, true);
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        painter.drawImage(part, mPicture, pixels);
    });
}

void DraggedSelection::TakePicture(TGStrokeworks* env, const TGRect& area, double scale)
{
    TGRect pixels = area * scale;
    // The area is derived back from whole pixels, so that picture and area match exactly. At scale
    // 2, the span 10.2 to 20.7 becomes 20 to 42, with the margin 19 to 43, and the area 9.5 to
    // 21.5.
    pixels.FloorCeil();
    pixels.Outset(1);
    mPictureArea = pixels / scale;
    mPictureScale = scale;

    const TGBitmapContext bitmap(QSizeF(pixels.Size()).toSize(), mPictureArea);
    bitmap.Context()->SetDrawsToScreen(true);
    bitmap.Context()->MagnifyPatterns();
    // The zoom is reduced in the same ratio as the scale, so a picture at screen scale keeps the
    // zoom of the screen.
    const auto surface = TGStrokeworks::Create(bitmap.Context(), env->Zoom() * scale / ScaleOf(env),
                                               env->WYSIWYGLineWeights(), env->MinimumThinLine());
    surface->SetBlackBackGround(env->BlackBackGround());
    for (const TGObjectSpec& object : mObjects)
        DrawItem(surface.get(), object, &mPictureArea);
    // Qt paints this format fastest, and the picture is painted at each step.
    mPicture = bitmap.Image().convertToFormat(QImage::Format_ARGB32_Premultiplied);
}
