#pragma once

#include "QuorCommon/TGRect.h"

#include <QString>

class TGDimensionDataRef;
class TGObject;
class TGStrokeworks;

/// A dimension's text as it is drawn: one after the other, or the tolerances above each other.
struct DrawnDimensionText
{
    QString main; ///< the number between its markers, with what stands before it
    QString tolerance1, tolerance2;
    QString suffix;
    int toleranceKind = 0;
};
DrawnDimensionText GetDimensionString(const TGDimensionDataRef& dimension);

/// Lines of dimension text end with a carriage return.
unsigned long LineCount(const QString& text);

/// A line of dimension text in the surface's font, from the left end of its baseline at (0, 0). With
/// `stacked`, the first fraction of the number stands above and below a bar.
TGRect MeasureFractText(TGStrokeworks* env, const QString& text, bool stacked);
/// The same at the pen, which moves to its end.
void DrawFractText(TGStrokeworks* env, const QString& text, bool stacked);

/// At which a text is drawn that runs along a line at this angle: readable from below, or from the side that
/// the drawing asks for.
double ReadingAngle(double angle);

/// The whole text of a dimension line or arc, in its text rectangle turned by the angle.
void DrawDimText(TGStrokeworks* env, const TGObject* dimension, double angle);
