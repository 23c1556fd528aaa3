/*
 * Builds hatches and styles from entries with readable values. For a hatch, each family of lines
 * or path becomes one object in a group, and the kind of entry decides the type of the hatch. For
 * a style, the keys that are present decide both the attributes and the switches that say which of
 * them apply. DashSegments serves both, and the reader of dash tables too.
 */
#include "Tessagramdb/Attributes/Tables/PlainEntries.h"

#include "BMUtilities/PropertyListValues.h"
#include "Tessagramdb/Attributes/TGAttributeStyle.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Object/TGObject.h"

#include <cmath>
#include <numbers>

namespace {

// Converts millimeters to points: 0.13 * 72 / 25.4 is about 0.37.
constexpr double kHatchPen = 0.13 * 72 / 25.4; // the thinnest pen in common use

// Works on its own copy of the object. Without a fill, only the outlines of the paths are drawn.
TGObject Pencilled(TGObject object)
{
    object.SetPenPattern(kBlackPat());
    object.SetFillPattern(kNonePat());
    object.SetLineWidth(kHatchPen);
    return object;
}

/// Returns the line that represents a family of parallel lines. It has their direction, its length is their
/// distance, and it starts at the offset.
TGObject Family(const QVariantMap& lines)
{
    double degrees = 0, distance = 0, offset = 0;
    CFDictionaryElementToValue(lines, "Angle", degrees);
    CFDictionaryElementToValue(lines, "Distance", distance);
    CFDictionaryElementToValue(lines, "Offset", offset);
    const double angle = degrees * std::numbers::pi / 180;
    const TGPoint start(offset, 0);
    TGObject line(TGObjectType::line);
    // The sine is negated because y grows downward while the angle is counterclockwise. With angle
    // 90, distance 12 and offset 2 the line runs from (2, 0) to (2, -12). Values that are missing
    // stay 0.
    line.SetLine({start, start + TGPoint(std::cos(angle), -std::sin(angle)) * distance});
    if (const std::vector<double> dash = DashSegments(lines); !dash.empty())
        line.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, dash)));
    return Pencilled(line);
}

TGObject Path(const QString& corners)
{
    std::vector<TGPoint> points;
    // "0,0 12,0" gives the points (0, 0) and (12, 0). Repeated spaces add no points, and a number
    // that is missing or unreadable counts as 0.
    for (const QString& corner : corners.split(u' ', Qt::SkipEmptyParts))
        points.emplace_back(corner.section(u',', 0, 0).toDouble(), corner.section(u',', 1).toDouble());
    TGObject path(TGObjectType::poly);
    path.SetPolygonRef(TGPolygonRef(points));
    return Pencilled(path);
}

} // namespace

std::vector<double> DashSegments(const QVariantMap& entry)
{
    std::vector<double> lengths;
    for (const QVariant& segment : entry.value("Segments").toList()) {
        double length = 0;
        // A segment that is no number is left out, and the ones after it move up.
        if (CFTypeToValue(segment, length))
            lengths.push_back(length);
    }
    return lengths;
}

void SetHatchLines(TGHatchRecord& hatch, const QVariantMap& entry)
{
    TGObject group(TGObjectType::grp);
    for (const QVariant& lines : entry.value("Lines").toList())
        group.GroupList().Append(nullptr, Family(lines.toMap()));
    const QVariantList paths = entry.value("Paths").toList();
    for (const QVariant& corners : paths)
        group.GroupList().Append(nullptr, Path(corners.toString()));
    hatch.SetHatchObject(group);
    // A single path is enough to make the whole group a vector pattern, even if there are lines as
    // well.
    hatch.SetHatchType(paths.isEmpty() ? TGHatchType::hatch : TGHatchType::vector);
}

void SetStyleAttributes(TGAttributeStyle& style, const QVariantMap& entry)
{
    // Changes a copy, which goes back into the style through SetAttributes below.
    TGAttributeRec attributes = *style.Attributes();
    const auto setColor = [&](const char* key, auto set) {
        Platform::Color color;
        const bool isGiven = CFDictionaryElementToValue(entry, key, color);
        if (isGiven)
            (attributes.*set)(TGSharedResource<TGColor>(TGColor(color)));
        return isGiven;
    };
    // Starts with the present size, so setting it again without a "PenSize" changes nothing.
    double penSize = attributes.PenSize();
    const bool hasPen = CFDictionaryElementToValue(entry, "PenSize", penSize);
    attributes.SetPenSize(penSize);
    if (const std::vector<double> dash = DashSegments(entry); !dash.empty())
        attributes.SetDash(TGSharedResource<TGDashedLine>(TGDashedLine(0, 0, dash)));
    const bool hasPenColor = setColor("PenColor", &TGAttributeRec::SetPenColor);
    const bool hasFill = setColor("FillColor", &TGAttributeRec::SetFillColor);
    // The black pattern lets the fill color cover the whole area.
    attributes.SetFillPattern(hasFill ? kBlackPat() : kNonePat());

    style.SetName(entry.value("Name").toString());
    style.SetAttributes(attributes);
    style.SetPenColorOn(hasPenColor);
    // "PenSize" switches on the pen pattern together with the width.
    style.SetPenPatternOn(hasPen);
    style.SetLineWtOn(hasPen);
    // Depends on the key alone: an empty list also switches the dashes on, with the dash that the
    // attributes had before.
    style.SetDashesOn(entry.contains("Segments"));
    style.SetFillColorOn(hasFill);
    style.SetFillPatternOn(hasFill);
    style.SetArrowsOn(false);
    style.SetHatchesOn(false);
    style.SetPenAlphaOn(false);
    style.SetFillAlphaOn(false);
}
