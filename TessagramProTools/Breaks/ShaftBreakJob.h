#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "Tessagramdb/Object/TGObject.h"

enum class ShaftKind : qint32 { rod, tube };
enum class ShaftFill : qint32 { none, solid, hatched };
/// Which two measures of a tube the options show.
enum class TubeDisplay : qint32 { outsideAndWall, insideAndWall, bothDiameters };

/// All diameters are sizes of the real part, not sizes on paper.
struct aSBreakRec : SettingsRecord<aSBreakRec>
{
    bool Interactive = true; ///< the pointer sets the sizes
    ShaftKind BrkType = ShaftKind::rod;
    bool DoubleBreak = false;
    ShaftFill TheFill = ShaftFill::none;
    double RodBrkSize = 54;
    double TubeBrkSize = 54;
    double TubeBrkID = 36;
    TubeDisplay Display = TubeDisplay::outsideAndWall;

    bool IsTube() const { return BrkType == ShaftKind::tube; }
    double Outside() const { return IsTube() ? TubeBrkSize : RodBrkSize; }
    double Wall() const { return (TubeBrkSize - TubeBrkID) / 2; }
    // Each returns false, and changes nothing, if no bore or no wall would be left. If the options show the
    // wall, a new diameter keeps the wall and changes the other diameter, and a new wall changes the diameter
    // that is not shown.
    bool SetOutside(double diameter);
    bool SetInside(double diameter);
    bool SetWall(double wall);

    void Keys(SettingKeys& key);

private:
    bool SetTube(double outside, double inside);
};

/// Converts a line across a shaft to the S-shaped end of the broken shaft.
class ShaftBreakJob
{
public:
    ShaftBreakJob(TGPtr<TGDB> db, ShaftFill fill) : mDB(db), mFill(fill) {}

    /// Returns a group, or an empty object if the line has no length. `lobeAtStart` puts the closed lobe
    /// toward the line's first point. A bore without size, or as wide as the shaft, makes a rod.
    TGObject LineToSBrkObj(const TGObject& line, bool lobeAtStart, ShaftKind kind, double boreRadius) const;

private:
    TGObject BrokenEnd(double radius, int side, double bore) const;
    TGObject Lobe(double radius, int side) const;
    TGObject Bore(double radius, int side) const;
    TGObject Hatch(const TGObject& lobe, double radius, int side, const TGObject& bore) const;

    TGPtr<TGDB> mDB;
    ShaftFill mFill;
};
