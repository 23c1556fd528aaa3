/*
 * Keeps the mask of a reference and the placement of its content in step. SetReferenceMask() notes
 * where the first three mask corners lie in the source drawing, and PlacementOf() compares these
 * notes with the current mask to get the transform back. The notes are a property list in the
 * object's collection data, next to a flag that tells the user's masks from fitted ones. Fitted
 * masks are calculated from the extents of the content.
 */
#include "Tessagramdb/Object/ReferenceMask.h"

#include "BMUtilities/FourCharCode.h"
#include "Platform/PropertyList.h"
#include "Tessagramdb/Drawing/DrawEffects.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Object/PenScale.h"
#include "Tessagramdb/Object/TGObject.h"

#include <algorithm>
#include <cmath>

using T = TGObjectType;

namespace {

constexpr quint32 kNotesTag = FourCharCode("RefN");
const QString kMaskedKey = QStringLiteral("masked");
const QString kCornersKey = QStringLiteral("cornersInSource");

QPointF CornerOf(const TGPolygonRef& mask, int index)
{
    return {mask.GetPoint(index).h, mask.GetPoint(index).v};
}

/// The transform from the unit square to the parallelogram with these three consecutive corners.
QTransform Spanned(QPointF first, QPointF second, QPointF third)
{
    // The corners (0, 0), (4, 0), (4, 2) give u = (4, 0) and v = (0, 2), so the middle (0.5, 0.5)
    // of the square lands on (2, 1).
    const QPointF u = second - first, v = third - second;
    return {u.x(), u.y(), v.x(), v.y(), first.x(), first.y()};
}

bool IsUsable(const QTransform& t)
{
    // One infinite or NaN element makes the whole sum non-finite. Corners on one line span no area
    // and fail the second test.
    return std::isfinite(t.m11() + t.m12() + t.m21() + t.m22() + t.dx() + t.dy()) && t.isInvertible();
}

/// The widest pen of the object and its members, since line joins extend beyond the extents.
double WidestPen(const TGObject& object)
{
    if (!object.WhatObjInSet(T::grp, T::xtnlGrp, T::user))
        return object.PenSize();
    double widest = 0;
    for (const TGObject& member : object.ObjectType() == T::user ? object.SymList() : object.GroupList())
        widest = std::max(widest, WidestPen(member));
    // The factor applies at every level, so the factors of nested symbols multiply.
    return object.ObjectType() == T::user ? widest * PenScale(object) : widest;
}

/// The area of the content, with room for pens and shadows; null if the content is empty.
TGRect ContentArea(const TGPtr<TGDB>& db, const TGObject& reference)
{
    constexpr double kMargin = 1;
    TGRect area;
    for (const TGObject& layer : reference.ReferenceData().ObjList())
        for (const TGObject& object : layer.GroupList()) {
            TGRect inked = object.Extents(db);
            // Must come before Outset(), which would give the empty rectangle a size and add it to
            // the area.
            if (inked.Null())
                continue;
            inked.Outset(WidestPen(object));
            area |= WithShadows(inked, object, 1);
        }
    if (!area.Null())
        area.Outset(kMargin);
    return area;
}

} // namespace

QVariantMap ReferenceNotes(const TGObject& reference)
{
    const std::shared_ptr<TGCollection> data = reference.ObjectData();
    return data ? Platform::PropertyList::Read(data->GetItem(kNotesTag, 0)).toMap() : QVariantMap();
}

void AddReferenceNotes(TGObject& reference, const QVariantMap& more)
{
    QVariantMap notes = ReferenceNotes(reference);
    // New values replace those with the same key. The other notes survive because the whole map is
    // read, merged and written back.
    notes.insert(more);
    const QByteArray bytes = Platform::PropertyList::Write(notes);
    reference.SetCollectionData(kNotesTag, 0, unsigned(bytes.size()), bytes.constData());
}

QTransform PlacementOf(const TGObject& reference)
{
    const TGReferenceDataRef data = reference.ReferenceData();
    const TGPolygonRef mask = data.ClipMask();
    const QVariantList noted = ReferenceNotes(reference).value(kCornersKey).toList();
    const auto corner = [&](int i) {
        // Missing notes read as 0, so all corners coincide and IsUsable() rejects them.
        return QPointF(noted.value(2 * i).toReal(), noted.value(2 * i + 1).toReal());
    };
    const QTransform inSource = Spanned(corner(0), corner(1), corner(2));
    const QTransform here = Spanned(CornerOf(mask, 0), CornerOf(mask, 1), CornerOf(mask, 2));
    // Goes from the source to the unit square and from there to the current mask. If the corners
    // (0, 0), (10, 0), (10, 10) are now at (5, 5), (25, 5), (25, 25), the source point (1, 1)
    // becomes (0.1, 0.1) and then (7, 7). Equal corners give an exact identity, without rounding
    // errors.
    if (IsUsable(inSource) && IsUsable(here))
        return inSource == here ? QTransform() : inSource.inverted() * here;
    const QTransform told = QTransform().rotateRadians(data.RotAngle()).scale(data.Scale(), data.Scale());
    return IsUsable(told) ? told : QTransform();
}

bool IsMasked(const TGObject& reference)
{
    return ReferenceNotes(reference).value(kMaskedKey).toBool();
}

void SetReferenceMask(TGObject& reference, const TGPolygonRef& mask, const QTransform& placement,
                      bool isTheUsers)
{
    QVariantList corners;
    for (int i = 0; i < 3; ++i) {
        // Needs a mask with at least three points and an invertible placement. PlacementOf() then
        // returns this placement again.
        const QPointF corner = placement.inverted().map(CornerOf(mask, i));
        corners << corner.x() << corner.y();
    }
    AddReferenceNotes(reference, {{kCornersKey, corners}, {kMaskedKey, isTheUsers}});
    reference.ReferenceData().SetClipMask(mask);
    reference.SetChanged();
}

void FitMaskToContent(TGPtr<TGDB> db, TGObject& reference, const QTransform& placement)
{
    const TGRect area = ContentArea(db, reference);
    SetReferenceMask(reference, area.Null() ? reference.ReferenceData().ClipMask() : TGPolygonRef(area),
                     placement, false);
}

void CoverChangedContent(TGPtr<TGDB> db, TGObject& reference)
{
    const QVariant isTheUsers = ReferenceNotes(reference).value(kMaskedKey);
    if (!isTheUsers.isValid() || isTheUsers.toBool()) // not known for references without notes
        return;
    const TGRect area = ContentArea(db, reference);
    if (area.Null())
        return;
    // The larger distance counts on both sides, so that the middle stays. With the middle at 50
    // and content from 20 to 100, the mask spans 0 to 100.
    const TGPoint middle = reference.ReferenceData().ClipMask().Bounds().MidPt();
    const TGRect covering(middle, std::max(middle.h - area.left, area.right - middle.h),
                          std::max(middle.v - area.top, area.bottom - middle.v));
    // PlacementOf() is evaluated before the call, while the old notes still match the old mask.
    SetReferenceMask(reference, TGPolygonRef(covering), PlacementOf(reference), false);
}
