#pragma once

#include "TessagramPro/Operations/SmartLayer.h"

class TGStreamBase;

enum aDoorType : qint32 { kHingedDoor, kBifoldDoor, kPocketDoor, kSlidingDoor, kOverheadDoor, kNoDoor };
enum aDoorFrame : qint32 { kPlainJamb, kPlainFrame, kBoxFrame, kWrapFrame };
/// The first face is the one with the door.
enum aDoorDetail : qint32 { kNoSill, kSillOnFirstFace, kSillOnSecondFace, kFlushSills };
enum aDoorLineStyle : qint32 { kToolDoorLines, kHiddenDoorLines };
enum aDoorAngle : qint32 { kOpen30, kOpen45, kOpen90, kOpen180 };

/// All settings of a door. Lengths are real-world lengths, in points.
struct aDoorSet : SettingsRecord<aDoorSet>
{
    aDoorType DoorType = kHingedDoor;
    short NbrDoors = 1; ///< 3 is only for sliding doors; for others it means a pair
    double DoorWide = 36 * 72;
    double DoorThick = 1.75 * 72; ///< 0: a leaf is drawn as a single line
    double FromWall = 2 * 72;     ///< minimum distance from the ends of the wall
    aDoorFrame Frame = kPlainJamb;
    bool HasStop = false;
    double FrameWide = 2 * 72;
    bool DoDepth = false; ///< the frame has its own depth instead of the wall's
    double Depth = 5.75 * 72;
    double Setback = 2.25 * 72;
    bool TrimWall = true; ///< cuts the lines of the wall; otherwise covers them
    bool Existing = false;
    bool UseMetric = false;
    aDoorDetail Detail = kNoSill;
    aDoorLineStyle LineStyle = kToolDoorLines;
    aDoorAngle DoorAngle = kOpen90;

    bool StopRelevant() const { return DoorType < kPocketDoor; }
    bool AngleRelevant() const { return DoorType < kPocketDoor; }
    bool ThicknessRelevant() const { return DoorType < kNoDoor; }
    /// How far the door is drawn open.
    double OpenDegrees() const;

    void Keys(SettingKeys& key);
    // For named setups, which don't contain Existing and UseMetric.
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

    bool operator==(const aDoorSet&) const = default;
};

extern aDoorSet gDoorSet;
extern aSmartLayer gDoorOptions;
/// Whether gDoorSet and gDoorOptions are saved when the program ends.
extern bool gRememberDoors;
