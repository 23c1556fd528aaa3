#include "Tessagramdb/Operations/SymbolToObjects.h"

#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Operations/Mirror.h"

#include <algorithm>
#include <cmath>

using T = TGObjectType;

namespace {

/// Whether the object is or contains a text or a picture. Their outline would only be a frame.
bool HoldsTextOrPicture(const TGObject& object)
{
    if (object.WhatObjInSet(T::grp, T::xtnlGrp))
        return std::ranges::any_of(object.GroupList(), HoldsTextOrPicture);
    return object.WhatObjInSet(T::kAdvText, T::bits, T::pict, T::pdf);
}

TGObject AsShown(const TGPtr<TGDB>& db, const TGObject& instance, const TGObject& part)
{
    const StKeptNumbers asInTheSymbol;
    if (!HoldsTextOrPicture(part))
        return ShownPart(db, instance, part);
    TGObject shown = part.Copy();
    FlipContentBeforeMap(db, shown, {0, 0, 1, 1}, {0, 0, instance.SymHScale(), instance.SymVScale()});
    TransformUserItem(db, instance, shown, CalcUserOffsetAmnt(db, instance));
    return shown;
}

double Growth(const TGObject& instance)
{
    return std::sqrt(std::abs(instance.SymHScale() * instance.SymVScale()));
}

/// The scale for dimensions inside the symbol. If the symbol is stretched in one direction, there are two:
/// the one that differs more from the layer's scale is used, so that all dimensions are measured again.
double ScaleInSymbol(const TGObject& instance, double ofLayer)
{
    const double across = instance.SymScale() / std::abs(instance.SymHScale());
    const double down = instance.SymScale() / std::abs(instance.SymVScale());
    const auto distance = [ofLayer](double scale) { return std::abs(std::log(scale / ofLayer)); };
    return distance(across) > distance(down) ? across : down;
}

/// Rotates and flips the lines of a hatch object, since each defines the direction of many hatch lines.
TGObject Turned(const TGObject& hatchLines, const TGObject& instance)
{
    TGObject turned = hatchLines.Copy();
    for (TGObject& element : turned.GroupList()) {
        const TGLine line = element.Line();
        TGPoint along = line.p2 - line.p1;
        along = {std::copysign(1, instance.SymHScale()) * along.h,
                 std::copysign(1, instance.SymVScale()) * along.v};
        along.Rotate(instance.SymbolAngle());
        element.SetLine({line.p1, line.p1 + along});
    }
    return turned;
}

/// Scales and rotates the hatches of a part like the symbol did. Shapes don't do this themselves when they
/// are scaled or rotated.
void TakeHatchAlong(TGObject& part, const TGObject& instance)
{
    if (part.WhatObjInSet(T::grp, T::xtnlGrp)) {
        for (TGObject& member : part.GroupList())
            TakeHatchAlong(member, instance);
        return;
    }
    if (!part.Hatch())
        return;
    TGHatchRecord hatch = *part.Hatch();
    hatch.SetAbsoluteScale(hatch.AbsoluteScale() * Growth(instance));
    if (hatch.HatchType() == TGHatchType::vector)
        hatch.SetHatchAngle(hatch.HatchAngle() + instance.SymbolAngle());
    else
        hatch.SetHatchObject(Turned(hatch.HatchObject(), instance));
    part.SetHatch(TGSharedResource<TGHatchRecord>(hatch));
}

} // namespace

std::vector<TGObject> ObjectsOfSymbol(const TGObjectSpec& instance)
{
    const TGObject& symbol = instance;
    const TGPtr<TGDB> db = instance.List().Owner().drawing;
    const MeasuringBase now = MeasuringBaseOf(instance.List());
    MeasuringBase inTheSymbol = now;
    inTheSymbol.scale = ScaleInSymbol(symbol, now.scale);
    const bool isChanged = symbol.SymHScale() != 1 || symbol.SymVScale() != 1 || symbol.SymbolAngle() != 0;

    std::vector<TGObject> objects;
    for (const TGObject& part : symbol.SymList()) {
        if (!part.VisibleObjectTest() || part.EmptyObject())
            continue;
        TGObject& shown = objects.emplace_back(AsShown(db, symbol, part));
        if (isChanged)
            TakeHatchAlong(shown, symbol);
        RemeasureDimensions(db, shown, inTheSymbol, now);
        shown.Select();
    }
    return objects;
}
