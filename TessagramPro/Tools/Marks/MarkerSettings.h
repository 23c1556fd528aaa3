#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"

enum class MarkerShape : qint32 { cross, circle, square, triangle, hexagon, star, centreMark };
/// What is inside a circle, square, triangle or hexagon.
enum class MarkerInside : qint32 { nothing, dot, oneLine, twoLines };
/// The direction of a line inside. Two lines are horizontal and vertical, or both diagonals.
enum class MarkerLine : short { level = 1, rising = 2, upright = 3, falling = 4 };
enum class TriangleApex : short { up = 1, left = 2, down = 3, right = 4 };

/// Settings for markers. Sizes are on paper, in points.
struct aMkrToolSet : SettingsRecord<aMkrToolSet>
{
    static constexpr short kMostLegs = 180;

    MarkerShape PtMode = MarkerShape::cross;
    bool PlaceAsXTNL = true; ///< as an object that tools recognize as a marker
    MarkerInside DotChoice = MarkerInside::nothing;
    MarkerLine DotRot = MarkerLine::level;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    double CrossDia = 36;
    short NbrLegs = 2;
    bool CrossFlip = false; ///< rotated by half the angle between two legs
    double CircleDia = 18;
    double SquareDia = 18; ///< the length of its sides
    bool SquareFlip = false;
    double TriangDia = 18;
    TriangleApex TriangFlip = TriangleApex::up;
    double HexDia = 18;
    bool HexFlip = false;
    double StarDia = 27;
    double CtrMrkDia = 54;
    bool StippleMode = false; ///< placed without snapping, and not selected

    /// Returns the size of the chosen shape.
    double& Diameter();
    /// Returns whether the chosen shape is rotated, or null if it has no such option.
    bool* Turned();

    void Keys(SettingKeys& key);
};
extern aMkrToolSet g2DMkrToolSet;
