#pragma once

#include <QVariantMap>

#include <vector>

class TGAttributeStyle;
class TGHatchRecord;

// Reads hatches and styles that were written by hand in the tables for new drawings. The program itself saves
// both in binary form.

/// The entry contains either "Lines" or "Paths"; with neither, the hatch is empty.
/// "Lines" are families of parallel lines, each with an "Angle" in degrees, counterclockwise, the "Distance"
/// between lines, and optionally an "Offset" and the "Segments" of a dash.
/// "Paths" are texts with corner points such as "0,0 12,0". They are repeated together, in cells as large as
/// all of them.
void SetHatchLines(TGHatchRecord& hatch, const QVariantMap& entry);

/// The entry contains a "Name" and the attributes that the style applies; all others are switched off.
/// "PenColor", "PenSize" and "Segments" describe the line, which is solid if there are no segments.
/// "FillColor" is a solid fill.
void SetStyleAttributes(TGAttributeStyle& style, const QVariantMap& entry);

/// Returns the dash lengths of an entry, from its "Segments".
std::vector<double> DashSegments(const QVariantMap& entry);
