#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGObject;

// A dimension is a group, and each of its parts has a fixed index. A part that is not needed is an empty
// object.

enum DimensionPart : unsigned long {
    kMeasuringPart = 0, ///< the dimension line or arc, with the text
    // For linear and angular dimensions:
    kFirstWitnessPart = 1,
    kSecondWitnessPart = 2,
    kFirstOutsideArrowPart = 3,
    kSecondOutsideArrowPart = 4,
    /// For radii and diameters: a polygon from the circle to the knee of the leader and the end of its
    /// landing, the horizontal part at the text.
    kCircleLeaderPart = 1,
    // For leaders:
    kLeaderLinePart = 0,
    kLeaderTextPart = 1,
};

// The measuring part

/// Set the line to end at the point of the circle in the direction of `toward`, and return its arc angle. The
/// line starts at the center or, for a diameter, on the opposite side.
void SetRadDim(TGObject& line, TGRect circle, TGPoint toward, double& angle);
void SetDiamDim(TGObject& line, TGRect circle, TGPoint toward, double& angle);
/// Sets the arc between two arc angles, in the direction that passes through the point. `end` must not be
/// less than `start`.
void SetAngDimArc(TGObject& arc, TGPoint centre, TGPoint point, double start, double end);
/// Returns the ends of the diameter that is perpendicular to the direction of p.
void SetCircleDim(TGPoint& first, TGPoint& second, TGRect circle, TGPoint p);

// Witness lines run from the measured point to the measuring part.

/// Shortens the line by the gap at its start, and adds the extension at its end.
void ExtendWitLine(TGObject& line);
void ExtendWitnessLine(unsigned long place, TGObjectList parts);
/// Only adds the extension.
void SetWitnessExtend(unsigned long place, TGObjectList parts);

/// Make witness lines for the ends of the arc that are beyond the segments a and b. Otherwise the objects are
/// empty.
void AddDimArcLeaders(const TGObject& arc, TGPoint a1, TGPoint a2, TGPoint b1, TGPoint b2, TGObject& first,
                      TGObject& second);
/// Makes the object a witness line from the nearer of a and b to `end`, but only if it is longer than the
/// gap.
void AddLeader(TGObject& line, TGPoint end, TGPoint a, TGPoint b);

/// The distance between the end of the landing and the text.
constexpr double kCircleLeaderTextGap = 8;

/// Whether `place`, where the text goes, is outside the circle on which the dimension line ends.
bool NeedsCircleLeader(TGPoint centre, TGPoint end, TGPoint place);
/// Adds a leader with this knee to a radius or diameter, and places the text beside its landing.
void AddCircleLeader(TGObjectList parts, TGPoint knee);
/// Must be called after a group was flipped or rotated: stores the side on which the leader of a radius or
/// diameter now lands.
void NoteCircleLeaderSide(TGObject& group);
/// Must be called after a group was flipped: aligns the text of a leader, which remains readable, so that it
/// extends away from the line again.
void LetLeaderTextGrowAway(TGObject& group);

/// Whether the line is long enough for arrows between its ends.
bool HasRoomForArrows(const TGObject& dimensionLine);

// Put a dimension's arrows outside, or update arrows that are already there. The measuring part then only
// shows its text. These do nothing if the group is of another kind or lacks parts.

void InitDimLineArrowsOutside(TGObject& linearDimension);
void InitDimArcArrowsOutside(TGObject& angularDimension);
/// Moves the arrow to the leader. If there is no leader, the line keeps the arrow, except for a diameter that
/// is too short.
void InitCDArrowsOutside(TGObject& circleDimension);

/// Whether the object is a dimension or leader of this kind and has all its parts.
bool IsWholeDimension(const TGObject& object, TGGroupType kind);
bool IsWholeCircleDimension(const TGObject& object);
