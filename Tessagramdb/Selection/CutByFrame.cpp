#include "Tessagramdb/Selection/CutByFrame.h"

#include "QuorCommon/ArcFunctions.h"
#include "Tessagramdb/Object/HingedDoors.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Object/TGGroups.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TouchTests.h"

#include <algorithm>

using T = TGObjectType;

namespace {

bool IsOnlyTakenWhole(const TGObject& object)
{
    if (object.WhatObjInSet(T::grp, T::xtnlGrp))
        return !DimensionGrp(object) && !IsBrickwork(object) && !LeadingPart(object) &&
               OwnPoints(object).empty();
    return object.WhatObjInSet(T::user, T::oval, T::rOval, T::arc, T::rtArc, T::kAdvText, T::oldText, T::pict,
                               T::bits, T::pdf, T::kPath);
}

TGPoint PlaceOf(const TGObject& object)
{
    if (object.ObjectType() == T::user)
        return object.SymbolPt();
    return (object.WhatObjInSet(T::arc, T::rtArc) ? object.UnRtRect() : object.Bounds()).MidPt();
}

/// The corners of a picture count, too: a frame around a corner means to move it, as with a shape.
bool HoldsTellingPoint(const FramedArea& area, const TGObject& object)
{
    std::vector<TGPoint> points{PlaceOf(object)};
    if (object.WhatObjInSet(T::pict, T::bits, T::pdf))
        for (int corner = 0; corner < 4; ++corner)
            points.push_back(object.Bounds().GetPt(corner));
    return std::ranges::any_of(points, area.holds);
}

/// Whether the outline cuts the object. A frame that lies inside a picture or a text surrounds something on
/// it instead.
bool Cuts(TGPolygonRef outline, TGObject object)
{
    const bool isCovered = object.WhatObjInSet(T::kAdvText, T::oldText, T::pict, T::bits, T::pdf) &&
                           object.Bounds().Contains(outline.Bounds());
    TGPolygonRef closed(outline.Points());
    closed.Points().push_back(outline.front());
    return !isCovered && ObjTouchesPoly(&object, closed);
}

QString NounFor(const TGObject& object)
{
    switch (object.ObjectType()) {
    case T::user:
        return u"symbol"_qs;
    case T::oval:
    case T::rOval:
        return IsTrueCircle(object.UnRtRect()) ? u"circle"_qs : u"oval"_qs;
    case T::arc:
    case T::rtArc:
        return u"arc"_qs;
    case T::kAdvText:
    case T::oldText:
        return u"text"_qs;
    case T::pict:
    case T::bits:
    case T::pdf:
        return u"picture"_qs;
    default:
        return u"object"_qs;
    }
}

const QString kDoor = u"door"_qs;

/// Whether one jamb of a door is inside and the other is not. A door that covers its wall has no opening that
/// could grow.
bool HoldsOneJamb(const FramedArea& area, const TGObject& door)
{
    const TGPolygonRef doorway = Doorway(door);
    if (doorway.size() < 4 || std::ranges::any_of(door.GroupList(), IsCover))
        return false;
    const auto holds = [&](int corner) { return area.holds(doorway.GetPoint(corner)); };
    return (holds(0) && holds(3)) != (holds(1) && holds(2));
}

/// Appends a noun for each object that the frame cuts.
void Collect(const TGObject& object, const FramedArea& area, QStringList& cut)
{
    if (HoldsOneJamb(area, object))
        cut += kDoor;
    if (!IsOnlyTakenWhole(object))
        return;
    if (IsPlainGroup(object)) {
        for (const TGObject& member : object.GroupList())
            Collect(member, area, cut);
    } else if (HoldsTellingPoint(area, object) && !area.takes(object) &&
               std::ranges::any_of(area.outlines, [&](const auto& each) { return Cuts(each, object); }))
        cut += NounFor(object);
}

} // namespace

QString WhatTheFrameCuts(const std::vector<TGObjectSpec>& objects, const FramedArea& area)
{
    QStringList cut;
    for (const TGObjectSpec& object : objects)
        Collect(*object, area, cut);
    if (cut.isEmpty())
        return {};
    if (cut.contains(kDoor))
        return u"A door keeps its width: delete it, close the gap with Wall Heal, and place another"_qs;
    const QString noun = cut.count(cut.front()) == cut.size() ? cut.front() : u"object"_qs;
    return cut.size() == 1
               ? u"1 %1 is only partly inside, so it stays: drag around all of it"_qs.arg(noun)
               : u"%1 %2s are only partly inside, so they stay: drag around all of them"_qs.arg(cut.size())
                     .arg(noun);
}
