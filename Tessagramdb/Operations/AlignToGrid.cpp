/*
 * Snaps the rectangle or the points that define an object to the grid, with one routine for each
 * family of object kinds. The TGMethods constants enter these routines in the method tables, and
 * AlignObj() calls the one it finds for the object. The routines read the geometry, pass it
 * through GridPoint() and write it back, but fall back to a plain shift where the result would
 * collapse.
 */
#include "Tessagramdb/Operations/AlignToGrid.h"

#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Edit/EditRecordsToObject.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>

using T = TGObjectType;

namespace {

// Objects smaller than the grid would become a line or a point, so they are moved without changing their
// size.

TGRect OnGrid(const TGRect& rect, const TGUnitRecord& units)
{
    // With a grid of 10, a rectangle from 12 to 14 across would run from 10 to 10, so it is
    // shifted by -2 and runs from 10 to 12. One flat direction is enough to keep the size in both.
    const TGRect aligned(units.GridPoint(rect.TopLeft()), units.GridPoint(rect.BottomRight()));
    const bool isFlat = IsFlat(aligned.Width()) || IsFlat(aligned.Height());
    return isFlat ? rect + (aligned.TopLeft() - rect.TopLeft()) : aligned;
}

/// Uses one diameter for both directions. Aligning two corners separately would give an ellipse.
TGRect CircleOnGrid(const TGRect& box, const TGUnitRecord& units)
{
    // With a grid of 10, a box from (12, 16) to (35, 39) gets the corner (10, 20). Its size of 23
    // leads to 33, which snaps to 30, so the diameter is 20.
    const TGPoint corner = units.GridPoint(box.TopLeft());
    const double diameter = units.GridPoint(corner + box.Size()).h - corner.h;
    return IsFlat(diameter) ? box + (corner - box.TopLeft())
                            : TGRect(corner, corner + TGPoint(diameter, diameter));
}

void AlignLine(TGObject* object, const TGUnitRecord& units)
{
    const TGLine line = object->Line();
    const TGPoint start = units.GridPoint(line.p1), end = units.GridPoint(line.p2);
    // If both ends snap to the same point, the second end follows the first by the same shift,
    // which keeps the length and the direction.
    object->SetLinePts(start, start == end ? line.p2 + (start - line.p1) : end);
}

void AlignDimLine(TGObject* object, const TGUnitRecord& units)
{
    AlignLine(object, units);
    // Must come after the line has its new end points, since the dimension is laid out from them.
    DimLine(ActiveDrawingWindow(), *object, units);
}

void AlgnRect(TGObject* object, const TGUnitRecord& units)
{
    object->SetDataRect(OnGrid(object->DataRect(), units));
}

void AlignRtObj(TGObject* object, const TGUnitRecord& units)
{
    // Snaps the rectangle before rotation, so the corners of a turned object can be seen off the
    // grid.
    object->SetUnRtRect(OnGrid(object->UnRtRect(), units));
}

void AlignRound(TGObject* object, const TGUnitRecord& units)
{
    const TGRect box = object->UnRtRect();
    // Without snapping, a circle must not go to CircleOnGrid(), which would replace the height
    // with the width even then.
    const bool isCircle = units.GridSnap() && IsFlat(box.Width() - box.Height());
    object->SetUnRtRect(isCircle ? CircleOnGrid(box, units) : OnGrid(box, units));
}

void AlignPoly(TGObject* object, const TGUnitRecord& units)
{
    TGPolygonRef polygon = object->PolygonRef();
    // A copy, because the loop below overwrites the points in place and a collapsed polygon is
    // rebuilt from the old ones.
    const std::vector<TGPoint> before = polygon.Points();
    if (before.empty())
        return;
    for (TGPoint& point : polygon.Points())
        point = units.GridPoint(point);
    polygon.InvalBounds();
    const TGPoint size = polygon.Bounds().Size();
    // A closed polygon has collapsed if it has no area, an open one only if it has no extent in
    // either direction, since it may well be straight. With a grid of 10, the closed triangle (1,
    // 0), (41, 0), (21, 3) would become flat, so it is only shifted by -1.
    if (object->Closed() ? IsFlat(ObjectArea(object)) : IsFlat(size.h) && IsFlat(size.v)) {
        const TGPoint way = polygon.front() - before.front();
        std::ranges::transform(before, polygon.Points().begin(), [&](const TGPoint& p) { return p + way; });
        polygon.InvalBounds();
    }
    object->SetChanged();
}

/// Only moves the text, since its lines would break differently in a frame of another size.
void AlignText(TGObject* object, const TGUnitRecord& units)
{
    const TGPoint corner = object->UnRtRect().TopLeft();
    object->Offset(nullptr, units.GridPoint(corner) - corner);
}

void AlgnCropped(TGObject* object, const TGUnitRecord& units)
{
    const TGRect crop = OnGrid(object->CropRect(), units);
    TGRect whole = object->DestRect();
    // Stretches the whole picture just as its visible part, which therefore shows the same detail.
    // If the crop goes from 12..28 to 10..30, a picture at 4..36 goes to 0..40. CropRect() must
    // still return the old crop here.
    whole.Map(object->CropRect(), crop);
    object->SetDestRect(whole);
    object->SetCropRect(crop);
}

void AlignReferenceObj(TGObject* object, const TGUnitRecord& units)
{
    const TGPoint corner = object->Bounds().TopLeft();
    object->Offset(nullptr, units.GridPoint(corner) - corner);
}

void AlignXTNL(TGObject* object, const TGUnitRecord& units)
{
    if (const ExternalProcedure align(object, &TGMethodTable::AlignObj); align) {
        align(object, units);
        object->SetChanged();
    }
}

/// Does nothing: aligning the members one by one would distort the group.
void AlignGroup(TGObject*, const TGUnitRecord&) {}

template <auto align>
void Aligned(TGMethodTable& table)
{
    table.AlignObj = align;
}

const TGMethods lines({T::line, T::guideLine}, Aligned<AlignLine>);
const TGMethods dimLines({T::dimLine}, Aligned<AlignDimLine>);
const TGMethods rects({T::rect, T::point, T::subscriber, T::publisher}, Aligned<AlgnRect>);
const TGMethods turned({T::rtRect, T::rrect}, Aligned<AlignRtObj>);
const TGMethods round({T::oval, T::rOval, T::arc, T::rtArc, T::dimArc}, Aligned<AlignRound>);
const TGMethods texts({T::kAdvText}, Aligned<AlignText>);
const TGMethods polygons({T::poly, T::smooth}, Aligned<AlignPoly>);
const TGMethods cropped({T::bits, T::pict, T::pdf}, Aligned<AlgnCropped>);
const TGMethods references({T::kRef}, Aligned<AlignReferenceObj>);
const TGMethods groups({T::grp}, Aligned<AlignGroup>);
const TGMethods externals({T::xtnlGrp}, Aligned<AlignXTNL>);

} // namespace

void AlignObj(TGObject* object, const TGUnitRecord& units)
{
    // Kinds without a routine have a null entry and stay where they are.
    if (const auto align = object->AlignObjProc())
        align(object, units);
}
