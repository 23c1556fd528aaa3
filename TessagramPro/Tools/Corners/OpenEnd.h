#pragma once

#include "TessagramPro/Operations/Picking.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// Returns the picked object if arcs can extend it, or else an empty object. They can extend a line, an arc,
/// and an open polygon, curve or spline, even with linked parallels.
TGObject ExtendablePath(const PickInfoRec& pick);

/// The end of an open object that is extended with arcs. They start tangent to the object.
class OpenEnd
{
public:
    explicit OpenEnd(TGPtr<TGDB> db) : mDB(db), mPick(db) {}

    /// Picks the end nearer to the click. Returns false if there is none.
    bool Pick(TGPoint click);

    const TGObject& Path() const { return mPath; }
    TGPoint EndPt() const { return mEndPt; }
    /// The arrowhead at this end.
    bool HasArrow() const { return mWasReversed ? mPath.ArrowAtStart() : mPath.ArrowAtEnd(); }
    auto Arrow() const { return mWasReversed ? mPath.Arrow1() : mPath.Arrow2(); }
    /// The direction of the object at this end, in degrees as returned by GetAngle.
    double Direction() const { return mDirection; }
    /// Whether the point is on the left of that direction.
    bool IsOnTheLeft(TGPoint p) const;

    /// Returns the list in which Place would put the arcs.
    TGObjectList ListForArcs(bool asOnePath) const;
    /// Places the arcs, each of which must start where the previous one ends: as separate objects, or as one
    /// path with the object, which that path replaces. Opens the undo step.
    void Place(const std::vector<TGObject>& arcs, bool asOnePath) const;

private:
    bool MayReplace() const;

    TGPtr<TGDB> mDB;
    PickInfoRec mPick;
    TGObject mPath; ///< ends at mEndPt
    bool mWasReversed = false;
    TGPoint mEndPt;
    double mDirection = 0;
};

/// Sets `arc` around the center, from one point to the direction of another.
void SetArcAround(TGPoint centre, TGPoint from, TGPoint to, bool counterclockwise, TGObject& arc);
