#pragma once

#include "Tessagramdb/Scenes.h"

inline testing::AssertionResult Near(const TGPoint& actual, const TGPoint& expected, double tolerance = 1e-6)
{
    if (LineLength(actual, expected) <= tolerance)
        return testing::AssertionSuccess();
    return testing::AssertionFailure()
           << "(" << actual.h << ", " << actual.v << ") for (" << expected.h << ", " << expected.v << ")";
}

/// Rotates the object, so that it has no symmetry, and rotations in the wrong direction are noticed.
inline TGObject Turned(const TGObject& object, double degrees = 25)
{
    return Pose{DegToRad(degrees), {7, -3}}(object);
}

inline TGObject Wave()
{
    return PolyShape(
        {{0, 0}, {0, 0}, {20, -60}, {70, -40}, {80, 0}, {90, 40}, {130, 50}, {150, 10}, {150, 10}},
        TGObjectType::bez);
}

/// One object of each kind that has an outline.
inline std::vector<TGObject> Figures()
{
    using T = TGObjectType;
    const TGRect box(10, 20, 110, 60);
    TGObject rounded = BoxShape(T::rrect, box);
    rounded.SetOvalRad(16);
    const std::vector<TGPoint> zigzag{{0, 0}, {40, 70}, {90, 10}, {130, 50}},
        ring{{0, 0}, {40, 70}, {90, 10}, {0, 0}};
    return {LineShape({3, 4}, {50, 20}),
            BoxShape(T::rect, box),
            Turned(BoxShape(T::rect, box)),
            Turned(rounded),
            BoxShape(T::oval, box),
            Turned(BoxShape(T::oval, box)),
            ArcShape(box, 20, 130),
            Turned(ArcShape(box, 200, -250)),
            PolyShape(zigzag),
            PolyShape(zigzag, T::smooth),
            PolyShape(ring, T::smooth),
            Wave()};
}

/// Whether the outline of the image is the outline of the source, transformed with the map.
template <typename Map>
testing::AssertionResult IsImageOf(const TGObject& image, const TGObject& source, const Map& map)
{
    std::vector<TGPoint> points = Outline(source);
    std::ranges::for_each(points, map);
    return SameShapes({image}, {PolyShape(points)}, 0.1) << "\nfrom kind " << int(source.ObjectType());
}
