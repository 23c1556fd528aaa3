#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPolygonRef.h"

#include <vector>

/// Parallel lines at equal distances, one of them through an anchor. On each of them a place is told by its
/// distance from the foot of the anchor.
class LineGrid
{
public:
    /// More than that many lines in an area are a slip of the keyboard.
    static constexpr long kMostLines = 100'000;

    /// The lines run along the angle, a plane angle; higher rows lie on their left.
    LineGrid(double angle, double spacing, TGPoint anchor);

    struct Piece
    {
        long row; ///< 0 through the anchor
        double from;
        double to;
    };

    /// False when the spacing is nothing, or gives too many lines there.
    bool CanFill(const TGRect& area) const;
    /// What of the lines lies within the closed outline, its sides included. A piece has no length where a
    /// line only touches a corner.
    std::vector<Piece> PiecesInside(const TGPolygonRef& outline) const;
    TGPoint PlaceOn(long row, double along) const;
    TGLine LineOf(const Piece& piece) const
    {
        return {PlaceOn(piece.row, piece.from), PlaceOn(piece.row, piece.to)};
    }

private:
    TGPoint mAnchor;
    TGPoint mAlong;  ///< a unit
    TGPoint mAcross; ///< a unit
    double mSpacing;
};
