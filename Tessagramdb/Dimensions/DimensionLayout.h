#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Commands/TGToolID.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

class TGDB;

// What a dimension says and where its text stands. The drawing may be missing.

/// What a dimension's TextJustification means.
enum DimensionTextPlacement {
    kTextByUser,
    kTextAbove,
    kTextCentered,
    kTextBelow,
    kTextBeyondRight,
    kTextBeyondLeft
};

/// Measure the dimension, write its text anew and place it. Without a form the text keeps the one that it
/// has.
void DimLine(TGPtr<TGDB> db, TGObject& dimension, const TGUnitRecord& units,
             std::optional<LengthForm> form = {});
void DimLine(TGPtr<TGDB> db, TGObject& dimension, double scale, std::optional<LengthForm> form = {});
/// At the scale of the layer whose list that is.
void DimLine(TGPtr<TGDB> db, const TGObjectList& list, TGObject& dimension);
void DimArc(TGPtr<TGDB> db, TGObject& dimension);

/// By what the dimension lines of a list are measured.
struct MeasuringBase
{
    double scale = 1;
    TGPoint zeroPoint; ///< from which base-line dimensions count
    // Whether the drawing removed zeros where it keeps them now, or the other way round.
    bool otherLeadingZeros = false;
    bool otherTrailingZeros = false;
    bool HasSameFormAs(const MeasuringBase& other) const
    {
        return otherLeadingZeros == other.otherLeadingZeros && otherTrailingZeros == other.otherTrailingZeros;
    }
    bool operator==(const MeasuringBase&) const = default;
};
/// Of a layer's list; of any other the scale is that of the current layer.
MeasuringBase MeasuringBaseOf(const TGObjectList& list);

/// Whether the dimension measures something else than when its line lay there and was measured so. What it
/// would say decides, so that a text stays to the letter for as long as it is true.
bool MeasuresOtherwise(TGPtr<TGDB> db, const TGObject& dimension, const TGLine& lineBefore,
                       const MeasuringBase& before, const MeasuringBase& now);
/// After the line has moved from there: places the text, and measures anew where it has to.
void FollowDimLine(TGPtr<TGDB> db, TGObject& dimension, const TGLine& lineBefore);
/// Measures the angle between the legs from the center through these points, the way round that the arc runs.
void SetDimArcBetween(TGPtr<TGDB> db, TGObject& dimensionArc, TGPoint centre, TGPoint first, TGPoint last);
/// The same after the arc has been stretched into an ellipse.
void RoundDimArc(TGPtr<TGDB> db, TGObject& dimensionArc);

/// While it lives, dimensions that are moved, turned or scaled keep their numbers. Those that a reference
/// shows were measured in its own file.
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

/// Keeps the number; for a changed font or text.
void RecalDimTextRect(TGPtr<TGDB> db, TGObject& dimension);

// Place the text, unless the user did.
void InitDimLineTextLoc(TGPtr<TGDB> db, TGObject& dimension);
void InitDimArcTxtLoc(TGObject& dimension);

/// The kinds of dimensions that have settings of their own.
enum DimensionKind : short { kLinearDimension, kAngularDimension, kRadiusDimension, kDiameterDimension };
/// Linear for every tool that makes no other.
DimensionKind KindMadeBy(const TGToolID& tool);

/// The settings of dimensions start with inches, written as .85, which are of no use in a metric drawing.
void DimensionInOwnUnits(TGDB& db);

/// Give a new dimension the record that the drawing's settings have for the tool that makes it. What the
/// object's record held before, its line too, is gone.
void InitDimHandle(TGPtr<TGDB> db, TGObject& dimension, const TGToolID& tool);
/// For the current tool.
void InitDimHandle(TGPtr<TGDB> db, TGObject& dimension);
void InitDimArcHandle(TGPtr<TGDB> db, TGObject& dimension);
