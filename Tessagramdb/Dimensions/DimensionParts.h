#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGObject;

// A dimension is a group whose parts have fixed places. A part that is not needed is an empty object.

enum DimensionPart : unsigned long {
    kMeasuringPart = 0, ///< the dimension line or arc, which has the text
    // Of linear and angular dimensions:
    kFirstWitnessPart = 1,
    kSecondWitnessPart = 2,
    kFirstOutsideArrowPart = 3,
    kSecondOutsideArrowPart = 4,
    /// Of radii and diameters: a polygon from the circle over its knee to the end of the landing.
    kCircleLeaderPart = 1,
    // Of leaders:
    kLeaderLinePart = 0,
    kLeaderTextPart = 1,
};

// The measuring part

/// To the circle's point in the direction of `toward`, whose arc angle is given back: from the center, or
/// from the far side.
void SetRadDim(TGObject& line, TGRect circle, TGPoint toward, double& angle);
void SetDiamDim(TGObject& line, TGRect circle, TGPoint toward, double& angle);
/// Between two arc angles, the way round that passes through the point. `end` is not below `start`.
void SetAngDimArc(TGObject& arc, TGPoint centre, TGPoint point, double start, double end);
/// The ends of the diameter that lies square to the direction of p.
void SetCircleDim(TGPoint& first, TGPoint& second, TGRect circle, TGPoint p);

// Witness lines run from the measured point to the measuring part.

/// Gives such a line its gap at the start and its extension at the end.
void ExtendWitLine(TGObject& line);
void ExtendWitnessLine(unsigned long place, TGObjectList parts);
/// The extension alone.
void SetWitnessExtend(unsigned long place, TGObjectList parts);

/// For the two ends of the arc, as far as they lie beyond the segments a and b; else empty objects.
void AddDimArcLeaders(const TGObject& arc, TGPoint a1, TGPoint a2, TGPoint b1, TGPoint b2, TGObject& first,
                      TGObject& second);
/// Makes the object a witness line from the nearer of a and b to `end`, unless the gap is longer than that.
void AddLeader(TGObject& line, TGPoint end, TGPoint a, TGPoint b);

/// Between the end of the landing and the text.
constexpr double kCircleLeaderTextGap = 8;

/// Whether the text's place lies outside the circle on which the dimension line ends.
bool NeedsCircleLeader(TGPoint centre, TGPoint end, TGPoint place);
/// Gives a radius or diameter a leader that bends at the knee, and puts the text beside its landing.
void AddCircleLeader(TGObjectList parts, TGPoint knee);
/// After a group was flipped or turned: a radius or diameter notes the side on which its leader now lands.
void NoteCircleLeaderSide(TGObject& group);
/// After a group was flipped: the text of a leader, which stays readable, grows away from the line again.
void LetLeaderTextGrowAway(TGObject& group);

/// Whether the line is long enough to show its arrows between its ends.
bool HasRoomForArrows(const TGObject& dimensionLine);

// Put a dimension's arrows outside, or lay them out anew when they are. The measuring part then shows only
// its text. Groups of another kind or with parts missing stay as they are.

void InitDimLineArrowsOutside(TGObject& linearDimension);
void InitDimArcArrowsOutside(TGObject& angularDimension);
/// The arrow goes onto the leader. Without a leader the line keeps it, unless that is a diameter and too
/// short.
void InitCDArrowsOutside(TGObject& circleDimension);

/// Whether it is a dimension or leader of that kind, with all its parts.
bool IsWholeDimension(const TGObject& object, TGGroupType kind);
bool IsWholeCircleDimension(const TGObject& object);
