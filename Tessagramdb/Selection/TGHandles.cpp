#include "Tessagramdb/Selection/TGHandles.h"

#include "Strokeworks/ScopeGuards.h"
#include "Strokeworks/StandardColors.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <algorithm>
#include <cmath>

TGPoint gHandlePlace;

namespace {

constexpr double kReshapeSize = 1.5;

constexpr double kRoomForMiddle = 4; ///< for a middle handle on a side with handles at its ends
constexpr double kRoomBetween = 3;   ///< between opposite sides
constexpr double kBar = 8;           ///< a longer side always has a handle at each end

/// Returns the length on the screen, as a multiple of a handle's size.
double InHandles(double length, double zoom)
{
    return std::abs(length) * zoom / (2 * TGUserDefaults::SelectionHandleRadius());
}

/// Whether the handles leave no room to press beside them. A press on such an object is meant to move it;
/// among many small objects, each press would otherwise stretch the selection by a handle.
bool IsTooSmallToStretch(const TGObject& object, double zoom)
{
    const TGRect bounds = object.Bounds();
    return !object.Reshaping() && InHandles(std::max(bounds.Width(), bounds.Height()), zoom) < kRoomBetween;
}

} // namespace

double HandleRadius(TGPtr<TGDB> db)
{
    return TGUserDefaults::SelectionHandleRadius() / (db ? db->Zoom() : 1);
}

bool FindHandleAt(const TGPoint& place, const TGRect& square, const TGPoint& point)
{
    const bool isFound = square.Contains(point);
    if (isFound)
        gHandlePlace = place;
    return isFound;
}

void SearchHndl(TGPtr<TGDB> db, long long& handle, TGPoint point, TGObjectSpec& object)
{
    const double radius = TGUserDefaults::SelectionHandleRadius();
    const double reach = std::max(radius * kReshapeSize, radius + kMoreAtTextCorners) / db->Zoom();
    TGObjectIterator selected(db, false, &TGObject::SelectedObjectTest, RequestedLayers);
    selected.Within(TGRect(point, reach, reach));
    gHandlePlace = point; // the search of a plug-in may not set it
    handle = kNoHandle;
    while (handle == kNoHandle && selected.Prev(object))
        if (const auto find = object->FindHndlProc(); find && !IsTooSmallToStretch(object, db->Zoom()))
            handle = find(db, point, object);
    if (handle == kNoHandle)
        db->FirstSelectedObj(object);
}

void PaintHandlesNoState(TGStrokeworks* env, const TGObject* object)
{
    const auto paint = object->PaintHndlsProc();
    if (!paint)
        return;
    const bool antialias = env->GetAntialias();
    env->SetAntialias(false);
    paint(env, object);
    env->SetAntialias(antialias);
}

void DrawHndl(TGStrokeworks* env, const TGPoint& point)
{
    env->DrawHandle(point);
}

namespace {

/// Without this, the surface fills these handles in the color of their frame.
template <typename Draw>
void DrawWhiteHandle(TGStrokeworks* env, Draw draw)
{
    const StGraphicsState state(env);
    env->SetFillColor(Platform::Colors::White);
    draw();
}

} // namespace

void DrawHollowHandle(TGStrokeworks* env, const TGPoint& point)
{
    DrawWhiteHandle(env, [&] { env->DrawFrameHndl(point); });
}

void DrawLockedHandle(TGStrokeworks* env, const TGPoint& point)
{
    DrawWhiteHandle(env, [&] { env->DrawLockHndl(point); });
}

TGRect UnpaintedHandlesRect(TGPtr<TGDB> db)
{
    TGRect rect;
    TGObjectIterator unpainted(db, true, &TGObject::UnpaintedHandlesTest, RequestedLayers);
    while (unpainted.Next())
        rect |= unpainted.Object()->PixelBounds(db->Zoom());
    rect.Outset(1);
    return rect;
}

// Rectangles

namespace {

/// Calls action(number, point) for each handle of the unrotated rectangle, until it returns false.
template <typename Action>
void ForEachHandle(const TGRect& r, double zoom, Action action)
{
    const double width = InHandles(r.Width(), zoom), height = InHandles(r.Height(), zoom);
    const auto haveRoom = [](double side, double across) {
        return side > kBar || (across >= kRoomForMiddle && side >= kRoomBetween);
    };
    // The handles at the ends of a thin bar come before those at its corners, which cover them.
    if (!TGUserDefaults::QuickHandles()) {
        if (haveRoom(width, height) &&
            !(action(kLeftHandle, r.MidLeft()) && action(kRightHandle, r.MidRight())))
            return;
        if (haveRoom(height, width) &&
            !(action(kTopHandle, r.TopMid()) && action(kBottomHandle, r.BottomMid())))
            return;
    }
    for (int corner = 0; corner < 4; ++corner)
        if (!action(kTopLeftHandle + corner, r.GetPt(corner)))
            return;
}

} // namespace

bool HasRoomForHandles(const TGRect& rectangle, double zoom)
{
    return std::min(InHandles(rectangle.Width(), zoom), InHandles(rectangle.Height(), zoom)) >=
           kRoomForMiddle;
}

void DrawRectHandles(TGStrokeworks* env, const TGRect& rectangle, double angle, const TGPoint& centre,
                     bool locked, bool hollow)
{
    const bool hollowCorners = hollow && HasRoomForHandles(rectangle, env->Zoom());
    ForEachHandle(rectangle, env->Zoom(), [&](long handle, TGPoint point) {
        if (angle != 0)
            point.Rotate(angle, centre);
        if (locked && handle == kTopLeftHandle)
            DrawLockedHandle(env, point);
        else if (hollowCorners && handle <= kBottomLeftHandle)
            DrawHollowHandle(env, point);
        else
            env->DrawHandle(point);
        return true;
    });
}

long FindRotRectHndl(TGPtr<TGDB> db, TGPoint point, TGRect rectangle, double angle, TGPoint centre,
                     double moreAtCorners)
{
    if (angle != 0)
        point.Rotate(-angle, centre);
    const double zoom = db ? db->Zoom() : 1;
    const double radius = HandleRadius(db), atCorners = radius + moreAtCorners / zoom;
    long found = kNoHandle;
    ForEachHandle(rectangle, zoom, [&](long handle, const TGPoint& place) {
        const double half = handle <= kBottomLeftHandle ? atCorners : radius;
        if (FindHandleAt(place, TGRect(place, half, half), point))
            found = handle;
        return found == kNoHandle;
    });
    if (found != kNoHandle && angle != 0)
        gHandlePlace.Rotate(angle, centre);
    return found;
}

// Reshaping

double arcHndlSize = 0;

TGRect ReshapeHandleAtPoint(const TGPoint& point, double zoom)
{
    arcHndlSize = kReshapeSize * TGUserDefaults::SelectionHandleRadius() / zoom;
    return TGRect(point, arcHndlSize, arcHndlSize);
}

void DrawReshapeHandle(TGStrokeworks* env, const TGRect& square)
{
    const StGraphicsState state(env);
    env->SetFillColor(Platform::Colors::Red);
    env->FillRect(square);
}

void DrawReshapeHandle(TGStrokeworks* env, const TGPoint& point)
{
    DrawReshapeHandle(env, ReshapeHandleAtPoint(point, env->Zoom()));
}
