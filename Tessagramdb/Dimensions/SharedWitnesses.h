#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/ReshapeDimensions.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/EndPointIndex.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// Whether the witness line starts in an area, or measures a point there. A tight frame around a corner does
/// not reach the line itself, which starts at a small distance from the corner.
template <typename Contains>
bool WitnessGoesAlong(const TGObject& witness, Contains contains)
{
    return contains(witness.Line().p1) || contains(MeasuredPoint(witness));
}

/// In a chain of dimensions, two dimensions can share a witness line, which belongs to only one of them. This
/// class finds the witness line for the other dimension. For code that moves measured points.
class SharedWitnesses
{
public:
    struct Holder
    {
        TGObject witness; ///< empty if the dimension ends at the measured point itself
        TGLine line;      ///< the line of the dimension that owns the witness line
    };

    /// Adds the witness lines of a linear dimension, or of all those in a group.
    void Add(const TGObject& object);
    /// The bounds of all added dimension lines. Every dimension that shares one of their witness lines
    /// touches this area.
    const TGRect& Area() const { return mArea; }

    /// Returns the dimension's own witness line or, if it has none, the one that it shares.
    Holder HolderOf(const TGObject& dimension, DimensionPart witness) const;
    /// Whether the dimension, or a member of the group, shares a witness line that passes the test.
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
