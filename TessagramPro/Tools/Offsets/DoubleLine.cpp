/*
 * Builds the objects of a double line from its axis. Specs turns side and width into no, one or
 * two offsets, and Parallel makes an edge from each; whether the axis is an edge itself follows
 * from their number. Lines returns separate edges, Linked ties them to the axis, and Band joins
 * the edges from Lines into one outline.
 */
#include "TessagramPro/Tools/Offsets/DoubleLine.h"

#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/ObjectToPoly.h"

namespace {

/// Returns the specifications of the edges next to the axis.
std::vector<aParOffSpec> Specs(const DoubleLine& line)
{
    if (line.width == 0)
        return {};
    // A centered width of 10 gives two edges at a distance of 5; on one side, it gives a single
    // edge at 10. Counterclockwise comes first, which puts left before right.
    if (line.type == kOffsetCentered)
        return {{kCounterclockwise, line.width / 2}, {kClockwise, line.width / 2}};
    return {{line.type == kOffsetLeft ? kCounterclockwise : kClockwise, line.width}};
}

TGObject Parallel(const TGObject& axis, const aParOffSpec& spec)
{
    TGObject parallel;
    spec.SetParOffObj(axis, true, true, parallel);
    return parallel;
}

std::vector<TGPoint> PointsOf(const TGObject& edge)
{
    return edge.EmptyObject() ? std::vector<TGPoint>() : BuildObjectPoly(&edge, kOutlineTolerance).Points();
}

} // namespace

void DoubleLine::FlipSettings()
{
    type = type == kOffsetLeft ? kOffsetCentered : type == kOffsetCentered ? kOffsetRight : kOffsetLeft;
}

std::vector<TGObject> DoubleLine::Lines(const TGObject& axis) const
{
    std::vector<TGObject> lines;
    const std::vector<aParOffSpec> specs = Specs(*this);
    if (specs.size() < 2)
        lines.push_back(axis.Copy());
    // A parallel that comes out empty is left out, so there can be fewer edges than
    // specifications. Band checks for this.
    for (const aParOffSpec& spec : specs)
        if (const TGObject parallel = Parallel(axis, spec); parallel.NotEmptyObject())
            lines.push_back(parallel);
    return lines;
}

TGObject DoubleLine::Linked(const TGObject& axis) const
{
    const std::vector<aParOffSpec> specs = Specs(*this);
    if (specs.empty())
        return axis.Copy();
    TGObject base = axis;
    if (specs.size() > 1)
        base.SetPenPattern(kNonePat());
    const TGObject linked = NewLinkedOffsets(base);
    for (const aParOffSpec& spec : specs)
        AppendLinkedOffset(spec, Parallel(axis, spec), linked);
    UncoverMembers(linked);
    return linked;
}

TGObject DoubleLine::Band(const TGObject& axis, bool filledWithPen) const
{
    const std::vector<TGObject> edges = Lines(axis);
    if (edges.size() < 2)
        return edges.empty() ? TGObject() : edges[0];
    // Runs along the second edge and back along the first. With edges A-B and C-D, the outline is
    // C, D, B, A, C. Without the reversal, it would cross over between the edges.
    std::vector<TGPoint> outline = PointsOf(edges[1]);
    const std::vector<TGPoint> back = PointsOf(edges[0]);
    outline.insert(outline.end(), back.rbegin(), back.rend());
    outline.push_back(outline.front());

    TGObject band = NewObjectLike(axis, TGObjectType::poly);
    band.SetPolygonRef(TGPolygonRef(outline));
    band.SetClosed(true);
    if (filledWithPen && band.PenPattern()) // otherwise nobody would see it
        FillWithPen(band);
    return band;
}
