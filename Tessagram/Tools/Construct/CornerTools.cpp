// Rounds or bevels the corner between two picked objects.

#include "QuorCommon/ArcFunctions.h"
#include "Tessagram/Tools/Construct/PickSequenceDelegate.h"
#include "TessagramPro/Operations/ObjectAttributes.h"
#include "TessagramPro/Text/UnitText.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Commands/ToolRemark.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/Corner.h"
#include "Tessagramdb/Geometry/NearestEdges.h"
#include "Tessagramdb/Geometry/TangentCircles.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Operations/Chamfer.h"
#include "Tessagramdb/Operations/Fillet.h"
#include "Tessagramdb/Operations/FilletArcs.h"
#include "Tessagramdb/Preferences/PreferredLength.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <limits>
#include <numbers>

namespace {

using T = TGObjectType;

/// The values in the preferences of both tools.
enum TrimOption { kLeave, kBreak, kCutBack };
const FormChoices kTrimChoices = {"Leave", "Break", "Trim"};

/// Objects that have edges, and are never changed themselves.
bool IsFigure(const TGObject& object)
{
    return object.WhatObjInSet(T::rect, T::rtRect, T::poly);
}

/// The point between the two clicks, which is inside the corner that the user means. A click on a line
/// defines no corner by itself.
TGPoint Between(const std::vector<Pick>& picks)
{
    return MidPt(picks[0].at, picks[1].at);
}

/// A click on a line or a circle is always slightly to one side of it. Moves it to the side of the other
/// click, which is the one that the user means.
TGPoint Beside(const TGObject& side, const TGPoint& click, const TGPoint& other)
{
    constexpr double kClearOfSide = 2 * kCoincidence;
    if (const std::optional<Circle> circle = CircleOf(side)) {
        const bool isWithin = LineLength(circle->centre, other) < circle->radius;
        const TGPoint place =
            circle->centre + (click - circle->centre).Normalized() *
                                 (circle->radius + (isWithin ? -kClearOfSide : kClearOfSide));
        return place + (other - place).Normalized() * kCoincidence; // may be as near to two corners
    }
    const TGLine line = side.Line();
    const TGPoint way = other - line.PerpendicularPt(other);
    return line.PerpendicularPt(click) + way.Normalized() * kClearOfSide;
}

/// A circle forms two corners with a line or another circle. Returns the corresponding point in the other
/// corner.
TGPoint AtOtherCorner(const TGPoint& place, const TGObject& circle, const TGObject& other)
{
    const TGPoint centre = circle.UnRtRect().MidPt(), way = other.UnRtRect().MidPt() - centre;
    const TGPoint across = other.ObjectType() == T::line ? other.Line().Delta() : TGPoint(-way.v, way.h);
    return place - across.Normalized() * (2 * across.Normalized().Dot(place - centre));
}

TGObjectSpec AloneInList(const TGObject& object)
{
    TGObjectList list;
    list.Append(nullptr, object);
    return list.LastObject();
}

/// A line along the edge nearest to the point.
TGObjectSpec GetPLine(const TGObject& figure, const TGPoint& point)
{
    TGObject line(T::line);
    line.SetLine(NearestStraightEdge(point, figure).value_or(TGLine()));
    return AloneInList(line);
}

/// The indexes that lead from a group down to one of its members. No value if it is not in the group.
std::optional<std::vector<unsigned long>> WayTo(const TGObjectSpec& member, const TGObjectSpec& from)
{
    if (from == member)
        return std::vector<unsigned long>();
    if (!from->WhatObjInSet(T::grp, T::xtnlGrp))
        return std::nullopt;
    const TGObjectList members = from->GroupList();
    for (unsigned long place = 0; place < members.size(); ++place) {
        if (auto way = WayTo(member, TGObjectSpec(place, members))) {
            way->insert(way->begin(), place);
            return way;
        }
    }
    return std::nullopt;
}

/// Whether the lines are attached around an area. The area would keep its corner.
bool BoundsArea(const TGObject& group)
{
    const TGObject* const outline = OutlineOfAttached(group);
    return outline && (outline->FillPattern() || outline->Hatch() || outline->LiveArea() || group.LiveArea());
}

/// Whether the part depends on another part of its group, or controls one. Such a line can't be cut, since
/// the next change of the group would restore it.
bool IsLinked(const Pick& pick)
{
    TGObjectSpec part = pick.object;
    for (const unsigned long place : WayTo(pick.inner, part).value_or(std::vector<unsigned long>())) {
        if (LeadingPart(*part) || BoundsArea(*part))
            return true;
        part = TGObjectSpec(place, part->GroupList());
    }
    return false;
}

/// These objects define a side of the corner, but are never changed themselves.
bool StaysWhole(const Pick& pick)
{
    return IsFigure(pick.inner) || IsLinked(pick);
}

/// The fillet must end on a side that stays whole, since that side can't be extended.
bool MayEndAt(const Pick& pick, const TGLine& side, const TGPoint& tangent)
{
    return !StaysWhole(pick) || InFptBounds(side.p1, side.p2, tangent, kFilletExtentMargin);
}

/// Undo doesn't track members of groups, so a member is changed in an undo copy of its whole group. Returns
/// the picks in these copies.
std::vector<Pick> WithGroupsCopied(TGPtr<TGDB> db, std::vector<Pick> picks)
{
    std::vector<std::vector<unsigned long>> ways;
    std::vector<TGObjectSpec> changing;
    for (const Pick& pick : picks) {
        ways.push_back(WayTo(pick.inner, pick.object).value_or(std::vector<unsigned long>()));
        if (!ways.back().empty() && !StaysWhole(pick))
            changing.push_back(pick.object);
    }
    for (const TGObjectSpec& group : changing) {
        if (group->CreateNum() != db->UndoRec().current)
            SetUndoOne(db, group);
        group->SetLocked(false);
    }
    for (size_t index = 0; index < picks.size(); ++index) {
        Pick& pick = picks[index];
        if (ways[index].empty())
            continue;
        pick.inner = pick.object;
        for (const unsigned long place : ways[index])
            pick.inner = TGObjectSpec(place, pick.inner->GroupList());
    }
    return picks;
}

class TGFilletToolDelegate : public PickSequenceDelegate
{
public:
    TGFilletToolDelegate()
        : PickSequenceDelegate(
              2, Kinds({T::arc, T::oval, T::line, T::grp, T::xtnlGrp, T::rect, T::rtRect, T::poly}), 3)
    {
    }

    bool isDone() override { return placed() >= (TGUserDefaults::FilletInteractive() ? 3 : 2); }

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        auto strip = std::make_unique<FormPane>(u"TGFilletToolOptionsController"_qs, Form::Strip);
        strip->segments("modeControl", {{"Pointer", true}, {"Fixed", false}}, PREFERRED(FilletInteractive));
        strip->length({"radiusField", "Radius:"}, PREFERRED_LENGTH(FilletRadius))
            .Accepts([](double radius) { return radius > 0; })
            .Picture(u":/Tessagram/Options/CornerRadius.svg"_qs)
            .EnabledWhen([] { return !TGUserDefaults::FilletInteractive(); });
        strip->check({"insideAngleButton", "Inside angle"}, PREFERRED(FilletInsideAngle));
        strip->segments("trimOptionsControl", kTrimChoices, PREFERRED(FilletTrimOption));
        return strip;
    }

private:
    /// Two edges of the same figure also form a corner.
    bool accepts(const std::vector<Pick>& picks, const Pick& next) const override
    {
        if (IsFigure(next.inner))
            return true;
        const bool isNew = picks.empty() || picks[0].inner != next.inner;
        return isNew && (next.inner->ObjectType() == T::line || CircleOf(next.inner));
    }

    bool takesToolAttributes() const override { return false; }
    TGObject construct(const std::vector<Pick>& picks) override { return createFilletArc(picks, false); }

    bool changesPicked() const override
    {
        return TGUserDefaults::FilletTrimOption() != kLeave || TGUserDefaults::FilletExtend();
    }
    bool changes(const Pick& pick) const override { return !StaysWhole(pick); }
    void changePicked(const std::vector<Pick>& picks) override
    {
        if (TGUserDefaults::FilletTrimOption() != kLeave && std::ranges::any_of(picks, IsLinked))
            SayUntilNextPress(u"Linked lines can't be cut: undo, and ungroup them first"_qs);
        createFilletArc(WithGroupsCopied(db(), picks), true);
        for (const Pick& pick : picks) {
            BBoxOne(pick.object);
            db()->InvalObject(pick.object);
        }
    }

    TGObject createFilletArc(const std::vector<Pick>& picks, bool commit) const
    {
        const auto sideOf = [](const Pick& pick) {
            if (IsFigure(pick.inner))
                return GetPLine(pick.inner, pick.at);
            return IsLinked(pick) ? AloneInList(pick.inner->Copy()) : pick.inner;
        };
        const TGObjectSpec sides[] = {sideOf(picks[0]), sideOf(picks[1])};
        TGObjectSpec a = sides[0], b = sides[1];
        const bool areSingle = a == picks[0].object && b == picks[1].object && a.List() == b.List();
        TGObject arc = NewEdgeLike(areSingle && b.Index() < a.Index() ? b : picks[0].inner, T::arc);
        RemoveArrows(arc);
        if (a->ObjectType() == T::line && b->ObjectType() != T::line)
            std::swap(a, b);

        const bool fixed = !TGUserDefaults::FilletInteractive();
        const double radius = PREFERRED_LENGTH(FilletRadius).On(db());
        const bool extend = TGUserDefaults::FilletExtend();
        const int trimOption = commit ? TGUserDefaults::FilletTrimOption() : kLeave;
        const bool breaks = trimOption == kBreak, cuts = trimOption == kCutBack;
        const TGPoint pointer = tool()->rawPointAtIndex(2);
        TGRect circle;
        double start = 0, sweep = 0;
        bool found;
        if (a->ObjectType() == T::line) {
            const TGPoint corner = fixed || placed() < 2 ? Between(picks) : pointer;
            TGLine first = a->Line(), second = b->Line();
            found = commit ? Fillet2Lines(db(), corner, a, b, circle, start, sweep, radius, fixed, breaks,
                                          extend, cuts)
                           : Fillet(corner, first.p1, first.p2, second.p1, second.p2, start, sweep, circle,
                                    extend, fixed, radius) &&
                                 MayEndAt(picks[0], a->Line(), first.p2) &&
                                 MayEndAt(picks[1], b->Line(), second.p1);
        } else {
            const auto fillet = b->ObjectType() == T::line ? FilletLineNArc : FilletArcNArc;
            const auto awayFromClicks = [&](const TGPoint& corner) {
                if (!fillet(db(), corner, a, b, circle, start, sweep, radius, true, false, false))
                    return std::numeric_limits<double>::infinity();
                const TGPoint centre = circle.MidPt();
                return LineLength(centre, picks[0].at) + LineLength(centre, picks[1].at);
            };
            TGPoint corner = fixed ? Beside(sides[1], picks[1].at, picks[0].at) : pointer;
            if (const TGPoint other = AtOtherCorner(corner, a, b);
                fixed && awayFromClicks(other) < awayFromClicks(corner))
                corner = other;
            found = fillet(db(), corner, a, b, circle, start, sweep, radius, fixed, breaks, cuts);
        }
        arc.SetUnRtRect(circle);
        arc.SetStartAngle(start);
        arc.SetArcAngle(sweep);
        return found ? arc : TGObject();
    }
};

class TGChamferToolDelegate : public PickSequenceDelegate
{
public:
    TGChamferToolDelegate() : PickSequenceDelegate(2, Kinds({T::line}), 2) {}

    std::unique_ptr<QWidget> toolSettingsViewController() override
    {
        const auto byAngle = &TGUserDefaults::ChamferAngNDim;
        auto strip = std::make_unique<FormPane>(u"TGChamferToolOptionsController"_qs, Form::Strip);
        strip->segments("modeControl", {{"Angle", true}, {"Two Distances", false}},
                        PREFERRED(ChamferAngNDim));
        strip->length({"length1Field", "First:"}, PREFERRED_LENGTH(ChamferDist1)).Range(0);
        strip->length({"length2Field", "Second:"}, PREFERRED_LENGTH(ChamferDist2)).Range(0).VisibleWhen([=] {
            return !byAngle();
        });
        strip->angle({"angleField", "Angle:"}, PREFERRED(ChamferAng))
            .InUnits([] { return UnitsOfOpenings(ActiveDrawingWindow()->EffectiveUnits()); })
            .Accepts([](double angle) { return angle > 0 && angle < std::numbers::pi; })
            .VisibleWhen(byAngle);
        strip->segments("trimOptionsControl", kTrimChoices, PREFERRED(ChamferTrimOption));
        return strip;
    }

private:
    TGObject chamfer(const std::vector<Pick>& picks, bool commit) const
    {
        return CreateChamferObject(db(), Between(picks), picks[0].object, picks[1].object, commit);
    }

    bool takesToolAttributes() const override { return false; }
    TGObject construct(const std::vector<Pick>& picks) override
    {
        if (const TGObject line = chamfer(picks, false); line.NotEmptyObject())
            return line;
        if (PREFERRED_LENGTH(ChamferDist1).On(db()) < kCoincidence) {
            if (const auto corner =
                    Corner::At(Between(picks), picks[0].object->Line(), picks[1].object->Line()))
                return sharpCorner(corner->vertex);
        }
        // If no chamfer is possible, this changes nothing and beeps.
        return tool()->phase() == TGDrawingPhase::insertion ? chamfer(picks, true) : TGObject();
    }

    /// For a chamfer without length: the two lines are changed to meet, and the line between them is not
    /// stored.
    TGObject sharpCorner(const TGPoint& vertex) const
    {
        showPoints({vertex});
        TGObject line(T::line);
        line.SetLinePts(vertex, vertex);
        return line;
    }

    bool changesPicked() const override { return true; }
    void changePicked(const std::vector<Pick>& picks) override { chamfer(picks, true); }
};

using TGFilletTool = TGToolWith<TGFilletToolDelegate>;
using TGChamferTool = TGToolWith<TGChamferToolDelegate>;

const BuiltInTool kFillet(filletToolID, kAllAttributes, TGFilletTool::tool);
const BuiltInTool kChamfer(chamferToolID, kLineAttributes, TGChamferTool::tool);

} // namespace
