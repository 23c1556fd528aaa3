#pragma once

#include "QuorCommon/TGPath.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// Creates objects that replace parts of another object, the whole. They are selected and have the attributes
/// of the whole. A part that is only a point is omitted, since it would be stored but never visible.
class Pieces
{
public:
    /// `whole` must outlive this object.
    explicit Pieces(const TGObject& whole) : mWhole(whole) {}

    void AddLine(const TGPoint& start, const TGPoint& end);
    /// Adds a part of the ellipse of the whole, which must be an arc or an oval.
    void AddArc(double start, double sweep);
    /// Adds the part of an arc between two ascending positions on its ArcSpan, in the direction of the arc.
    void AddStretchOfArc(double from, double to);
    /// Adds one subpath, as the simplest kind that can represent it: a line, a polygon or a Bezier.
    void AddPath(const TGPath& path);
    /// Adds the outlines that were not cut. Those of a path object stay together, so that holes remain holes;
    /// those of a region are added by KeepRestOfRegion().
    void AddUntouched(const std::vector<TGPath>& subpaths);

    std::size_t size() const { return mPieces.size(); }
    std::vector<TGObject> Take() { return std::move(mPieces); }

private:
    void Add(TGObject piece);

    const TGObject& mWhole;
    std::vector<TGObject> mPieces;
};

/// After a region was cut at one of its outlines, adds the other outlines and its ground (see KeepGround) to
/// the pieces. Does nothing to the pieces of other objects.
void KeepRestOfRegion(const TGObject& region, const std::vector<TGPath>& others,
                      std::vector<TGObject>& pieces);
/// Moves the fill, the area and the like of a cut shape to a separate object below the pieces.
void KeepGround(const TGObject& shape, std::vector<TGObject>& pieces);
/// Whether each piece of an outline can have a fill of its own. There must be two or more, in order. Pieces
/// that touch must fill the whole shape together. An opening between two pieces must have divided a wall: the
/// ends of each piece are closer together than both openings are wide.
bool CanFillAlone(const TGObject& shape, const std::vector<TGObject>& pieces);

/// Whether the object shows a fill color or a hatch. The fill pattern White alone doesn't count, since open
/// lines of old drawings have it.
bool IsColored(const TGObject& object);
/// Joins the pieces in their order, with straight lines between them and from the last to the first. The
/// result is closed and has the attributes of the whole.
TGObject ClosedStraight(const TGObject& whole, const std::vector<TGObject>& pieces);
/// Closes a part of an open shape, and opens it where the shape was open: a room that is cut keeps its
/// doorway. Does nothing to a part that isn't open there.
void KeepOpening(const TGObject& whole, TGObject& part);

/// Removes the arrowheads at cuts: a piece has arrowheads only where the whole object shows them.
void KeepOuterHeads(const TGObject& whole, TGObject& piece);
/// Gives an object the arrowheads that the replaced objects show at its ends, whatever their directions, and
/// no others. In a ring, whose ends meet, an arrowhead at the start stays at the start.
void TakeOuterHeads(const std::vector<const TGObject*>& replaced, TGObject& object);

/// Returns the line that the pen draws. For an arc, it is exact and has no radii.
TGPath PenLine(const TGObject& object);
/// Returns each continuous outline of an object; empty if it has no outline.
std::vector<TGPath> OutlinesOf(const TGObject& object);
/// Removes the outline nearest to the point from `outlines`, which must not be empty, and returns it.
TGPath TakeNearest(std::vector<TGPath>& outlines, const TGPoint& point);
