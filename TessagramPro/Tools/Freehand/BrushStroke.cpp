#include "TessagramPro/Tools/Freehand/BrushStroke.h"

#include "QuorCommon/TGBezier.h"
#include "QuorCommon/TGPoly.h"
#include "TessagramPro/Feedback/FeedbackTarget.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/PolygonObjects.h"
#include "TessagramPro/Tools/Freehand/BrushOutline.h"
#include "TessagramPro/Tools/Freehand/SquiggleObjects.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Geometry/CubicFit.h"
#include "Tessagramdb/Geometry/FitCurves.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

/// Of smoothing.
constexpr size_t kRounds = 3;

/// A filled outline without a pen looks like the line that it stands for.
void AdoptSketchAttr(const TGObject& source, TGObject& outline)
{
    SetAttrLike(source, outline);
    FillWithPen(outline);
    outline.SetFillAlpha(source.PenAlpha());
    outline.SetPenPattern(kNonePat());
}

void AddTo(QPainterPath& path, const std::vector<std::vector<TGPoint>>& pieces)
{
    for (const std::vector<TGPoint>& piece : pieces) {
        path.addPolygon(QPolygonF(QList<QPointF>(piece.begin(), piece.end())));
        path.closeSubpath();
    }
}

bool LargeEnough(const TGObject& object)
{
    if (object.ObjectType() == T::line)
        return LineLength(object.Line().p1, object.Line().p2) >= 4;
    const TGRect rect = object.UnRtRect();
    return object.ObjectType() == T::poly ||
           (object.WhatObjInSet(T::rect, T::rrect, T::rtArc, T::arc, T::oval, T::rOval) &&
            (rect.Width() + rect.Height()) / 2 >= 10);
}

} // namespace

void BrushStroke::Add(TGPoint point, const PenState& pen, double closest)
{
    const auto after = [&](const Sample& last) {
        return Sample{point, pen, last.length + LineLength(last.point, point)};
    };
    if (mSamples.empty()) {
        mSamples.push_back({point, pen, 0});
    } else if (mSamples.size() > 1 && LineLength(mSamples.end()[-2].point, point) < closest) {
        mSamples.back() = after(mSamples.end()[-2]);
    } else {
        mSamples.push_back(after(mSamples.back()));
    }
    // A pen that has just touched the tablet tells no pressure yet.
    if (mSamples.size() == 2)
        mSamples.front().pen.pressure = pen.pressure;
}

std::vector<BrushStroke::Sample> BrushStroke::Finished() const
{
    constexpr double kLifted = 0.012;
    std::vector<Sample> samples = mSamples;
    if (samples.size() > 3 && samples.back().pen.pressure <= kLifted)
        samples.back().pen.pressure = samples.end()[-2].pen.pressure;
    if (mSet.ShakeyLine)
        return samples;
    for (size_t round = 0; round < kRounds; ++round) {
        const std::vector<Sample> rough = samples;
        for (size_t i = 1; i + 1 < samples.size(); ++i)
            samples[i].point = (rough[i - 1].point + rough[i].point * 2 + rough[i + 1].point) / 4;
    }
    return samples;
}

double BrushStroke::RadiusAt(double pressure) const
{
    constexpr double kLightest = 0.01;
    const aBrush& brush = mSet.CurrentBrush();
    const double share = brush.VariablePen ? std::max(pressure, kLightest) : 1;
    return std::lerp(brush.VariablePen ? brush.MinVariablePen : 0, brush.PenSize, share) / 2;
}

double BrushStroke::AngleOf(const PenState& pen) const
{
    return mSet.CurrentBrush().BrushType == kCalligraphicBrush ? mSet.CurrentBrush().PenAngle : pen.angle;
}

TGObject BrushStroke::Object() const
{
    const TGObject look = NewToolObject(T::poly);
    const std::vector<Sample> samples = Finished();
    if (mSet.CurrentBrush().IsLineType())
        return LineOf(samples, look);
    return Painted(mSet.ConvertToBez ? Smoothed(samples) : samples, look);
}

std::vector<BrushStroke::Sample> BrushStroke::Smoothed(const std::vector<Sample>& samples) const
{
    constexpr double kStep = 2;
    if (samples.size() < 2)
        return samples;
    std::vector<TGPoint> points;
    for (const Sample& sample : samples)
        points.push_back(sample.point);
    // A hand begins and ends with a jerk, so a long stroke sets off toward a later point.
    const size_t last = points.size() - 1, inwards = std::clamp<size_t>(last / 8, 1, 5);
    const CubicFit::Stretch whole{points, (points[inwards] - points[0]).Normalized(),
                                  (points[last - inwards] - points[last]).Normalized()};
    TGPoly way;
    for (const TGBezier& part : CubicFit::Chain(whole, mSet.StdCurveErr(), CubicFit::Handles::leastSquares))
        part.Flatten(way, kOutlineTolerance);

    const TGPolygonRef curve = way;
    const std::vector<double> lengths = BuildLTable(curve);
    const int steps = std::max(1, int(lengths.back() / kStep));
    std::vector<Sample> smooth;
    for (int step = 0; step <= steps; ++step) {
        const double share = double(step) / steps;
        smooth.push_back(
            {GetTPoint(share, lengths, curve), PenAt(share * samples.back().length), share * lengths.back()});
    }
    smooth.back().pen = samples.back().pen;
    return smooth;
}

TGObject BrushStroke::LineOf(const std::vector<Sample>& samples, const TGObject& look) const
{
    std::vector<TGPoint> points;
    for (const Sample& sample : samples)
        points.push_back(sample.point);
    if (points.size() < 2)
        return {};
    TGObject line = NewObjectLike(look, T::poly);
    line.SetPolygonRef(TGPolygonRef(points));
    line.SetClosed(false);
    line.SetFillPattern(kNonePat());
    if (mSet.CurrentBrush().BrushType == kLineBrush)
        return line;
    Squiggle squiggle(gSquiggleSet);
    return squiggle.SquigglePoly(line);
}

BrushNib BrushStroke::NibFor(const std::vector<Sample>& samples) const
{
    const aBrush& brush = mSet.CurrentBrush();
    const bool isPen = !samples.empty() && samples.back().pen.isPen;
    BrushNib nib;
    if (brush.BrushType == kCalligraphicBrush)
        nib.shape = BrushNib::flat;
    else if (brush.BrushType == kQuillBrush)
        nib.shape = isPen ? BrushNib::flat : BrushNib::band;
    else if (brush.BrushType != kRoundBrush && isPen)
        nib.minorFactor = brush.BrushType == kEllipticalBrush ? 0.5 : 0.25;
    return nib;
}

BrushSample BrushStroke::Held(const Sample& sample) const
{
    return {sample.point, RadiusAt(sample.pen.pressure), AngleOf(sample.pen)};
}

std::vector<BrushSample> BrushStroke::Held(std::span<const Sample> samples) const
{
    std::vector<BrushSample> held;
    for (const Sample& sample : samples)
        held.push_back(Held(sample));
    return held;
}

TGObject BrushStroke::Painted(const std::vector<Sample>& samples, const TGObject& look) const
{
    TGObject outline = BrushOutline(BrushPieces(Held(samples), NibFor(samples)), mSet.ConvertToBez);
    if (outline.NotEmptyObject())
        AdoptSketchAttr(look, outline);
    return outline;
}

void BrushStroke::Draw(const FeedbackTarget& target)
{
    const std::vector<Sample> samples = Finished();
    if (mSet.CurrentBrush().IsLineType())
        return target.Draw(LineOf(samples, NewToolObject(T::poly)));
    if (const BrushNib nib = NibFor(samples); !mSettled || mSettled->sweep.Nib() != nib)
        mSettled.emplace(nib);
    auto& [sweep, settled, count] = *mSettled;
    std::vector<std::vector<TGPoint>> swept;
    for (; count + kRounds + 1 < samples.size(); ++count) // the next point can still move the others
        sweep.Add(Held(samples[count]), swept);
    AddTo(settled, swept);
    QPainterPath pieces = settled;
    AddTo(pieces, BrushPieces(Held(std::span(samples).subspan(count)), sweep));
    const FernColor color = NewToolObject(T::poly).PenColor();
    target.Paint(pieces, FeedbackPaint::Fill(color.GetNSColor()));
}

// Along other objects

/// Beyond its ends the stroke is run back, and forward again.
PenState BrushStroke::PenAt(double length) const
{
    const double whole = mSamples.empty() ? 0 : mSamples.back().length;
    if (!(whole > 0))
        return {};
    const double round = std::fmod(length, 2 * whole);
    const double place = round > whole ? 2 * whole - round : round;
    return std::ranges::lower_bound(mSamples, place, {}, &Sample::length)->pen;
}

TGObject BrushStroke::Along(const std::vector<TGPoint>& path, bool closed, const TGObject& look) const
{
    // Straight legs get samples too, so that the width can change on them.
    constexpr double kStep = 12;
    std::vector<Sample> samples;
    double length = 0;
    for (size_t i = 0; i < path.size(); ++i) {
        const double leg = i == 0 ? 0 : LineLength(path[i - 1], path[i]);
        const int parts = mSamples.empty() ? 1 : std::max(1, int(leg / kStep));
        for (int part = i == 0 ? parts : 1; part <= parts; ++part) {
            const double share = double(part) / parts;
            samples.push_back({i == 0 ? path[0] : TPt(path[i - 1], path[i], share),
                               PenAt(length + share * leg), length + share * leg});
        }
        length += leg;
    }
    // Round a closed outline the pressure comes back to where it began.
    if (closed)
        for (Sample& sample : samples)
            sample.pen = PenAt(std::min(sample.length, length - sample.length));
    return Painted(samples, look);
}

TGObject BrushStroke::Along(const TGObject& object) const
{
    if (!LargeEnough(object) || mSet.CurrentBrush().BrushType == kLineBrush)
        return {};
    if (mSet.CurrentBrush().BrushType == kSquiggleBrush) {
        Squiggle squiggle(gSquiggleSet);
        return SquiggleObject(object, squiggle, [](const TGObject&) { return true; });
    }
    if (object.ObjectType() == T::line)
        return Along({object.Line().p1, object.Line().p2}, false, object);
    const std::vector<TGPoint> corners = PenPath(object).PolygonRef().Points();
    if (corners.size() < 2)
        return {};
    const bool closed = corners.size() > 2 && corners.front() == corners.back();
    if (object.ObjectType() != T::rect)
        return Along(corners, closed, object);
    TGObject edges(T::grp);
    for (size_t i = 1; i < corners.size(); ++i)
        SelectAppendObj(Along({corners[i - 1], corners[i]}, false, object), edges.GroupList());
    return edges;
}
