#pragma once

#include "TessagramPro/Tools/Dimensions/DimInfoRec.h"
#include "Tessagramdb/Layers/StLayerOfList.h"

#include <vector>

// Dimension lines with their extension lines, and the texts of dimension lines that stand alone.

/// An extension line from a gap beyond the first point to beyond the second.
void SetExtLinePts(TGPoint from, TGPoint to, double gap, double extend, TGObject& line);

/// Makes a dimension of plain lines. An extension line may be an empty object; without any the dimension is
/// no group. Of the lower line of a dual dimension only the text shows.
void LinesToDimensionGrp(TGPtr<TGDB> db, const aDimLineRec& settings, aLineRequest request,
                         const TGObject& line, const TGObject& firstExtension,
                         const TGObject& secondExtension, TGObject& dimension);

/// One such dimension, or the upper and the lower one of a dual dimension.
std::vector<TGObject> MakeDimensions(TGPtr<TGDB> db, const aDimLineRec& settings, const TGObject& line,
                                     const TGObject& firstExtension = {},
                                     const TGObject& secondExtension = {});

/// What a dimension measures, and the ways to it from the measured points. A way without length has no
/// extension line.
struct DimensionSpan
{
    TGLine measure;
    TGLine firstWay;
    TGLine secondWay;
    bool operator==(const DimensionSpan&) const = default;
};
/// Between two points; the dimension line runs through `place`, square to `away`.
DimensionSpan SpanOf(TGPoint p1, TGPoint p2, TGPoint place, TGPoint away);
/// With the tool's attributes.
TGObject ExtensionLine(TGPtr<TGDB> db, const TGLine& way);
std::vector<TGObject> MakeDimensions(TGPtr<TGDB> db, const aDimLineRec& settings, const DimensionSpan& span);

/// Selected and in one undo step, where the settings of the dimension tools say.
void PlaceDimensions(TGPtr<TGDB> db, const std::vector<TGObject>& dimensions);
/// The layer where that is. Whoever makes dimensions for it measures them in this scope, at its scale,
/// which the strip says where layers differ.
StLayerOfList LayerOfNewDimensions(TGPtr<TGDB> db);

/// Gives a line these ends. A dimension line measures anew and keeps its settings.
void SetLineOrDimLinePts(TGPtr<TGDB> db, TGPoint p1, TGPoint p2, TGObject& line);

/// The measured value becomes plain text, which stays when the dimension changes.
void StripOutUpCarets(TGObject& dimension);
/// The value behind the prefix; or in brackets, as the lower line of two has it.
void SetDimsionLineText(TGPtr<TGDB> db, const QString& value, const QString& prefix, bool bracketed,
                        TGObject& dimension);

/// Moves the narrower of two texts at the end of the line p1–p2 into line with the other.
void AlignBaseLineTextRects(TGPoint p1, TGPoint p2, TGObject& a, TGObject& b);
