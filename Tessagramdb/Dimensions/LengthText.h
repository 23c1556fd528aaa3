#pragma once

#include "QuorCommon/TGPoint.h"

#include <QString>

class TGUnitRecord;
enum EUnits : qint32;

/// Points, in addition to the units that a drawing can have. Line weights are shown and typed in points.
inline constexpr EUnits kTypographicPoints{13};

// Converts lengths, areas and angles to text in the units of a drawing. Values are in points, square points
// and radians.

enum class LengthForm {
    readout, ///< for fields: shows the decimals of a length that is not a whole fraction, 5' 3.3"
    drawn,   ///< for texts in the drawing, formatted by its units: 5'-3 1/4", 7.5 cm, 2"
    ofTool   ///< the same as the tools for dual dimensions write it: 7.5cm, 2.0"
};

/// False while plug-ins expect the drawn form. The program's own code passes the form as an argument.
extern bool gPreciseInfo;
LengthForm DefaultLengthForm();

QString UnitsToString(const TGUnitRecord& units, double length, LengthForm form = DefaultLengthForm());
/// Returns the same units with as many decimals as a typed length can have, even if they are less accurate.
TGUnitRecord FineUnits(TGUnitRecord units);
/// Returns the same units, accurate enough to show the length as it was typed. A length without an exact form
/// in these units, such as half a millimeter in inches, is rounded by at most 5 % or, in fractions, not to 0.
TGUnitRecord UnitsThatShow(TGUnitRecord units, double length);
TGUnitRecord UnitsThatShowAngle(TGUnitRecord units, double angle);
QString PerimeterToString(const TGUnitRecord& units, double perimeter);
/// The value is in inches or centimeters, depending on the units, and the scale has already been applied.
QString NumberToString(const TGUnitRecord& units, double value, LengthForm form = DefaultLengthForm());
/// Returns the value if its text is exact, otherwise the next round value.
double NextRoundNumber(const TGUnitRecord& units, double value);
QString AreaToString(const TGUnitRecord& units, double area);

/// The direction is counterclockwise from the horizontal.
QString AngleToString(const TGUnitRecord& units, double direction);
/// The difference between two directions.
QString DeltaAngleToString(const TGUnitRecord& units, double difference,
                           LengthForm form = LengthForm::readout);
/// For the amount of a rotation: a full turn is shown as such, not as 0.
QString TurnToString(const TGUnitRecord& units, double turn);

/// Returns coordinates relative to the drawing's global origin or to the zero point. `horizontal` and
/// `vertical` can be null.
void PointToString(const TGUnitRecord& units, const TGPoint& point, QString* horizontal, QString* vertical,
                   bool fromGlobalOrigin);

/// Inserts separators for thousands into the whole number at the start of the text.
QString StringWithThousandSeperators(const QString& number);

/// Returns ".5" for "0.5".
QString WithoutLeadingZero(const QString& number);

/// Whether a is a multiple of b, within half the tolerance.
bool Divisible(double a, double b, double tolerance);
