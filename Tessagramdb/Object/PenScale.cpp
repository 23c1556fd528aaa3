/*
 * Stores a factor for the pens of symbols and references as a big-endian double in their object
 * data, and scales pens throughout nested groups.
 */
#include "Tessagramdb/Object/PenScale.h"

#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QtEndian>

#include <cmath>

using T = TGObjectType;

namespace {

// Stored in the object data, where older versions ignore it.
constexpr unsigned kTag = FourCharCode("PenS");

bool IsUsable(double scale)
{
    constexpr double kMost = 1e6;
    // Both limits are exclusive. Zero, negative numbers and NaN fail too.
    return scale > 1 / kMost && scale < kMost;
}

} // namespace

double PenScale(const TGObject& placed)
{
    const std::shared_ptr<TGCollection> data = placed.ObjectData();
    const QByteArray bytes = data ? data->GetItem(kTag, 0) : QByteArray();
    // Missing data or data of another length counts as no scaling.
    if (bytes.size() != sizeof(double))
        return 1;
    const double scale = qFromBigEndian<double>(bytes.constData());
    return IsUsable(scale) ? scale : 1;
}

void SetPenScale(TGObject& placed, double scale)
{
    // Skipping an equal scale avoids marking the object as changed.
    if (!IsUsable(scale) || scale == PenScale(placed))
        return;
    const double stored = qToBigEndian(scale);
    placed.SetCollectionData(kTag, 0, sizeof stored, &stored);
    placed.SetChanged();
}

void ScalePens(TGObject& object, double factor)
{
    if (factor == 1)
        return;
    // A symbol only gets a new factor, and its definition is left alone. A reference gets the
    // factor, and its members are scaled below as well.
    if (object.WhatObjInSet(T::user, T::kRef))
        SetPenScale(object, PenScale(object) * factor);
    if (object.WhatObjInSet(T::grp, T::xtnlGrp, T::kRef)) {
        const bool isGroup = object.ObjectType() != T::kRef;
        for (TGObject& member : isGroup ? object.GroupList() : object.ReferenceData().ObjList())
            ScalePens(member, factor);
        object.SetChanged();
    } else if (!object.WhatObjInSet(T::user, T::point, T::kAdvText)) {
        object.SetLineWidth(object.PenSize() * factor);
    }
}
