/*
 * Cuts bitmaps, lines and dimension lines along a knife shape and replaces them with their pieces.
 * CutAlongShape goes through the layers and asks PiecesOf for the pieces of each object; an empty
 * result means that the object stays as it is. Lines are split at their intersections with the
 * knife, while a bitmap is divided into two parts by an area that PartToCutOut derives from the
 * knife. `cut` carries the knife in and the intersections on lines out.
 */
#include "TessagramPro/Tools/Knife/CutAlongShape.h"

#include "TessagramPro/Geometry/Crossings.h"
#include "TessagramPro/Geometry/ObjectMeasures.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Tools/Dimensions/LinearDimensions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

#include <algorithm>

using T = TGObjectType;

namespace {

constexpr double kNoLength = 0.001;

TGObject PolygonOf(const TGObject& knife)
{
    return knife.ObjectType() == T::poly ? knife : ObjectToPoly(knife, kOutlineTolerance);
}

// Lines

/// Returns the intersections from the line's start to its end. A line that ends on the knife isn't cut there.
std::vector<TGPoint> CrossingsOf(const TGLine& line, const TGObject& knife)
{
    TGPolygonRef crossings;
    // These kinds are intersected directly, not by way of the approximate polygon that PolygonOf
    // makes of other curves.
    if (knife.WhatObjInSet(T::oval, T::rOval))
        IntLineNOval(line.p1, line.p2, knife, crossings);
    else
        GetLinePolyInx(line.p1, line.p2, PolygonOf(knife), true, crossings);
    std::vector<TGPoint> points = crossings.Points();
    std::erase_if(points, [&](TGPoint point) {
        return !PtinLine(line.p1, line.p2, point) || LineLength(point, line.p1) <= kNoLength ||
               LineLength(point, line.p2) <= kNoLength;
    });
    // PiecesOfLine goes from cut to cut and needs them in this order.
    std::ranges::sort(points, {}, [&](TGPoint point) { return LineLength(line.p1, point); });
    return points;
}

TGObject PieceOfLine(TGPtr<TGDB> db, const TGObject& line, const TGLine& place)
{
    TGObject piece = line.Copy();
    SetLineOrDimLinePts(db, place.p1, place.p2, piece);
    return piece;
}

std::vector<TGObject> PiecesOfLine(TGPtr<TGDB> db, const TGObject& line, const std::vector<TGPoint>& cuts)
{
    const TGLine whole = line.Line();
    std::vector<TGPoint> ends = cuts;
    // The line's end serves as the last cut, so a line from 0 to 10 with cuts at 3 and 7 gives
    // 0-3, 3-7 and 7-10.
    ends.push_back(whole.p2);
    std::vector<TGObject> pieces;
    TGPoint start = whole.p1;
    for (size_t k = 0; k < ends.size(); ++k) {
        const TGLine place(std::exchange(start, ends[k]), ends[k]);
        // Two cuts can fall on the same place, for example where the line passes through a corner
        // of the knife. `start` has already moved on, so skipping the piece leaves no gap.
        if (place.Length() <= kNoLength)
            continue;
        pieces.push_back(PieceOfLine(db, line, place));
        if (line.ObjectType() != T::dimLine)
            KeepOuterHeads(line, pieces.back());
    }
    return pieces;
}

// Bitmaps

struct Crossing
{
    // Index of the path point where the crossed segment begins; `side` is the same for the frame.
    size_t leg;
    size_t side;
    TGPoint point;
};

/// Returns the intersections in the order of the path.
std::vector<Crossing> Crossings(const std::vector<TGPoint>& path, const std::vector<TGPoint>& frame)
{
    std::vector<Crossing> crossings;
    for (size_t leg = 0; leg + 1 < path.size(); ++leg) {
        const size_t first = crossings.size();
        for (size_t side = 0; side + 1 < frame.size(); ++side) {
            if (TGPoint point; LineCrossesLine(path[leg], path[leg + 1], frame[side], frame[side + 1], point))
                crossings.push_back({leg, side, point});
        }
        // The legs are visited in order, but the hits on one leg come in the order of the frame's
        // sides. Sorting only this leg's part by distance puts the whole list in path order.
        std::ranges::sort(crossings.begin() + long(first), crossings.end(), {},
                          [&](const Crossing& crossing) { return LineLength(path[leg], crossing.point); });
    }
    return crossings;
}

/// Returns the area on one side of the path, between two intersections with the picture's sides. Outside the
/// picture, the path leads straight away from it, wherever the pointer went.
TGPolygonRef SideOf(const std::vector<TGPoint>& path, const Crossing& entry, const Crossing& exit,
                    const TGRect& picture)
{
    const TGPoint chord = exit.point - entry.point;
    const TGRect all = picture | TGPolygonRef(path).Bounds();
    // Scaled to the width plus the height of everything, this reaches beyond the picture in any
    // direction. With entry (0,5), exit (10,5) and bounds of 10 by 10, it is (20,0) and `aside` is
    // (0,20). The two points must differ, or the division fails; PartToCutOut sees to that.
    const TGPoint away = chord * ((all.Width() + all.Height()) / LineLength(entry.point, exit.point));
    const TGPoint aside(-away.v, away.h);

    std::vector<TGPoint> side = {entry.point - away, entry.point};
    // Adds the path's corners between the intersections: legs 0 and 2 give points 1 and 2, and two
    // hits on the same leg give none. The entry must not come after the exit.
    side.insert(side.end(), path.begin() + long(entry.leg) + 1, path.begin() + long(exit.leg) + 1);
    side.insert(side.end(), {exit.point, exit.point + away, exit.point + away + aside,
                             entry.point - away + aside, entry.point - away});
    return TGPolygonRef(side);
}

TGPolygonRef PartToCutOut(const TGObject& bitmap, const TGObject& knife)
{
    const std::vector<TGPoint> path = knife.PolygonRef().Points();
    const TGPolygonRef frame(bitmap.CropRect(), bitmap.RotationAngle());
    TGObject picture(T::poly);
    picture.SetPolygonRef(frame);
    // A closed knife encloses an area itself, and an open one that begins or ends inside the
    // picture doesn't lead all the way across it. Both are used as they are.
    if (knife.Closed() || PtInThisObj(picture, path.front()) || PtInThisObj(picture, path.back()))
        return knife.PolygonRef();
    const std::vector<Crossing> crossings = Crossings(path, frame.Points());
    // Only a path that enters and leaves through different sides is extended by SideOf. The size
    // is tested first because the other conditions need an intersection to look at.
    if (crossings.size() < 2 || crossings.front().side == crossings.back().side ||
        AlmostEqualPt(crossings.front().point, crossings.back().point))
        return knife.PolygonRef();
    return SideOf(path, crossings.front(), crossings.back(), frame.Bounds());
}

std::vector<TGObject> PiecesOf(TGPtr<TGDB> db, const TGObject& object, PolyCutInfoRec& cut, bool bitmapsOnly)
{
    std::vector<TGObject> pieces;
    if (object.ObjectType() == T::bits) {
        pieces = BitmapCutAlong(object, PolygonOf(cut.knife));
    } else if (!bitmapsOnly && object.WhatObjInSet(T::line, T::dimLine)) {
        const std::vector<TGPoint> points = CrossingsOf(object.Line(), cut.knife);
        if (!points.empty())
            pieces = PiecesOfLine(db, object, points);
        // Only lines add to the reported points; cuts through bitmaps leave none.
        cut.cutPts.Append(points);
    }
    for (TGObject& piece : pieces) {
        TransferZElevation(&object, &piece);
        piece.Select();
    }
    return pieces;
}

} // namespace

std::vector<TGObject> BitmapCutAlong(const TGObject& bitmap, const TGObject& knifePolygon)
{
    // PartToCutOut reads the first and last point of the path, so it must not get an empty
    // polygon.
    if (knifePolygon.EmptyObject() || knifePolygon.PolygonRef().size() < 3)
        return {};
    const TGPolygonRef part = PartToCutOut(bitmap, knifePolygon);
    std::vector<TGObject> parts = {TrimBitsObj(bitmap, part, true), TrimBitsObj(bitmap, part, false)};
    // If either part is empty, the knife doesn't divide the bitmap, and the caller should leave it
    // alone.
    if (std::ranges::any_of(parts, &TGObject::EmptyObject))
        return {};
    return parts;
}

long CutAlongShape(TGPtr<TGDB> db, PolyCutInfoRec& cut, bool bitmapsOnly)
{
    // Points from an earlier run would otherwise be mixed with the new ones.
    cut.cutPts = TGPolygonRef();
    long count = 0;
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, RequestedLayers); layers.Next(list);) {
        // Replacements are collected by index and carried out after the loop, so the list doesn't
        // change while it is being iterated and the indexes still fit.
        std::vector<Replacement> replacements;
        TGListIterator objects(list, false, AllVisUnlockedNonRefObjs);
        for (objects.Within(cut.knifeBounds); objects.Next();) {
            if (cut.skipKnife && objects.Spec() == cut.knifeSpec)
                continue;
            const StLayerOfList layer(db, list);
            std::vector<TGObject> pieces = PiecesOf(db, *objects.Object(), cut, bitmapsOnly);
            if (!pieces.empty())
                replacements.push_back({(unsigned long)objects.Spec().Index(), std::move(pieces)});
        }
        if (replacements.empty())
            continue;
        // Set once, just before the first change, so that all layers share one undo step and a cut
        // that hits nothing creates none.
        if (count == 0)
            db->SetUndo();
        // Counts the objects that were cut, not their pieces, and must do so before the vector is
        // moved away.
        count += long(replacements.size());
        ReplaceWithPieces(db, list, std::move(replacements));
    }
    return count;
}
