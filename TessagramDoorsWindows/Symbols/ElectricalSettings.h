#pragma once

// The electrical symbols: their settings, and the functions that build their parts. A symbol is built at its
// own size, around a point, with the current tool's attributes. ScaleTheObjects then scales it to the chosen
// size. On a wall, the symbol keeps clear of a horizontal wall through the point. The caller must rotate it.
// `flipped` is for a symbol on the other side of the wall.

#include "TessagramDoorsWindows/Symbols/SplitRecord.h"

class TGObjectList;

/// 12, 10 and 8 points. The size of the receptacles also applies to the other symbols.
enum class SymbolSize : qint32 { large, medium, small };

enum class ReceptacleKind : qint32 { duplex, halfFilled, filledBand, fourfold, threeSlots };
enum class ReceptacleFacing : qint32 { offWall, longSlots, againstWall, recessed };

struct aReceptacleRec : SettingsRecord<aReceptacleRec>
{
    ReceptacleKind TheType = ReceptacleKind::duplex;
    ReceptacleFacing FaceDir = ReceptacleFacing::offWall;
    SymbolSize TheSize = SymbolSize::medium;
    bool HasText = false;
    QString TheStr = u"GFI"_qs;

    void Keys(SettingKeys& key);

    bool Recessed() const { return FaceDir == ReceptacleFacing::recessed; }

    // These don't check the settings. The caller must choose which of them to call.
    void AppendRecessBox(TGPoint where, TGObjectList list) const;
    void AppendOurCircle(TGPoint where, bool onWall, TGObjectList list) const;
    void AppendReceptacleLines(TGPoint where, bool onWall, TGObjectList list) const;
    /// Fills the circle to the left of the slots, and between them.
    void AppendBlackBez(TGPoint where, bool onWall, TGObjectList list) const;
    void AppendBlackGFIBez(TGPoint where, bool onWall, TGObjectList list) const;
    void AppendReceptacleText(TGPoint where, bool onWall, bool flipped, TGObjectList list) const;
    void ScaleTheObjects(TGPoint where, TGObjectList list) const;
};
extern aReceptacleRec gReceptSetting;

enum class LightKind : qint32 { plain, withArrow, withBar, withDot, diagonal, horn, exitSign, emergency };

struct aLightFixRec : SettingsRecord<aLightFixRec>
{
    LightKind TheType = LightKind::plain;
    bool HasText = false;
    QString TheStr = u"A"_qs;

    void Keys(SettingKeys& key);

    static constexpr double DefaultRadius() { return 4; }
    /// The distance from the center to the end of a ray, and from there to a wall.
    static constexpr double DefaultLgt() { return 7; }
    static constexpr double DefaultPad() { return 2; }
    bool CanPlaceOnWall() const;

    // Each adds its part, if this kind of fixture has one.
    void AppendLightFixCircle(TGPoint where, bool onWall, TGObjectList list) const;
    void AppendLightFixtureLines(TGPoint where, bool onWall, bool flipped, TGObjectList list) const;
    void AppendHornLines(TGPoint where, bool onWall, TGObjectList list) const;
    void AppendExitSign(TGPoint where, bool onWall, TGObjectList list) const;
    void AppendEmergencyLgt(TGPoint where, bool onWall, TGObjectList list) const;

    void AppendLightFixtureText(TGPoint where, bool onWall, bool flipped, TGObjectList list) const;
    void ScaleTheObjects(TGPoint where, TGObjectList list) const;
};
extern aLightFixRec gLgtFixSetting;

enum class SwitchKind : qint32 { single, threeWay, fourWay };

struct aSwitchRec : SettingsRecord<aSwitchRec>
{
    SwitchKind TheType = SwitchKind::single;
    bool Dimmed = false;

    void Keys(SettingKeys& key);

    static constexpr double DefaultSize() { return 12.5; }

    void AppendSwitchLine(TGPoint where, bool onWall, bool flipped, TGObjectList list) const;
    /// The letter S.
    void AppendSwitchBez(TGPoint where, bool onWall, bool flipped, TGObjectList list) const;
    /// "DIM" and the number of ways, if they apply.
    void AppendSwitchText(TGPoint where, bool onWall, bool flipped, TGObjectList list) const;
    void ScaleTheObjects(TGPoint where, TGObjectList list) const;
};
extern aSwitchRec gSwitchSetting;

struct aJunctionBoxRec : SplitRecord<aJunctionBoxRec>
{
    QString BoxStr = u"TV"_qs;
    bool Reversed = false;

    void Keys(SettingKeys& key);
    void OuterKeys(SettingKeys& key);

    /// A hexagon that already has the chosen size, and the text, which is reduced if it doesn't fit.
    void AppendJunctionBox(TGPoint where, bool onWall, bool flipped, TGObjectList list) const;
};
extern aJunctionBoxRec gJunctionBoxSetting;
extern TGTextStyleRecord gJunctBxState;

enum class JackKind : qint32 { black, white, halfBlack };

struct aTelephoneJackRec : SettingsRecord<aTelephoneJackRec>
{
    JackKind TheType = JackKind::black;
    bool Recessed = false;

    void Keys(SettingKeys& key);

    static constexpr double DefaultSize() { return 9; }

    /// The box around a recessed jack.
    void AppendTeleJackBox(TGPoint where, TGObjectList list) const;
    void AppendTeleJack(TGPoint where, bool onWall, TGObjectList list) const;
    void ScaleTheObjects(TGPoint where, TGObjectList list) const;
};
extern aTelephoneJackRec gTeleJackChoices;

enum class SensorKind : qint32 { oval, rectangle };

struct aOccupSensorRec : SettingsRecord<aOccupSensorRec>
{
    SensorKind TheType = SensorKind::oval;

    void Keys(SettingKeys& key);

    static constexpr double DefaultWidth() { return 14; }
    static constexpr double DefaultHeight() { return 9; }
    bool CanPlaceOnWall() const { return TheType == SensorKind::rectangle; }

    void AppendRectOrEllipse(TGPoint where, bool onWall, bool flipped, TGObjectList list) const;
    void AppendOurText(TGPoint where, bool onWall, bool flipped, TGObjectList list) const;
    /// A sensor has only one size, which depends on its letters.
    void ScaleTheObjects(TGPoint, const TGObjectList&) const {}
};
extern aOccupSensorRec gOccupSensorSetting;
extern TGTextStyleRecord gOccupSensorTextState;
