/*
 * Redraws lines and polygons with a sideways wobble read from a table. Samples are taken at nearly
 * even distances along the path, and each is pushed aside by the running sum of the table's steps,
 * so the stroke drifts instead of jittering around the path. The position in the table lives in
 * the Squiggle and moves on with each sample, which makes the result depend on the order in which
 * objects are drawn.
 */
#include "TessagramPro/Tools/Freehand/Squiggle.h"

#include "Platform/PropertyList.h"
#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Tools/Freehand/SimplifySquiggle.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Geometry/ObjectPolygons.h"

aSquiggleRec gSquiggleSet;

namespace {

constexpr double kMostSteps = 32767;

/// How far the hand moves to the side at each step.
const std::vector<double>& Tremor()
{
    static const std::vector<double> tremor = [] {
        std::vector<double> steps;
        Setting::From(Platform::PropertyList::Read(TessagramProBundle().Data(u"Squiggle.plist"_qs)), steps);
        return steps;
    }();
    return tremor;
}

// The array is indexed by the enum's value, so a new SquiggleEnds value needs an entry here.
double PastTheEnds(SquiggleEnds ends)
{
    constexpr double kPast[] = {0, 1.5, 3};
    return kPast[int(ends)];
}

} // namespace

// The index wraps before use, not after, so any nonnegative index from SetCurN works. An empty
// table gives 0, which avoids a remainder by zero and leaves the line straight.
double Squiggle::NextStep()
{
    if (Tremor().empty())
        return 0;
    mIndex %= std::ssize(Tremor());
    return Tremor()[mIndex++] * mSet.MulFact;
}

TGObject Squiggle::SquiggleLine(const TGObject& line)
{
    const auto [from, to] = line.Line();
    const double length = LineLength(from, to);
    const double past = std::min(PastTheEnds(mSet.SqgExt), length);
    const double whole = length + 2 * past;
    // At least 2 steps, so the division below is never by zero. A line of 18 with 1.5 past each
    // end is 21 long. With a step of 1.8 that gives 11 steps, stretched to about 1.91 each, and 12
    // points.
    const double count = mSet.Step > whole / 2 ? 2 : std::trunc(std::min(whole / mSet.Step, kMostSteps));
    const double angle = GetAngle(from, to);

    std::vector<TGPoint> points;
    double strayed = 0;
    for (int k = 0; k <= count; ++k) {
        TGPoint point(k * whole / count - past, -strayed);
        RotatePtAbout(point, angle, {});
        points.push_back(from + point);
        strayed += NextStep();
    }

    TGObject stroke = NewObjectLike(line, TGObjectType::poly);
    stroke.SetPolygonRef(TGPolygonRef(points));
    stroke.SetFillPattern(kNonePat());
    SimplifySquigglePoly(mSet.Simplify, stroke);
    mDidIt = true;
    return stroke;
}

bool Squiggle::ShowsOn(const TGPolygonRef& polygon) const
{
    constexpr double kFewestSteps = 8;
    return polygon.size() > 2 && PolyLength(polygon) >= kFewestSteps * mSet.Step;
}

TGObject Squiggle::SquigglePoly(const TGObject& polygon)
{
    if (!ShowsOn(polygon.PolygonRef()))
        return polygon.Copy();
    TGObject stroke = NewObjectLike(polygon, TGObjectType::poly);
    stroke.SetPolygonRef(RedrawOutlines(polygon.PolygonRef(), [this](const TGPolygonRef& outline) {
        return ShowsOn(outline) ? DoPolyToSquigglePoly(outline) : outline;
    }));
    SimplifySquigglePoly(mSet.Simplify, stroke);
    mDidIt = true;
    return stroke;
}

/// Samples keep their distance around corners. The rest after the last whole step is left out.
TGPolygonRef Squiggle::DoPolyToSquigglePoly(const TGPolygonRef& polygon)
{
    const std::vector<TGPoint>& corners = polygon.Points();
    const double step = std::max(mSet.Step, PolyLength(polygon) / kMostSteps);
    std::vector<TGPoint> points;
    double strayed = NextStep();
    // Carries the remainder over each corner. With legs of 5 and a step of 1.8, samples fall at 0,
    // 1.8 and 3.6. The next would be at 5.4, which is 0.4 into the second leg.
    double next = 0; // distance from the start of the leg to the next sample
    for (size_t i = 1; i < corners.size(); ++i) {
        const double length = LineLength(corners[i - 1], corners[i]);
        if (length == 0)
            continue;
        const double angle = GetAngle(corners[i - 1], corners[i]);
        for (; next <= length; next += step) {
            points.push_back(RadialPt(RadialPt(corners[i - 1], angle, next), angle + 90, strayed));
            strayed += NextStep();
        }
        next -= length;
    }
    // The drift rarely returns to where it began, so the first point is repeated to join the ends.
    if (polygon.Closed() && points.front() != points.back())
        points.push_back(points.front());
    TGPolygonRef result(points);
    result.SetClosed(polygon.Closed());
    return result;
}

TGObject InkBlob(TGPoint centre, const TGObject& model, bool small)
{
    TGObject blob = NewEdgeLike(model, TGObjectType::oval);
    blob.SetPenPattern(kBlackPat());
    FillWithPen(blob);
    blob.SetDash({});
    RemoveArrows(blob);
    blob.SetDataRect(SetSquareRect(centre, (small ? 2.5 : 3.5) * model.PenSize() / 2));
    return blob;
}
