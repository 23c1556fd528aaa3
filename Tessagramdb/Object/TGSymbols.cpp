/*
 * Handles symbols: the instances in a drawing, the definitions that they share, and the conversion
 * of a definition's members to the place where an instance shows them. An instance's record holds
 * location, angle and scales and leads to the definition with its list and origin. ShownPart()
 * copies a member, replaces it by an outline if it can't be stretched unevenly, and passes it to
 * TransformUserItem(). Copying an instance goes through CloneSymbol(), which also brings the
 * definition into another drawing while SetAddSymbols() has one set.
 */
#include "Tessagramdb/Object/TGSymbols.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBScope.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Geometry/ToBezier.h"
#include "Tessagramdb/Object/MemberBoxes.h"
#include "Tessagramdb/Object/ObjectMapping.h"
#include "Tessagramdb/Object/PenScale.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGPicking.h"

#include <algorithm>
#include <cmath>

using T = TGObjectType;

// The instance

TGUserDataRef TGObject::UserData() const
{
    const auto* data = RecordAs<TGUserDataRef>();
    return data ? *data : TGUserDataRef();
}

void TGObject::SetUserData(const TGUserDataRef& data)
{
    ReplaceRecord(data);
}

namespace {

/// The record to change. For other kinds a temporary record, whose changes are lost.
TGUserDataRef RecordToSet(const TGObject& object)
{
    if (object.ObjectType() != T::user)
        TGLogInfo("A symbol's place for a %s", qUtf8Printable(object.ObjectName()));
    return object.UserData();
}

} // namespace

TGPoint TGObject::SymbolPt() const
{
    return UserData().Location();
}

void TGObject::SetSymbolPt(TGPoint point)
{
    // The setters for the place change the record through a temporary handle, so no record is
    // written back. SetChanged() is called separately because the record doesn't know the object.
    RecordToSet(*this).SetLocation(point);
    SetChanged();
}

double TGObject::SymbolAngle() const
{
    return UserData().Angle();
}

void TGObject::SetSymbolAngle(double angle)
{
    RecordToSet(*this).SetAngle(angle);
    SetChanged();
}

double TGObject::SymHScale() const
{
    return UserData().HScale();
}

void TGObject::SetSymHScale(double scale)
{
    RecordToSet(*this).SetHScale(scale);
    SetChanged();
}

double TGObject::SymVScale() const
{
    return UserData().VScale();
}

void TGObject::SetSymVScale(double scale)
{
    RecordToSet(*this).SetVScale(scale);
    SetChanged();
}

// The definition

TGSymbolDataRef TGObject::SymbolData() const
{
    return UserData().SymbolData();
}

TGObjectList TGObject::SymList() const
{
    return SymbolData().List();
}

TGPoint TGObject::SymOrigin() const
{
    return SymbolData().Origin();
}

double TGObject::SymScale() const
{
    const double scale = SymbolData().Scale();
    return scale == 0 ? 1 : scale; // some old files have none
}

QString TGObject::SymbolName() const
{
    return SymbolData().Name();
}

TGRect TGObject::SymBBox() const
{
    // These are bounds in the coordinates of the definition, before the instance's scale, rotation
    // and location are applied.
    return UnionOfMembers(nullptr, SymList(), &TGObject::Bounds);
}

// From the definition to the drawing

TGPoint CalcUserOffsetAmnt(TGPtr<TGDB>, const TGObject& instance)
{
    // Moves the symbol's origin to the instance's location. With location (100, 50) and origin
    // (10, 10) the offset is (90, 40).
    return instance.SymbolPt() - instance.SymOrigin();
}

void TransformUserItem(TGPtr<TGDB> db, const TGObject& instance, TGObject& member, TGPoint offset)
{
    // Scale and rotate at the origin of the drawing, to avoid rounding errors in symbols far away from it.
    const TGPoint place = instance.SymbolPt();
    // With the offset from CalcUserOffsetAmnt() this subtracts the symbol's origin: (90, 40) -
    // (100, 50) is (-10, -10). The origin then lies at (0, 0), the fixed point of the scaling and
    // the rotation below.
    member.Offset(db, offset - place);
    if (instance.SymHScale() != 1 || instance.SymVScale() != 1) {
        const StScaleSwitches textOnly(false, true);
        // Mapping the unit square to one with the scales as its sides multiplies the coordinates
        // by them, and a negative scale mirrors. This has to come before the rotation, since the
        // scales apply along the symbol's own axes.
        member.Map(db, TGRect(0, 0, 1, 1), TGRect(0, 0, instance.SymHScale(), instance.SymVScale()));
        if (instance.SymHScale() < 0)
            ReflectGradient(member, std::numbers::pi / 2);
        if (instance.SymVScale() < 0)
            ReflectGradient(member, 0);
    }
    if (instance.SymbolAngle() != 0)
        RotateObj(db, &member, instance.SymbolAngle(), TGPoint());
    member.Offset(db, place);
    ScalePens(member, PenScale(instance));
}

namespace {

bool IsQuarterTurned(double angle)
{
    // The sine of the doubled angle is 0 at multiples of pi / 2 and 1 at pi / 4. The tolerance
    // absorbs rounding errors of the angle.
    return std::abs(std::sin(2 * angle)) < 1e-9;
}

/// Whether the object can be scaled by different factors horizontally and vertically. Texts can't, since they
/// would get a new layout.
bool StretchesOneWay(const TGObject& object)
{
    switch (object.ObjectType()) {
    case T::rtRect:
    case T::rOval:
    case T::rtArc:
    case T::bits:
    case T::pict:
    case T::pdf:
        return IsQuarterTurned(object.RotationAngle());
    case T::user:
        return IsQuarterTurned(object.SymbolAngle());
    case T::grp:
    case T::xtnlGrp:
        // One member that can't be stretched is enough to have the whole group outlined. An empty
        // group passes.
        return std::ranges::all_of(object.GroupList(), StretchesOneWay);
    default:
        return !object.WhatObjInSet(T::rrect, T::dimArc, T::kAdvText);
    }
}

TGObject OutlineOf(const TGPtr<TGDB>& db, const TGObject& object)
{
    TGObject outline = object.Copy();
    switch (object.ObjectType()) {
    case T::grp:
    case T::xtnlGrp:
    case T::user: {
        // Groups and symbols become a new plain group, filled with the outlines of their members.
        // A nested symbol's members are first brought to their place by ShownPart(), because the
        // new group has no location, angle or scale of its own.
        outline = TGObject(T::grp);
        if (object.SpecialGroupKind() == TGGroupType::attach)
            outline.SetSpecialGroupKind(TGGroupType::attach);
        const bool isSymbol = object.ObjectType() == T::user;
        for (const TGObject& member : isSymbol ? object.SymList() : object.GroupList())
            if (!member.Deleted())
                outline.GroupList().Append(nullptr,
                                           OutlineOf(db, isSymbol ? ShownPart(db, object, member) : member));
        break;
    }
    case T::rOval:
        OvalToBezier(outline);
        break;
    case T::rtArc:
    case T::dimArc:
        ArcToBezier(outline);
        break;
    case T::rrect:
        RRectToBezier(outline);
        break;
    case T::rtRect:
    case T::kAdvText:
    case T::bits:
    case T::pict:
    case T::pdf: {
        const bool isCropped = !object.WhatObjInSet(T::rtRect, T::kAdvText);
        // The kind changes first, because SetPolygonRef() refuses a polygon while the object holds
        // another record. The rectangle and the angle are therefore read from the original object
        // and not from the outline.
        outline.SetObjectType(T::poly);
        outline.SetPolygonRef(
            TGPolygonRef(isCropped ? object.CropRect() : object.UnRtRect(), object.RotationAngle()));
        outline.SetClosed(true);
        break;
    }
    default:
        break;
    }
    return outline;
}

} // namespace

TGObject ShownPart(TGPtr<TGDB> db, const TGObject& instance, const TGObject& part)
{
    // Only the sizes of the scales count. With 2 and -2 the symbol is mirrored but not stretched,
    // so a text can stay a text.
    const bool isStretched =
        !NearlyEqual(std::abs(instance.SymHScale()), std::abs(instance.SymVScale()), 1e-9);
    TGObject shown = isStretched && !StretchesOneWay(part) ? OutlineOf(db, part) : part.Copy();
    TransformUserItem(db, instance, shown, CalcUserOffsetAmnt(db, instance));
    return shown;
}

TGSymbolTransformer::TGSymbolTransformer(TGPtr<TGDB>, const TGObject* instance)
    : mTransform(instance ? LocalTransform(*instance) : QTransform()),
      mList(instance ? instance->SymList() : TGObjectList())
{
}

QTransform TGSymbolTransformer::LocalTransform(const TGObject& instance)
{
    const TGPoint place = instance.SymbolPt(), origin = instance.SymOrigin();
    // QTransform applies the step added last first: subtract the origin, scale, rotate, then move
    // to the location, as in TransformUserItem(). With origin (10, 10), scales of 2, no rotation
    // and location (100, 50), the point (15, 10) becomes (5, 0), then (10, 0), then (110, 50).
    return QTransform::fromTranslate(place.h, place.v)
        .rotateRadians(instance.SymbolAngle())
        .scale(instance.SymHScale(), instance.SymVScale())
        .translate(-origin.h, -origin.v);
}

bool TGSymbolTransformer::InverseCTM(QTransform& inverse) const
{
    bool invertible = false;
    // A scale of 0 can't be inverted. The caller's transform is then left unchanged.
    const QTransform found = mTransform.inverted(&invertible);
    if (invertible)
        inverse = found;
    return invertible;
}

namespace {

// Looks into groups at any depth but not into nested symbols, whose members belong to another
// definition.
bool HoldsInGroups(const TGObjectList& list, const TGUUID& id)
{
    return std::ranges::any_of(list, [&](const TGObject& object) {
        return object.UUID() == id ||
               (object.WhatObjInSet(T::grp, T::xtnlGrp) && HoldsInGroups(object.GroupList(), id));
    });
}

} // namespace

void GetSelUserObject(TGPtr<TGDB> db, const TGObject& instance, TGObject& out)
{
    const std::vector<TGObject>& symbols = gPickedSymbols;
    auto outermost = std::ranges::find(symbols, instance.UUID(), &TGObject::UUID);
    // The picked symbols are ordered from the innermost outwards. An instance that is not among
    // them is treated as the direct holder of the picked object.
    if (outermost == symbols.end())
        outermost = symbols.begin();
    // This is what the instance itself has to contain: the next symbol inwards, or the picked
    // object if there is none. If it isn't found in the definition, out stays unchanged.
    const TGObject& own = outermost == symbols.begin() ? gCurrentPickedObject : outermost[-1];
    if (!HoldsInGroups(instance.SymList(), own.UUID()))
        return;
    TGObject part = gCurrentPickedObject;
    // The object passes through the symbols from the inside out. For an object in A, which is in
    // B, and B as the instance, A's placement is applied first and B's last.
    for (auto inner = symbols.begin(); inner != outermost; ++inner)
        part = ShownPart(db, *inner, part);
    out = ShownPart(db, instance, part);
}

// Copying instances

namespace {

// While this is set, copied instances get their definitions from this drawing. Null turns that
// off.
TGPtr<TGDB> gCollectingDrawing;

template <typename Action>
void ForEachInstance(const TGObjectList& list, const Action& action)
{
    for (TGObject& object : list) {
        if (object.ObjectType() == T::user)
            action(object);
        else if (object.WhatObjInSet(T::grp, T::xtnlGrp))
            ForEachInstance(object.GroupList(), action);
    }
}

/// Returns the drawing's definition with the same identifier. If there is none, copies the definition to the
/// drawing's symbol list, after the definitions that it uses.
TGSymbolDataRef DefinitionInDrawing(TGPtr<TGDB> db, const TGSymbolDataRef& definition)
{
    for (const TGObject& symbol : db->SymbolList())
        if (symbol.SymbolData().ID() == definition.ID())
            return symbol.SymbolData();

    TGSymbolDataRef copy = definition.Copy();
    // The instances in the copy are pointed to the drawing's own definitions, so the copy doesn't
    // depend on those of the source drawing. The recursion ends at definitions without instances
    // or ones that the drawing already has.
    ForEachInstance(copy.List(), [&db](TGObject& inner) {
        inner.UserData().SetSymbolData(DefinitionInDrawing(db, inner.SymbolData()));
    });
    db->AddSymbol(copy);
    return copy;
}

void CloneSymbol(TGObject* object)
{
    // Without a record of its own, the copy would pass its new definition on to the original
    // instance.
    object->UnshareRecord();
    if (const TGPtr<TGDB> db = gCollectingDrawing) {
        const StAddSymbolsToList notAgain(nullptr); // for instances inside the definition
        object->UserData().SetSymbolData(DefinitionInDrawing(db, object->SymbolData()));
    }
}

// Registers the clone method for symbol instances when the program's static objects are
// initialized.
const TGMethods symbols({T::user}, [](TGMethodTable& table) { table.Clone = CloneSymbol; });

} // namespace

TGPtr<TGDB> SetAddSymbols(TGPtr<TGDB> db)
{
    // Returns the previous drawing, so that a caller can restore it afterwards.
    return std::exchange(gCollectingDrawing, db);
}

void ClearSymbolFlags(const TGObjectList& list)
{
    ForEachInstance(list, [](TGObject& instance) {
        TGSymbolDataRef definition = instance.SymbolData();
        definition.SetWritten(false);
        // ForEachInstance() stays within groups, so the definitions of nested symbols are reached
        // only by this recursion.
        ClearSymbolFlags(definition.List());
    });
}
