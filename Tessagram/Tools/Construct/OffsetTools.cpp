// Makes parallel copies of a clicked object, or of one of its straight edges. The second click defines the
// side.

#include "BMUtilities/Cursors.h"
#include "Tessagram/Tools/Construct/OffsetOptions.h"
#include "Tessagram/Tools/Construct/PickingToolDelegate.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Tools/Offsets/LinkedOffsets.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/MeasuredCircle.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/NearestEdges.h"
#include "Tessagramdb/Geometry/OffsetObjects.h"
#include "Tessagramdb/Geometry/TangentCircles.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Operations/StoreObjects.h"

#include <QWidget>

namespace {

using T = TGObjectType;

/// Lines and arcs that were attached to a closed outline have no ends, though they are not marked as closed.
bool HasEnds(const TGObject& object)
{
    if (object.Closed() || !object.WhatObjInSet(T::poly, T::smooth, T::bez))
        return false;
    // An outline that is not marked as closed may still return to its start, so the end points of
    // its polygon are compared. The size test comes first because front() and back() need a point.
    const TGPolygonRef outline = BuildObjectPoly(&object, kOutlineTolerance);
    return outline.size() > 1 && !SamePoint(outline.front(), outline.back());
}

bool IsOpen(const TGObject& object)
{
    return object.WhatObjInSet(T::line, T::arc, T::rtArc) || HasEnds(object);
}

// Drives both tools. The first click fixes mPicked, and from then on the preview and the insertion
// both run through copies(), so they follow the same rules for side, distance and count. The
// derived classes decide which objects qualify and which part of them is copied.
class OffsetDelegate : public PickingToolDelegate
{
public:
    explicit OffsetDelegate(const OffsetOptions& options) : mOptions(options) {}

    void firstPointEntered() override { mPicked = pickSource(); }
    bool isDone() override { return placed() >= 2; }
    /// Shift has another use here: it switches the mode while it is held.
    bool shouldConstrainTrackingPoint() override { return false; }
    std::unique_ptr<QWidget> toolSettingsViewController() override { return mOptions.Strip(); }

protected:
    virtual bool qualifies(const TGObject& object) const = 0;
    /// The part of the picked object that is copied for this pointer position.
    virtual TGObject sourceOf(const TGObject& picked, const TGPoint& pointer) const = 0;
    /// Explains a result that the user may not expect.
    virtual QString remarkOn(const TGObject&) const { return {}; }

private:
    /// For a group, the inner object is the member that was hit.
    Pick pickSource() const
    {
        // A hit that does not qualify is returned as an empty Pick, just like a miss, so callers
        // need only one test. For anything but a group, the whole object replaces the inner one.
        Pick hit = pick(0, discrimAllOn);
        if (hit && !hit.object->WhatObjInSet(T::grp, T::xtnlGrp))
            hit.inner = hit.object;
        return hit && qualifies(hit.inner) ? hit : Pick();
    }
    std::vector<TGObjectSpec> sources() const override { return {mPicked.object}; }

    TGObjectList createObjectsForPreEdit() override { return highlighted({pickSource().inner}); }
    TGObjectList createObjectsForTracking() override
    {
        // Passing an empty string when there is nothing to remark keeps an earlier remark from
        // staying in the strip.
        SayInStrip(mPicked ? remarkOn(mPicked.inner) : QString());
        return createObjectsForInsertion();
    }
    TGObjectList createObjectsForInsertion() override { return mPicked ? copies() : giveUp(); }

    /// Near the picked object, the pointer may snap to a point on it or on its other side. The unsnapped
    /// pointer then defines the side.
    TGPoint place() const
    {
        const TGPoint pointer = tool()->rawPointAtIndex(1), snapped = point(1);
        const TGObject source = sourceOf(mPicked.inner, pointer);
        TGLine edge;
        GetClosestEdge(pointer, source, edge);
        // The vector from the object to a point. Two such vectors have a positive dot product if
        // they point to the same side. For an edge along y = 0 and a pointer at (5, 3), a snap to
        // (6, 4) gives 12 and is used. A snap to (5, 0) gives 0 and one to (5, -2) gives -6, so
        // the unsnapped pointer is used.
        const auto away = [&](const TGPoint& from) {
            return from - PerpendicularPtOnObj(source, edge.p1, edge.p2, from);
        };
        return away(pointer).Dot(away(snapped)) > kCoincidence ? snapped : pointer;
    }

    TGObjectList copies() const
    {
        const StLayerOfList layer(db(), mPicked.object.List());
        const TGPoint pointer = place();
        TGObject source = sourceOf(mPicked.inner, pointer);
        // Applied to the source before any copy is made, so the copies are built from an object
        // that already has the tool's attributes.
        if (!mOptions.useObjectAttributes.get())
            ApplyToolAttributesToObject(source);
        const double step = mOptions.offset.On(db());
        // The inequality acts as an exclusive or: holding the key turns a fixed distance into one
        // that follows the pointer, and the other way round.
        const bool interactive = mOptions.interactive.get() != TGDB::ConstrainRequested();
        const bool single = mOptions.singleIncrement.get();
        // A stored count of zero or less still makes one copy.
        const int count = std::max(mOptions.count.get(), 1);
        const auto distance = [&] { return ParallelDistance(source, pointer, step, interactive, single); };
        if (tool()->phase() == TGDrawingPhase::insertion)
            SayIfUnseen(db(), distance());
        // Outlines with ends leave here, so the polygon preview and the label handling below do
        // not apply to them.
        if (HasEnds(source))
            return OpenParallels(source, pointer, distance(), count);
        // Only the preview is simplified. At insertion the source stays a curve, so the stored
        // copies are made from the real shape.
        if (tool()->phase() != TGDrawingPhase::insertion && source.WhatObjInSet(T::smooth, T::bez))
            source = ObjectToPoly(source, kOutlineTolerance); // a finer preview would lag behind the pointer
        const TGObjectList copies = CreateParallelOffsetObjects(db(), listOf({source}).LastObject(), pointer,
                                                                step, interactive, single, count);
        if (mOptions.useObjectAttributes.get() && !IsOpen(source))
            for (TGObject& copy : copies)
                KeepOneLabel(source, copy);
        return copies;
    }

    // Sets up the side once, from the edge nearest to the pointer, and then changes only the
    // distance, so all copies share that setup.
    TGObjectList OpenParallels(const TGObject& source, const TGPoint& pointer, double distance,
                               int count) const
    {
        db()->SetIDCursor(kTargetCursor);
        TGLine edge;
        GetClosestEdge(pointer, source, edge);
        aParOffSpec parallel;
        parallel.clipLevel = kClipAll;
        TGPoint foot;
        parallel.GetBSplineOffset(edge.p1, edge.p2, pointer, foot, false, 0, distance);
        TGObjectList copies;
        // A distance of 12 with three copies gives 12, 24 and 36. A distance of zero or less gives
        // an empty list.
        for (int i = 1; i <= count && distance > 0; ++i) {
            parallel.distance = i * distance;
            TGObject copy;
            parallel.SetParOffObj(source, true, true, copy);
            // The first distance that yields no object ends the series; the nearer copies are
            // kept.
            if (!copy.NotEmptyObject())
                break;
            copies.Append(db(), copy);
        }
        return copies;
    }

    // A reference, so the options must outlive the delegate. Both derived classes pass a global
    // instance.
    const OffsetOptions& mOptions;
    // Set at the first click and not picked again while the pointer moves. If it is empty,
    // tracking and insertion give up.
    Pick mPicked;
};

class TGParallelOffsetToolDelegate : public OffsetDelegate
{
public:
    TGParallelOffsetToolDelegate() : OffsetDelegate(kParallelOffsetOptions) {}

private:
    bool qualifies(const TGObject& object) const override { return TakesParallelOffset(object); }
    TGObject sourceOf(const TGObject& picked, const TGPoint&) const override { return picked.Copy(); }
    QString remarkOn(const TGObject& source) const override
    {
        // True circles and circular arcs get no remark, since CircleOf finds a circle for them.
        return source.WhatObjInSet(T::oval, T::rOval, T::arc, T::rtArc) && !CircleOf(source)
                   ? u"The copy is an ellipse, too. For an even distance, convert the original to a "
                     "Bezier curve first"_qs
                   : QString();
    }
};

class TGOffsetLineToolDelegate : public OffsetDelegate
{
public:
    TGOffsetLineToolDelegate() : OffsetDelegate(kOffsetLineOptions) {}

private:
    bool qualifies(const TGObject& object) const override
    {
        // Only the existence of a straight edge matters here, so any point will do for the search.
        return NearestStraightEdge({}, object).has_value();
    }

    // Chooses the edge anew for each pointer position, so the copied edge can change until the
    // second click.
    TGObject sourceOf(const TGObject& picked, const TGPoint& pointer) const override
    {
        TGLine edge = NearestStraightEdge(pointer, picked).value_or(TGLine());
        GetClosestEdge(pointer, picked, edge); // for a region, this never returns a cut
        if (picked.ObjectType() == T::rrect) {
            // The straight part of a side ends where the rounding begins. With a corner diameter
            // of 20, a side of 100 loses 10 at each end and leaves a line of 80.
            const TGPoint corner = edge.Delta().Normalized() * (CornerDiameter(picked) / 2);
            edge = TGLine(edge.p1 + corner, edge.p2 - corner);
        }
        TGObject line = NewEdgeLike(picked, T::line);
        line.SetLine(edge);
        return line;
    }
};

using TGParallelOffsetTool = TGToolWith<TGParallelOffsetToolDelegate>;
using TGOffsetLineTool = TGToolWith<TGOffsetLineToolDelegate>;

// Nothing else here refers to these two objects. Constructing them is what passes each tool's ID,
// attribute set and function to BuiltInTool.
const BuiltInTool kParallelOffset(parallelOffsetToolID, kAllAttributes, TGParallelOffsetTool::tool);
const BuiltInTool kOffsetLine(offsetLineToolID, kLineAttributes, TGOffsetLineTool::tool);

} // namespace
