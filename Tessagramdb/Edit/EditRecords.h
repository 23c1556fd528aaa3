#pragma once

#include "QuorCommon/TGPoint.h"

#include <cstdint>

// The values of an object as the edit bar shows them. Lengths are in points, and can be negative while they
// are typed. `start` and `arc` are the arc angles of the object; `angle` is counterclockwise, but clockwise
// for a line.

struct CircleEditRec
{
    TGPoint centre;
    double radius = 0, start = 0, arc = 0;

    bool operator==(const CircleEditRec&) const = default;
    std::uint64_t Hash() const;
};

struct LineEditRec
{
    TGPoint first, second;
    double dx = 0, dy = 0, length = 0, angle = 0;

    bool operator==(const LineEditRec&) const = default;
    std::uint64_t Hash() const;
};

struct RectEditRec
{
    TGPoint topLeft, bottomRight;
    double width = 0, height = 0, cornerRadius = 0;
    double hScale = 0, vScale = 0, depth = 0; ///< for pictures
    double angle = 0;

    bool operator==(const RectEditRec&) const = default;
    std::uint64_t Hash() const;
};

struct EllipseEditRec
{
    TGPoint centre;
    double radiusX = 0, radiusY = 0, start = 0, arc = 0, angle = 0;

    bool operator==(const EllipseEditRec&) const = default;
    std::uint64_t Hash() const;
};

/// Symbols and references have scales of their own. The scales of a group are relative to its current size.
struct GroupEditRec
{
    TGPoint centre;
    double scaleX = 0, scaleY = 0, width = 0, height = 0, angle = 0;

    bool operator==(const GroupEditRec&) const = default;
    std::uint64_t Hash() const;
};

/// Values of operations, which do not belong to an object.
struct ContextRec
{
    double rotation = 0, offset = 0, filletRadius = 0, filletDiameter = 0;

    bool operator==(const ContextRec&) const = default;
    std::uint64_t Hash() const;
};

/// The edit kind determines which record is used.
struct EditRecords
{
    CircleEditRec circle;
    LineEditRec line;
    RectEditRec rect;
    TGPoint point;
    EllipseEditRec ellipse;
    GroupEditRec group;
    GroupEditRec symbol;
    ContextRec context;

    bool operator==(const EditRecords&) const = default;
};
