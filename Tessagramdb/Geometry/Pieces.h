#pragma once

#include "QuorCommon/TGPath.h"
#include "Tessagramdb/Object/TGObject.h"

#include <vector>

/// New objects that stand for parts of another one, the whole. They are selected and have its attributes. A
/// part that is no more than a point is left out: it would be stored, but never seen.
class Pieces
{
public:
    /// The whole must outlive this.
    explicit Pieces(const TGObject& whole) : mWhole(whole) {}

    void AddLine(const TGPoint& start, const TGPoint& end);
    /// On the ellipse of the whole, which is an arc or an oval.
    void AddArc(double start, double sweep);
    /// Of an arc, between two ascending positions on its ArcSpan, drawn the way the arc is.
    void AddStretchOfArc(double from, double to);
    /// One subpath, as the plainest kind that holds it: a line, a polygon or a Bezier.
    void AddPath(const TGPath& path);
    /// The outlines that stay as they are: those of a path object together, so that holes remain holes, those
    /// of a region as KeepRestOfRegion keeps them.
    void AddUntouched(const std::vector<TGPath>& subpaths);

    std::size_t size() const { return mPieces.size(); }
    std::vector<TGObject> Take() { return std::move(mPieces); }

private:
    void Add(TGObject piece);

    const TGObject& mWhole;
    std::vector<TGObject> mPieces;
};

/// When a region is cut at one of its outlines, the others stay, and so does its ground. Nothing happens to
/// the pieces of other objects.
void KeepRestOfRegion(const TGObject& region, const std::vector<TGPath>& others,
                      std::vector<TGObject>& pieces);
/// The fill, the area and the like of what is cut: as an object of its own under the pieces, which lose
/// theirs.
void KeepGround(const TGObject& shape, std::vector<TGObject>& pieces);

/// A piece has arrowheads where the whole object shows them, and none at a cut.
void KeepOuterHeads(const TGObject& whole, TGObject& piece);

/// Each unbroken run of an object's outline. None when it has no outline.
std::vector<TGPath> OutlinesOf(const TGObject& object);
/// That which comes nearest to the point is taken out of them. There is one.
TGPath TakeNearest(std::vector<TGPath>& outlines, const TGPoint& point);
