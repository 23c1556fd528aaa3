#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Commands/TGToolID.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

class TGDB;

// The text of a dimension and its position. `db` may be null.

/// The values of a dimension's TextJustification.
enum DimensionTextPlacement {
    kTextByUser,
    kTextAbove,
    kTextCentered,
    kTextBelow,
    kTextBeyondRight,
    kTextBeyondLeft
};

/// Measure the dimension, and update and place its text. If `form` is empty, the text keeps its current form.
void DimLine(TGPtr<TGDB> db, TGObject& dimension, const TGUnitRecord& units,
             std::optional<LengthForm> form = {});
void DimLine(TGPtr<TGDB> db, TGObject& dimension, double scale, std::optional<LengthForm> form = {});
/// Uses the scale of the layer with this list.
void DimLine(TGPtr<TGDB> db, const TGObjectList& list, TGObject& dimension);
void DimArc(TGPtr<TGDB> db, TGObject& dimension);

/// What the texts of a list's dimension lines depend on, besides their length.
struct MeasuringBase
{
    double scale = 1;
    TGPoint zeroPoint; ///< from which base-line dimensions count
    // Whether the drawing's settings for removing zeros differed from the current ones.
    bool otherLeadingZeros = false;
    bool otherTrailingZeros = false;
    bool HasSameFormAs(const MeasuringBase& other) const
    {
        return otherLeadingZeros == other.otherLeadingZeros && otherTrailingZeros == other.otherTrailingZeros;
    }
    bool operator==(const MeasuringBase&) const = default;
};
/// For a list that does not belong to a layer, uses the scale of the current layer.
MeasuringBase MeasuringBaseOf(const TGObjectList& list);

/// Whether the dimension shows another value than it did with the line `lineBefore`, measured with `before`.
/// Compares the texts that it would have, so that the existing text is only replaced if it is no longer true.
bool MeasuresOtherwise(TGPtr<TGDB> db, const TGObject& dimension, const TGLine& lineBefore,
                       const MeasuringBase& before, const MeasuringBase& now);
/// Must be called after the line has moved from `lineBefore`. Places the text, and measures again if
/// necessary.
void FollowDimLine(TGPtr<TGDB> db, TGObject& dimension, const TGLine& lineBefore);
/// Measures the angle between the legs from the center through these points, in the direction of the arc.
void SetDimArcBetween(TGPtr<TGDB> db, TGObject& dimensionArc, TGPoint centre, TGPoint first, TGPoint last);
/// The same, for an arc that has been stretched to an ellipse.
void RoundDimArc(TGPtr<TGDB> db, TGObject& dimensionArc);

/// While an object of this class exists, dimensions keep their numbers when they are moved, rotated or
/// scaled. For the contents of references, which were measured in their own file.
class StKeptNumbers
{
public:
    StKeptNumbers();
    ~StKeptNumbers();
    StKeptNumbers(const StKeptNumbers&) = delete;

private:
    bool mBefore;
};
bool NumbersAreKept();

/// Must be called after a change of font or text. Keeps the number.
void RecalDimTextRect(TGPtr<TGDB> db, TGObject& dimension);

// These place the text, unless the user has placed it.
void InitDimLineTextLoc(TGPtr<TGDB> db, TGObject& dimension);
void InitDimArcTxtLoc(TGObject& dimension);

/// The kinds of dimensions that have their own settings.
enum DimensionKind : short { kLinearDimension, kAngularDimension, kRadiusDimension, kDiameterDimension };
/// Returns kLinearDimension for all tools that make none of the others.
DimensionKind KindMadeBy(const TGToolID& tool);

/// Changes the default settings of dimensions in a metric drawing to its units. Otherwise they would be in
/// inches, written as .85.
void DimensionInOwnUnits(TGDB& db);

/// Give a new dimension the drawing's settings for the tool that makes it. This replaces the object's whole
/// dimension record, including its line.
void InitDimHandle(TGPtr<TGDB> db, TGObject& dimension, const TGToolID& tool);
/// Uses the current tool.
void InitDimHandle(TGPtr<TGDB> db, TGObject& dimension);
void InitDimArcHandle(TGPtr<TGDB> db, TGObject& dimension);
