#pragma once

#include <QString>

/// The kind of values that the object edit handler shows. Kinds marked * do not belong to an object: tools
/// set them.
enum class TGEditKind : short {
    none = 0,
    ellipse = 1,
    circle = 2,
    rectangle = 3,
    roundRectangle = 4,
    dimension = 5,
    circularArc = 6,
    ellipticalArc = 7,
    line = 8,
    circleByPoints = 9,    // *
    circleByDiameter = 10, // *
    circleByLine = 11,     // *
    drawnLine = 13,        // *
    point = 14,
    symbol = 15,
    group = 16,
    bezier = 17,
    polygon = 18,
    text = 19,
    bitmap = 20,
    rotatedArc = 21,
    rotatedRectangle = 22,
    rotatedEllipse = 23,
    circularDimArc = 24,
    ellipticalDimArc = 25,
    rotation = 26, // *
    area = 27,     // *
    twoAreas = 28, // *
    hatch = 29,
    offset = 30, // *
    fillet = 31, // *
    move = 32,   // *
    placed = 33,
    textBox = 37, // *
    externalGroup = 38,
    smoothPolygon = 39,
    leader = 40,
    notation = 41,
    table = 42,
    angularDimension = 43,
    dateTime = 44,
    reference = 45,
    path = 46,
    spline = 47,
    sectionLine = 48,
    marker = 49,
    dimensionPoint = 50,
    rotatedText = 51,
    rotatedRoundRectangle = 52,
};

/// The record of EditRecords that contains the values of a kind.
enum class TGEditRecord { none, circle, line, rect, point, ellipse, group, symbol, context };

struct TGEditKindInfo
{
    TGEditKind kind;
    const char* title;
    unsigned long labelSet;
    TGEditRecord record;
    int preferredField; ///< negative if the kind has no preferred field
};

/// Returns the information of `none` for an invalid kind.
const TGEditKindInfo& InfoOf(TGEditKind kind);

/// Returns the label of a field in a set, in the user's language; empty if the set does not use the field.
QString FieldName(unsigned long labelSet, unsigned long field);

/// Returns the short label of a coordinate field by its number, from 1; null for other numbers.
QString GetAbsRelStr(short number);

template <typename... Kinds>
constexpr bool IsOneOf(TGEditKind kind, Kinds... kinds)
{
    return ((kind == kinds) || ...);
}

/// Whether a kind shows its center instead of its sides, because these are not horizontal and vertical.
constexpr bool ShowsMiddle(TGEditKind kind)
{
    return IsOneOf(kind, TGEditKind::rotatedRectangle, TGEditKind::rotatedRoundRectangle,
                   TGEditKind::rotatedText);
}
