/*
 * Calculates the extents of objects: the area they cover when drawn, with pen, end marks, labels
 * and overflowing text. Extents returns the cached result, and CalculateExtents fills the cache
 * through the CalcExtents procedure of the object's type, then adds the live area label and text
 * on a path. Extents that follow from the bounds and the pen alone are not stored but derived
 * again by PlainExtents. Parts of symbols go through CarriedExtents, which builds on CarriedBounds
 * and applies the symbol's transform and pen scale.
 */
#include "Tessagramdb/Object/ObjectExtents.h"

#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Drawing/EndMarks.h"
#include "Tessagramdb/Drawing/MeasureEnv.h"
#include "Tessagramdb/Drawing/ObjectLabels.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Object/MemberBoxes.h"
#include "Tessagramdb/Object/PathObjects.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Object/TGSymbols.h"
#include "Tessagramdb/Selection/SelectAdjoining.h"
#include "Tessagramdb/Text/TGText.h"

#include <QTransform>

#include <algorithm>

using T = TGObjectType;

namespace {

/// How far the pen extends from the line, including line caps.
double PenReach(const TGObject& object)
{
    // The corner of a square cap lies half a pen width along the line and half across it. A pen of
    // 10 thus reaches about 7.07 from the end point instead of 5.
    constexpr double kHalfDiagonal = 0.70710678118654752;
    return object.PenSize() * (object.EndCaps() == TGLineCap::square ? kHalfDiagonal : 0.5);
}

/// How far the pen extends beyond the outline, whatever the scale of the symbol that contains the object.
double InkReach(const TGObject& object)
{
    // Lines reach at least 0.5, so even with a very thin pen their extents have some area.
    return object.WhatObjInSet(T::line, T::dimLine, T::guideLine) ? std::max(0.5, PenReach(object))
                                                                  : object.HalfPenSize();
}

/// The extents of an object without end marks, labels or members. They are not cached, since calculating them
/// is as fast as reading them from memory.
TGRect PlainExtents(const TGObject& object, TGRect bounds)
{
    if (object.ObjectType() == T::point) {
        const double half = object.PointSize() / 2.0;
        return TGRect(bounds.MidPt(), half, half);
    }
    // A null box stays null, so that an empty object does not gain an area from its pen. Lines are
    // exempt, since a line without length at the origin also has a null box.
    if (!bounds.Null() || object.WhatObjInSet(T::line, T::dimLine, T::guideLine))
        bounds.Outset(InkReach(object));
    return bounds;
}

} // namespace

TGRect TGObject::Extents(TGPtr<TGDB> db) const
{
    if (!Methods().CalcExtents)
        return {};
    if (!ExtentsValid())
        CalculateExtents(db);
    // Stored extents exist only where they differ from the plain ones, see CalculateExtents.
    return mExtras && mExtras->extents ? *mExtras->extents : PlainExtents(*this, mDataRect);
}

void TGObject::CalculateExtents(TGPtr<TGDB> db) const
{
    const auto calculate = Methods().CalcExtents;
    if (!calculate)
        return;
    // PlainExtents below reads mDataRect directly, so it has to be up to date first.
    if (!BoundsValid())
        CalculateBounds(db);
    // Stays in effect to the end of the function, so that the label and the text on a path are
    // measured under it.
    const StLabelScale labels(*this);
    TGRect extents = calculate(db, const_cast<TGObject*>(this));
    if (LiveArea()) {
        TGRect label;
        DrawLiveArea(GetMeasureEnv(), this, false, &label);
        extents |= label;
    }
    if (TextOnPath())
        DrawTextOnPath(GetMeasureEnv(), this, false, &extents);
    // Must come before the writes below. The check of the flag also prevents endless recursion,
    // because Extents would call this function again if the flag were not set.
    const bool changed = ExtentsValid() && extents != Extents();
    // Only extents that differ from the plain ones take up memory. Otherwise an older stored value
    // has to go, or Extents would keep returning it.
    if (extents != PlainExtents(*this, mDataRect))
        OwnExtras().extents = extents;
    else if (mExtras)
        mExtras->extents.reset();
    WriteFlags(mFlags | kExtentsValid);
    if (changed && mSequence)
        mSequence->EntryChanged(*this);
}

namespace {

/// The area of an end mark at the tip of a line that starts there in the direction of angle.
TGRect MarkArea(const TGLineEndType& mark, const TGPoint& tip, double angle, double penSize)
{
    // Qt applies the rotation first and the translation second, so the mark turns around its own
    // origin, which then lands on the tip. With the tip at (10,0) and an angle of pi, the point
    // (4,1) of the mark goes to (6,-1).
    const QTransform place = QTransform::fromTranslate(tip.h, tip.v).rotateRadians(angle);
    TGRect area = place.map(mark.GetPath()).boundingRect();
    if (mark.EndType() == TGArrowType::slash) {
        // The line continues beyond a slash.
        const double extension = std::max(gDimSettings.ExLen(), 0.0);
        // The angle points from the tip into the line, so subtracting goes outward: with the tip
        // at (0,0), angle 0 and an ExLen of 3, the area grows to (-3,0).
        area |= tip - TGPoint(std::cos(angle), std::sin(angle)) * extension;
    }
    // A thick mark counts as one unit more of pen: a pen of 2 gives 1.5 on each side instead of 1.
    area.Outset((penSize + mark.IsThick()) / 2);
    return area;
}

/// Finds the start of the first contour and the end of the last one.
void GetPathEnds(const TGPath& path, TGPoint& start, TGPoint& end)
{
    const std::vector<TGPath> contours = Subpaths(path);
    // Leaves start and end untouched for a path without contours; the caller's points then keep
    // their initial values.
    if (contours.empty())
        return;
    start = contours.front().TPt(0);
    end = contours.back().TPt(1);
}

std::vector<TGRect> MarksOnLine(const TGObject& object)
{
    std::vector<TGRect> areas;
    const TGLine line = object.Line();
    const double angle = line.Angle();
    if (object.ArrowAtStart() && object.Arrow1())
        areas.push_back(MarkArea(*object.Arrow1(), line.p1, angle, object.PenSize()));
    // The mark at the end looks back along the line, hence the half turn.
    if (object.ArrowAtEnd() && object.Arrow2())
        areas.push_back(MarkArea(*object.Arrow2(), line.p2, angle + std::numbers::pi, object.PenSize()));
    return areas;
}

/// The areas that the end marks can cover, whatever direction they point in.
std::vector<TGRect> MarksOnCurve(const TGObject& object)
{
    std::vector<TGRect> areas;
    TGPoint start, end;
    if (object.WhatObjInSet(T::rtArc, T::dimArc))
        object.GetArcPoints(start, end);
    else if (object.ObjectType() == T::kPath)
        GetPathEnds(object.Path(), start, end);
    else
        GetObjEndPts(object, start, end);
    const auto add = [&](const TGSharedResource<TGLineEndType>& mark, const TGPoint& tip) {
        const TGRect atOrigin = MarkArea(*mark, {}, 0, object.PenSize());
        // The distance from the tip to the farthest corner of the area around the mark. If it
        // extends at most 6 sideways and 8 up or down, the reach is 10, and a square with that
        // reach around the tip covers the mark at whatever angle it is drawn.
        const double reach =
            std::hypot(std::max(-atOrigin.left, atOrigin.right), std::max(-atOrigin.top, atOrigin.bottom));
        areas.emplace_back(tip, reach, reach);
    };
    // A mark counts only if its end is switched on and a line end type is set.
    if (object.ArrowAtStart() && object.Arrow1())
        add(object.Arrow1(), start);
    if (object.ArrowAtEnd() && object.Arrow2())
        add(object.Arrow2(), end);
    return areas;
}

/// The areas of the end marks.
std::vector<TGRect> Marks(const TGObject& object)
{
    if (!ShowsEndMarks(object))
        return {};
    if (object.WhatObjInSet(T::line, T::dimLine, T::guideLine))
        return MarksOnLine(object);
    return object.WhatObjInSet(T::rtArc, T::arc, T::poly, T::smooth, T::bez, T::dimArc, T::kPath)
               ? MarksOnCurve(object)
               : std::vector<TGRect>();
}

TGRect OutlineExtents(TGPtr<TGDB> db, TGObject* object)
{
    return PlainExtents(*object, object->Bounds(db));
}

TGRect TextExtents(TGPtr<TGDB> db, TGObject* object)
{
    const TGTextDataRef text = object->TextData();
    // Text that does not fit its box is drawn outside it, so the overflow area is added to the
    // outline.
    return OutlineExtents(db, object) | (text ? text->OverflowArea() : TGRect());
}

TGRect MarkedExtents(TGPtr<TGDB> db, TGObject* object)
{
    TGRect extents = OutlineExtents(db, object);
    for (const TGRect& mark : Marks(*object))
        extents |= mark;
    return extents;
}

TGRect GroupExtents(TGPtr<TGDB> db, TGObject* object)
{
    // The members' extents already include their pens, marks and labels, so nothing is added for
    // the group itself.
    return UnionOfMembers(db, object->GroupList(), &TGObject::Extents);
}

/// The extents of a part of a symbol. End marks, points and labels are scaled with the symbol, pens by the
/// pen scale.
TGRect CarriedExtents(TGPtr<TGDB> db, const TGObject& part, const Carriage& carriage)
{
    // Passes itself on, so that members of groups and nested symbols are measured in the same way.
    if (TGRect all; UnionOfInnerParts(db, part, carriage, CarriedExtents, all))
        return all;
    const QTransform& carry = carriage.place;
    TGRect extents = CarriedBounds(db, part, carriage);
    for (const TGRect& mark : Marks(part))
        extents |= carry.mapRect(mark);
    // The carried bounds of a point have no size, and those of a path do not include its text, so
    // both take the part's own extents through the transform.
    if (part.ObjectType() == T::point || part.TextOnPath())
        extents |= carry.mapRect(part.Extents(db));
    if (part.LiveArea()) {
        TGRect label; // depends on how the symbol is stretched, so it is not cached
        DrawLiveArea(GetMeasureEnv(), &part, false, &label);
        extents |= carry.mapRect(label);
    }
    // The pen is added after the transform, because it follows the pen scale and not the
    // stretching of the symbol. Half a pen of 4 at a pen scale of 0.5 adds 1 on all sides.
    extents.Outset(InkReach(part) * carriage.penScale);
    return extents;
}

TGRect SymbolExtents(TGPtr<TGDB> db, TGObject* object)
{
    return UnionOfSymbolParts(db, *object, CarriedExtents);
}

TGRect ExternalGroupExtents(TGPtr<TGDB> db, TGObject* object)
{
    // The external kind's own procedure takes precedence; without one the object is measured like
    // an ordinary group.
    if (const ExternalProcedure extents(object, &TGMethodTable::CalcExtents); extents)
        return extents(db, object);
    return GroupExtents(db, object);
}

template <TGMethodTable::BoxProcedure procedure>
void Covering(TGMethodTable& table)
{
    table.CalcExtents = procedure;
}

// These are the types that Marks handles; a type that gains end marks has to be added in both
// places.
const TGMethods marked({T::line, T::dimLine, T::guideLine, T::rtArc, T::arc, T::poly, T::smooth, T::bez,
                        T::dimArc, T::kPath},
                       Covering<MarkedExtents>);
const TGMethods texts({T::kAdvText}, Covering<TextExtents>);
const TGMethods symbols({T::user}, Covering<SymbolExtents>);
const TGMethods groups({T::grp}, Covering<GroupExtents>);
const TGMethods externalGroups({T::xtnlGrp}, Covering<ExternalGroupExtents>);
const TGMethods others({T::oldText,  T::rect, T::rtRect,      T::rrect,      T::oval,      T::rOval,
                        T::rgn,      T::bits, T::unknown,     T::regPoly,    T::vector,    T::xtnlData,
                        T::data,     T::pict, T::obsoleteEPS, T::subscriber, T::publisher, T::pdf,
                        T::viewport, T::kRef, T::point},
                       Covering<OutlineExtents>);

} // namespace

// Calculates the extents with end marks directly, without reading or storing cached extents. Live
// area labels and text on a path are not included, since only CalculateExtents adds them.
TGRect CalcLineExtents(TGPtr<TGDB> db, const TGObject* object)
{
    return MarkedExtents(db, const_cast<TGObject*>(object));
}
