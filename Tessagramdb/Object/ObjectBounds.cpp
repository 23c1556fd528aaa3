/*
 * Calculates and caches the bounds of objects, the box of their geometry without the pen. Bounds
 * returns the cached mDataRect and calls CalculateBounds only if the valid flag is not set.
 * CalculateBounds gets the box from the CalcBBox procedure of the object's type, stores it and
 * tells the sequence that holds the object about a change. The TGMethods constants at the end
 * assign the procedures to the types. Groups unite the bounds of their members, while symbols
 * measure their parts through the symbol's transform.
 */
#include "QuorCommon/TGAngles.h"
#include "Tessagramdb/Geometry/CBezierConvert.h"
#include "Tessagramdb/Geometry/CurveBounds.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Object/DimensionAngles.h"
#include "Tessagramdb/Object/MemberBoxes.h"
#include "Tessagramdb/Object/TGObject.h"

using T = TGObjectType;

// A type without a CalcBBox procedure has empty bounds.
TGRect TGObject::Bounds(TGPtr<TGDB> db) const
{
    if (!Methods().CalcBBox)
        return {};
    if (!BoundsValid())
        CalculateBounds(db);
    return mDataRect;
}

// Calculates anew even if the cached bounds are valid; callers that can use the cache go through
// Bounds.
void TGObject::CalculateBounds(TGPtr<TGDB> db) const
{
    const auto calculate = Methods().CalcBBox;
    if (!calculate)
        return;
    const TGRect bounds = calculate(db, const_cast<TGObject*>(this));
    // Must be determined before the cache and the flag are overwritten. If the old bounds were
    // already invalid, there is nothing to compare with, and the sequence is not told.
    const bool changed = BoundsValid() && bounds != mDataRect;
    mDataRect = bounds;
    WriteFlags(mFlags | kBoundsValid);
    // Comes after the cache and the flag are set, so that a call to Bounds from there gets the new
    // box without another calculation.
    if (changed && mSequence)
        mSequence->EntryChanged(*this);
}

namespace {

// For types whose data rectangle already is their box. CalculateBounds writes the same value back
// and marks it valid.
TGRect StoredBounds(TGPtr<TGDB>, TGObject* object)
{
    return object->DataRect();
}

/// A rectangle without size. At the drawing's origin that would be the null rectangle, which groups ignore,
/// so there it gets a tiny size.
TGRect PointObjectBounds(TGPtr<TGDB>, TGObject* object)
{
    constexpr double kBarely = 1e-300;
    // Elsewhere the position alone makes the rectangle differ from the null one, and so small a
    // radius would vanish in rounding anyway: 5 + 1e-300 is 5 in a double.
    const double radius = object->DataPoint() == TGPoint() ? kBarely : 0;
    return TGRect(object->DataPoint(), radius, radius);
}

/// Hit testing checks the bounds first, so they must include the text and the stubs outside the arrows.
TGRect DimLineBounds(TGPtr<TGDB>, TGObject* object)
{
    return PointBounds<double>(DimLineCorners(*object));
}

TGRect TurnedRectObjectBounds(TGPtr<TGDB>, TGObject* object)
{
    return TurnedRectBounds(object->UnRtRect(), object->RotationAngle());
}

TGRect RoundRectBounds(TGPtr<TGDB>, TGObject* object)
{
    return TurnedRoundRectBounds(object->UnRtRect(), object->OvalRad(), object->RotationAngle());
}

TGRect ArcBounds(TGPtr<TGDB>, TGObject* object)
{
    // Only rtArc supplies a rotation; a plain arc passes 0.
    const double rotation = object->ObjectType() == T::rtArc ? object->RotationAngle() : 0;
    return TurnedArcBounds(object->UnRtRect(), rotation, object->StartAngle(), object->ArcAngle(),
                           object->FillPattern() != nullptr);
}

TGRect DimArcBounds(TGPtr<TGDB>, TGObject* object)
{
    const bool turned = object->DimFlag(TGDimensionDataRef::rotatedText);
    // The box covers the arc and its text. The text counts as upright unless the flag for rotated
    // text is set.
    return CalcArcBBox(object->UnRtRect(), object->StartAngle(), object->ArcAngle(), true) |
           TurnedRectBounds(object->TextRect(), turned ? FindDATextAngle(*object) : 0);
}

TGRect TurnedOvalObjectBounds(TGPtr<TGDB>, TGObject* object)
{
    return TurnedOvalBounds(object->UnRtRect(), object->RotationAngle());
}

TGRect PolyBounds(TGPtr<TGDB>, TGObject* object)
{
    return object->PolyBBox();
}

TGRect SmoothObjectBounds(TGPtr<TGDB>, TGObject* object)
{
    return SmoothBounds(object->PolygonRef(), object->Closed());
}

TGRect BezierObjectBounds(TGPtr<TGDB>, TGObject* object)
{
    return BezierBounds(object->PolygonRef());
}

TGRect PathBounds(TGPtr<TGDB>, TGObject* object)
{
    TGPolygonRef curve;
    bool closed;
    // The path is measured as a Bezier curve; whether it is closed makes no difference here.
    PathToTGBezier(object->Path(), curve, closed);
    return BezierBounds(curve);
}

TGRect VectorBounds(TGPtr<TGDB>, TGObject* object)
{
    const TGVectorDataRef vectors = object->VectorData();
    return PointBounds(std::span<const TGPoint>(vectors.Points()));
}

TGRect CroppedBounds(TGPtr<TGDB>, TGObject* object)
{
    return TurnedRectBounds(object->CropRect(), object->RotationAngle());
}

TGRect GroupBounds(TGPtr<TGDB> db, TGObject* object)
{
    // Asks members for their cached bounds, so only members with invalid bounds are calculated
    // again.
    return UnionOfMembers(db, object->GroupList(), &TGObject::Bounds);
}

TGRect SymbolBounds(TGPtr<TGDB> db, TGObject* object)
{
    // Cannot unite the cached bounds of the parts as groups do, because these are not in the
    // coordinates of the drawing.
    return UnionOfSymbolParts(db, *object, CarriedBounds);
}

TGRect ReferenceBounds(TGPtr<TGDB>, TGObject* object)
{
    return object->ReferenceData().ClipMask().Bounds();
}

// The procedure is a template argument, so each instance is a plain function that needs no
// captured state.
template <TGMethodTable::BoxProcedure procedure>
void Bounded(TGMethodTable& table)
{
    table.CalcBBox = procedure;
}

// List a type in one of these constants only, or two procedures would compete for the same table
// entry. A new type that should have bounds needs an entry here.
const TGMethods stored({T::oldText, T::line, T::rect, T::oval, T::rgn, T::unknown, T::regPoly, T::xtnlData,
                        T::data, T::obsoleteEPS, T::guideLine, T::subscriber, T::publisher, T::viewport},
                       Bounded<StoredBounds>);
const TGMethods points({T::point}, Bounded<PointObjectBounds>);
const TGMethods dimLines({T::dimLine}, Bounded<DimLineBounds>);
const TGMethods turnedRects({T::rtRect, T::kAdvText}, Bounded<TurnedRectObjectBounds>);
const TGMethods roundRects({T::rrect}, Bounded<RoundRectBounds>);
const TGMethods arcs({T::rtArc, T::arc}, Bounded<ArcBounds>);
const TGMethods dimArcs({T::dimArc}, Bounded<DimArcBounds>);
const TGMethods turnedOvals({T::rOval}, Bounded<TurnedOvalObjectBounds>);
const TGMethods polygons({T::poly}, Bounded<PolyBounds>);
const TGMethods smooths({T::smooth}, Bounded<SmoothObjectBounds>);
const TGMethods beziers({T::bez}, Bounded<BezierObjectBounds>);
const TGMethods paths({T::kPath}, Bounded<PathBounds>);
const TGMethods vectors({T::vector}, Bounded<VectorBounds>);
const TGMethods cropped({T::bits, T::pict, T::pdf}, Bounded<CroppedBounds>);
const TGMethods groups({T::grp, T::xtnlGrp}, Bounded<GroupBounds>);
const TGMethods symbols({T::user}, Bounded<SymbolBounds>);
const TGMethods references({T::kRef}, Bounded<ReferenceBounds>);

} // namespace
