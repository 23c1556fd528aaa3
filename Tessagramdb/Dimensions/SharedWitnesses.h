#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/EndPointIndex.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// Whether the witness line begins in an area, or measures a point there: who encloses a corner closely does
/// not reach the line, which begins a little way off.
template <typename Contains>
bool WitnessGoesAlong(const TGObject& witness, Contains contains)
{
    return contains(witness.Line().p1) || contains(MeasuredPoint(witness));
}

/// In a chain of dimensions a witness line serves two of them, and belongs to one. This tells the other one
/// what holds its end, for whoever moves measured points.
class SharedWitnesses
{
public:
    struct Holder
    {
        TGObject witness; ///< empty for a dimension that ends on the measured point itself
        TGLine line;      ///< of the dimension that it belongs to
    };

    /// Lets the witness lines of a linear dimension, or of those in a group, serve others.
    void Add(const TGObject& object);
    /// The lines of all that were added: what shares a witness line with them touches it.
    const TGRect& Area() const { return mArea; }

    /// Of a linear dimension its own witness line, or else the one that it shares.
    Holder HolderOf(const TGObject& dimension, DimensionPart witness) const;
    /// Whether it shares one that passes the test, or a member of the group does.
    template <typename Test>
    bool AnySharedBy(const TGObject& object, Test test) const;

private:
    std::vector<Holder> mHolders;
    EndPointIndex mHeldEnds{kCoincidence};
    TGRect mArea;
};

template <typename Test>
bool SharedWitnesses::AnySharedBy(const TGObject& object, Test test) const
{
    if (mHolders.empty() || !object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
        return false;
    const TGObjectList members = object.GroupList();
    if (!IsWholeDimension(object, TGGroupType::linearDim))
        return std::any_of(members.begin(), members.end(),
                           [&](const TGObject& member) { return AnySharedBy(member, test); });
    for (const DimensionPart part : {kFirstWitnessPart, kSecondWitnessPart}) {
        if (members[part].NotEmptyObject())
            continue;
        if (const TGObject shared = HolderOf(object, part).witness; shared.NotEmptyObject() && test(shared))
            return true;
    }
    return false;
}
