#pragma once

#include <QVariantMap>

#include <vector>

class TGAttributeStyle;
class TGHatchRecord;

// Hatches and styles as a person writes them into the tables of new drawings. The program itself saves both
// as bytes.

/// Either "Lines", families of parallel ones, each with an "Angle" in degrees, counterclockwise, the
/// "Distance" from line to line, and where needed an "Offset" and the "Segments" of a dash; or "Paths", each
/// a text of corners such as "0,0 12,0", which are repeated together: the cell is as large as all of them.
/// With neither, the hatch is empty.
void SetHatchLines(TGHatchRecord& hatch, const QVariantMap& entry);

/// A "Name" and the attributes that the style gives; it leaves all others alone. "PenColor", "PenSize" and
/// "Segments" are those of the line, which is solid when there are no segments; "FillColor" fills evenly.
void SetStyleAttributes(TGAttributeStyle& style, const QVariantMap& entry);

/// The lengths of a dash.
std::vector<double> DashSegments(const QVariantMap& entry);
