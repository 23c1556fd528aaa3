/*
 * Recolors the pieces of a cut object from the linear gradient of the whole. SetUp must run first:
 * it keeps the source's sorted stops and the line along which its gradient runs. For a piece,
 * CutGradient finds the ends of the piece's own line, moves them onto the source's line, and
 * builds new stops for the stretch between them.
 */
#include "TessagramPro/Operations/GradientCut.h"

#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

using Stops = std::vector<TGGradientColor>;

/// Returns the color at a position directly before the stop `next`.
Platform::Color ColorAt(double place, const Stops& stops, Stops::const_iterator next)
{
    // Before the first stop and after the last one, the color is constant.
    if (next == stops.begin())
        return stops.front().Color();
    if (next == stops.end())
        return stops.back().Color();
    const TGGradientColor &a = next[-1], &b = next[0];
    // The searches in StopsBetween put `a` strictly before `b`, so the divisor is not zero.
    // Between stops at 0.2 and 0.6, the place 0.3 has a share of 0.1 / 0.4 = 0.25.
    const double share = (place - a.Percent()) / (b.Percent() - a.Percent());
    return {std::lerp(a.Red(), b.Red(), share), std::lerp(a.Green(), b.Green(), share),
            std::lerp(a.Blue(), b.Blue(), share), std::lerp(a.Alpha(), b.Alpha(), share)};
}

/// Returns the part between two positions as a gradient of its own.
Stops StopsBetween(double from, double to, const Stops& stops)
{
    // Stops exactly at either end are left out here, because ColorAt supplies their colors. Where
    // two stops share the place of a cut, the piece after it starts with the later color and the
    // piece before it ends with the earlier one.
    const auto first = std::ranges::upper_bound(stops, from, {}, &TGGradientColor::Percent);
    const auto beyond = std::ranges::lower_bound(stops, to, {}, &TGGradientColor::Percent);
    Stops stretch{{ColorAt(from, stops, first), 0}};
    // The test must be `<`. If `from` equals `to` and a stop lies there, `first` is already past
    // `beyond`. From 0.2 to 0.6, a stop at 0.5 moves to 0.75.
    for (auto stop = first; stop < beyond; ++stop)
        stretch.emplace_back(stop->Color(), (stop->Percent() - from) / (to - from));
    stretch.emplace_back(ColorAt(to, stops, beyond), 1);
    return stretch;
}

} // namespace

void GradientCutMachine::SetUp(const TGObject& source)
{
    *this = {};
    if (!ObjHasGradient(source))
        return;
    mData = source.Gradient()->GetGradientData();
    // StopsBetween uses binary searches and needs sorted stops. The stable sort keeps the order of
    // stops that compare equal.
    std::stable_sort(mData.Colors().begin(), mData.Colors().end());
    mCanCut = mData.Type() == kLinearGradient;
    // Uses the angle in mData, so the data has to be stored before this call.
    if (mCanCut)
        GetGradientLinePoints(source, mStart, mEnd);
}

bool GradientCutMachine::ObjHasGradient(const TGObject& object)
{
    return GradientRelevant(object) && object.Gradient();
}

void GradientCutMachine::CutGradient(TGObject& piece) const
{
    if (!mCanCut || !GradientRelevant(piece) || mStart == mEnd || mData.Colors().empty())
        return;
    TGPoint start, end;
    GetObjectEndPts(piece, start, end);
    const auto placeOf = [&](const TGPoint& p) {
        return (p - mStart).Dot(mEnd - mStart) / LineMagnitude(mStart, mEnd);
    };

    TGGradientData data = mData;
    data.Colors() = StopsBetween(placeOf(start), placeOf(end), mData.Colors());
    piece.SetGradient(TGSharedResource<TGGradient>(TGGradient(data)));
}

void GradientCutMachine::CutGradient(const TGObjectSpec& piece) const
{
    CutGradient(static_cast<TGObject&>(piece));
}

void GradientCutMachine::CutGradients(const TGObjectList& pieces) const
{
    for (TGObject& piece : pieces)
        CutGradient(piece);
}

void GradientCutMachine::GetGradientLinePoints(const TGObject& object, TGPoint& start, TGPoint& end) const
{
    if (!GradientRelevant(object))
        return;
    // Uses the outline, as painting does. In a slanted direction, the bounds of an oval extend further.
    const TGPolygonRef outline = BuildObjectPoly(&object, kOutlineTolerance);
    const TGPoint centre = object.Bounds().MidPt(), along = RadialPtWTRadians({}, mData.Angle(), 1);
    // Starting from 0 keeps the center between both ends. A square of side 100 gives -50 and 50
    // along its side, but about -70.7 and 70.7 along its diagonal.
    double least = 0, most = 0;
    for (const TGPoint& point : outline.Points()) {
        least = std::min(least, (point - centre).Dot(along));
        most = std::max(most, (point - centre).Dot(along));
    }
    start = centre + along * least;
    end = centre + along * most;
}

void GradientCutMachine::GetObjectEndPts(const TGObject& piece, TGPoint& start, TGPoint& end) const
{
    GetGradientLinePoints(piece, start, end);
    start = FernPerpendicularPt(start, mStart, mEnd);
    end = FernPerpendicularPt(end, mStart, mEnd);
}
