#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/SettingsRecord.h"

class TGDB;
class TGObject;
class TGObjectList;

struct ArmorCableRec : SettingsRecord<ArmorCableRec>
{
    /// The diameter, in the real world.
    double TheDia = 72;
    /// Stored, but not used.
    bool SplineDraw = true;
    /// The outlines use the outline style instead of the tool's pen.
    bool Outline = false;
    bool Opaque = false;
    bool HasCenterLine = true;

    void Keys(SettingKeys& key);
};
extern ArmorCableRec gArmorCableSetting;

/// Draws an armored cable: two wavy outlines, the turns of the armor between them, and a center line.
class ArmorCable
{
public:
    /// The diameter is divided by the scale.
    ArmorCable(double scale, const ArmorCableRec& settings) : mScale(scale), mSettings(settings) {}

    /// Sets `cable` to a new group. It is empty unless the path is a line or a Bezier curve with some length.
    void PathToCable(const TGPtr<TGDB>& db, const TGObject& path, TGObject& cable) const;
    void LineToCable(const TGPtr<TGDB>& db, const TGObject& line, TGObject& cable) const
    {
        PathToCable(db, line, cable);
    }
    void CurveToCable(const TGPtr<TGDB>& db, const TGObject& curve, TGObject& cable) const
    {
        PathToCable(db, curve, cable);
    }

    /// Returns one turn of the left and of the right outline. Each is half a diameter long, and they are half
    /// a turn out of phase.
    void GetSeedObjects(double diameter, TGObject& left, TGObject& right) const;

private:
    double mScale;
    ArmorCableRec mSettings;
};

/// Joins all curves of the list to one Bezier curve. Each is rotated and scaled around its end, so that it
/// begins where the previous one ends.
TGObject JoinBeziers(const TGObjectList& list);
/// Repeats the seed from end to end of a line or Bezier curve. Returns one Bezier curve.
TGObject GetBigBez(const TGObject& seed, const TGObject& path);
/// Returns a hatch object: for every second segment, a line from its start on a to its end on b.
TGObject GetCrossLines(const TGObject& a, const TGObject& b);
/// Closes `a`: with a straight line to the end of b, back along b, and a straight line to the start.
void JoinTwoBeziers(TGObject& a, const TGObject& b);
/// Extends both ends of the curve by about this distance. An end that would leave the course of the curve
/// stays unchanged.
void ExtendBezierCenterline(double distance, TGObject& curve);
