#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"

enum class MarkerShape : qint32 { cross, circle, square, triangle, hexagon, star, centreMark };
/// What stands inside a circle, square, triangle or hexagon.
enum class MarkerInside : qint32 { nothing, dot, oneLine, twoLines };
/// Of a line inside; two lines are level and upright, or the two diagonals.
enum class MarkerLine : short { level = 1, rising = 2, upright = 3, falling = 4 };
enum class TriangleApex : short { up = 1, left = 2, down = 3, right = 4 };

/// The markers that tools place. Sizes are on paper, in points.
struct aMkrToolSet : SettingsRecord<aMkrToolSet>
{
    static constexpr short kMostLegs = 180;

    MarkerShape PtMode = MarkerShape::cross;
    bool PlaceAsXTNL = true; ///< as an object that tools know for a marker
    MarkerInside DotChoice = MarkerInside::nothing;
    MarkerLine DotRot = MarkerLine::level;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    double CrossDia = 36;
    short NbrLegs = 2;
    bool CrossFlip = false; ///< turned by half the angle between two legs
    double CircleDia = 18;
    double SquareDia = 18; ///< its side
    bool SquareFlip = false;
    double TriangDia = 18;
    TriangleApex TriangFlip = TriangleApex::up;
    double HexDia = 18;
    bool HexFlip = false;
    double StarDia = 27;
    double CtrMrkDia = 54;
    bool StippleMode = false; ///< placed without snapping, and not selected

    /// Of the shape that is chosen.
    double& Diameter();
    /// The same for whether it is turned; null for a shape that has no such choice.
    bool* Turned();

    void Keys(SettingKeys& key);
};
extern aMkrToolSet g2DMkrToolSet;
