#pragma once

#include "QuorCommon/TGPoint.h"

#include <QString>

class TGUnitRecord;
enum EUnits : qint32;

/// Points, beside the units that a drawing can have. The weights of lines are shown and typed in them.
inline constexpr EUnits kTypographicPoints{13};

// Lengths, areas and angles as the units of a drawing show them. Values are in points, square points and
// radians.

enum class LengthForm {
    readout, ///< a typed fraction to its last digit: 5' 3.3"
    drawn,   ///< what stands in a drawing, as its units have it: 5'-3 1/4", 7.5 cm, 2"
    ofTool   ///< the same in the words of the dual tools: 7.5cm, 2.0"
};

/// False while the library's users outside want the drawn form. Our own code hands the form down.
extern bool gPreciseInfo;
LengthForm DefaultLengthForm();

QString UnitsToString(const TGUnitRecord& units, double length, LengthForm form = DefaultLengthForm());
/// The same units with all decimals that a typed length may have, however coarse they are.
TGUnitRecord FineUnits(TGUnitRecord units);
/// The same units, fine enough for the length as somebody typed it. One that never ends in them, as half a
/// millimeter in inches, is rounded, but not to nothing.
TGUnitRecord UnitsThatShow(TGUnitRecord units, double length);
TGUnitRecord UnitsThatShowAngle(TGUnitRecord units, double angle);
QString PerimeterToString(const TGUnitRecord& units, double perimeter);
/// The value is a number of inches or centimeters, whichever the units build on, with the scale applied.
QString NumberToString(const TGUnitRecord& units, double value, LengthForm form = DefaultLengthForm());
/// The same value if its text says all of it, or else the next round one.
double NextRoundNumber(const TGUnitRecord& units, double value);
QString AreaToString(const TGUnitRecord& units, double area);

/// A direction, counter-clockwise from the horizontal.
QString AngleToString(const TGUnitRecord& units, double direction);
/// The difference between two directions.
QString DeltaAngleToString(const TGUnitRecord& units, double difference,
                           LengthForm form = LengthForm::readout);
/// How far something turns: a whole turn is one, not none.
QString TurnToString(const TGUnitRecord& units, double turn);

/// Coordinates from the drawing's global origin or from the zero point. Either text may be left out.
void PointToString(const TGUnitRecord& units, const TGPoint& point, QString* horizontal, QString* vertical,
                   bool fromGlobalOrigin);

/// Parts the thousands of the whole number that the text begins with.
QString StringWithThousandSeperators(const QString& number);

/// ".5" for "0.5".
QString WithoutLeadingZero(const QString& number);

/// Whether a is a multiple of b, within half the tolerance.
bool Divisible(double a, double b, double tolerance);
