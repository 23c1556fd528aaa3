/*
 * Collects the pen samples of a freehand stroke and turns them into an object, either an open line
 * or a filled outline of all the area that the nib covers. Add records raw samples, Finished
 * returns a corrected copy, and Painted gives each sample a radius and an angle before
 * BrushOutline unites the areas. Ink builds the same areas piece by piece while the stroke grows,
 * and keeps the finished ones between calls. Strokes along other objects also end in Painted, but
 * take their points from the object and only the pen states from the samples, which PenAt looks up
 * by length.
 */
#include "TessagramPro/Tools/Freehand/BrushStroke.h"

#include "QuorCommon/TGBezier.h"
#include "QuorCommon/TGPoly.h"
#include "TessagramPro/Feedback/FeedbackTarget.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Tools/Freehand/BrushOutline.h"
#include "TessagramPro/Tools/Freehand/DrawnByHand.h"
#include "TessagramPro/Tools/Freehand/SimplifySquiggle.h"
#include "TessagramPro/Tools/Freehand/SquiggleObjects.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Geometry/CubicFit.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/FitCurves.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

/// How often the points are smoothed.
constexpr size_t kRounds = 3;

/// Returns an object with the attributes of the ink. It has a pen even if the shape has only a fill.
TGObject InkOf(const TGObject& look)
{
    TGObject ink = NewObjectLike(look, T::poly);
    // AdoptSketchAttr later fills the outline with the pen's attributes, so a shape without a pen
    // would leave nothing to paint with.
    if (!ink.PenPattern())
        ink.SetPenPattern(kBlackPat());
    ink.SetGradient({});
    ink.SetHatch({});
    RemoveLabels(ink); // they would measure the ink, and text would follow its outline
    return ink;
}

/// Returns the ink of a shape. If the shape has text along its outline, this stays in place.
TGObject WithTextOf(const TGObject& shape, const TGObject& ink)
{
    // Empty ink passes through, so that the caller still sees an empty result and not a group that
    // holds only the text.
    if (!shape.TextOnPath() || ink.EmptyObject())
        return ink;
    // The text needs a path to follow, and the outline of the ink would lead it around the stroke.
    // A copy of the shape's own path, with neither pen nor fill, carries it instead.
    TGAttributeRec look;
    look.SetPenPattern(kNonePat());
    look.SetFillPattern(kNonePat());
    look.SetTextOnPath(shape.TextOnPath());
    TGObject way = PenPath(shape);
    way.SetAttributes(look);
    TGObject both = ink;
    // Ink along several outlines or sides is already a group. The path joins that group, which
    // saves a nested one.
    if (ink.ObjectType() != T::grp) {
        both = TGObject(T::grp);
        SelectAppendObj(ink, both.GroupList());
    }
    SelectAppendObj(way, both.GroupList());
    return both;
}

/// Gives a filled outline the look of the line that it replaces: the fill gets the pen's attributes, and the
/// pen is removed.
void AdoptSketchAttr(const TGObject& source, TGObject& outline)
{
    // The order matters: the fill is made from the pen that was just copied, so the pen can be
    // removed only at the end.
    SetAttrLike(source, outline);
    FillWithPen(outline);
    outline.SetPenPattern(kNonePat());
}

// Shapes for a nib that only touches the paper

TGObject FlatDab(const BrushSample& sample, const TGObject& look)
{
    // A flat nib that doesn't move covers no area that could be filled. The dab is therefore a
    // line that keeps its pen, and with a radius of 5 it is 10 long.
    TGObject line = NewObjectLike(look, T::line);
    line.SetLinePts(RadialPt(sample.point, sample.angle, sample.radius),
                    RadialPt(sample.point, sample.angle, -sample.radius));
    return line;
}

TGObject OvalDab(const BrushSample& sample, const BrushNib& nib)
{
    TGObject oval(T::oval);
    oval.SetUnRtRect(TGRect(sample.point, sample.radius * nib.minorFactor, sample.radius));
    // A circle looks the same at every angle, so only a narrower oval is rotated.
    if (nib.minorFactor < 1)
        RotateTheObj(nullptr, &oval, -sample.angle, sample.point);
    return oval;
}

/// Returns the squiggle with its ink blots, or an empty object if the object is too small to wobble.
TGObject Squiggled(const TGObject& object)
{
    Squiggle squiggle(gSquiggleSet);
    return SquiggleObject(object, squiggle, [](const TGObject&) { return true; });
}

QPainterPath PathOf(const std::vector<std::vector<TGPoint>>& pieces)
{
    QPainterPath path;
    // Neighboring pieces overlap. With the odd-even rule, the overlaps would become holes.
    path.setFillRule(Qt::WindingFill);
    for (const std::vector<TGPoint>& piece : pieces) {
        path.addPolygon(QPolygonF(QList<QPointF>(piece.begin(), piece.end())));
        path.closeSubpath();
    }
    return path;
}

// The limits are a length of 4 for lines, and an average of width and height of 10 for the listed
// shapes: 16 by 4 is just enough, 12 by 6 is not. Polygons pass at any size, and all other types
// fail.
bool LargeEnough(const TGObject& object)
{
    if (object.ObjectType() == T::line)
        return LineLength(object.Line().p1, object.Line().p2) >= 4;
    const TGRect rect = object.UnRtRect();
    return object.ObjectType() == T::poly ||
           (object.WhatObjInSet(T::rect, T::rtRect, T::rrect, T::rtArc, T::arc, T::oval, T::rOval) &&
            (rect.Width() + rect.Height()) / 2 >= 10);
}

} // namespace

// Replaces the last sample, instead of adding one, while both it and the new point are closer than
// `closest` to the sample before it. With a limit of 3 and points at 0, 2, 2.5 and 5 on a line,
// 2.5 replaces 2, and 5 is added. In 0, 8, 1 the 8 stays, because it is the tip of a turn.
void BrushStroke::Add(TGPoint point, const PenState& pen, double closest)
{
    const auto after = [&](const Sample& last) {
        return Sample{point, pen, last.length + LineLength(last.point, point)};
    };
    if (mSamples.empty()) {
        mSamples.push_back({point, pen, 0});
    } else if (mSamples.size() > 1 && LineLength(mSamples.end()[-2].point, point) < closest &&
               LineLength(mSamples.end()[-2].point, mSamples.back().point) < closest) { // it is no tip
        // The length counts on from the sample that stays, so the detour over the replaced point
        // isn't included. Lengths thus never decrease, which the binary search in PenAt needs.
        mSamples.back() = after(mSamples.end()[-2]);
    } else {
        mSamples.push_back(after(mSamples.back()));
    }
    // A pen that has just touched the tablet doesn't report its pressure yet.
    if (mSamples.size() == 2)
        mSamples.front().pen.pressure = pen.pressure;
}

std::vector<BrushStroke::Sample> BrushStroke::Finished() const
{
    constexpr double kLifted = 0.012;
    std::vector<Sample> samples = mSamples;
    // So little pressure at the end comes from lifting the pen. Without the value of the sample
    // before, the stroke would suddenly become thin there.
    if (samples.size() > 3 && samples.back().pen.pressure <= kLifted)
        samples.back().pen.pressure = samples.end()[-2].pen.pressure;
    if (mSet.ShakeyLine)
        return samples;
    // Each round moves a point halfway to the middle of its neighbors: heights of 0, 4, 0 become
    // 0, 2, 0. The copy makes sure that a round uses only results of the previous one, so a
    // changed point affects one more sample per round. Ink depends on this. The end points stay in
    // place, and the lengths remain those of the raw stroke.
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
    // The sizes are diameters. From 2 to 10, a pressure of 0.5 gives 6, and so a radius of 3. A
    // brush with a fixed width uses the full share and gets 5. The lower limit keeps some width at
    // zero pressure, even if the smallest size is 0.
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
    if (IsLine())
        return LineOf(samples, look);
    // ConvertToBez acts twice: here on the middle line of the stroke, and in Painted on the
    // outline around it.
    return Painted(mSet.ConvertToBez ? Smoothed(samples) : samples, look);
}

std::vector<BrushStroke::Sample> BrushStroke::Smoothed(const std::vector<Sample>& samples) const
{
    if (samples.size() < 2)
        return samples;
    std::vector<TGPoint> points;
    for (const Sample& sample : samples)
        points.push_back(sample.point);
    // A hand starts and stops with a jerk. So, for the directions at the ends of a long stroke, use points
    // farther inside.
    const size_t last = points.size() - 1, inwards = std::clamp<size_t>(last / 8, 1, 5);
    // Both directions point into the stroke, so the second one runs backwards. With 25 samples
    // they reach 3 samples inwards, and from 41 samples on they reach 5.
    const CubicFit::Stretch whole{points, (points[inwards] - points[0]).Normalized(),
                                  (points[last - inwards] - points[last]).Normalized()};
    // The error shrinks with the square of a pixel: at a zoom of 2, a pixel is 0.5 and the error a
    // quarter. A stroke drawn at a higher zoom is followed more closely.
    const double pixel = 1 / mZoom, error = mSet.StdCurveErr() * pixel * pixel;
    TGPoly way;
    for (const TGBezier& part : CubicFit::Chain(whole, error, CubicFit::Handles::leastSquares))
        part.Flatten(way, kOutlineTolerance * pixel);

    const TGPolygonRef curve = way;
    const std::vector<double> lengths = BuildLTable(curve);
    // Places a sample about every 2 pixels: a curve of length 101 at zoom 1 gets 50 steps, and so
    // 51 samples.
    const int steps = std::max(1, int(lengths.back() / (2 * pixel)));
    std::vector<Sample> smooth;
    for (int step = 0; step <= steps; ++step) {
        const double share = double(step) / steps;
        // The curve and the raw stroke differ in length, so the share is applied to each. Halfway
        // along a curve of 100 for a stroke of 120, the pen comes from 60, but the sample's length
        // is 50.
        smooth.push_back(
            {GetTPoint(share, lengths, curve), PenAt(share * samples.back().length), share * lengths.back()});
    }
    // PenAt reads the raw samples, where the last pressure may be that of a lifted pen. Finished
    // has corrected it in `samples`.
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
    // A line brush takes the same way out as a line too small to wobble: the empty object selects
    // the plain line.
    const TGObject squiggled = mSet.CurrentBrush().BrushType == kLineBrush ? TGObject() : Squiggled(line);
    return squiggled.EmptyObject() ? line : squiggled;
}

BrushNib BrushStroke::NibFor(const std::vector<Sample>& samples) const
{
    const aBrush& brush = mSet.CurrentBrush();
    // The last sample decides for the whole stroke. The nib can therefore change while drawing,
    // and Ink then starts again.
    const bool hasTilt = !samples.empty() && samples.back().pen.hasTilt;
    BrushNib nib;
    if (brush.BrushType == kCalligraphicBrush)
        nib.shape = BrushNib::flat;
    else if (brush.BrushType == kQuillBrush)
        nib.shape = hasTilt ? BrushNib::flat : BrushNib::band;
    else if (brush.BrushType != kRoundBrush && hasTilt)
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
    const std::vector<BrushSample> held = Held(samples);
    const BrushNib nib = NibFor(samples);
    const bool isDab = !held.empty() && std::ranges::all_of(held, [&](const BrushSample& sample) {
        return AlmostEqualPt(sample.point, held.front().point);
    });
    const TGObject ink = InkOf(look);
    // This must come before OvalDab, which knows only ellipses.
    if (isDab && nib.shape != BrushNib::ellipse)
        return FlatDab(held.front(), ink);
    TGObject outline =
        isDab ? OvalDab(held.front(), nib) : BrushOutline(BrushPieces(held, nib), mSet.ConvertToBez);
    if (outline.NotEmptyObject())
        AdoptSketchAttr(ink, outline);
    return outline;
}

const BrushInk& BrushStroke::Ink()
{
    constexpr size_t kAreasOfPart = 32;
    const std::vector<Sample> samples = Finished();
    // Areas made with another nib can't be continued, so a change discards everything collected so
    // far.
    if (const BrushNib nib = NibFor(samples); !mGrowth || mGrowth->sweep.Nib() != nib)
        mGrowth.emplace(nib);
    auto& [sweep, settled, drying, ink] = *mGrowth;
    // Replacing the last sample changes the three before it through the rounds of smoothing, so a
    // sample is settled once four follow it. Of 10 samples, 0 to 5 are settled and 6 to 9 are not.
    for (; settled + kRounds + 1 < samples.size(); ++settled) { // the next point can still move the rest
        sweep.Add(Held(samples[settled]), drying);
        if (drying.size() >= kAreasOfPart)
            ink.dry.push_back(PathOf(std::exchange(drying, {})));
    }
    // BrushPieces gets a copy of the sweep, so the unsettled samples leave no trace in the kept
    // one. The copy still knows the last settled sample, which joins the wet part to the rest
    // without a gap.
    std::vector<std::vector<TGPoint>> wet = BrushPieces(Held(std::span(samples).subspan(settled)), sweep);
    // Settled areas that don't fill a part yet are in no dry path, so they are painted with the
    // wet ones.
    wet.insert(wet.end(), drying.begin(), drying.end());
    ink.wet = PathOf(wet);
    return ink;
}

void DrawInk(const FeedbackTarget& target, const QPainterPath& ink)
{
    const FernColor color = NewToolObject(T::poly).PenColor();
    target.Paint(ink, FeedbackPaint::Fill(color.GetNSColor()));
}

// Along other objects

/// Beyond the end of the stroke, goes back along it, and then forward again.
PenState BrushStroke::PenAt(double length) const
{
    const double whole = mSamples.empty() ? 0 : mSamples.back().length;
    if (!(whole > 0))
        return {};
    // For a stroke of 100, a length of 130 gives 70, and 250 gives 50. The place is never beyond
    // the stroke, so the search always finds a sample.
    const double round = std::fmod(length, 2 * whole);
    const double place = round > whole ? 2 * whole - round : round;
    return std::ranges::lower_bound(mSamples, place, {}, &Sample::length)->pen;
}

TGObject BrushStroke::LineAlong(const TGPolygonRef& path, const TGObject& look) const
{
    if (!mSet.ShakeyLine)
        return {};
    std::vector<TGPoint> stroke;
    for (const Sample& sample : mSamples)
        stroke.push_back(sample.point);
    TGObject line = NewObjectLike(look, T::poly);
    // Each outline is redrawn by itself, with the raw points of the stroke as the model.
    line.SetPolygonRef(RedrawOutlines(path, [&stroke](const TGPolygonRef& outline) {
        return TGPolygonRef(DrawnByHand(outline.Points(), stroke));
    }));
    line.SetClosed(path.front() == path.back());
    return line;
}

TGObject BrushStroke::Along(const std::vector<TGPoint>& path, bool closed, const TGObject& look) const
{
    // Long legs get samples in between, so that the width can change along them.
    constexpr double kStep = 12;
    std::vector<Sample> samples;
    double length = 0;
    for (size_t i = 0; i < path.size(); ++i) {
        const double leg = i == 0 ? 0 : LineLength(path[i - 1], path[i]);
        // A leg of 40 gets 3 parts of about 13. Without a recorded stroke the pen is the same
        // everywhere, so the corners are enough.
        const int parts = mSamples.empty() ? 1 : std::max(1, int(leg / kStep));
        for (int part = i == 0 ? parts : 1; part <= parts; ++part) {
            const double share = double(part) / parts;
            samples.push_back({i == 0 ? path[0] : TPt(path[i - 1], path[i], share),
                               PenAt(length + share * leg), length + share * leg});
        }
        // At the end, this is the length of the whole path, which the closed case needs to mirror
        // the pen: at 150 of 200, it uses the state at 50.
        length += leg;
    }
    // Around a closed outline, the pressure must end as it started.
    if (closed)
        for (Sample& sample : samples)
            sample.pen = PenAt(std::min(sample.length, length - sample.length));
    return Painted(samples, look);
}

TGObject BrushStroke::Along(const TGObject& object) const
{
    if (!LargeEnough(object))
        return {};
    if (mSet.CurrentBrush().BrushType == kSquiggleBrush)
        return Squiggled(object);
    const TGPolygonRef path = object.ObjectType() == T::line
                                  ? TGPolygonRef(std::vector{object.Line().p1, object.Line().p2})
                                  : PenPath(object).PolygonRef();
    const std::vector<TGPoint>& corners = path.Points();
    if (corners.size() < 2)
        return {};
    if (mSet.CurrentBrush().BrushType == kLineBrush)
        return LineAlong(path, object);
    const bool closed = corners.size() > 2 && corners.front() == corners.back();
    const std::vector<TGPolygonRef> outlines = OutlinesWithoutCuts(path);
    // A rectangle goes on even with a single outline, because its sides are painted as separate
    // strokes.
    if (object.ObjectType() != T::rect && outlines.size() == 1)
        return WithTextOf(object, Along(corners, closed, object));
    TGObject strokes(T::grp);
    const auto add = [&](const std::vector<TGPoint>& way, bool isClosed) {
        SelectAppendObj(Along(way, isClosed, object), strokes.GroupList());
    };
    // Several outlines, such as a shape with holes, are each painted as a closed stroke. Otherwise
    // each side becomes an open stroke of its own, and the pen starts from the beginning of the
    // recorded stroke every time.
    if (outlines.size() > 1)
        for (const TGPolygonRef& outline : outlines)
            add(outline.Points(), true);
    else
        for (size_t i = 1; i < corners.size(); ++i)
            add({corners[i - 1], corners[i]}, false);
    return WithTextOf(object, strokes);
}
