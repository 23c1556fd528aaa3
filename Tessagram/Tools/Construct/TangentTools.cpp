// Objects that are tangent to picked objects: a circle that touches three lines, one between three circles,
// an arc from circle to circle, and the round end of a slot.

#include "QuorCommon/ArcFunctions.h"
#include "QuorCommon/TGAngles.h"
#include "QuorCommon/Turns.h"
#include "Tessagram/Tools/Construct/CuttingOption.h"
#include "Tessagram/Tools/Construct/PickSequenceDelegate.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Drawing/ConstructionItems.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Pieces.h"
#include "Tessagramdb/Geometry/TangentArc.h"
#include "Tessagramdb/Operations/CutArcs.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"
#include "Tessagramdb/Preferences/PreferredLength.h"

#include <cmath>

namespace {

using T = TGObjectType;

// Four tools build a circle or an arc from picked objects. PickSequenceDelegate supplies the
// picks, construct() turns them into an object, or an empty one if there is no solution, and three
// of the tools can also alter the picked objects in changePicked(). Those three keep the geometry
// from construct() in members that changePicked() reads, so it may only run after a successful
// construct(). The line helpers return the new parts of a line as Ways, where an empty list means
// no change.
constexpr double kSamePlace = 0.001;

const SelDiscrimT kLines(T::line, true);
const SelDiscrimT kRoundKinds = Kinds({T::oval, T::rOval, T::arc, T::rtArc});

constexpr CuttingOption kThreeLineCircleCutting{"ThreeLineCircle_TrimSetting", "Split or Extend"};
constexpr CuttingOption kSlotCutting{"TGSlotTool_TrimSetting", "Split or Extend", "Trim"};

TGObject Oval(const std::optional<Circle>& circle)
{
    if (!circle)
        return {};
    TGObject oval(T::oval);
    oval.SetDataRect(circle->Box());
    return oval;
}

TGObject Arc(const Circle& circle, double start, double sweep)
{
    TGObject arc(T::arc);
    arc.SetUnRtRect(circle.Box());
    arc.SetStartAngle(start);
    arc.SetArcAngle(sweep);
    return arc;
}

// Lines, and points that are on them or on their extension.

using Ways = std::vector<TGLine>;

/// Replaces the line by these parts. If there are none, the line stays as it is. Where it is split, there are
/// no arrowheads.
void ReplaceLine(TGPtr<TGDB> db, const TGObjectSpec& line, const Ways& ways)
{
    if (ways.empty())
        return;
    std::vector<TGObject> pieces;
    for (const TGLine& way : ways) {
        pieces.emplace_back(line->Copy()).SetLine(way);
        if (ways.size() > 1)
            KeepOuterHeads(*line, pieces.back());
    }
    ReplaceKeepingSelection(db, line, pieces);
}

// The tolerance keeps a line that already ends at the point from being split into itself and a
// sliver.
bool EndsAt(const TGLine& line, const TGPoint& point)
{
    return EqualTPt(line.p1, point, kSamePlace) || EqualTPt(line.p2, point, kSamePlace);
}

bool Reaches(const TGLine& line, const TGPoint& point)
{
    // The vectors from the point to both ends are opposed if it lies between them. On a line from
    // 0 to 10, point 4 gives -4 * 6 = -24, and point 12 gives -12 * -2 = 24. This is only valid
    // for points on the line or its extension.
    return (line.p1 - point).Dot(line.p2 - point) <= 0;
}

TGLine WithNearerEndAt(const TGLine& line, const TGPoint& point)
{
    return LineLength(line.p1, point) < LineLength(line.p2, point) ? TGLine(point, line.p2)
                                                                   : TGLine(line.p1, point);
}

/// Splits the line at the foot of the perpendicular from the center, or extends it to there.
Ways ExtTrimLineToPoint(const TGLine& line, const TGPoint& centre)
{
    // On a line from 0 to 10, a foot at 4 gives 0-4 and 4-10, a foot at 12 gives 0-12, and a foot
    // at 10 gives nothing.
    const TGPoint foot = line.PerpendicularPt(centre);
    if (EndsAt(line, foot))
        return {};
    if (Reaches(line, foot))
        return {TGLine(line.p1, foot), TGLine(foot, line.p2)};
    return {WithNearerEndAt(line, foot)};
}

/// Ends the line at the foot of the perpendicular from the center. Returns nothing, to leave the line
/// unchanged, if all of it is beyond that, on the side of the cap.
Ways TrimDeleteLine(const TGLine& line, const TGPoint& centre, const TGPoint& bulge)
{
    const TGPoint foot = line.PerpendicularPt(centre);
    // The end that lies farther in the direction of the bulge is given up and the other is kept.
    // For a line from 0 to 10 and a bulge towards 10, a foot at 6 gives 0-6, a foot at 12 extends
    // it to 0-12, and a foot at -2 gives nothing. With the bulge towards 0, a foot at 6 gives
    // 6-10, so the line keeps its direction.
    const bool startIsAhead = line.Delta().Dot(bulge) < 0;
    const TGPoint kept = startIsAhead ? line.p2 : line.p1;
    if (EndsAt(line, foot) || (kept - foot).Dot(bulge) >= 0)
        return {};
    return {startIsAhead ? TGLine(foot, kept) : TGLine(kept, foot)};
}

class TGThreeLineCircleToolDelegate : public PickSequenceDelegate
{
public:
    // Three lines are picked; the fourth point is only a position, which construct() passes to
    // ThreeLineArc().
    TGThreeLineCircleToolDelegate() : PickSequenceDelegate(3, kLines, 4) {}

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        return kThreeLineCircleCutting.Strip(u"TGThreeLineCircleToolOptionsController"_qs);
    }

private:
    TGObject construct(const std::vector<Pick>& picks) override
    {
        const std::array lines = {picks[0].object->Line(), picks[1].object->Line(), picks[2].object->Line()};
        mCircle = ThreeLineArc(lines, tool()->rawPointAtIndex(3));
        // showExtension() dereferences mCircle, so it must not run without a circle.
        if (mCircle && changesPicked())
            std::ranges::for_each(lines, [this](const TGLine& line) { showExtension(line); });
        return Oval(mCircle);
    }

    void showExtension(const TGLine& line) const
    {
        // Only a line that the circle touches beyond its ends gets a preview, since a split does
        // not change its course.
        if (const TGPoint foot = line.PerpendicularPt(mCircle->centre); !Reaches(line, foot))
            tool()->addConstructionItem(
                TGConstructionLine(WithNearerEndAt(line, foot), 1, TGUserDefaults::HiliteColor()));
    }

    bool changesPicked() const override { return kThreeLineCircleCutting.Value() == kSplit; }
    void changePicked(const std::vector<Pick>& picks) override
    {
        for (const Pick& line : picks)
            ReplaceLine(db(), line.object, ExtTrimLineToPoint(line.object->Line(), mCircle->centre));
    }

    std::optional<Circle> mCircle;
};

class TGThreeCircleCircleToolDelegate : public PickSequenceDelegate
{
public:
    TGThreeCircleCircleToolDelegate() : PickSequenceDelegate(3, kRoundKinds, 3) {}

private:
    TGObject construct(const std::vector<Pick>& picks) override
    {
        const auto a = CircleOf(picks[0].object), b = CircleOf(picks[1].object),
                   c = CircleOf(picks[2].object);
        const TGObject circle = a && b && c ? Oval(ThreeArcArc({*a, *b, *c})) : TGObject();
        // construct() also runs while the pointer moves, so the message waits for the insertion.
        if (circle.EmptyObject() && tool()->phase() == TGDrawingPhase::insertion)
            SayUntilNextPress(u"No circle touches all three from outside"_qs);
        return circle;
    }
};

class TGTangentArcToolDelegate : public PickSequenceDelegate
{
public:
    TGTangentArcToolDelegate() : PickSequenceDelegate(2, kRoundKinds, 3) {}

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        auto strip = std::make_unique<FormPane>(u"TGTangentArcToolOptionsController"_qs, Form::Strip);
        strip->segments("drawingModeControl", {{"Pointer", true}, {"Fixed", false}},
                        PREFERRED(TangentArcInteractive));
        // The radius must be positive, and the field is disabled in pointer mode because
        // construct() then ignores it.
        strip->length({"radiusField", "Radius:"}, PREFERRED_LENGTH(TangentArcRadius))
            .Accepts([](double radius) { return radius > 0; })
            .EnabledWhen([] { return !TGUserDefaults::TangentArcInteractive(); });
        strip->check({"insideAngleButton", "Inside angle"}, PREFERRED(TangentArcInsideAngle));
        strip->check({"trimButton", "Split"}, PREFERRED(TangentArcTrim))
            .Tip(u"Opens circles and splits arcs where the new arc touches them; all pieces stay"_qs);
        return strip;
    }

private:
    TGObject construct(const std::vector<Pick>& picks) override
    {
        const auto a = CircleOf(picks[0].object), b = CircleOf(picks[1].object);
        if (!a || !b)
            return {};
        const TangentArcs arcs(*a, *b, picks[0].at, picks[1].at);
        const TGPoint pointer = tool()->rawPointAtIndex(2);
        mArc = TGUserDefaults::TangentArcInteractive()
                   ? arcs.Through(pointer)
                   : arcs.WithRadius(PREFERRED_LENGTH(TangentArcRadius).On(db()), pointer);
        if (!mArc)
            return {};
        showPoints({mArc->onA, mArc->onB});
        // This is the rest of the same circle, run the other way from the same start: a sweep of
        // kPi / 2 becomes -3 * kPi / 2, and both arcs end at the same point. copysign() makes it
        // work for negative sweeps too.
        const double complement = mArc->sweep - std::copysign(2 * kPi, mArc->sweep);
        return Arc(mArc->circle, mArc->start,
                   TGUserDefaults::TangentArcInsideAngle() ? mArc->sweep : complement);
    }

    bool changesPicked() const override { return TGUserDefaults::TangentArcTrim(); }
    void changePicked(const std::vector<Pick>& picks) override
    {
        TrimCircleArc(picks[0].object, mArc->onA);
        TrimCircleArc(picks[1].object, mArc->onB);
    }

    // The same point is passed as both cut positions, so the object is parted at one place and no
    // stretch is taken out.
    void TrimCircleArc(const TGObjectSpec& object, const TGPoint& at) const
    {
        if (object->WhatObjInSet(T::oval, T::rOval))
            CutEllipse(db(), object, at, at);
        else
            CutArc(db(), object, at, at, false);
    }

    std::optional<TangentArc> mArc;
};

class TGSlotToolDelegate : public PickSequenceDelegate
{
public:
    TGSlotToolDelegate() : PickSequenceDelegate(2, kLines, 3) {}

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        return kSlotCutting.Strip(u"TGSlotToolOptionsController"_qs);
    }

private:
    /// The cap starts on the line at the pointer's side, so it flips when the pointer crosses the center
    /// line.
    TGObject construct(const std::vector<Pick>& picks) override
    {
        const TGLine first = picks[0].object->Line(), second = picks[1].object->Line();
        const double width = first.Distance(second.p1);
        // The width was measured from a single point of the second line, so it only holds if the
        // lines are parallel. Lines that nearly coincide leave no room for a cap.
        if (!SameSlope(first, second) || width < kSamePlace)
            return {};
        mCentre = FindCenterLine(first, second).PerpendicularPt(point(2));
        // A point on the center line gives no direction from the center, so the foot on the first
        // line stands in for it.
        const TGPoint toward =
            LineLength(mCentre, point(2)) < kSamePlace ? first.PerpendicularPt(mCentre) : point(2);
        const double direction = ArcTan(toward, mCentre);
        const double sweep = CalcSweepAng(mCentre, first, second);
        // Half the sweep beyond the start is the middle of the cap. The arc's start angle is a
        // quarter turn ahead of the angle used here: with direction 0 and sweep kPi, mBulge is
        // (0,1) and the arc starts at kPi / 2.
        mBulge = {std::cos(direction + sweep / 2), std::sin(direction + sweep / 2)};
        return Arc({mCentre, width / 2}, direction + kPi / 2, sweep);
    }

    bool changesPicked() const override { return kSlotCutting.Value() != kLeave; }
    void changePicked(const std::vector<Pick>& picks) override
    {
        // The center and the bulge were stored by construct(), so replacing the first line does
        // not affect how the second is cut.
        for (const Pick& picked : picks) {
            const TGLine line = picked.object->Line();
            const Ways ways = kSlotCutting.Value() == kCutBack ? TrimDeleteLine(line, mCentre, mBulge)
                                                               : ExtTrimLineToPoint(line, mCentre);
            ReplaceLine(db(), picked.object, ways);
        }
    }

    TGPoint mCentre;
    TGPoint mBulge; ///< the direction from the center to the middle of the cap
};

using TGThreeLineCircleTool = TGToolWith<TGThreeLineCircleToolDelegate>;
using TGThreeCircleCircleTool = TGToolWith<TGThreeCircleCircleToolDelegate>;
using TGTangentArcTool = TGToolWith<TGTangentArcToolDelegate>;
using TGSlotTool = TGToolWith<TGSlotToolDelegate>;

const BuiltInTool kTools[] = {
    {threeLineCircleToolID, kAllButArrows, TGThreeLineCircleTool::tool},
    {threeCircleCircleToolID, kAllButArrows, TGThreeCircleCircleTool::tool},
    {tangentArcToolID, kNoAttributes, TGTangentArcTool::tool},
    {slotToolID, kAllAttributes, TGSlotTool::tool},
};

} // namespace
