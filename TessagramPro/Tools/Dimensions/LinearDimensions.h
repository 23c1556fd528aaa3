#pragma once

#include "TessagramPro/Tools/Dimensions/DimInfoRec.h"
#include "Tessagramdb/Layers/StLayerOfList.h"

#include <vector>

// Dimension lines with extension lines, and the texts of single dimension lines.

/// Sets an extension line that starts `gap` beyond the first point, and ends `extend` beyond the second.
void SetExtLinePts(TGPoint from, TGPoint to, double gap, double extend, TGObject& line);

/// Makes a dimension from plain lines. An extension line may be an empty object; without any, the dimension
/// isn't a group. For the lower line of a dual dimension, only the text is visible.
void LinesToDimensionGrp(TGPtr<TGDB> db, const aDimLineRec& settings, aLineRequest request,
                         const TGObject& line, const TGObject& firstExtension,
                         const TGObject& secondExtension, TGObject& dimension);

/// Returns one dimension, or the upper and the lower one of a dual dimension.
std::vector<TGObject> MakeDimensions(TGPtr<TGDB> db, const aDimLineRec& settings, const TGObject& line,
                                     const TGObject& firstExtension = {},
                                     const TGObject& secondExtension = {});

/// The measured length, and the lines that lead to it from the measured points. If such a line has no length,
/// there is no extension line.
struct DimensionSpan
{
    TGLine measure;
    TGLine firstWay;
    TGLine secondWay;
    bool operator==(const DimensionSpan&) const = default;
};
/// Returns the span between two points. The dimension line runs through `place`, perpendicular to `away`.
DimensionSpan SpanOf(TGPoint p1, TGPoint p2, TGPoint place, TGPoint away);
/// Returns an extension line with the tool's attributes.
TGObject ExtensionLine(TGPtr<TGDB> db, const TGLine& way);
std::vector<TGObject> MakeDimensions(TGPtr<TGDB> db, const aDimLineRec& settings, const DimensionSpan& span);

/// Places and selects the dimensions in one undo step, on the layer set for the dimension tools.
void PlaceDimensions(TGPtr<TGDB> db, const std::vector<TGObject>& dimensions);
/// The layer on which new dimensions are placed. Create and measure them while this object exists, so that
/// their lengths use the scale of that layer. Tool Settings shows the scale if it differs between layers.
StLayerOfList LayerOfNewDimensions(TGPtr<TGDB> db);

/// Sets the end points of a line. A dimension line is measured again, and keeps its settings.
void SetLineOrDimLinePts(TGPtr<TGDB> db, TGPoint p1, TGPoint p2, TGObject& line);

/// Converts the measured value to plain text, which doesn't update with the dimension.
void StripOutUpCarets(TGObject& dimension);
/// Sets the text: the prefix and the value or, for the lower line of a dual dimension, the value in brackets.
void SetDimsionLineText(TGPtr<TGDB> db, const QString& value, const QString& prefix, bool bracketed,
                        TGObject& dimension);

/// Aligns the narrower of two texts at the end of the line p1–p2 with the other.
void AlignBaseLineTextRects(TGPoint p1, TGPoint p2, TGObject& a, TGObject& b);
