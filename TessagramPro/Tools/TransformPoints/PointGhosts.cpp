/*
 * Shows what a transformation would do while the user is still choosing it. SortGhosts runs once,
 * at the first drawing, and splits the stretch list into ghosts drawn singly and, if there is too
 * much to draw, a crowd that is placed approximately. Later calls of DrawGhosts reuse this split
 * with the current transformation. SnapToOurList uses the same ghosts, so that a drag can start at
 * their points.
 */
#include "TessagramPro/Bitmaps/FernBitmapMapper.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "TessagramPro/Tools/TransformPoints/ListSnapper.h"
#include "TessagramPro/Tools/TransformPoints/PointTransform.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/ObjectWeight.h"

namespace {

/// This many objects can be stretched and drawn before the pointer moves again.
constexpr size_t kMostSingleGhosts = 3000;

} // namespace

TGObject PointTransform::Ghost(const aStretchObject& entry) const
{
    // Only the copy is stretched, and not as final, so the drawing stays unchanged.
    TGObject ghost = entry.object->Copy();
    StretchObject(ghost, entry.scale, false);
    return ghost;
}

void PointTransform::SortGhosts()
{
    BuildStretchList();
    mSingleGhosts = StretchList();
    mCrowd.reset();
    unsigned long weight = 0;
    for (const aStretchObject& entry : StretchList())
        weight += ObjectWeight(entry.object);
    if (weight <= kMostSingleGhosts)
        return;

    std::vector<TGObjectSpec> whole;
    mSingleGhosts->clear();
    // Objects completely inside the area move as a whole, so a common placement can approximate
    // them. The others have points that stay behind and must be stretched one by one.
    for (const aStretchObject& entry : StretchList())
        BoxInOurObj(entry.object->Bounds(mDB)) ? whole.push_back(entry.object)
                                               : mSingleGhosts->push_back(entry);
    mCrowd.emplace(mDB, whole);
}

/// Approximates the transformation. The result is exact if that keeps lines parallel.
QTransform PointTransform::RoughPlacement() const
{
    const TGPoint middle = GetBBoxCtr();
    const TGPoint moved = Transformed(middle);
    // The images of two unit steps from the middle become the axes of the matrix. A move by (5, 3)
    // leaves them at (1, 0) and (0, 1), so only the shift remains. The left factor applies first
    // and brings the middle to the origin.
    const TGPoint h = Transformed(middle + TGPoint(1, 0)) - moved;
    const TGPoint v = Transformed(middle + TGPoint(0, 1)) - moved;
    return QTransform::fromTranslate(-middle.h, -middle.v) * QTransform(h.h, h.v, v.h, v.v, moved.h, moved.v);
}

void PointTransform::DrawGhosts(TGStrokeworks* env, bool asObjects)
{
    if (!mSingleGhosts)
        SortGhosts();
    if (mCrowd) {
        const double scale = mDB->EffectiveScale();
        mCrowd->Draw(
            env, 1, [&](TGObject& copy, long) { StretchObject(copy, scale, false); },
            [this](long) { return RoughPlacement(); });
    }
    // Long lists are thinned out evenly. Up to 3000 entries the step is 1, while 3001 entries give
    // a step of 2 and 1501 ghosts.
    const size_t step = 1 + mSingleGhosts->size() / (kMostSingleGhosts + 1);
    for (size_t index = 0; index < mSingleGhosts->size(); index += step) {
        TGObject ghost = Ghost((*mSingleGhosts)[index]);
        // An object without a pen could be invisible as a ghost.
        if (ghost.PenPattern() == kNonePat())
            ghost.SetPenPattern(kBlackPat());
        DrawObj(mDB, env, ghost, asObjects ? kNormalDraw : kWeakFillFrameDraw);
    }
}

bool PointTransform::SnapToOurList(TGPoint& point) const
{
    TGObjectList ghosts;
    for (const aStretchObject& entry : StretchList())
        ghosts.Append(nullptr, Ghost(entry));
    aListSnapper snapper(mDB, point);
    snapper.SnapToList(ghosts);
    return snapper.SnappedPt(point);
}

void PointTransform::MapBitmap(TGObject& bitmap, bool final, FernBitmapMapper& mapper) const
{
    const TGRect bounds = bitmap.Bounds(mDB);
    // Pixels can't be moved in part, so a bitmap that is only partly inside stays unchanged.
    if (!BoxInOurObj(bounds))
        return;
    if (final) {
        Platform::SetCursor(Fernworks::watchCsr());
        return Become(bitmap, mapper.MapBitsObj(bitmap));
    }
    // Mapping the pixels is left for the final call. Until then, a frame with the same bounds
    // takes the bitmap's place.
    bitmap = MarqueeBetween(bounds.TopLeft(), bounds.BottomRight());
    StretchAsPoly(bitmap);
}
