/*
 * Passes looks and elevation from one object to another. The functions that make new objects start
 * from SetAttrLike(), which takes over the attribute record as a whole, and then change what
 * doesn't suit the new object. The elevation is not part of that record but is kept as tagged data
 * on the object, so code that replaces an object has to call TransferZElevation() as well.
 */
#include "TessagramPro/Operations/ObjectAttributes.h"

#include "BMUtilities/TGStreamBase.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Text/TextLooks.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

// These two form the key under which the elevation is saved. With other values, the elevations in
// existing drawings would no longer be found.
constexpr unsigned kToolDataTag = FourCharCode("*JuX");
constexpr int kElevationID = FourCharCode("ZCor");

} // namespace

void SetAttrLike(const TGObject& source, TGObject& target)
{
    target.SetAttributeRef(source.AttributeRef());
}

TGObject NewObjectLike(const TGObject& model, TGObjectType kind)
{
    TGObject object(kind);
    SetAttrLike(model, object);
    return object;
}

TGObject NewLineLike(const TGObject& model, TGPoint from, TGPoint to)
{
    TGObject line = NewObjectLike(model, TGObjectType::line);
    line.SetLinePts(from, to);
    return line;
}

TGObject NewEdgeLike(const TGObject& shape, TGObjectType kind)
{
    TGObject edge = NewObjectLike(shape, kind);
    // From here on, the copied attributes are reduced to those of an outline. The tests below ask
    // the shape and not the edge, whose fill is already gone.
    RemoveLabels(edge);
    edge.SetFillPattern(kNonePat());
    edge.SetHatch({});
    edge.SetGradient({});
    // Without a pen pattern the edge would be invisible, as it has no fill either.
    if (!shape.PenPattern()) {
        edge.SetPenPattern(kBlackPat());
        edge.SetPenColor(kBlackColor());
    }
    // The shadow of an unfilled shape is cast by its outline, so the edge keeps it.
    if (shape.Filled())
        edge.SetShadow({}); // the shadow belongs to the area
    if (shape.ObjectType() != TGObjectType::line)
        RemoveArrows(edge);
    return edge;
}

void FillWithPen(TGObject& object)
{
    object.SetFillPattern(object.PenPattern());
    object.SetFillColor(object.PenColor());
    object.SetFillAlpha(object.PenAlpha());
    object.SetGradient({});
    object.SetHatch({});
}

void SetObjectPenColor(RGBColor color, TGObject& object)
{
    if (HasMembers(object)) {
        // The group's own pen stays as it is. Texts need their own way, since their color belongs
        // to the text and not to the pen.
        for (TGObject& member : object.GroupList())
            SetObjectPenColor(color, member);
    } else if (object.ObjectType() == TGObjectType::kAdvText) {
        SetTextObjColor(color, object);
    } else {
        object.SetPenColor(TGSharedResource<TGColor>(TGColor(color)));
    }
}

bool UseLayerColor(const TGPtr<TGDB>& db, int layer, RGBColor& color)
{
    // The index counts from 0, and is checked before GetLayer() is called with it.
    if (layer < 0 || (unsigned long)layer >= db->LayerCount() || !db->GetLayer(layer)->LayerHasCustomColor())
        return false;
    color = *db->GetLayer(layer)->Color();
    return true;
}

void StoreZElevation(double elevation, TGObject* object)
{
    // Converts to the byte order of the file, so that the drawing can be read on any machine.
    // HasZElevation() has to convert back with the counterpart of this function.
    const double stored = HostToDouble(elevation);
    if (object)
        object->SetCollectionData(kToolDataTag, kElevationID, sizeof stored, &stored);
}

bool HasZElevation(const TGObject* object, double& elevation)
{
    double stored;
    // GetCollectionData() returns 0 on success. In any other case, `elevation` keeps its value.
    if (!object || object->GetCollectionData(kToolDataTag, kElevationID, sizeof stored, &stored) != 0)
        return false;
    elevation = DoubleToHost(stored);
    return true;
}

void TransferZElevation(const TGObject* source, TGObject* target)
{
    // A null source ends in HasZElevation(), and a null target in StoreZElevation(), so both are
    // allowed here.
    if (double elevation; HasZElevation(source, elevation))
        StoreZElevation(elevation, target);
}
