#include "Tessagramdb/Operations/Blend.h"

#include "Kitextras/RGBColor.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/ObjectToPoly.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <cmath>

namespace {

using T = TGObjectType;
using Points = std::vector<TGPoint>;
using ColorRef = TGSharedResource<TGColor>;
using PatternRef = TGSharedResource<TGPattern>;

/// What takes part of one of the two objects.
struct End
{
    Points points;
    TGAttributeRec look;
};

/// One of `count`, from 1.
struct Step
{
    int number;
    int count;

    double Share() const { return double(number) / count; }
};

bool IsSmooth(const TGObject& object)
{
    return object.WhatObjInSet(T::smooth, T::bez);
}

/// The corners or control points; none of what cannot be blended.
Points PointsOf(const TGObject& object)
{
    if (object.ObjectType() == T::line)
        return {object.Line().p1, object.Line().MidPt(), object.Line().p2};
    if (object.ObjectType() == T::poly || IsSmooth(object))
        return object.PolygonRef().Points();
    if (!object.WhatObjInSet(T::rect, T::rtRect, T::rrect, T::rtArc, T::arc, T::oval, T::rOval, T::kPath))
        return {};
    const TGObject polygon = ObjectToPoly(object, TGUserDefaults::PolyError());
    return polygon.ObjectType() == T::poly ? polygon.PolygonRef().Points() : Points();
}

/// Repeats points, evenly, until there are that many.
Points DistPolyPts(const Points& source, size_t count)
{
    if (source.size() >= count)
        return source;
    Points points;
    for (size_t i = 0; i < count; ++i)
        points.push_back(
            source[size_t(std::lround(double(i) / double(count - 1) * double(source.size() - 1)))]);
    return points;
}

/// Gives one end what it lacks to be mixed with the other.
void Match(End& end, const End& other)
{
    end.points = DistPolyPts(end.points, other.points.size());
    if (!end.look.FillPattern() && other.look.FillPattern())
        end.look.SetFillPattern(kWhitePat());
}

ColorRef Mixed(const ColorRef& from, const ColorRef& to, Step step)
{
    const RGBColor a = from ? RGBColor(*from) : kBlackRGB, b = to ? RGBColor(*to) : kBlackRGB;
    const auto channel = [&](quint16 RGBColor::*part) {
        return quint16(a.*part + double(b.*part - a.*part) / step.count * step.number);
    };
    return ColorRef(
        TGColor(RGBColor{channel(&RGBColor::red), channel(&RGBColor::green), channel(&RGBColor::blue)}));
}

/// Patterns go through the table, by a whole number of places at each step.
PatternRef Mixed(const PatternRef& from, const PatternRef& to, Step step)
{
    constexpr long kNotInTable = 1;
    constexpr long kFirstShown = 2;
    const auto table = GPatternTable();
    const long a = long(table->FindIndex(from, kNotInTable, kFirstShown));
    const long b = long(table->FindIndex(to, kNotInTable, kFirstShown));
    if (a == kNotInTable && b == kNotInTable)
        return kNonePat();
    const long first = std::max(a, kFirstShown), last = std::max(b, kFirstShown);
    return table->GetItem(size_t(first + (last - first) / step.count * step.number));
}

void SetBlendAttr(TGObject& object, const TGAttributeRec& a, const TGAttributeRec& b, Step step)
{
    object.SetLineWidth(std::lerp(a.PenSize(), b.PenSize(), step.Share()));
    object.SetPenColor(Mixed(a.PenColor(), b.PenColor(), step));
    object.SetFillColor(Mixed(a.FillColor(), b.FillColor(), step));
    object.SetPenAlpha(std::lerp(a.PenAlpha(), b.PenAlpha(), step.Share()));
    object.SetFillAlpha(std::lerp(a.FillAlpha(), b.FillAlpha(), step.Share()));
    object.SetPenPattern(Mixed(a.PenPattern(), b.PenPattern(), step));
    object.SetFillPattern(Mixed(a.FillPattern(), b.FillPattern(), step));
    object.SetShadow(a.Shadow());
    object.SetArrowAtStart(a.ArrowAtStart());
    object.SetArrow1(a.Arrow1());
    object.SetArrowAtEnd(a.ArrowAtEnd());
    object.SetArrow2(a.Arrow2());
}

std::vector<TGObject> Blender(const TGObject& lower, const TGObject& upper)
{
    End a{PointsOf(lower), lower.Attributes()}, b{PointsOf(upper), upper.Attributes()};
    if (a.points.empty() || b.points.empty())
        return {};
    Match(a, b);
    Match(b, a);

    std::vector<TGObject> objects;
    for (Step step{1, TGUserDefaults::BlendNumberOfSteps()}; step.number < step.count; ++step.number) {
        Points points;
        for (size_t i = 0; i < a.points.size(); ++i)
            points.push_back(TPt(a.points[i], b.points[i], step.Share()));
        TGObject& object = objects.emplace_back(IsSmooth(lower) || IsSmooth(upper) ? T::smooth : T::poly);
        object.SetPolygonRef(TGPolygonRef(points));
        SetBlendAttr(object, a.look, b.look, step);
    }
    return objects;
}

} // namespace

bool BlendObjects(TGPtr<TGDB> db, const TGObjectSpec& first, const TGObjectSpec& second)
{
    db->UnselectAll();
    TGObjectList list = db->CurrentList();
    if (!first || !second || first.List() != list || second.List() != list)
        return false;
    const bool isFirstLower = first.Index() < second.Index();
    const TGObjectSpec& upper = isFirstLower ? second : first;
    const std::vector<TGObject> steps = Blender(isFirstLower ? first : second, upper);
    if (steps.empty())
        return false;

    db->SetUndo();
    for (auto place = (unsigned long)upper.Index(); const TGObject& step : steps)
        db->InvalObject(list.Insert(db, place++, step));
    db->InvalSelectionInfo();
    return true;
}
