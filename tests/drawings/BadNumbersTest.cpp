/*
 * Puts zero, negative, tiny, huge, infinite and undefined numbers into copies of the objects that
 * EveryObject makes, and checks that drawing each copy ends within a time limit. How the result
 * looks is not checked. The first test combines each visible object with each entry of kDamages
 * and each of kNumbers. The second draws outlines of 99,999 points in each state from
 * EveryObject::States().
 */
#include "EveryObject.h"

#include "../Tessagramdb/DrawingPage.h"
#include "Harness/WorkTimer.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Lists/TGIterators.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

namespace {

constexpr double kInfinity = std::numeric_limits<double>::infinity();
constexpr double kNumbers[] = {0,    -1,    1e-9,      1e9,
                               1e17, 1e300, kInfinity, std::numeric_limits<double>::quiet_NaN()};

struct Damage
{
    const char* what;
    void (*change)(TGObject& object, double number);
};

const Damage kDamages[] = {
    {"size",
     [](TGObject& object, double n) {
         // Mapping the unit square to a square of side n scales the object about the origin: 0
         // collapses it, -1 mirrors it both ways, and 1e9 makes an object of 30 units 3e10 units
         // wide.
         object.Map(nullptr, {0, 0, 1, 1}, {0, 0, n, n});
     }},
    {"width",
     [](TGObject& object, double n) {
         object.Map(nullptr, {0, 0, 1, 1}, {0, 0, n, 1});
     }},
    {"place",
     [](TGObject& object, double n) {
         object.Offset(nullptr, {n, n});
     }},
    {"rotation", [](TGObject& object, double n) { object.SetRotationAngle(n); }},
    {"start", [](TGObject& object, double n) { object.SetStartAngle(n); }},
    {"sweep", [](TGObject& object, double n) { object.SetArcAngle(n); }},
    {"corner", [](TGObject& object, double n) { object.SetOvalRad(n); }},
    {"pen", [](TGObject& object, double n) { object.SetLineWidth(n); }},
    {"alpha",
     [](TGObject& object, double n) {
         object.SetPenAlpha(n);
         object.SetFillAlpha(n);
     }},
    {"dash",
     [](TGObject& object, double n) {
         object.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, {n, n, 2, n})));
     }},
    {"arrow",
     [](TGObject& object, double n) {
         object.SetArrow1(TGSharedResource<TGLineEndType>(TGLineEndType({n, n}, TGArrowType::arrow, 5)));
         object.SetArrowAtStart(true);
     }},
    {"hatch",
     [](TGObject& object, double n) {
         if (!object.Hatch())
             return;
         // The hatch is a shared resource, so a copy of the record is changed and set as a new
         // resource. Objects without a hatch are left as they are.
         TGHatchRecord hatch = *object.Hatch();
         hatch.SetAbsoluteScale(n);
         object.SetHatch(TGSharedResource<TGHatchRecord>(hatch));
     }},
    {"hatch angle",
     [](TGObject& object, double n) {
         if (!object.Hatch())
             return;
         TGHatchRecord hatch = *object.Hatch();
         hatch.SetHatchAngle(n);
         object.SetHatch(TGSharedResource<TGHatchRecord>(hatch));
     }},
    {"shadow",
     [](TGObject& object, double n) {
         object.SetShadow(TGSharedResource<TGShadow>(TGShadow(0.5, {n, n}, n, kBlackColor())));
     }},
    {"text", [](TGObject& object, double n) { object.SetTextSize(n); }},
    {"crop",
     [](TGObject& object, double n) {
         object.SetCropRect({0, 0, n, n});
     }},
    {"symbol", [](TGObject& object, double n) { object.SetSymHScale(n); }},
};

} // namespace

TEST(BadNumbers, NeverKeepDrawingBusy)
{
    constexpr qint64 kLongestMilliseconds = 2000;
    TGDB db;
    const EveryObject fill(db);
    for (TGObjectIterator all(&db, false, &TGObject::VisibleObjectTest, AllLayers); all.Next();)
        for (const Damage& damage : kDamages)
            for (const double number : kNumbers) {
                // A fresh copy for each number keeps the damages from adding up and leaves the
                // drawing unchanged while the iterator walks through it.
                TGObject object = all.Object()->Copy();
                // The timer starts before the change, so time spent in the setter or in Map counts
                // as well.
                const WorkTimer timer;
                damage.change(object, number);
                // The page is placed by the undamaged original, because the bounds of the copy may
                // be infinite or undefined.
                const TGRect page(all.Object()->Bounds().MidPt(), 30, 30);
                DrawnOnPage(page, 1, [&](TGStrokeworks* env) { DrawItem(env, &object); });
                EXPECT_LT(timer.Milliseconds(), kLongestMilliseconds)
                    << qPrintable(object.ObjectName()) << ", " << damage.what << " " << number;
            }
}

TEST(BadNumbers, ManyPointsTakeTheirTimeButNoMore)
{
    constexpr qint64 kLongestMilliseconds = 5000;
    std::vector<TGPoint> coast;
    for (int i = 0; i < 99'999; ++i) {
        // The radius swings between 35 and 45 in 50 waves around (50, 50), so the coast fits the
        // page of 100 units. The last point is one step short of the first.
        const double angle = i * 2 * std::numbers::pi / 99'999, radius = 40 + 5 * std::sin(50 * angle);
        coast.emplace_back(50 + radius * std::cos(angle), 50 + radius * std::sin(angle));
    }
    for (const TGObjectType type : {TGObjectType::poly, TGObjectType::smooth, TGObjectType::bez})
        for (const EveryObject::Change& state : EveryObject::States()) {
            TGObject object(type);
            object.SetPolygonRef(TGPolygonRef(coast));
            // The fill is removed before the state is applied, because some states set a fill of
            // their own.
            object.SetFillPattern(kNonePat());
            state(object);
            const WorkTimer timer;
            DrawnOnPage({0, 0, 100, 100}, 1, [&](TGStrokeworks* env) { DrawItem(env, &object); });
            EXPECT_LT(timer.Milliseconds(), kLongestMilliseconds) << qPrintable(object.ObjectName());
        }
}
