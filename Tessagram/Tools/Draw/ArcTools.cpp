// The five ways to draw an arc.

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Strokeworks/StandardColors.h"
#include "Tessagram/Tools/TGSimpleObjectToolDelegate.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Edit/CoordinateEditHandlers.h"
#include "Tessagramdb/Edit/ObjectsFromPoints.h"
#include "Tessagramdb/Edit/SimpleEditHandlers.h"
#include "Tessagramdb/Snap/PerpTanSnap.h"

#include <QScopedValueRollback>

#include <cmath>

namespace {

using Entry = TGSimpleObjectToolDelegate;

/// Empty without a sweep, apart from rounding, since the arc would be invisible.
TGObject Arc(const TGRect& circle, double start, double sweep)
{
    if (std::abs(sweep) < 1e-9)
        return {};
    TGObject arc(TGObjectType::arc);
    arc.SetStartAngle(start);
    arc.SetArcAngle(sweep);
    arc.SetUnRtRect(circle);
    return arc;
}

TGObject ArcThrough(const TGPoint& start, const TGPoint& through, const TGPoint& end)
{
    TGRect circle;
    double startAngle, sweep;
    Pt3ArcRad(start, through, end, circle, startAngle, sweep);
    return Arc(circle, startAngle, sweep);
}

TGObject ThreePointArc(Entry& entry)
{
    const TGPoint a = entry.point(0), b = entry.point(1), c = entry.point(2);
    entry.showTicks({a, b, c});
    entry.showLine(a, b);
    entry.showLine(b, c);
    const TGObject arc = ArcThrough(a, b, c);
    if (arc.NotEmptyObject()) {
        for (const TGPoint& end : {a, c})
            entry.tool()->addConstructionItem(
                TGConstructionLine(end, arc.UnRtRect().MidPt(), 0.5, TG_DMA_Color::LightGrayColor()));
    }
    return arc;
}

/// The third point only defines the height above the chord.
TGObject ArcByChord(Entry& entry)
{
    const TGPoint a = entry.point(0), b = entry.point(1), height = entry.point(2);
    entry.showTicks({a, b});
    entry.showLine(a, b);
    if (a == b || b == height)
        return {};
    const TGPoint foot = PerpendicularPt(a, b, height);
    const TGPoint apex = height + (MidPt(a, b) - foot);
    entry.showLine(height, foot);
    entry.showTicks({apex});
    return foot == height ? TGObject() : ArcThrough(a, apex, b);
}

std::optional<TGPoint> HeightDirection(const Entry& entry)
{
    const TGPoint chord = entry.point(1) - entry.point(0);
    return entry.placed() == 2 ? std::optional(TGPoint(chord.v, -chord.h).Normalized()) : std::nullopt;
}

/// Half a circle or a quarter of an ellipse, depending on the tool. Alt switches to the other one.
TGObject ArcBetween(Entry& entry)
{
    TGPoint first = entry.point(0);
    TGPoint second = entry.point(1);
    TGObject arc(TGObjectType::arc);
    SetArcObj(entry.db(), entry.tool()->toolID(), first, second, arc, !entry.optionDown());
    return arc;
}

TGObject ArcByDiameter(Entry& entry)
{
    // If the diameter is perpendicular to an object, the arc is tangent to it.
    if (gPerpTanSnap.TanObj().NotEmptyObject())
        gPerpTanSnap.SwapSnaps();
    entry.showLine(entry.point(0), entry.point(1));
    return ArcBetween(entry);
}

/// The end is on the circle, so its angle alone defines it. It starts without the values typed for the start.
class ArcByRadiusEditHandler : public TGLengthAngleEditHandler
{
public:
    using TGLengthAngleEditHandler::Reset;
    using TGLengthAngleEditHandler::TGLengthAngleEditHandler;

    void Reset() override { ReleaseTypedValues(); }
    bool EditFull() override { return isEndTyped() || TGLengthAngleEditHandler::EditFull(); }
    TGPoint ApplyEditFilter(const TGPoint& point) override
    {
        bool& hasLength = mCoordinates.Lock(kLockLength);
        if (hasLength || !isEndTyped())
            return TGLengthAngleEditHandler::ApplyEditFilter(point);
        const QScopedValueRollback asTyped(hasLength, true);
        mCoordinates.Length() = LineLength(pts()[0], pts()[1]);
        return TGLengthAngleEditHandler::ApplyEditFilter(point);
    }

private:
    bool isEndTyped() const { return pts().size() == 2 && mCoordinates.Lock(kLockAngle); }
};

/// The points are the center, the start and the end. The sweep follows the pointer's path around the center.
class ArcByRadiusDelegate : public TGSimpleObjectToolDelegate
{
public:
    ArcByRadiusDelegate()
        : TGSimpleObjectToolDelegate(
              {.points = 3, .editHandler = TypedAs<ArcByRadiusEditHandler>("Edit - Arc, Radius")})
    {
    }

    void toolBeginEditing() override { mSweep = 0; }
    TGPoint constrainPoint(TGPoint end) override { return db()->RestrictedPt(point(0), end); }

private:
    TGObject createObject() override
    {
        const TGPoint centre = point(0);
        if (centre == point(1))
            return {};
        showLine(centre, point(1));
        showLine(centre, point(2));
        const TGRect circle = RadiusCircle(centre, point(1));
        const double start = FPtToFAngle(circle, point(1));
        // Of all sweeps that end at the pointer, use the one nearest to the previous sweep. After a full
        // turn, reverse it.
        const double direct = FPtToFAngle(circle, point(2)) - start;
        mSweep = direct + kFullTurn * std::round((mSweep - direct) / kFullTurn);
        if (std::abs(mSweep) > kFullTurn)
            mSweep -= std::copysign(2 * kFullTurn, mSweep);
        return Arc(circle, start, mSweep);
    }

    double mSweep = 0;
};

const BuiltInTool kTools[] = {
    {arcByRadiusToolID, kAllAttributes, TGToolWith<ArcByRadiusDelegate>::tool},
    {arcByDiameterToolID, kAllAttributes,
     SimpleTool{2, ArcByDiameter, TypedAs<TGLengthAngleEditHandler>("Edit - Arc, Diameter")}},
    {arc3PtToolID, kAllAttributes,
     SimpleTool{3, ThreePointArc, TypedAs<TGPtEditHandler>("Edit - Arc, 3 Point")}},
    {arcByChordToolID, kAllAttributes,
     SimpleTool{3, ArcByChord,
                [](Entry& entry) {
                    return std::make_shared<TGPlaceEditHandler>(
                        EditBarText(u"Edit - Arc, Chord"_qs), entry.db(), &entry, TGPlaceEditHandler::Start(),
                        [&entry] { return HeightDirection(entry); });
                }}},
    {elipticalArcToolID, kAllAttributes,
     SimpleTool{2, ArcBetween, TypedAs<TGWidthHeightEditHandler>("Edit - Rectangle"), ShiftKind::square}},
};

} // namespace
