#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/SettingsRecord.h"

class TGDB;
class TGObject;
class TGObjectList;

struct ArmorCableRec : SettingsRecord<ArmorCableRec>
{
    /// In the real world.
    double TheDia = 72;
    /// Only kept.
    bool SplineDraw = true;
    /// The outlines have the outline style, not the tool's pen.
    bool Outline = false;
    bool Opaque = false;
    bool HasCenterLine = true;

    void Keys(SettingKeys& key);
};
extern ArmorCableRec gArmorCableSetting;

/// Draws an armoured cable: two wavy outlines, the turns of the armour between them, and a centre line.
class ArmorCable
{
public:
    /// The diameter is divided by the scale.
    ArmorCable(double scale, const ArmorCableRec& settings) : mScale(scale), mSettings(settings) {}

    /// The cable becomes a new group; an empty one unless the path is a line or a Bezier of some length.
    void PathToCable(const TGPtr<TGDB>& db, const TGObject& path, TGObject& cable) const;
    void LineToCable(const TGPtr<TGDB>& db, const TGObject& line, TGObject& cable) const
    {
        PathToCable(db, line, cable);
    }
    void CurveToCable(const TGPtr<TGDB>& db, const TGObject& curve, TGObject& cable) const
    {
        PathToCable(db, curve, cable);
    }

    /// One turn of the left outline and of the right one, half a diameter long and half a turn out of step.
    void GetSeedObjects(double diameter, TGObject& left, TGObject& right) const;

private:
    double mScale;
    ArmorCableRec mSettings;
};

/// One Bezier of all in the list. Each is turned and stretched about its end until it begins where the one
/// before ends.
TGObject JoinBeziers(const TGObjectList& list);
/// The seed repeated from end to end of a line or Bezier, as one Bezier.
TGObject GetBigBez(const TGObject& seed, const TGObject& path);
/// A hatch object: for every second segment, a line from its start on a to its end on b.
TGObject GetCrossLines(const TGObject& a, const TGObject& b);
/// Closes a: straight to the end of b, back along it, and straight to the start.
void JoinTwoBeziers(TGObject& a, const TGObject& b);
/// Lets the curve run on by about that much. An end that it would carry astray stays as it is.
void ExtendBezierCenterline(double distance, TGObject& curve);
