/*
 * Mirrors drawing objects across a line, one at a time or as a whole selection that keeps its
 * originals. MirrorObj sends the object to a handler for its kind, then reflects the gradient and
 * checks the bounds. The handlers share Mapped for points and MappedRotation for angles, and many
 * move an object by its center and leave the rest to its rotation. Groups call MirrorObj again for
 * their members. Some handlers need the active drawing for offsets and dimensions, so the calls
 * belong in the context of an open drawing window.
 */
#include "TessagramPro/Operations/FernMirror.h"

#include "QuorCommon/TGMatrix3x3.h"
#include "TessagramPro/Geometry/FernPoints.h"
#include "TessagramPro/Geometry/ObjectAngles.h"
#include "TessagramPro/Geometry/ObjectKinds.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectFilters.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Operations/TransformSelection.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/DimensionLayout.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Object/OwnPoints.h"
#include "Tessagramdb/Object/PlacedContent.h"
#include "Tessagramdb/Object/RotateObject.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/Mirror.h"
#include "Tessagramdb/Operations/ReplaceWithPieces.h"

#include <QImage>

using T = TGObjectType;

MirrorMapper::MirrorMapper(const TGPoint& a, const TGPoint& b) : mA(a), mB(b)
{
    // Slanted() compares coordinates for exact equality. Without this snapping, a line that is off
    // by a hair would count as slanted and turn plain rectangles into rotated kinds.
    if (IsVertical(a, b))
        mB.h = a.h;
    else if (IsHorizontal(a, b))
        mB.v = a.v;
}

TGPoint MirrorMapper::Mapped(const TGPoint& point) const
{
    if (Slanted())
        return MirrorPtAboutLine(point, mA, mB);
    // An upright line changes h alone and a level line v alone, so the other coordinate keeps its
    // exact value.
    return mA.h == mB.h ? TGPoint(MirrorY(point.h, mA.h), point.v) : TGPoint(point.h, MirrorY(point.v, mA.v));
}

double MirrorMapper::MappedRotation(double rotation) const
{
    // The result is zero or negative. If GetAngle gives 45, a rotation of 30 becomes -(90 + 30) =
    // -120. MirrorTextObj relies on this sign when it negates the result.
    return -Zeroto360(2 * GetAngle(mA, mB) + rotation);
}

void MirrorMapper::MirrorCDRect(TGRect& rect) const
{
    // The size stays, because a rectangle is symmetric about its center. Callers set the mirrored
    // rotation separately.
    rect += Mapped(rect.MidPt()) - rect.MidPt();
}

void MirrorMapper::MirrorObj(TGObject& object) const
{
    MirrorByKind(object);
    // Members have had their gradients reflected in their own MirrorObj calls.
    if (!HasMembers(object))
        ReflectGradient(object, ArcTan(mB, mA));
    CheckObjectBounds(object);
}

void MirrorMapper::MirrorByKind(TGObject& object) const
{
    switch (object.ObjectType()) {
    case T::line:
    case T::dimLine:
    case T::guideLine:
        return MirrorLineObj(object);
    case T::rect:
    case T::oval:
    case T::rtRect:
    case T::rrect:
    case T::rOval:
        return MirrorRectObj(object);
    case T::rtArc:
    case T::arc:
    case T::dimArc:
        return MirrorArcObj(object);
    case T::poly:
    case T::smooth:
    case T::bez:
        return MirrorPolySmoothBez(object);
    case T::point:
        return object.SetDataPoint(Mapped(object.DataPoint()));
    case T::vector:
        return MirrorHatchObj(object);
    case T::kPath:
        return MirrorPathObj(object);
    case T::kAdvText:
        return MirrorTextObj(object);
    case T::bits:
        return MirrorBitsObj(object);
    case T::pdf:
        return MirrorPageObj(object);
    case T::grp:
    case T::xtnlGrp:
        return MirrorGroup(object);
    case T::user:
    case T::pict:
    case T::obsoleteEPS:
    case T::kRef:
        return;
    default:
        return MirrorAnyObj(object);
    }
}

void MirrorMapper::MirrorLineObj(TGObject& line) const
{
    const TGLine before = line.Line();
    line.SetLinePts(Mapped(before.p1), Mapped(before.p2));
    if (line.ObjectType() != T::dimLine)
        return;
    line.SetTextCenterPt(Mapped(line.TextRect().MidPt()));
    if (const TGPtr<TGDB> db = ActiveDrawingWindow(); db && line.DimFlag(TGDimensionDataRef::baseline))
        FollowDimLine(db, line, before);
}

void MirrorMapper::MirrorRectObj(TGObject& object) const
{
    // The kind must change before the rectangle is read, so that the test for rotatable kinds
    // below also sees the converted object.
    if (Slanted())
        MakeTurnedKind(object);
    TGRect rect = object.UnRtRect();
    MirrorCDRect(rect);
    object.SetUnRtRect(rect);
    if (object.WhatObjInSet(T::rtRect, T::rrect, T::rOval, T::rtArc))
        SetRotAngle(MappedRotation(GetRotAngle(object)), object);
}

void MirrorMapper::MirrorArcObj(TGObject& arc) const
{
    TGPoint start, end;
    // The start point has to be read before MirrorRectObj moves the arc and possibly changes its
    // kind.
    GetArcPtsR(arc, start, end);
    MirrorRectObj(arc);
    // The start angle is measured again on the moved arc, from the mirrored start point. A
    // reflection reverses the sense of turning, so the sweep then changes its sign.
    SetStartAngle(90 - GetEllipticalAngle(Mapped(start), arc), arc);
    arc.SetArcAngle(-arc.ArcAngle());
    if (arc.ObjectType() == T::dimArc)
        arc.SetTextCenterPt(Mapped(arc.TextRect().MidPt()));
}

void MirrorMapper::MirrorPolySmoothBez(TGObject& object) const
{
    TGPolygonRef points = object.PolygonRef();
    for (TGPoint& point : points.Points())
        point = Mapped(point);
    // The loop writes the points directly, so bounds computed earlier no longer fit.
    points.InvalBounds();
}

void MirrorMapper::MirrorHatchObj(TGObject& hatch) const
{
    for (TGPoint& point : hatch.VectorData().Points())
        point = Mapped(point);
}

void MirrorMapper::MirrorPathObj(TGObject& object) const
{
    // Builds the reflection as a matrix from the images of the axes and of the origin. For a level
    // line at v = 50, `along` is (1, 0) and `origin` is (0, 100), so (10, 20) goes to (10, 80).
    const TGPoint along = RadialPt({}, 2 * GetAngle(mA, mB), 1), origin = Mapped({});
    TGPath path = object.Path();
    path.Transform(TGMatrix3x3(along.h, along.v, along.v, -along.h, origin.h, origin.v));
    object.SetPath(path);
}

void MirrorMapper::MirrorTextObj(TGObject& text) const
{
    const TGPoint middle = text.TextRect().MidPt();
    text.Offset(nullptr, Mapped(middle) - middle);
    if (!Slanted() && text.RotationAngle() == 0)
        return;
    // The letters are not reflected, only the direction of the text. With a line at 45 and a
    // rotation of 30, the direction is 120, which would read upside down, so 180 is added and the
    // rotation becomes -300.
    const double direction = -MappedRotation(GetRotAngle(text));
    const bool upsideDown = 90 < direction && direction < 270;
    SetRotAngle(-(upsideDown ? direction + 180 : direction), text);
}

/// Swaps the pixels, so that none has to be recalculated. A rotation does the rest.
void MirrorMapper::MirrorBitsObj(TGObject& bitmap) const
{
    const TGRect before = bitmap.CropRect(), whole = bitmap.DestRect();
    TGRect crop = before;
    MirrorCDRect(crop);
    // The flip exchanges the left and right margins around the crop, while the top margin stays.
    // If the whole spans 0 to 100 and the crop 10 to 40, the old right margin of 60 becomes the
    // new left margin.
    const TGPoint corner(crop.left - (whole.right - before.right), crop.top - (before.top - whole.top));
    ChangePixels(bitmap.ImageData(), bitmap.Image().mirrored(true, false));
    bitmap.SetDestRect({corner, corner + whole.Size()});
    bitmap.SetCropRect(crop);
    // The flipped pixels already are a mirror image across an upright line. There
    // MappedRotation(0) is -180, and the half turn cancels it.
    SetRotAngle(SwingAngle(180, MappedRotation(GetRotAngle(bitmap))), bitmap);
}

void MirrorMapper::MirrorPageObj(TGObject& page) const
{
    MirrorAnyObj(page);
    if (TurnContentOver(page))
        SetRotAngle(MappedRotation(GetRotAngle(page)), page);
}

void MirrorMapper::MirrorGroup(TGObject& group) const
{
    if (IsParallelObject(&group))
        return MirrorLinkedObj(group);
    // Must come before the loop over the members, which would tilt the lines of the values.
    if (Slanted() && IsDimensionPoint(group))
        return MirrorDimensionPoint(group);
    for (TGObject& member : group.GroupList())
        MirrorObj(member);
    LetLeaderTextGrowAway(group);
    SettleMirrored(group);
    if (const ExternalProcedure remeasure(&group, &TGMethodTable::Remeasure);
        remeasure && ActiveDrawingWindow())
        remeasure(ActiveDrawingWindow(), &group, ActiveDrawingWindow()->EffectiveScale());
}

/// For a slanted mirror line. The point moves. The lines of its values stay horizontal and vertical, and
/// change sides there.
void MirrorMapper::MirrorDimensionPoint(TGObject& object) const
{
    const TGPoint before = ObjCenterPt(&object), place = Mapped(before), along = mB - mA;
    object.Offset(ActiveDrawingWindow(), place - before);
    const bool isSteep = std::abs(along.v) > std::abs(along.h);
    // This second line runs through the point itself, so the point stays and its sides change. It
    // is exactly upright or level, so MirrorGroup does not come back here.
    MirrorMapper(place, place + (isSteep ? TGPoint(0, 1) : TGPoint(1, 0))).MirrorObj(object);
}

/// Mirrors the object as a whole, so that its data tells the correct side of each copy.
void MirrorMapper::MirrorLinkedObj(TGObject& linked) const
{
    const TGPtr<TGDB> db = ActiveDrawingWindow();
    const TGRect from(mA, 1, 1);
    const bool isUpright = mA.h == mB.h;
    // Swapping two opposite sides of the target rectangle makes Map flip the object. A slanted
    // line is handled as a level one first, and the rotation about mA below completes the
    // reflection.
    linked.Map(db, from,
               isUpright ? TGRect(from.right, from.top, from.left, from.bottom)
                         : TGRect(from.left, from.bottom, from.right, from.top));
    ReflectGradient(linked, isUpright ? std::numbers::pi / 2 : 0);
    if (Slanted())
        RotateTheObj(db, &linked, -2 * GetAngle(mA, mB), mA);
}

void MirrorMapper::MirrorAnyObj(TGObject& object) const
{
    const TGPoint middle = object.Bounds().MidPt();
    object.Offset(ActiveDrawingWindow(), Mapped(middle) - middle);
}

void MirrorTheObj(TGObject& object, const TGPoint& a, const TGPoint& b)
{
    MirrorMapper(a, b).MirrorObj(object);
}

void MirrorTheObj(const TGObjectSpec& object, const TGPoint& a, const TGPoint& b)
{
    if (object.Valid())
        MirrorTheObj(static_cast<TGObject&>(object), a, b);
}

void FernMirrorSelection(const TGPtr<TGDB>& db, const TGPoint& a, const TGPoint& b)
{
    SayWhichReferencesStay(db, SelectedUnlockedNonRefObjs);
    const MirrorMapper mirror(a, b);
    TGObjectList list(nullptr);
    for (TGLayerIterator layers(db, false, RequestedLayers); layers.Next(list);) {
        const StLayerOfList layer(db, list);
        // The replacements are collected first and applied after the loop, so the list does not
        // change under the iterator and the indexes stay valid.
        std::vector<Replacement> replacements;
        for (TGListIterator selected(list, false, SelectedUnlockedNonRefObjs); selected.Next();) {
            TGObject kept = selected.Object()->Copy(), image = kept.Copy();
            mirror.MirrorObj(image);
            image.Select();
            kept.Deselect();
            replacements.push_back({(unsigned long)selected.Spec().Index(), {kept, image}});
        }
        ReplaceWithPieces(db, list, std::move(replacements));
    }
}
