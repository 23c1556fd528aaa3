/*
 * Carries an object's outline through a matrix point by point and expects ShearObject to give the
 * same shape. Sheared works on a copy, so one sample serves for several matrices. The other tests
 * settle which kind an object ends up as, which input stays untouched, and how the shear
 * preferences turn a circle into a tilted ellipse.
 */
#include "Tessagramdb/Operations/ShearObject.h"

#include "Platform/Defaults.h"
#include "Tessagramdb/SampleObjects.h"
#include "Tessagramdb/Scenes.h"

using T = TGObjectType;

namespace {

// Takes degrees. A point goes to h - v * tan(horizontal) + 7 and v - h * tan(vertical) - 3, so
// Shear(-45, 0) takes (0, 10) to (17, 7).
TGMatrix3x3 Shear(double horizontal, double vertical)
{
    return {1, -std::tan(DegToRad(vertical)), -std::tan(DegToRad(horizontal)), 1, 7, -3};
}

TGObject Sheared(const TGObject& object, const TGMatrix3x3& matrix)
{
    TGObject copy = object.Copy();
    ShearObject(&copy, matrix);
    return copy;
}

} // namespace

TEST(ShearObject, OutlinesGoWhereTheMatrixTakesThem)
{
    std::vector<TGObject> shapes = {CircleShape({5, 5}, 10), ArcShape({5, 5}, 10, 45, 360),
                                    ArcShape({0, 0, 30, 10}, 0, -250)};
    for (const TGObject& sample : SampleObjects())
        if (sample.WhatObjInSet(T::line, T::dimLine, T::guideLine, T::rect, T::rtArc, T::arc, T::oval,
                                T::rOval, T::poly, T::smooth, T::bez, T::point))
            shapes.push_back(sample);
    // A plain shear; one where the tangent of the doubled tilt is -1; one that flips the plane; and one that
    // only rotates and scales.
    for (const TGMatrix3x3& matrix :
         {Shear(30, 10), Shear(-63.43494882292201, 0), Shear(60, 60), Shear(-45, 45)})
        for (const TGObject& shape : shapes) {
            std::vector<TGPoint> image = Outline(shape);
            for (TGPoint& point : image)
                point.Transform(matrix);
            const TGObject sheared = Sheared(shape, matrix);
            EXPECT_TRUE(SameShapes({sheared}, {PolyShape(image)})) << "kind " << int(shape.ObjectType());
            // The first point has to stay the first one as well; an oval may start its outline
            // elsewhere.
            EXPECT_TRUE(EqualTPt(Outline(sheared).front(), image.front(), 1e-6) ||
                        shape.WhatObjInSet(T::oval, T::rOval));
        }
}

TEST(ShearObject, WhatKindsBecome)
{
    TGObject rectangle = BoxShape(T::rect, {0, 0, 30, 10});
    rectangle.Select();
    rectangle = Sheared(rectangle, Shear(30, 0));
    EXPECT_TRUE(rectangle.ObjectType() == T::poly && rectangle.Closed() && rectangle.Selected());

    const TGObject oval = BoxShape(T::oval, {0, 0, 30, 10});
    EXPECT_EQ(Sheared(oval, Shear(0, 0.3)).ObjectType(), T::oval);
    EXPECT_EQ(Sheared(oval, Shear(0, 3)).ObjectType(), T::rOval);
    // The determinant is 1 * 1 - 1 * 1 = 0, so the oval stays as it was and isn't even moved by 5.
    // The same goes for the oval without height below.
    EXPECT_EQ(Sheared(oval, {1, 1, 1, 1, 5, 5}).Bounds(), oval.Bounds());
    EXPECT_EQ(Sheared(BoxShape(T::oval, {0, 0, 30, 0}), Shear(30, 0)).Bounds(), TGRect(0, 0, 30, 0));

    TGObject dimension(T::grp);
    dimension.SetSpecialGroupKind(TGGroupType::linearDim);
    dimension.GroupList().Append(nullptr, LineShape({0, 0}, {0, 10}, T::dimLine));
    dimension = Sheared(dimension, {1, 0, 2, 1, 0, 0});
    // A sheared dimension is a plain group from then on, while its parts are sheared: h becomes 0
    // + 2 * 10 = 20.
    EXPECT_EQ(dimension.SpecialGroupKind(), TGGroupType::plain);
    EXPECT_EQ(dimension.GroupList()[0].Line(), TGLine({0, 0}, {20, 10}));
}

TEST(ShearObject, TheIsometricCircleOfThePreferences)
{
    const Platform::TemporaryDefault isometric("TX10.IsoShear", true);
    const Platform::TemporaryDefault x("TX10.ShearX", DegToRad(30)), y("TX10.ShearY", DegToRad(30));
    double a = 10, b = 10, tilt = 0;
    ShearEllipse(a, b, tilt);
    // The new axes are 10 * cos(30°) * (1 ± tan(30°)), that is 8.66 * 1.577 and 8.66 * 0.423.
    EXPECT_NEAR(a, 13.66, 0.001);
    EXPECT_NEAR(b, 3.66, 0.001);
    EXPECT_NEAR(tilt, DegToRad(-45), 1e-9);
}
