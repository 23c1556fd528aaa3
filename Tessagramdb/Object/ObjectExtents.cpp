#include "Tessagramdb/Object/ObjectExtents.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Drawing/MeasureEnv.h"
#include "Tessagramdb/Drawing/ObjectLabels.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Object/MemberBoxes.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Selection/SelectAdjoining.h"

#include <QTransform>

#include <algorithm>

using T = TGObjectType;

namespace {

/// How far a pen reaches from the line that it draws, at its ends included.
double PenReach(const TGObject& object)
{
    constexpr double kHalfDiagonal = 0.70710678118654752;
    return object.PenSize() * (object.EndCaps() == TGLineCap::square ? kHalfDiagonal : 0.5);
}

/// The extents of an object without end marks, labels or members. They are not kept: to compute them takes no
/// longer than to fetch them from memory.
TGRect PlainExtents(const TGObject& object, TGRect bounds)
{
    if (object.WhatObjInSet(T::line, T::dimLine, T::guideLine)) {
        bounds.Outset(std::max(0.5, PenReach(object)));
        return bounds;
    }
    if (object.ObjectType() == T::point) {
        const double half = object.PointSize() / 2.0;
        return TGRect(bounds.MidPt(), half, half);
    }
    if (!bounds.Null())
        bounds.Outset(object.HalfPenSize());
    return bounds;
}

} // namespace

TGRect TGObject::Extents(TGPtr<TGDB> db) const
{
    if (!Methods().CalcExtents)
        return {};
    if (!ExtentsValid())
        CalculateExtents(db);
    return mExtras && mExtras->extents ? *mExtras->extents : PlainExtents(*this, mDataRect);
}

void TGObject::CalculateExtents(TGPtr<TGDB> db) const
{
    const auto calculate = Methods().CalcExtents;
    if (!calculate)
        return;
    if (!BoundsValid())
        CalculateBounds(db);
    const StLabelScale labels(*this);
    TGRect extents = calculate(db, const_cast<TGObject*>(this));
    if (LiveArea()) {
        TGRect label;
        DrawLiveArea(GetMeasureEnv(), this, false, &label);
        extents |= label;
    }
    if (TextOnPath())
        DrawTextOnPath(GetMeasureEnv(), this, false, &extents);
    const bool changed = ExtentsValid() && extents != Extents();
    if (extents != PlainExtents(*this, mDataRect))
        OwnExtras().extents = extents;
    else if (mExtras)
        mExtras->extents.reset();
    WriteFlags(mFlags | kExtentsValid);
    if (changed && mSequence)
        mSequence->EntryChanged(*this);
}

namespace {

/// Of a mark at the tip of a line that begins there at the angle.
TGRect MarkArea(const TGLineEndType& mark, const TGPoint& tip, double angle, double penSize)
{
    const QTransform place = QTransform::fromTranslate(tip.h, tip.v).rotateRadians(angle);
    TGRect area = place.map(mark.GetPath()).boundingRect();
    if (mark.EndType() == TGArrowType::slash) {
        // The line goes on behind a slash.
        const double extension = std::max(gDimSettings.ExLen(), 0.0);
        area |= tip - TGPoint(std::cos(angle), std::sin(angle)) * extension;
    }
    area.Outset((penSize + mark.IsThick()) / 2);
    return area;
}

/// Where its first contour starts and its last one ends.
void GetPathEnds(const TGPath& path, TGPoint& start, TGPoint& end)
{
    const std::vector<TGPath> contours = Subpaths(path);
    if (contours.empty())
        return;
    start = contours.front().TPt(0);
    end = contours.back().TPt(1);
}

/// The marks of an object that is no straight line, whatever way they point.
TGRect MarksOnCurve(const TGObject& object)
{
    TGRect area;
    if (!object.ArrowAtStart() && !object.ArrowAtEnd())
        return area;
    TGPoint start, end;
    if (object.WhatObjInSet(T::rtArc, T::dimArc))
        object.GetArcPoints(start, end);
    else if (object.ObjectType() == T::kPath)
        GetPathEnds(object.Path(), start, end);
    else
        GetObjEndPts(object, start, end);
    const auto add = [&](const TGSharedResource<TGLineEndType>& mark, const TGPoint& tip) {
        const TGRect atOrigin = MarkArea(*mark, {}, 0, object.PenSize());
        const double reach =
            std::hypot(std::max(-atOrigin.left, atOrigin.right), std::max(-atOrigin.top, atOrigin.bottom));
        area |= TGRect(tip, reach, reach);
    };
    if (object.ArrowAtStart() && object.Arrow1())
        add(object.Arrow1(), start);
    if (object.ArrowAtEnd() && object.Arrow2())
        add(object.Arrow2(), end);
    return area;
}

TGRect LineExtents(TGPtr<TGDB> db, TGObject* object)
{
    return CalcLineExtents(db, object);
}

TGRect OutlineExtents(TGPtr<TGDB> db, TGObject* object)
{
    return PlainExtents(*object, object->Bounds(db));
}

TGRect CurveExtents(TGPtr<TGDB> db, TGObject* object)
{
    return OutlineExtents(db, object) | MarksOnCurve(*object);
}

TGRect GroupExtents(TGPtr<TGDB> db, TGObject* object)
{
    return UnionOfMembers(db, object->GroupList(), &TGObject::Extents);
}

/// Whether the object or something in it has end marks, dimension text or a point's marker.
bool HasFixedSizes(const TGObject& object)
{
    if (object.ArrowAtStart() || object.ArrowAtEnd() || object.WhatObjInSet(T::dimLine, T::dimArc, T::point))
        return true;
    const TGObjectList members = object.WhatObjInSet(T::grp, T::xtnlGrp) ? object.GroupList()
                                 : object.ObjectType() == T::user        ? object.SymList()
                                                                         : TGObjectList();
    return std::ranges::any_of(members, HasFixedSizes);
}

TGRect SymbolExtents(TGPtr<TGDB> db, TGObject* object)
{
    TGRect extents = UnionOfSymbolParts(db, *object, &TGObject::Extents);
    if (std::max(std::abs(object->SymHScale()), std::abs(object->SymVScale())) <= 1)
        return extents;
    // These grow with a symbol, though not with a copy of its parts.
    const QTransform place = TGSymbolTransformer::LocalTransform(*object);
    for (const TGObject& part : object->SymList())
        if (part.VisibleObjectTest() && HasFixedSizes(part))
            extents |= place.mapRect(part.Extents(db));
    return extents;
}

TGRect ExternalGroupExtents(TGPtr<TGDB> db, TGObject* object)
{
    if (const ExternalProcedure extents(object, &TGMethodTable::CalcExtents); extents)
        return extents(db, object);
    return GroupExtents(db, object);
}

template <TGMethodTable::BoxProcedure procedure>
void Covering(TGMethodTable& table)
{
    table.CalcExtents = procedure;
}

const TGMethods lines({T::line, T::dimLine, T::guideLine}, Covering<LineExtents>);
const TGMethods curves({T::rtArc, T::arc, T::poly, T::smooth, T::bez, T::dimArc, T::kPath},
                       Covering<CurveExtents>);
const TGMethods symbols({T::user}, Covering<SymbolExtents>);
const TGMethods groups({T::grp}, Covering<GroupExtents>);
const TGMethods externalGroups({T::xtnlGrp}, Covering<ExternalGroupExtents>);
const TGMethods others({T::oldText,  T::rect,     T::rtRect,      T::rrect,      T::oval,      T::rOval,
                        T::rgn,      T::bits,     T::unknown,     T::regPoly,    T::vector,    T::xtnlData,
                        T::data,     T::pict,     T::obsoleteEPS, T::subscriber, T::publisher, T::pdf,
                        T::viewport, T::kAdvText, T::kRef,        T::point},
                       Covering<OutlineExtents>);

} // namespace

TGRect CalcLineExtents(TGPtr<TGDB> db, const TGObject* object)
{
    TGRect extents = PlainExtents(*object, object->Bounds(db));
    if (!object->ArrowAtStart() && !object->ArrowAtEnd())
        return extents;
    const TGLine line = object->Line();
    const double angle = line.Angle();
    if (object->ArrowAtStart() && object->Arrow1())
        extents |= MarkArea(*object->Arrow1(), line.p1, angle, object->PenSize());
    if (object->ArrowAtEnd() && object->Arrow2())
        extents |= MarkArea(*object->Arrow2(), line.p2, angle + std::numbers::pi, object->PenSize());
    return extents;
}
