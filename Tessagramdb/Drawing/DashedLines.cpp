#include "Tessagramdb/Drawing/DashedLines.h"

#include "QuorCommon/TGPoly.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/EndMarks.h"
#include "Tessagramdb/Geometry/Cuts.h"
#include "Tessagramdb/Geometry/ObjectPolygons.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <array>
#include <numeric>

using T = TGObjectType;

namespace {

/// Points that are closer together are considered the same.
constexpr double kRounding = 0.001;

using Lengths = std::vector<double>;

/// Returns the minimum length of a run for the pattern. A shorter run becomes a single dash.
double ShortestRun(const TGDashedLine& dash)
{
    double length = 0, dashes = 0;
    for (unsigned long i = 0; i <= dash.LastIndex(); ++i) {
        const double part = std::max(0.0, dash.Dash(i));
        length += part;
        dashes += i % 2 == 0 ? part : 0;
    }
    return std::max(length / 2, dashes);
}

/// Returns the pattern, scaled so that whole repeats fill the run. The run ends with an additional dash,
/// unless it is closed. Dashes and gaps alternate.
Lengths FitPattern(double run, const TGDashedLine& dash, bool endsWithDash)
{
    constexpr double kMostRepeats = 100'000; // much finer than any device can show
    Lengths pattern;
    for (unsigned long i = 0; i <= dash.LastIndex(); ++i)
        pattern.push_back(std::max(0.0, dash.Dash(i)));
    const double length = std::accumulate(pattern.begin(), pattern.end(), 0.0);
    if (!(ShortestRun(dash) <= run && run / length < kMostRepeats))
        return {run, 0};
    if (length > run)
        return {run * 0.4, run * 0.2};

    const double lastDash = endsWithDash ? pattern.front() : 0;
    const double repeats = std::round(run / (length + lastDash));
    const double scale = run / (repeats * length + lastDash);
    for (double& part : pattern)
        part *= scale;
    if (pattern.size() % 2 == 1) {
        const Lengths once = pattern;
        pattern.insert(pattern.end(), once.begin(), once.end());
    }
    return pattern;
}

/// Collects the dashes of an outline, which are then stroked together. They are therefore joined at corners,
/// and do not become darker where they overlap if the pen is translucent.
class DashGatherer
{
public:
    DashGatherer() = default;
    DashGatherer(const TGStrokeworks* env, const TGAttributeRec& attributes)
    {
        const Platform::GraphicsContext* context = env->Context();
        if (!context || attributes.Shadow() || !env->GeometryTransform().isIdentity())
            return;
        mVisible = context->ClipBounds();
        mVisible.Outset(context->LineWidth() * kWidestMiter);
    }

    /// Adds a single pattern that continues along all of the points.
    void AddRun(std::span<const TGPoint> points, const TGDashedLine& dash, bool endsWithDash)
    {
        double run = 0;
        for (std::size_t i = 1; i < points.size(); ++i)
            run += LineLength(points[i - 1], points[i]);
        if (run < kRounding)
            return;
        mPattern = FitPattern(run, dash, endsWithDash);
        mRepeat = std::accumulate(mPattern.begin(), mPattern.end(), 0.0);
        mPart = 0;
        mLeft = mPattern.front();
        if (mDashes.empty() || mDashes.back().back() != points.front())
            Begin(points.front());
        for (std::size_t i = 1; i < points.size(); ++i)
            AddSegment(points[i - 1], points[i]);
    }

    std::vector<std::vector<TGPoint>> Take() { return std::move(mDashes); }

    void Stroke(TGStrokeworks* env)
    {
        const bool closes = !mDashes.empty() && mDashes.front().front() == mDashes.back().back();
        if (closes && mDashes.size() > 1) {
            // The last dash ends where the first one starts, so join them.
            mDashes.back().insert(mDashes.back().end(), mDashes.front().begin() + 1, mDashes.front().end());
            mDashes.front().clear();
        }
        env->BeginPath();
        for (const std::vector<TGPoint>& dash : mDashes)
            env->AddLines(dash);
        if (closes && mDashes.size() == 1)
            env->ClosePath();
        env->StrokePath();
    }

private:
    static constexpr double kWidestMiter = 2.818;

    bool InDash() const { return mPart % 2 == 0; }
    void Begin(const TGPoint& point) { mDashes.push_back({point}); }

    void NextPart(const TGPoint& point, const TGPoint& direction)
    {
        if (InDash()) {
            // A dash without length is a dot. It gets a minimal length along the line.
            const bool dot = mDashes.back().size() == 1 && mDashes.back().back() == point;
            mDashes.back().push_back(dot ? point + direction * kRounding : point);
        }
        mPart = (mPart + 1) % mPattern.size();
        mLeft = mPattern[mPart];
        if (InDash())
            Begin(point);
    }

    void AddSegment(const TGPoint& from, const TGPoint& to)
    {
        const double length = LineLength(from, to);
        if (length == 0)
            return;
        const TGPoint direction = (to - from) / length;
        double at = 0;
        // Skip whole repeats outside the visible area, so that zoomed-in views of long lines are drawn
        // quickly.
        const auto skipTo = [&](double place) {
            const double repeats = std::floor((place - at) / mRepeat);
            if (repeats < 1)
                return;
            at += repeats * mRepeat;
            if (InDash())
                Begin(from + direction * at);
        };
        const auto [entry, exit] = VisiblePart(from, to);
        skipTo(entry * length);
        while (at + mLeft < length - kRounding) {
            at += mLeft;
            NextPart(from + direction * at, direction);
            if (at > exit * length)
                skipTo(length);
        }
        mLeft -= length - at;
        if (mLeft <= kRounding)
            NextPart(to, direction);
        else if (InDash())
            mDashes.back().push_back(to);
    }

    /// Returns where a segment enters and leaves the visible area, each from 0 to 1. Both are equal if it is
    /// completely outside.
    std::pair<double, double> VisiblePart(const TGPoint& from, const TGPoint& to) const
    {
        if (mVisible.Null())
            return {0, 1};
        double entry = 0, exit = 1;
        const auto clip = [&](double start, double delta, double low, double high) {
            if (delta == 0) {
                if (start < low || start > high)
                    exit = 0;
                return;
            }
            const double a = (low - start) / delta, b = (high - start) / delta;
            entry = std::max(entry, std::min(a, b));
            exit = std::min(exit, std::max(a, b));
        };
        clip(from.h, to.h - from.h, mVisible.left, mVisible.right);
        clip(from.v, to.v - from.v, mVisible.top, mVisible.bottom);
        return entry < exit ? std::pair(entry, exit) : std::pair(1.0, 1.0);
    }

    Lengths mPattern;
    double mRepeat = 0; ///< the length of one repeat
    std::size_t mPart = 0;
    double mLeft = 0; ///< of the current part
    std::vector<std::vector<TGPoint>> mDashes;
    TGRect mVisible; ///< null if it is unknown
};

/// Adds a separate pattern for each side. Adjacent sides that are too short for that share a pattern.
/// Otherwise a polygon with many short sides would be drawn without gaps, or without the dots of its pattern.
void AddSides(DashGatherer& dashes, std::vector<TGPoint> points, const TGDashedLine& dash, bool closed)
{
    const std::size_t count = points.size() - 1;
    const bool isPlain = dash.LastIndex() <= 1;
    const auto isShort = [&, shortest = isPlain ? ShortestRun(dash) : dash.Length()](std::size_t side) {
        return LineLength(points[side], points[side + 1]) < shortest;
    };
    if (closed && isShort(0) && isShort(count - 1)) {
        std::size_t first = 0;
        while (first < count && isShort(first))
            ++first;
        if (first == count)
            return dashes.AddRun(points, dash, false);
        std::rotate(points.begin(), points.begin() + std::ptrdiff_t(first), points.end() - 1);
        points.back() = points.front();
    }
    for (std::size_t side = 0, next; side < count; side = next) {
        next = side + 1;
        while (isShort(side) && next < count && isShort(next))
            ++next;
        dashes.AddRun(std::span(points).subspan(side, next - side + 1), dash, true);
    }
}

/// Returns the outline. For arcs, this excludes the sides that a fill adds.
TGPolygonRef OutlineOf(const TGObject& object, double tolerance)
{
    if (object.WhatObjInSet(T::arc, T::rtArc, T::dimArc))
        return BuildArcPoly(object.UnRtRect(), object.StartAngle(), object.ArcAngle(), object.RotationAngle(),
                            false, tolerance);
    return BuildObjectPoly(&object, tolerance);
}

bool IsClosed(const TGObject& object, const TGPolygonRef& polygon)
{
    return object.WhatObjInSet(T::poly, T::smooth, T::bez, T::rtArc) ? object.Closed()
                                                                     : polygon.front() == polygon.back();
}

void AddOutlines(DashGatherer& dashes, const TGObject& object, const TGPolygonRef& polygon, bool closed)
{
    const TGDashedLine& dash = *object.Dash();
    for (const TGPolygonRef& outline : OutlinesWithoutCuts(polygon)) {
        std::vector<TGPoint> points = outline.Points();
        if (closed && points.front() != points.back())
            points.push_back(points.front());

        const double meanSide = PolyLength(outline) / outline.LastIndex();
        if (object.WhatObjInSet(T::rect, T::rtRect))
            for (std::size_t i = 1; i < points.size(); ++i)
                dashes.AddRun(std::span(points).subspan(i - 1, 2), dash, true);
        else if (object.ObjectType() == T::poly && dash.Length() / 2 <= meanSide)
            AddSides(dashes, points, dash, closed);
        else
            dashes.AddRun(points, dash, !closed);
    }
}

/// Draws the end mark, and removes the part that it covers from the start of an open outline.
void DrawMarkAtStart(TGStrokeworks* env, const TGObject& object, const TGAttributeRec& attributes,
                     double length, std::vector<TGPoint>& points)
{
    TGPoint tip = points.front();
    TGPoly path;
    for (const TGPoint& point : points)
        path.Append(point);
    TGPoint along = path.CalcPtFromEnd(length, true);
    const TGSharedResource<TGAttributeRec> mark(attributes);
    if (attributes.ArrowAtStart())
        EndMarksOnLine(env, tip, along, object.ObjectType(), mark);
    else
        EndMarksOnLine(env, along, tip, object.ObjectType(), mark);

    // Remove the points that the mark covers, since the stroke would return to its tip otherwise.
    const double covered = LineLength(tip, points.front());
    const bool longer = (tip - points.front()).Dot(along - points.front()) < 0;
    double passed = 0;
    auto next = points.begin() + 1;
    while (!longer && next + 1 != points.end() && (passed += LineLength(next[-1], next[0])) <= covered)
        ++next;
    points.erase(points.begin(), next - 1);
    points.front() = tip;
}

} // namespace

bool DashIsVisible(const TGAttributeRec& attributes)
{
    return attributes.Dash() && attributes.Dash()->Length() > 1;
}

bool HasDashInMiddle(double length, const TGDashedLine& dash)
{
    const Lengths pattern = FitPattern(length, dash, true);
    double left = std::fmod(length / 2, std::accumulate(pattern.begin(), pattern.end(), 0.0));
    std::size_t part = 0;
    while (part + 1 < pattern.size() && left > pattern[part])
        left -= pattern[part++];
    return part % 2 == 0;
}

void DashLine(TGStrokeworks* env, const TGAttributeRec& attributes, const TGPoint& start, const TGPoint& end,
              const TGDashedLine& dash)
{
    DashGatherer dashes(env, attributes);
    dashes.AddRun(std::array{start, end}, dash, true);
    dashes.Stroke(env);
}

std::vector<std::vector<TGPoint>> DashesOf(const TGObject& object)
{
    DashGatherer dashes;
    const TGPolygonRef polygon = OutlineOf(object, kOutlineTolerance);
    if (polygon.size() >= 2 && object.Dash())
        AddOutlines(dashes, object, polygon, IsClosed(object, polygon));
    return dashes.Take();
}

void ArrowsOnPoly(TGStrokeworks* env, const TGObject& object, TGPolygonRef polygon)
{
    if (polygon.size() < 2)
        return;
    std::vector<TGPoint>& points = polygon.Vertices();
    TGAttributeRec attributes = object.Attributes();
    if (object.ArrowAtStart() && object.Arrow1()) {
        attributes.SetArrowAtEnd(false);
        DrawMarkAtStart(env, object, attributes, object.Arrow1()->Length(), points);
    }
    if (object.ArrowAtEnd() && object.Arrow2()) {
        attributes.SetArrowAtStart(false);
        attributes.SetArrowAtEnd(true);
        std::ranges::reverse(points);
        DrawMarkAtStart(env, object, attributes, object.Arrow2()->Length(), points);
        std::ranges::reverse(points);
    }
    polygon.InvalBounds();
}

void FrameDashedObj(TGStrokeworks* env, const TGObject& object)
{
    const TGPolygonRef polygon = OutlineOf(object, CurveTolerance(env));
    if (polygon.size() < 2 || !object.Dash())
        return;
    const bool closed = IsClosed(object, polygon);
    if (object.WhatObjInSet(T::rtArc, T::arc, T::poly, T::smooth, T::bez, T::dimArc) && ShowsEndMarks(object))
        ArrowsOnPoly(env, object, polygon);
    SetStrokeAttributes(env, object.AttributeRef());

    DashGatherer dashes(env, object.Attributes());
    AddOutlines(dashes, object, polygon, closed);
    dashes.Stroke(env);
}
