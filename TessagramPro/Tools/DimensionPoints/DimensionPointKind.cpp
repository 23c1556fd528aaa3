/*
 * Makes the group of a dimension point behave as one object, through a method table that is
 * registered for its external ID. Drawing, picking and attributes go through the members, while
 * snapping treats the whole object as its single point. Moving, mapping and rotating shift the
 * members and then pass through Follow, which brings the values up to date for the new place.
 * Stretching works on a copy, and moves either the whole object or one end of its value lines.
 */
#include "TessagramPro/Tools/DimensionPoints/DimensionPointKind.h"

#include "QuorCommon/TGMatrix3x3.h"
#include "TessagramPro/Feedback/KindHandles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Tools/DimensionPoints/DimPointData.h"
#include "TessagramPro/Tools/DimensionPoints/DimensionPointParts.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Drawing/DrawItem.h"
#include "Tessagramdb/Edit/Gestures/StretchedCopyHandler.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Selection/TGPicking.h"

using T = TGObjectType;

namespace {

// An object whose data can't be read shows its text.
bool HidesText(const TGObject& object)
{
    const auto data = GetDimensionPtObjData(object);
    return data && data->HideTextObj;
}

template <void (*drawMember)(TGStrokeworks*, const TGObject*, const TGRect*)>
void DrawMembers(TGStrokeworks* env, const TGObject* object, const TGRect* dirty)
{
    const bool hidesText = HidesText(*object);
    // Points may be excluded from printing, but the marker must print.
    const bool pointsArePrinted = SetPrintingPoints(true);
    for (const TGObject& member : object->GroupList())
        if (!hidesText || !IsDimensionPtText(member))
            drawMember(env, &member, dirty);
    // The setting is shared by everything that prints, so it has to go back to what it was, or
    // other points would print too.
    SetPrintingPoints(pointsArePrinted);
}

// Tests the members that DrawMembers draws, so a hidden text can't be hit.
bool PickDimensionPt(TGPtr<TGDB> db, const TGPoint& point, const TGObject* object)
{
    const bool hidesText = HidesText(*object);
    for (const TGObject& member : object->GroupList())
        if ((!hidesText || !IsDimensionPtText(member)) && ObjectPick(db, point, &member))
            return true;
    return false;
}

// Moving

void Follow(TGPtr<TGDB> db, TGObject& object)
{
    // The values are coordinates, so each move makes them out of date. They are left alone while
    // numbers are to be kept.
    if (!NumbersAreKept())
        UpdateDimensionPtBaseLinesAndText(db, object, db->EffectiveScale());
}

void OffsetDimensionPt(TGPtr<TGDB> db, TGObject* object, const TGPoint& offset)
{
    for (TGObject& member : object->GroupList())
        member.Offset(nullptr, offset); // without a drawing, so that its lines don't measure themselves
    Follow(db, *object);
}

void RotateDimensionPt(TGPtr<TGDB> db, TGObject* object, double angle, const TGPoint& centre)
{
    // Read before the loop, since the place of the point comes from the object that the loop
    // changes.
    const TGPoint before = GetDimensionPointPt(*object);
    TGPoint after = before;
    // This function counts angles in the opposite direction to RotateObj, hence the minus sign.
    RotatePtAboutFWRadians(after, -angle, centre);
    for (TGObject& member : object->GroupList()) {
        // Value lines travel with the point but don't turn, so x lines stay upright and y lines
        // level. If the point goes from (10, 0) to (0, 10), they are moved by (-10, 10).
        if (IsBaselineDimension(member))
            member.Offset(nullptr, after - before);
        else
            RotateObj(db, &member, angle, centre);
    }
    Follow(db, *object);
}

/// Only moves the object, since its parts keep their size on paper.
void MapDimensionPt(TGPtr<TGDB> db, TGObject* object, const TGRect& from, const TGRect& to)
{
    // Scaling a selection from 100 to 200 wide and high, from the same corner at (0, 0), takes a
    // point at (50, 50) to (100, 100). The marker and the text move by (50, 50) and keep their
    // size.
    const TGPoint before = GetDimensionPointPt(*object);
    TGPoint after = before;
    after.Transform(TGMatrix3x3().Map(from, to));
    OffsetDimensionPt(db, object, after - before);
}

// Handles

constexpr long kPointHandle = 1;

/// Returns the handles: the point, and the ends of the lines if their values can be moved. For dual values,
/// only the upper line has handles.
std::vector<KindHandle> HandlesOf(const TGObject& object)
{
    std::vector<KindHandle> handles{{kPointHandle, GetDimensionPointPt(object)}};
    const auto data = GetDimensionPtObjData(object);
    if (!data || !data->StretchBaselines)
        return handles;
    const BaselineInfo lines(object.GroupList());
    long number = kPointHandle;
    // The point is handle 1, the x line has 2 and 3, and the y line has 4 and 5. StretchBaselines
    // works out the line and its end from these numbers.
    for (const auto* const places : {&lines.x, &lines.y}) {
        if (!places->empty()) {
            // The first line in the list stands for both when there are dual values.
            const TGLine line = object.GroupList()[places->front()].Line();
            handles.push_back({number + 1, line.p1});
            handles.push_back({number + 2, line.p2});
        }
        // Counts on even if there is no x line, so that the handles of the y line stay 4 and 5.
        number += 2;
    }
    return handles;
}

/// Moves one end of a line along the line. The value at this end moves, too.
void StretchBaselines(TGPtr<TGDB> db, long handle, TGPoint place, TGObject& object)
{
    const BaselineInfo lines(object.GroupList());
    // Handles 2 and 3 belong to x, and 4 and 5 to y; even numbers are first ends. So 5 is the
    // second end of the y line. Handle 1 must not come here, as it would pass for an end of the x
    // line.
    const bool isUpright = handle <= kPointHandle + 2, isFirstEnd = handle % 2 == 0;
    // Dual values have two lines in the same place, and both are changed so that they stay
    // together.
    for (const unsigned long index : isUpright ? lines.x : lines.y) {
        TGObject& line = object.GroupList()[index];
        auto [p1, p2] = line.Line();
        TGPoint& end = isFirstEnd ? p1 : p2;
        // Takes one coordinate from the pointer and keeps the other, so an upright line stays
        // upright and a level one level.
        const TGPoint moved = isUpright ? TGPoint(end.h, place.v) : TGPoint(place.h, end.v);
        const TGPoint by = moved - end;
        end = moved;
        line.SetLinePts(p1, p2);
        // The value is at the second end, so moving the first end leaves it in place.
        if (!isFirstEnd)
            line.SetTextRect(line.TextRect() + by);
    }
    object.SetChanged();
    db->InvalObject(&object);
}

// Produces the changed object for a drag of a handle. The target itself stays as it is, since all
// changes are made to a copy.
class DimensionPtHandler : public StretchedCopyHandler
{
    TGObject StretchedCopy() const override
    {
        const StLayerOfList layer(mDB, mTarget.List());
        TGObject copy = mTarget->CopyPreservingIdentity();
        // The point takes the whole object along; the other handles change the length of a line.
        if (mHandle == kPointHandle)
            copy.Offset(mDB, mCurrent - GetDimensionPointPt(copy));
        else
            StretchBaselines(mDB, long(mHandle), mCurrent, copy);
        return copy;
    }
};

TGStretchHandlerBase* StretchDimensionPt()
{
    // One handler serves all dimension points and is kept for the whole run, so callers must not
    // delete it.
    static DimensionPtHandler handler;
    return &handler;
}

// Attributes

/// Changes the pen of members that have one, since the line of a value may be invisible and must stay so. Its
/// number still gets the color, and so do parts that are filled with it. Changes the fill of all members but
/// a leader, which encloses no area.
bool ChangeMember(short code, bool isFill, TGObject& member, TGAttributeRec& values)
{
    // The marker can be a group, so its parts are handled one by one. `|=` evaluates its right
    // side each time, so the remaining parts still change after the first success.
    if (member.ObjectType() == T::grp) {
        bool hasChanged = false;
        for (TGObject& part : member.GroupList())
            hasChanged |= ChangeMember(code, isFill, part, values);
        return hasChanged;
    }
    const bool isLeader = member.ObjectType() == T::poly && !member.Closed();
    // Has to be found out before the change, which may give the pen another color than the fill.
    const bool isSolid = member.FillPattern() == kBlackPat() && member.FillColor() == member.PenColor();
    const bool takes = isFill ? !isLeader : code == kChangePenColor || member.PenPattern();
    const bool hasChanged = takes && ChangeAttrRec(code, &member, values);
    // The fill follows the pen here, or parts filled with the pen's color would keep the old one.
    if (code == kChangePenColor && isSolid)
        member.SetFillColor(member.PenColor());
    return hasChanged;
}

bool ChangeDimensionPtAttr(short code, TGObject* object, TGAttributeRec& values)
{
    // These tests rely on the codes for the pen, and those for the fill, being consecutive. The
    // dash is outside the range of the pen.
    const bool isPen = (code >= kChangePenSize && code <= kChangePenAlpha) || code == kChangeDash;
    const bool isFill = code >= kChangeFillColor && code <= kChangeFillAlpha;
    if (!isPen && !isFill)
        return false;
    if (isPen)
        gOneSelected = false;
    bool hasChanged = false;
    for (TGObject& member : object->GroupList())
        hasChanged |= ChangeMember(code, isFill, member, values);
    object->SetChanged();
    return hasChanged;
}

// Snapping, only to the point

TGObject PointOf(const TGObject& object)
{
    // A temporary point in the same place, with which the snapping of ordinary points can be used
    // for this kind.
    TGObject point(T::point);
    point.SetDataPoint(GetDimensionPointPt(object));
    return point;
}

// `slot` names the entry in the method table of points that is called, so one function can serve
// entries with the same signature.
template <TGMethodTable::PointSnapProcedure TGMethodTable::*slot>
bool SnapLikeAPoint(TGPtr<TGDB> db, const TGObject* object, TGPoint& point)
{
    const TGObject own = PointOf(*object);
    return (MethodTable(T::point).*slot)(db, &own, point);
}

bool SnapToCentre(TGPtr<TGDB>, const TGObject* object, TGPoint& point)
{
    point = GetDimensionPointPt(*object);
    return true;
}

/// Snaps like the end of a line, and so only from close by.
bool SnapToEnd(TGPtr<TGDB> db, const TGObject* object, TGPoint& point, double& best, const TGRect& area)
{
    TGObject line(T::line);
    const TGPoint place = GetDimensionPointPt(*object);
    // Both ends are on the point, so either end that the line's method finds is the right place.
    line.SetLinePts(place, place);
    return MethodTable(T::line).EndPtSnap(db, &line, point, best, area);
}

void SnapToVertex(TGPtr<TGDB> db, short measure, TGPoint& target, TGPoint& out, const TGObject* object,
                  double& best, const TGRect& area)
{
    const TGObject own = PointOf(*object);
    MethodTable(T::point).Snap(db, measure, target, out, &own, best, area);
}

bool SnapToOffset(TGPtr<TGDB> db, const TGObject& object, TGPoint& point)
{
    return MethodTable(T::point).OffsetSnap(db, PointOf(object), point);
}

} // namespace

void InstallDimensionPointMethods()
{
    // Static, so the table is created once, and the registration below can keep a pointer to it.
    static TGMethodTable* const methods = CreateMethodTable();
    methods->Frame = DrawMembers<FrameItem>;
    methods->Draw = DrawMembers<DrawItem>;
    SetHandles<HandlesOf>(*methods);
    methods->StretchHandler = StretchDimensionPt;
    methods->Pick = PickDimensionPt;
    methods->ObjectAttr = ChangeDimensionPtAttr;
    methods->Offset = OffsetDimensionPt;
    methods->Map = MapDimensionPt;
    methods->RotateObj = RotateDimensionPt;
    methods->Snap = SnapToVertex;
    methods->CenterSnap = SnapToCentre;
    methods->EndPtSnap = SnapToEnd;
    methods->DistSnap = SnapLikeAPoint<&TGMethodTable::DistSnap>;
    methods->OffsetSnap = SnapToOffset;
    methods->ObjCenter = [](const TGObject* object, TGPoint& centre) {
        centre = GetDimensionPointPt(*object);
    };
    // Static because the table keeps its address after this function returns.
    static constexpr TGOwnPoints kPoint{
        [](const TGObject& object) { return std::vector{GetDimensionPointPt(object)}; }, nullptr};
    methods->OwnPoints = &kPoint;
    // Uses the scale it is given, where Follow takes that of the drawing, and updates the values
    // even while numbers are kept.
    methods->Remeasure = [](TGPtr<TGDB> db, TGObject* object, double scale) {
        UpdateDimensionPtBaseLinesAndText(db, *object, scale);
    };
    // The ID is the one that CreateObject gives to new dimension points, which is how they get
    // these methods. The table is complete by now.
    AddXTNLObject(XTNLObjectUUID::DimensionPointID, TGExternal::currentExternal(), methods);
}
