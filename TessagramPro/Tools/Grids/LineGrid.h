#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPolygonRef.h"

#include <vector>

/// Parallel lines at equal distances, one of them through an anchor. A position on a line is its distance
/// from the perpendicular through the anchor.
class LineGrid
{
public:
    /// More lines in an area must be a typing error.
    static constexpr long kMostLines = 100'000;

    /// The lines have the direction `angle`, a plane angle. Higher rows are on their left.
    LineGrid(double angle, double spacing, TGPoint anchor);

    struct Piece
    {
        long row; ///< 0 for the line through the anchor
        double from;
        double to;
    };

    /// Returns false if the spacing is 0, or gives too many lines in the area.
    bool CanFill(const TGRect& area) const;
    /// Returns the parts of the lines inside the closed outline, including its sides. A piece has no length
    /// if a line only touches a corner.
    std::vector<Piece> PiecesInside(const TGPolygonRef& outline) const;
    TGPoint PlaceOn(long row, double along) const;
    TGLine LineOf(const Piece& piece) const
    {
        return {PlaceOn(piece.row, piece.from), PlaceOn(piece.row, piece.to)};
    }

private:
    TGPoint mAnchor;
    TGPoint mAlong;  ///< a unit vector
    TGPoint mAcross; ///< a unit vector
    double mSpacing;
};
