/*
 * Makes the numbers inside a symbol fit the size at which the symbol is shown. PartsAsMeasured()
 * returns the parts of the definition, or measured copies if the transformation changes the text
 * of a dimension. CarriedMeasures does this work from the transformation, the units of the layer
 * and the scale at which the definition was made. ShownArea() and ShownPerimeter() apply the same
 * transformation to areas and outlines. It comes from CarriedBySymbols(), so these functions
 * depend on the state of the drawing process as well as on their arguments.
 */
#include "Tessagramdb/Dimensions/NumbersInSymbols.h"

#include "BMUtilities/TGUnitRecord.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/CoordinateDimensions.h"
#include "Tessagramdb/Dimensions/DimensionText.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Dimensions/InformArea.h"
#include "Tessagramdb/Drawing/ObjectLabels.h"
#include "Tessagramdb/Drawing/TextsInSymbols.h"
#include "Tessagramdb/External/ExternalKinds.h"
#include "Tessagramdb/Object/TGSymbols.h"

#include <algorithm>
#include <cmath>

using T = TGObjectType;

namespace {

constexpr double kRounding = 1e-9;

// A way is a difference between points, so the shift of the transformation is left out. If it
// doubles everything and shifts by 100, (3, 4) becomes (6, 8).
TGPoint Carried(const TGPoint& way, const QTransform& carry)
{
    return {carry.m11() * way.h + carry.m21() * way.v, carry.m12() * way.h + carry.m22() * way.v};
}

/// Returns the factor by which everything is scaled, or 0 if the scaling is not uniform.
double Growth(const QTransform& carry)
{
    const TGPoint across = Carried({1, 0}, carry), down = Carried({0, 1}, carry);
    const double growth = across.Length();
    // Both axes must keep equal lengths and stay at a right angle. Turning and mirroring pass this
    // test. Scaling by 2 in both directions gives 2, but by 2 and 1 gives 0.
    const bool keepsShapes = std::abs(growth - down.Length()) <= kRounding * growth &&
                             std::abs(across.h * down.h + across.v * down.v) <= kRounding * growth * growth;
    return keepsShapes ? growth : 0;
}

using ObjectTest = bool (*)(const TGObject&);

bool HoldsAny(const TGObjectList& objects, ObjectTest test)
{
    return std::ranges::any_of(objects, [test](const TGObject& object) {
        return test(object) ||
               (object.WhatObjInSet(T::grp, T::xtnlGrp) && HoldsAny(object.GroupList(), test));
    });
}

bool IsDimension(const TGObject& object)
{
    return object.WhatObjInSet(T::dimLine, T::dimArc);
}

/// Measures the dimensions of a definition after a transformation.
class CarriedMeasures
{
public:
    /// Old definitions do not store the scale at which they were made, so the scale of the layer is assumed.
    CarriedMeasures(TGPtr<TGDB> db, const QTransform& carry, double madeAt)
        : mDB(db), mUnits(LabelUnits()), mCarry(carry), mMadeAt(madeAt != 0 ? madeAt : mUnits.Scale())
    {
    }

    /// Whether everything still has the size at which it was made.
    bool AreTrue() const
    {
        // A layer scale of 100 with a growth of 0.5 equals a definition made at 50. A growth of 0,
        // for uneven scaling, does not match.
        return std::abs(Growth(mCarry) * mUnits.Scale() - mMadeAt) <= kRounding * mMadeAt;
    }

    /// Returns true if any dimension shows another value.
    bool MeasureAll(const TGObjectList& parts) const
    {
        bool hasChanged = false;
        // There is no early exit, since each part must be measured even after one has changed.
        for (TGObject& part : parts)
            if (Measure(part)) {
                part.SetChanged();
                hasChanged = true;
            }
        return hasChanged;
    }

private:
    bool Measure(TGObject& part) const
    {
        const TGObject* const measuring = MeasuringPartOf(part);
        if (!measuring)
            return part.WhatObjInSet(T::grp, T::xtnlGrp) && MeasureAll(part.GroupList());
        return measuring->ObjectType() == T::dimArc ? MeasureAngle(MeasuringPart(part))
                                                    : MeasureLength(part, *measuring);
    }

    bool MeasureLength(TGObject& dimension, const TGObject& line) const
    {
        const TGPoint zero = ZeroPointOf(line, mUnits.ZeroPt());
        const TGLine made(line.Line().p1 - zero, line.Line().p2 - zero);
        const TGLine shown(Carried(made.p1, mCarry), Carried(made.p2, mCarry));
        const bool isBaseLine = line.DimFlag(TGDimensionDataRef::baseline);
        // A baseline dimension shows the distance of its line from the zero point, the others show
        // the length of the line. Both are taken before and after the transformation.
        const double before = isBaseLine ? made.Distance({}) : made.Length();
        if (before == 0 || (isBaseLine && !CountsFromZeroPoint(line)))
            return false;
        // The factor applies to the direction of this dimension. If the symbol is only stretched
        // to double width, a horizontal length gets 2 and a vertical one 1.
        const double growth = (isBaseLine ? shown.Distance({}) : shown.Length()) / before;
        return RemeasureDimensions(mDB, dimension, {mMadeAt, zero}, {mUnits.Scale() * growth, zero});
    }

    /// Whether the zero point is still where it was when the dimension was measured.
    bool CountsFromZeroPoint(const TGObject& baseLine) const
    {
        // A copy is measured with the old scale and the present zero point. If its text differs
        // from the stored one, the number counts from elsewhere and is left alone.
        TGObject now = baseLine.Copy();
        TGUnitRecord units = mUnits;
        units.SetScale(mMadeAt);
        DimLine(mDB, now, units);
        return SayTheSame(now.DimText(), baseLine.DimText());
    }

    bool MeasureAngle(TGObject& arc) const
    {
        // Uniform scaling does not change angles.
        if (Growth(mCarry) != 0)
            return false;
        const TGPoint centre = arc.UnRtRect().MidPt();
        TGPoint first, last;
        arc.GetArcPoints(first, last);
        TGObject shown = arc.Copy();
        // Mirroring swaps the direction of turn, so the sweep is reversed to keep the arc on the
        // same side of its legs.
        if (mCarry.determinant() < 0)
            shown.SetArcAngle(-arc.ArcAngle());
        SetDimArcBetween(mDB, shown, {}, Carried(first - centre, mCarry), Carried(last - centre, mCarry));
        if (SayTheSame(shown.DimText(), arc.DimText()))
            return false;
        arc.SetDimText(shown.DimText());
        RecalDimTextRect(mDB, arc);
        return true;
    }

    TGPtr<TGDB> mDB;
    TGUnitRecord mUnits; ///< the units of the layer
    QTransform mCarry;
    double mMadeAt;
};

} // namespace

TGObjectList PartsAsMeasured(const TGObject& instance)
{
    const TGObjectList parts = instance.SymList();
    if (NumbersAreKept() || !HoldsAny(parts, IsDimension))
        return parts;
    const TGPtr<TGDB> db = LabelDrawing();
    const CarriedMeasures measures(db, CarriedBySymbols(), instance.SymbolData().Scale());
    if (!db || measures.AreTrue())
        return parts;
    TGObjectList measured;
    // Copies are measured so that the definition keeps its own numbers. If no text changes, they
    // are dropped and the original parts are returned.
    for (const TGObject& part : parts)
        if (!part.Deleted())
            measured.Append(nullptr, part.CopyPreservingIdentity());
    return measures.MeasureAll(measured) ? measured : parts;
}

// HoldsAny() searches groups but not symbols, so nested symbols are searched here.
bool HoldsNumbers(const TGObjectList& definition)
{
    return HoldsAny(definition, [](const TGObject& part) {
        return IsDimension(part) || part.LiveArea() ||
               (part.ObjectType() == T::user && HoldsNumbers(part.SymList()));
    });
}

bool HoldsCoordinates(const TGObjectList& definition)
{
    return HoldsAny(definition, [](const TGObject& part) {
        const ExternalProcedure remeasure(&part, &TGMethodTable::Remeasure); // of dimension points
        return remeasure || part.DimFlag(TGDimensionDataRef::baseline);
    });
}

double ShownArea(const TGObject& part)
{
    // The determinant is the factor for areas even if the scaling is uneven: 2 across and 3 down
    // give 6. Mirroring makes it negative, hence the absolute value.
    return ObjectArea(&part) * std::abs(CarriedBySymbols().determinant());
}

double ShownPerimeter(const TGObject& part)
{
    const double growth = Growth(CarriedBySymbols());
    if (growth != 0)
        return ObjectPerimeter(&part) * growth;
    // Uneven scaling has no common factor for outlines. At double width, a 10 by 10 square goes
    // from 40 to 60, but a 30 by 10 rectangle from 80 to 140, so the transformed shape itself is
    // measured.
    const TGObject shown = ShownBySymbols(LabelDrawing(), part);
    return ObjectPerimeter(&shown);
}
