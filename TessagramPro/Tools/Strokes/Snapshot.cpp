/*
 * Collects the objects that a rectangular frame catches, and can copy them for the current layer.
 * ForEachWhole walks the objects on visible layers and gives each one to a Frame, whose Look
 * descends into plain groups and some references and keeps the parts that pass Catches.
 * ObjectsInFrame joins these parts into one list. SnapshotOf copies them instead, cuts lines at
 * the frame and measures dimensions again.
 */
#include "TessagramPro/Tools/Strokes/Snapshot.h"

#include "QuorCommon/TGPoly.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/ObjectToPoly.h"

#include <algorithm>

using T = TGObjectType;

namespace {

// Lines whose part in the frame is no longer than this count as merely touching it.
constexpr double kNoLength = 0.001;

/// How old drawings store references to other drawings.
enum class OldReference { none, opened, hidden };

OldReference KindOfReference(const TGObject& object)
{
    if (object.ObjectType() != T::xtnlGrp)
        return OldReference::none;
    switch (XTNLObjectUUIDToLegacyID(object.XTNLObjectUUID())) {
    case 94:
        return OldReference::opened;
    case 93:
    case 95:
        return OldReference::hidden;
    default:
        return OldReference::none;
    }
}

/// Returns the part of a line in the frame. It has no length if the line only touches the frame.
TGLine PartInFrame(const TGLine& line, const TGRect& frame)
{
    const std::vector<TGLine> parts = TGPoly(frame).Clip(line);
    // Two equal points give a length of zero, which Catches rejects.
    if (parts.empty())
        return {line.p1, line.p1};
    TGLine part = parts.front();
    // PartOf compares the ends pairwise, so the part has to run in the same direction as the whole
    // line.
    ResolveLinePts(line.p1, line.p2, part.p1, part.p2);
    return part;
}

// Tests the corners first, then the sides between them, since a side can cross the frame with no
// corner inside it. A shape from 0 to 100 around a frame from 40 to 60 passes neither test, so a
// frame in its empty middle does not catch it.
bool OutlineReachesInto(const TGRect& frame, const TGObject& shape)
{
    const std::vector<TGPoint> points = BuildObjectPoly(&shape, kOutlineTolerance).Points();
    return std::ranges::any_of(points, [&](TGPoint point) { return frame.Contains(point); }) ||
           std::ranges::adjacent_find(
               points, [&](TGPoint a, TGPoint b) { return LineCrossesRect(a, b, frame); }) != points.end();
}

class Frame
{
public:
    explicit Frame(const TGRect& rect) : mRect(rect) {}

    void Look(const TGObjectSpec& object, bool inReference);

    CaughtObjects caught;

private:
    bool Catches(const TGObject& object, bool inReference) const;
    // Whether Look tests the members one by one instead of the object as a whole.
    static bool Opens(const TGObject& object, bool inReference);

    const TGRect mRect;
};

bool Frame::Opens(const TGObject& object, bool inReference)
{
    // Within a reference, nested ones are opened whatever their kind, except the hidden kind,
    // which Look has dropped before.
    if (object.ObjectType() == T::xtnlGrp)
        return inReference || KindOfReference(object) == OldReference::opened;
    // Group kinds from linearDim to attach stay whole; those outside that range are opened.
    return object.ObjectType() == T::grp && (object.SpecialGroupKind() < TGGroupType::linearDim ||
                                             object.SpecialGroupKind() > TGGroupType::attach);
}

bool Frame::Catches(const TGObject& object, bool inReference) const
{
    // Attached groups are not opened either, but they are no dimensions, so they may extend beyond
    // the frame.
    const bool isDimension =
        object.WhatObjInSet(T::dimLine, T::point) ||
        (object.ObjectType() == T::grp && object.SpecialGroupKind() != TGGroupType::attach);
    if (isDimension)
        return RRectsNest(mRect, object.Bounds()); // a part of it would show a wrong size
    if (object.ObjectType() == T::line)
        return PartInFrame(object.Line(), mRect).Length() > kNoLength;
    // Text in a reference is left out, even if it is completely inside the frame.
    if (inReference && object.WhatObjInSet(T::kAdvText, T::toolText))
        return false;
    const TGRect bounds = object.Bounds();
    // Overlapping bounds are enough for objects that are not shapes. A shape must also have its
    // outline reach into the frame, as its bounds may overlap where it has nothing.
    return RRectsNest(mRect, bounds) ||
           (NaiveSectCDRect(bounds, mRect) && (!IsShape(object) || OutlineReachesInto(mRect, object)));
}

void Frame::Look(const TGObjectSpec& object, bool inReference)
{
    const OldReference reference = KindOfReference(*object);
    if (!AllVisNonRefObjs(&*object) || object->EmptyObject() || reference == OldReference::hidden)
        return;
    if (Opens(*object, inReference)) {
        // Once inside a reference, all deeper levels count as inside it, too. The group itself is
        // never caught, only its members.
        const TGObjectList members = object->GroupList();
        for (unsigned long index = 0; index < members.size(); ++index)
            Look({index, members}, inReference || reference == OldReference::opened);
    } else if (Catches(*object, inReference)) {
        caught.push_back(object);
    }
}

/// Calls `take` for each object on a visible layer, with the parts of it that the frame catches.
template <typename Take>
void ForEachWhole(TGPtr<TGDB> db, const TGRect& rect, Take take)
{
    TGObjectIterator objects(db, false, AllVisNonRefObjs, VisibleLayers);
    objects.Within(rect);
    while (objects.Next()) {
        // A new Frame for each object keeps its parts together with the whole they came from.
        // `take` is called even if nothing was caught.
        Frame frame(rect);
        frame.Look(objects.Spec(), false);
        take(objects.Spec(), frame.caught);
    }
}

TGObject PartOf(const TGObject& object, const TGRect& frame)
{
    TGObject copy = object.Copy();
    if (object.ObjectType() != T::line)
        return copy;
    const TGLine whole = object.Line(), part = PartInFrame(whole, frame);
    copy.SetLine(part);
    // An end that moved was cut off. If a line from 0 to 100 meets a frame from 20 to 200, its
    // start moves to 20 and loses its arrow, while its end keeps one.
    if (!AlmostEqualPt(part.p1, whole.p1))
        copy.SetArrowAtStart(false);
    if (!AlmostEqualPt(part.p2, whole.p2))
        copy.SetArrowAtEnd(false);
    return copy;
}

} // namespace

CaughtObjects ObjectsInFrame(TGPtr<TGDB> db, const TGRect& rect)
{
    CaughtObjects all;
    ForEachWhole(db, rect, [&all](const TGObjectSpec&, const CaughtObjects& parts) {
        all.insert(all.end(), parts.begin(), parts.end());
    });
    return all;
}

std::vector<TGObject> SnapshotOf(TGPtr<TGDB> db, const TGRect& frame)
{
    std::vector<TGObject> copies;
    ForEachWhole(db, frame, [&](const TGObjectSpec& whole, const CaughtObjects& parts) {
        for (const TGObjectSpec& part : parts) {
            copies.push_back(PartOf(*part, frame));
            // The list comes from the whole object, because a part may be a member of a group and
            // not lie directly on the layer.
            RemeasureDimensions(copies.back(), whole.List(), db->CurrentList());
        }
    });
    return copies;
}
