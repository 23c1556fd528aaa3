#pragma once

#include "QuorCommon/TGRect.h"

#include <QString>

class TGDimensionDataRef;
class TGObject;
class TGStrokeworks;

/// The text of a dimension as it is drawn. The parts follow each other, except that two tolerances are above
/// one another.
struct DrawnDimensionText
{
    QString main; ///< the number, and what precedes it
    QString tolerance1, tolerance2;
    QString suffix;
    int toleranceKind = 0;
};
DrawnDimensionText GetDimensionString(const TGDimensionDataRef& dimension);

/// Counts the lines of a dimension text, which are separated by carriage returns.
unsigned long LineCount(const QString& text);

/// Measures a line of dimension text in the current font, with the left end of its baseline at (0, 0). If
/// `stacked` is true, the first fraction has its numerator above and its denominator below a bar.
TGRect MeasureFractText(TGStrokeworks* env, const QString& text, bool stacked);
/// Draws such a line at the pen position, which moves to its end.
void DrawFractText(TGStrokeworks* env, const QString& text, bool stacked);

/// Returns the angle of text along a line with this angle. The text can be read from below or, for vertical
/// lines, from the side that the drawing's settings specify.
double ReadingAngle(double angle);

/// Draws the whole text of a dimension line or arc in its text rectangle, which is rotated by the angle.
void DrawDimText(TGStrokeworks* env, const TGObject* dimension, double angle);
