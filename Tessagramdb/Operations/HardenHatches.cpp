/*
 * Turns the hatch of an object into a single vector object of separate lines, clipped to the
 * object's outline. HardenHatches() sets gCaptureHatches to a local collector and runs the normal
 * hatch drawing; elements that reach CaptureHatches() in that time go to the collector. It breaks
 * groups and symbols down to dashes and edges, and the lines that remain get the pen of a
 * collected element.
 */
#include "Tessagramdb/Operations/HardenHatches.h"

#include "QuorCommon/TGPoly.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Drawing/DashedLines.h"
#include "Tessagramdb/Drawing/DrawHatch.h"
#include "Tessagramdb/Drawing/MeasureEnv.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGSymbols.h"

#include <QScopedValueRollback>

using T = TGObjectType;

namespace {

/// Collects the parts of hatch elements that are inside an outline.
class HatchCollector
{
public:
    explicit HatchCollector(const TGPolygonRef& outline) : mOutline(outline) {}

    void Add(const TGObject& element)
    {
        if (!element.VisibleObjectTest())
            return;
        if (element.WhatObjInSet(T::grp, T::xtnlGrp))
            for (const TGObject& member : element.GroupList())
                Add(member);
        else if (element.ObjectType() == T::user)
            AddSymbol(element);
        else if (element.PenPattern()) {
            // Replaced until a line is stored, so an element that is clipped away entirely doesn't
            // determine the look.
            if (mLines.empty())
                mLook = element.AttributeRef();
            if (DashIsVisible(element.Attributes()))
                for (const std::vector<TGPoint>& dash : DashesOf(element))
                    AddClippedPoly(TGPolygonRef(dash));
            else
                AddClippedPoly(BuildObjectPoly(&element, kOutlineTolerance));
        }
    }

    const std::vector<TGLine>& Lines() const { return mLines; }
    /// The attributes of the first element.
    const TGAttributeRec& Look() const { return *mLook; }

private:
    void AddSymbol(const TGObject& instance)
    {
        for (const TGObject& member : instance.SymList()) {
            // Moves a copy, since the symbol's own members are shared by its instances.
            TGObject shown = member.Copy();
            TransformUserItem(nullptr, instance, shown, CalcUserOffsetAmnt(nullptr, instance));
            Add(shown);
        }
    }

    void AddClippedPoly(const TGPolygonRef& points)
    {
        for (int i = 0; i < points.LastIndex(); ++i) {
            const TGLine edge = points.GetEdge(i);
            // A dot is a dash with almost no length but distinct ends, and is kept. Other pieces
            // this short are slivers left by clipping, or edges with identical ends, and are
            // dropped.
            const bool isDot = SamePoint(edge.p1, edge.p2) && edge.p1 != edge.p2;
            for (const TGLine& piece : mOutline.Clip(edge))
                if (isDot || !SamePoint(piece.p1, piece.p2))
                    mLines.push_back(piece);
        }
    }

    TGPoly mOutline;
    std::vector<TGLine> mLines;
    // Unset until Add() meets an element with a pen, so call Look() only if there are lines.
    TGSharedResource<TGAttributeRec> mLook;
};

HatchCollector* gCaptureHatches = nullptr;

} // namespace

TGObject HardenHatches(TGPtr<TGDB>, const TGObject* object)
{
    constexpr double kToleranceOfHatching = 0.5;
    HatchCollector collector(BuildObjectPoly(object, kToleranceOfHatching));
    // Restores the previous collector on every way out, so the pointer never outlives this one.
    const QScopedValueRollback capturing(gCaptureHatches, &collector);
    HatchObjectQD(GetMeasureEnv(), object, nullptr);

    TGObject lines = CreateVectorObjectFromLines(collector.Lines());
    if (collector.Lines().empty())
        return lines;
    lines.SetPenColor(collector.Look().PenColor());
    lines.SetLineWidth(collector.Look().PenSize());
    lines.SetEndCaps(collector.Look().EndCaps());
    return lines;
}

bool CaptureHatches(const TGObject* object)
{
    if (gCaptureHatches)
        gCaptureHatches->Add(*object);
    // True while capturing, even if the collector ignored the element.
    return gCaptureHatches;
}

TGObject CreateVectorObjectFromLines(const std::vector<TGLine>& lines)
{
    TGVectorDataRef ends;
    // Each pair of points is one line, so 3 lines give 6 points, and shared ends are repeated.
    for (const TGLine& line : lines)
        ends.Points().insert(ends.Points().end(), {line.p1, line.p2});
    TGObject object(T::vector);
    object.SetVectorData(ends);
    return object;
}
