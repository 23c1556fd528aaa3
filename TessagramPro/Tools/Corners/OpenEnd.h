#pragma once

#include "TessagramPro/Operations/Picking.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// What arcs can go on from: a line, an arc, or an open polygon, curve or spline; also one that has linked
/// parallels. The object itself, or an empty one.
TGObject ExtendablePath(const PickInfoRec& pick);

/// The end of an open object from which arcs go on smoothly.
class OpenEnd
{
public:
    explicit OpenEnd(TGPtr<TGDB> db) : mDB(db), mPick(db) {}

    /// The end that is nearer to the click; false when there is none.
    bool Pick(TGPoint click);

    const TGObject& Path() const { return mPath; }
    TGPoint EndPt() const { return mEndPt; }
    /// Whether an arrowhead is there, and which.
    bool HasArrow() const { return mWasReversed ? mPath.ArrowAtStart() : mPath.ArrowAtEnd(); }
    auto Arrow() const { return mWasReversed ? mPath.Arrow1() : mPath.Arrow2(); }
    /// In which the object leaves there, as GetAngle counts it.
    double Direction() const { return mDirection; }
    /// Whether the point lies on the left of that.
    bool IsOnTheLeft(TGPoint p) const;

    /// Where Place would put them.
    TGObjectList ListForArcs(bool asOnePath) const;
    /// The arcs, each from the end of the one before; as objects of their own, or as one path with the
    /// object, which they replace. Opens the undo step.
    void Place(const std::vector<TGObject>& arcs, bool asOnePath) const;

private:
    bool MayReplace() const;

    TGPtr<TGDB> mDB;
    PickInfoRec mPick;
    TGObject mPath; ///< runs toward the end
    bool mWasReversed = false;
    TGPoint mEndPt;
    double mDirection = 0;
};

/// Gives an arc its shape: round the centre from one point to the direction of another.
void SetArcAround(TGPoint centre, TGPoint from, TGPoint to, bool counterclockwise, TGObject& arc);
