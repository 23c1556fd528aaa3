#pragma once

#include "TessagramPro/Operations/SmartLayer.h"

class TGStreamBase;

enum aDoorType : qint32 { kHingedDoor, kBifoldDoor, kPocketDoor, kSlidingDoor, kOverheadDoor, kNoDoor };
enum aDoorFrame : qint32 { kPlainJamb, kPlainFrame, kBoxFrame, kWrapFrame };
/// The first face is the one at which the door stands.
enum aDoorDetail : qint32 { kNoSill, kSillOnFirstFace, kSillOnSecondFace, kFlushSills };
enum aDoorLineStyle : qint32 { kToolDoorLines, kHiddenDoorLines };
enum aDoorAngle : qint32 { kOpen30, kOpen45, kOpen90, kOpen180 };

/// All that shapes a door. Lengths are those of the building, in points.
struct aDoorSet : SettingsRecord<aDoorSet>
{
    aDoorType DoorType = kHingedDoor;
    short NbrDoors = 1; ///< three only slide; of other doors they are a pair
    double DoorWide = 36 * 72;
    double DoorThick = 1.75 * 72; ///< 0 draws a leaf as one line
    double FromWall = 2 * 72;     ///< kept from the wall's ends
    aDoorFrame Frame = kPlainJamb;
    bool HasStop = false;
    double FrameWide = 2 * 72;
    bool DoDepth = false; ///< the frame has a depth of its own, and not the wall's
    double Depth = 5.75 * 72;
    double Setback = 2.25 * 72;
    bool TrimWall = true; ///< otherwise its lines are covered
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
    // The form of a named setup, which leaves out Existing and UseMetric.
    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

    bool operator==(const aDoorSet&) const = default;
};

extern aDoorSet gDoorSet;
extern aSmartLayer gDoorOptions;
/// Whether the two are saved when the program ends.
extern bool gRememberDoors;
