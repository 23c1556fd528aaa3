/*
 * Records the witness lines of linear dimensions by the end of the dimension line at which they
 * stand, so that HolderOf() can find one for a neighbor that has none. Add() must have seen the
 * dimensions before anything moves.
 */
#include "Tessagramdb/Dimensions/SharedWitnesses.h"

using T = TGObjectType;

void SharedWitnesses::Add(const TGObject& object)
{
    if (!object.WhatObjInSet(T::grp, T::xtnlGrp))
        return;
    const TGObjectList members = object.GroupList();
    if (!IsWholeDimension(object, TGGroupType::linearDim)) {
        for (const TGObject& member : members)
            Add(member);
        return;
    }
    const TGLine line = members[kMeasuringPart].Line();
    const auto add = [&](const TGObject& witness, const TGPoint& end) {
        if (witness.ObjectType() != T::line)
            return;
        // The index stores the position that the holder gets in the next line.
        mHeldEnds.Add(end, mHolders.size());
        mHolders.push_back({witness.Copy(), line}); // a copy of its state before anything moves
        mArea |= line.Bounds();
    };
    add(members[kFirstWitnessPart], line.p1);
    add(members[kSecondWitnessPart], line.p2);
}

SharedWitnesses::Holder SharedWitnesses::HolderOf(const TGObject& dimension, DimensionPart witness) const
{
    const TGObjectList parts = dimension.GroupList();
    const TGLine line = parts[kMeasuringPart].Line();
    if (parts[witness].NotEmptyObject())
        return {parts[witness], line};
    const TGPoint end = witness == kFirstWitnessPart ? line.p1 : line.p2;
    // An end at the same point is not enough. The slopes must agree too, or a dimension around a
    // corner would be taken for the next one in the chain.
    const auto shared = mHeldEnds.First({end}, [&](std::size_t number) {
        const TGLine& other = mHolders[number].line;
        return (SamePoint(other.p1, end) || SamePoint(other.p2, end)) && SameSlope(other, line);
    });
    return shared ? mHolders[*shared] : Holder{{}, line};
}
