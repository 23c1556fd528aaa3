#include "Tessagramdb/Operations/AlignToGrid.h"

#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGMatrix3x3.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

namespace {

TGRect OnGrid(const TGRect& rect, const TGUnitRecord& units)
{
    return {units.GridPoint(rect.TopLeft()), units.GridPoint(rect.BottomRight())};
}

void AlignLine(TGObject* object, const TGUnitRecord& units)
{
    const TGLine line = object->Line();
    object->SetLinePts(units.GridPoint(line.p1), units.GridPoint(line.p2));
}

void AlignDimLine(TGObject* object, const TGUnitRecord& units)
{
    AlignLine(object, units);
    DimLine(ActiveDrawingWindow(), *object, units);
}

void AlgnRect(TGObject* object, const TGUnitRecord& units)
{
    object->SetDataRect(OnGrid(object->DataRect(), units));
}

void AlignRtObj(TGObject* object, const TGUnitRecord& units)
{
    object->SetUnRtRect(OnGrid(object->UnRtRect(), units));
}

void AlignPoly(TGObject* object, const TGUnitRecord& units)
{
    TGPolygonRef polygon = object->PolygonRef();
    for (TGPoint& point : polygon.Points())
        point = units.GridPoint(point);
    polygon.InvalBounds();
    object->SetChanged();
}

void AlgnCropped(TGObject* object, const TGUnitRecord& units)
{
    const TGRect crop = OnGrid(object->CropRect(), units);
    TGRect whole = object->DestRect();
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

/// Members aligned one by one would lose their shape as a whole.
void AlignGroup(TGObject*, const TGUnitRecord&) {}

template <auto align>
void Aligned(TGMethodTable& table)
{
    table.AlignObj = align;
}

const TGMethods lines({T::line, T::guideLine}, Aligned<AlignLine>);
const TGMethods dimLines({T::dimLine}, Aligned<AlignDimLine>);
const TGMethods rects({T::rect, T::oval, T::point, T::subscriber, T::publisher}, Aligned<AlgnRect>);
const TGMethods turned({T::rtRect, T::rrect, T::rtArc, T::arc, T::dimArc, T::rOval, T::kAdvText},
                       Aligned<AlignRtObj>);
const TGMethods polygons({T::poly, T::smooth}, Aligned<AlignPoly>);
const TGMethods cropped({T::bits, T::pict, T::pdf}, Aligned<AlgnCropped>);
const TGMethods references({T::kRef}, Aligned<AlignReferenceObj>);
const TGMethods groups({T::grp}, Aligned<AlignGroup>);
const TGMethods externals({T::xtnlGrp}, Aligned<AlignXTNL>);

} // namespace

void AlignObj(TGObject* object, const TGUnitRecord& units)
{
    if (const auto align = object->AlignObjProc())
        align(object, units);
}
