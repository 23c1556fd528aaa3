/*
 * Cuts the objects that cross a rectangle and then deletes one side if the mode asks for it.
 * CutAtFence() gathers the pieces from PiecesAtFence() for one list at a time and replaces the
 * objects before it goes on. Pictures are cropped into rectangles, while other objects are cut by
 * one edge after another and their fills closed along the fence. DeleteSide() works through the
 * selection, so it needs the cuts done and nothing selected. A fence without area has no inside
 * and acts as a plain cut.
 */
#include "Tessagramdb/Operations/CutAtFence.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGGesture.h"
#include "Tessagramdb/Drawing/BitmapCapture.h"
#include "Tessagramdb/Edit/Gestures/StretchGeometry.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/FencedPieces.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/CutWithLine.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"
#include "Tessagramdb/Operations/StoreObjects.h"

#include <algorithm>
#include <numbers>

namespace {

/// Whether the object is inside the fence. Allows for rounding errors of pieces that end at the fence.
bool Inside(const TGObject& object, TGRect fence)
{
    fence.Outset(kCoincidence);
    // An object that still crosses an edge after the cut counts as outside.
    if (!object.WhatObjInSet(TGObjectType::arc, TGObjectType::rtArc))
        return fence.Contains(object.Bounds());
    // An arc that was cut doesn't cross the fence between its ends, so its middle point decides.
    // The quarter turn comes off because GetArcPt() counts from another direction than
    // StartAngle().
    const double middle = object.StartAngle() + object.ArcAngle() / 2 - std::numbers::pi / 2;
    return fence.Contains(GetArcPt(object.UnRtRect(), middle, object.RotationAngle()));
}

/// Splines are cut like the curve that they show.
const TGObject& ShapeOf(const TGObject& object)
{
    return IsSpline(object) && !object.GroupList().empty() ? object.GroupList()[0] : object;
}

bool StandsUpright(double angle)
{
    return std::abs(std::sin(2 * angle)) < 1e-9;
}

/// The rectangle after a rotation about its center by the angle, a multiple of 90°. The same in both
/// directions.
TGRect TurnedUpright(const TGRect& rect, double angle)
{
    // At 90° the sine is 1, and a rectangle of 40 by 20 becomes 20 by 40.
    return std::abs(std::sin(angle)) < 0.5 ? rect : TGRect(rect.MidPt(), rect.Height() / 2, rect.Width() / 2);
}

/// Returns a copy with horizontal and vertical sides. A bitmap at another angle is painted into a larger one.
/// That is impossible for a page, so the result is empty.
TGObject UprightPicture(const TGObject& picture)
{
    TGObject upright = picture.Copy();
    if (StandsUpright(picture.RotationAngle()))
        return upright;
    const std::unique_ptr<TGBitmapContext> pixels =
        picture.ObjectType() == TGObjectType::bits ? CreateContextFromBitsObj(picture) : nullptr;
    if (!pixels)
        return {};
    // The painted pixels already contain the rotation, so it must not be applied again.
    upright.SetRotationAngle(0);
    upright.SetDestRect(pixels->Area());
    upright.SetCropRect(pixels->Area());
    upright.SetImage(pixels->TakeImage());
    upright.SetFillPattern(kNonePat()); // the image already contains it
    return upright;
}

TGObject CroppedTo(const TGRect& part, const TGObject& upright)
{
    const double angle = upright.RotationAngle();
    const TGRect crop = TurnedUpright(part, angle);
    TGRect whole = upright.DestRect();
    // The picture turns about the center of its crop rectangle. A smaller crop moves that center,
    // so the whole image needs a new place for the part to stay where it was.
    if (angle != 0)
        ReverseMapCropDestRotation(angle, upright.CropRect(), crop, upright.DestRect(), whole);
    TGObject cropped = upright.Copy();
    cropped.SetDestRect(whole);
    cropped.SetCropRect(crop);
    return cropped;
}

/// The parts are cropped, since the sides of the fence are horizontal and vertical, so no pixel changes.
std::vector<TGObject> PartsOfPicture(const TGObject& picture, const TGRect& fence)
{
    TGObject frame(TGObjectType::poly);
    frame.SetPolygonRef(TGPolygonRef(picture.CropRect(), picture.RotationAngle()));
    frame.SetClosed(true);
    // Tests the turned frame first, so a picture that the fence misses is not painted.
    const TGObject upright = LiesOnOneSide(frame, fence) ? TGObject() : UprightPicture(picture);
    if (upright.EmptyObject())
        return {};
    const TGRect shown = TurnedUpright(upright.CropRect(), upright.RotationAngle()), inside = shown & fence;
    std::vector<TGObject> parts;
    // The inside comes first, then strips of full width above and below, then what is left beside
    // it. If 0 to 100 is shown both ways and the fence covers 30 to 60 across and 20 to 150 down,
    // the strip below is empty and four parts remain. The frame test drops parts in the blank
    // corners around a turned bitmap.
    for (const TGRect& part : {inside, TGRect(shown.left, shown.top, shown.right, inside.top),
                               TGRect(shown.left, inside.bottom, shown.right, shown.bottom),
                               TGRect(shown.left, inside.top, inside.left, inside.bottom),
                               TGRect(inside.right, inside.top, shown.right, inside.bottom)})
        if (!part.Empty() && !LiesOnOneSide(frame, part))
            parts.push_back(CroppedTo(part, upright));
    return parts;
}

/// Empty if the fence doesn't cross the object.
std::vector<TGObject> PiecesAtFence(const TGObject& whole, const TGRect& fence)
{
    const bool isLine = fence.Empty(); // otherwise, filled parts are closed along the fence
    if (IsPicture(whole) && !isLine)
        return PartsOfPicture(whole, fence);
    const TGObject object = isLine ? whole : AsFilled(whole);
    if (LiesOnOneSide(object, fence))
        return {};
    const bool isRegion = object.ObjectType() == TGObjectType::poly && HasCuts(object.PolygonRef());
    if (isRegion && object.Filled() && !isLine)
        return ClosedAlongFence(object, {}, fence);
    std::vector<TGObject> pieces{object};
    bool isCut = false;
    for (int edge = 0; edge < 4; ++edge) {
        const TGLine line(fence.GetPt(edge), fence.GetPt(edge + 1));
        // A fence without width or height has two edges of no length, which give no direction to
        // cut along.
        if (line.p1 == line.p2)
            continue;
        std::vector<TGObject> smaller;
        for (const TGObject& piece : pieces) {
            // Later edges cut the pieces of the earlier ones. A piece that an edge misses is
            // carried over, or it would be lost.
            std::vector<TGObject> parts = ObjectsOfCut(piece, line, isLine);
            isCut |= !parts.empty();
            if (parts.empty())
                parts.push_back(piece);
            std::ranges::move(parts, std::back_inserter(smaller));
        }
        pieces = std::move(smaller);
    }
    if (!isCut)
        return {};
    pieces = ClosedAlongFence(object, std::move(pieces), fence);
    if (!isLine && IsColored(whole))
        for (TGObject& part : pieces)
            KeepOpening(whole, part);
    return pieces;
}

void DeleteSide(TGPtr<TGDB> db, const TGRect& fence, bool inside)
{
    TGObjectIterator objects(db, false, &TGObject::VisibleUnlockedObjectTest, UnlockedRequestedLayers);
    if (inside)
        objects.Within(fence);
    while (objects.Next()) {
        if (Inside(*objects.Object(), fence) == inside)
            objects.Object()->Select();
    }
    db->InvalSelection();
    db->DeleteUndoSelected();
}

} // namespace

void CutAtFence(TGPtr<TGDB> db, const TGRect& fence, FenceCutMode mode, bool addFence)
{
    const TGGesture step(db);
    TGRect reach = fence;
    // Gives a fence without width or height some area to search.
    reach.Outset(kCoincidence);
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, UnlockedRequestedLayers); layers.Next(list);) {
        std::vector<Replacement> replacements;
        TGListIterator objects(list, false, &TGObject::VisibleUnlockedObjectTest);
        for (objects.Within(reach); objects.Next();) {
            std::vector<TGObject> pieces = PiecesAtFence(ShapeOf(*objects.Object()), fence);
            if (!pieces.empty())
                replacements.push_back({(unsigned long)objects.Spec().Index(), std::move(pieces)});
        }
        // After the iteration, since the indices refer to the list as it was.
        ReplaceWithPieces(db, list, std::move(replacements));
    }
    // DeleteSide() deletes whatever is selected, so an earlier selection must not survive.
    db->UnselectAll();
    // Hardly anything is inside such a fence, so deleting the outside would take nearly the whole
    // drawing.
    if (!(fence.Width() > 0 && fence.Height() > 0))
        return;
    if (mode == FenceCutMode::deleteOutside || mode == FenceCutMode::deleteInside)
        DeleteSide(db, fence, mode == FenceCutMode::deleteInside);
    // Last, since DeleteSide() would find the rectangle inside its own fence.
    if (addFence)
        SetObject(db, CreateFenceObject(fence));
}

TGObject CreateFenceObject(const TGRect& fence)
{
    TGObject rectangle(TGObjectType::rect);
    rectangle.SetFillPattern(kNonePat());
    rectangle.SetDataRect(fence);
    return rectangle;
}
