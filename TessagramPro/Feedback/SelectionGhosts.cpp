/*
 * Each object's bounding circle and weight are recorded once, at construction, and every frame
 * reuses them. Draw first drops copies whose circle is outside the view, then tries to draw each
 * visible object individually. If that is too much work, it falls back to boxes for more than six
 * copies, to one cached image for a few copies, or to a selection of the objects if the image
 * would not fit. Placements decide what is visible and where images and boxes go, while
 * individually drawn objects get their position from `change`.
 */
#include "TessagramPro/Feedback/SelectionGhosts.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/BitmapCapture.h"
#include "Tessagramdb/Object/ObjectWeight.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QPainter>

namespace {

// Limits for what can be drawn before the pointer moves again.
constexpr unsigned long kMostObjects = 5000;
constexpr size_t kMostPicked = 2000;
constexpr size_t kMostLookedAt = 5'000'000;
constexpr size_t kMostPictures = 6;
constexpr size_t kMostBoxes = 2000;

constexpr double kLargestPicture = 2048; // pixels

/// Returns the largest factor by which the transform lengthens anything, or slightly more.
double ScaleOf(const QTransform& t)
{
    // Each sum limits how far a circle of radius 1 can reach along one axis. A rotation by 45
    // degrees gives 0.707 + 0.707 = 1.414 instead of 1, so IsSeen may keep a hidden object, but
    // does not lose a visible one through this estimate.
    return std::max(std::abs(t.m11()) + std::abs(t.m21()), std::abs(t.m12()) + std::abs(t.m22()));
}

} // namespace

// Half the diagonal reaches the corners: a box of 6 by 8 gets a radius of 5.
SelectionGhosts::Circle::Circle(const TGRect& box)
    : centre(box.MidPt()), radius(std::hypot(box.Width(), box.Height()) / 2)
{
}

bool SelectionGhosts::Circle::IsSeen(const QTransform& t, double scale, const TGRect& view) const
{
    const double h = t.m11() * centre.x() + t.m21() * centre.y() + t.dx();
    const double v = t.m12() * centre.x() + t.m22() * centre.y() + t.dy();
    const double reach = radius * scale;
    // This compares the square around the circle with the view, so a circle just outside a corner
    // of the view can still count as seen.
    return h + reach >= view.left && h - reach <= view.right && v + reach >= view.top &&
           v - reach <= view.bottom;
}

SelectionGhosts::SelectionGhosts(TGPtr<TGDB> db, TGObjectTestFunction which) : mDB(db)
{
    const double zoom = db->Zoom();
    for (TGObjectIterator objects(db, false, which, RequestedLayers); objects.Next();)
        Add(objects.Spec(), zoom);
}

SelectionGhosts::SelectionGhosts(TGPtr<TGDB> db, const std::vector<TGObjectSpec>& objects) : mDB(db)
{
    const double zoom = db->Zoom();
    for (const TGObjectSpec& object : objects)
        Add(object, zoom);
}

void SelectionGhosts::Add(const TGObjectSpec& object, double zoom)
{
    const TGRect box = object->PixelBounds(zoom);
    mSources.push_back({Circle(box), ObjectWeight(object), object});
    // The union of all boxes serves to skip whole copies, and is also the area of the picture and
    // of the outline boxes.
    mBounds |= box;
}

void SelectionGhosts::Draw(TGStrokeworks* env, long count, const CopyChange& change,
                           const Placement& placement, Fits fits)
{
    if (mSources.empty() || !mDB)
        return;
    const Circle all(mBounds);
    const TGRect view = mDB->ViewRect();
    std::vector<Copy> seen;
    // Copies are numbered from 1, and both `placement` and `change` receive these numbers.
    for (long number = 1; number <= count; ++number) {
        if (const QTransform place = placement(number); all.IsSeen(place, ScaleOf(place), view))
            seen.push_back({number, place});
    }
    // With no visible copy this succeeds without drawing, so the cases below have at least one
    // copy.
    if (DrawObjects(env, seen, change))
        return;
    if (seen.size() > kMostPictures)
        DrawBoxes(env, seen);
    else if (fits == Fits::shapes)
        DrawPictures(env, seen);
    else
        DrawSome(env, seen, change);
}

bool SelectionGhosts::ForEachSeen(const std::vector<Copy>& copies,
                                  const std::function<bool(Ghost)>& visit) const
{
    const TGRect view = mDB->ViewRect();
    for (const auto& [number, placement] : copies) {
        const double scale = ScaleOf(placement);
        for (const Source& source : mSources) {
            // Copies form the outer loop, so ghosts arrive copy by copy, each in the order of the
            // selection.
            if (source.circle.IsSeen(placement, scale, view) && !visit({&source, number}))
                return false;
        }
    }
    return true;
}

void SelectionGhosts::DrawGhost(TGStrokeworks* env, TGObject object, long number,
                                const CopyChange& change) const
{
    // The object is passed by value, so `change` alters only this copy and not the object in the
    // drawing.
    change(object, number);
    DrawObj(mDB, env, object, kWeakFillFrameDraw);
}

/// If there are too many objects, draws nothing and returns false.
bool SelectionGhosts::DrawObjects(TGStrokeworks* env, const std::vector<Copy>& copies,
                                  const CopyChange& change) const
{
    // Everything is collected before anything is drawn, so giving up leaves no partial result. The
    // pointers to sources stay valid because only the constructors add to `mSources`.
    std::vector<Ghost> ghosts;
    unsigned long weight = 0;
    const auto collect = [&](Ghost ghost) {
        ghosts.push_back(ghost);
        return (weight += ghost.source->weight) <= kMostObjects;
    };
    // The product limits the search itself: 10,000 copies of 600 objects are 6,000,000 tests, so
    // none is made.
    if (copies.size() * mSources.size() > kMostLookedAt || !ForEachSeen(copies, collect))
        return false;
    for (const auto& [source, number] : ghosts)
        DrawGhost(env, source->object->Copy(), number, change);
    return true;
}

/// Draws an evenly distributed choice of objects. A very complex object is drawn as its bounding box.
void SelectionGhosts::DrawSome(TGStrokeworks* env, const std::vector<Copy>& copies,
                               const CopyChange& change) const
{
    std::vector<Ghost> ghosts;
    ForEachSeen(copies, [&](Ghost ghost) { return ghosts.push_back(ghost), true; });
    const size_t step = 1 + ghosts.size() / kMostPicked;
    for (size_t k = 0; k < ghosts.size(); k += step) {
        const auto [source, number] = ghosts[k];
        // The weight limit is shared among the objects drawn. With 10,000 ghosts the step is 6,
        // about 1,667 are drawn, and one heavier than 5000 * 6 / 10,000 = 3 becomes a box. Without
        // ghosts the loop does not run, so nothing is divided by zero.
        const bool isHeavy = source->weight > kMostObjects * step / ghosts.size();
        DrawGhost(env, isHeavy ? BoxOf(source->object) : source->object->Copy(), number, change);
    }
}

void SelectionGhosts::DrawPictures(TGStrokeworks* env, const std::vector<Copy>& copies)
{
    Platform::GraphicsContext& context = *env->Context();
    // The picture has the resolution of the context, but its longer side is limited to about 2048
    // pixels. A selection 4096 units wide gets a scale of at most 0.5.
    const double scale = std::min(std::abs(context.ToPixels().m11()),
                                  kLargestPicture / std::max(mBounds.Width(), mBounds.Height()));
    // The stored scale starts at 0, so the first frame takes the picture. Later frames reuse it
    // until the scale changes.
    if (scale != mPictureScale)
        TakePicture(env, scale);
    for (const Copy& copy : copies) {
        context.Draw(copy.placement.mapRect(QRectF(mPictureArea)), [&](QPainter& painter) {
            painter.setRenderHints(QPainter::SmoothPixmapTransform | QPainter::Antialiasing, false);
            painter.setTransform(copy.placement, true);
            painter.drawImage(QRectF(mPictureArea), mPicture);
        });
    }
}

void SelectionGhosts::TakePicture(TGStrokeworks* env, double scale)
{
    TGRect pixels = mBounds * scale;
    pixels.FloorCeil();
    pixels.Outset(1);
    // The area is computed back from the whole pixels, so that image and area match exactly. At
    // scale 2, a side from 10.3 to 20.6 becomes 20 to 42 pixels, then 19 to 43 with the margin,
    // which is 9.5 to 21.5 in the drawing.
    mPictureArea = pixels / scale;
    mPictureScale = scale;

    const TGBitmapContext bitmap(QSizeF(pixels.Size()).toSize(), mPictureArea);
    bitmap.Context()->SetDrawsToScreen(true);
    bitmap.Context()->MagnifyPatterns();
    const auto surface = TGStrokeworks::Create(bitmap.Context(), std::min(env->Zoom(), scale),
                                               env->WYSIWYGLineWeights(), kThinnestFeedbackLine);
    for (const Source& source : mSources)
        DrawObj(mDB, surface.get(), source.object, kFrameDraw);
    mPicture = bitmap.Image().convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

void SelectionGhosts::DrawBoxes(TGStrokeworks* env, const std::vector<Copy>& copies) const
{
    // A pen of width 0 is cosmetic in Qt: one pixel wide under any transform.
    const QPen pen(TGUserDefaults::GuidelineColor().ToQColor(), 0);
    const size_t step = 1 + copies.size() / kMostBoxes;
    for (size_t k = 0; k < copies.size(); k += step) {
        // A polygon made from a rectangle repeats its first point, so drawPolyline draws all four
        // sides. Mapping the polygon keeps the box tilted when the copy is rotated.
        const QPolygonF box = copies[k].placement.map(QPolygonF(QRectF(mBounds)));
        env->Context()->Draw(box.boundingRect(), [&](QPainter& painter) {
            painter.setRenderHint(QPainter::Antialiasing, false);
            painter.setPen(pen);
            painter.drawPolyline(box);
        });
    }
}
