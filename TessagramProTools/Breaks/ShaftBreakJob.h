#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "Tessagramdb/Object/TGObject.h"

enum class ShaftKind : qint32 { rod, tube };
enum class ShaftFill : qint32 { none, solid, hatched };
/// Which two measures of a tube the options show.
enum class TubeDisplay : qint32 { outsideAndWall, insideAndWall, bothDiameters };

/// All diameters are those of the real part.
struct aSBreakRec : SettingsRecord<aSBreakRec>
{
    bool Interactive = true; ///< the pointer gives the sizes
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
    // A diameter takes the other one with it where the wall is shown, a wall the one that is not shown. What
    // leaves no bore or no wall is refused.
    bool SetOutside(double diameter);
    bool SetInside(double diameter);
    bool SetWall(double wall);

    void Keys(SettingKeys& key);

private:
    bool SetTube(double outside, double inside);
};

/// Makes the S-shaped end of a broken shaft of the line across it.
class ShaftBreakJob
{
public:
    ShaftBreakJob(TGPtr<TGDB> db, ShaftFill fill) : mDB(db), mFill(fill) {}

    /// A group, or an empty object for a line without length. The closed lobe lies toward the line's first
    /// point if the flag says so; a bore of no size, or as wide as the shaft, makes a rod.
    TGObject LineToSBrkObj(const TGObject& line, bool lobeAtStart, ShaftKind kind, double boreRadius) const;

private:
    TGObject BrokenEnd(double radius, int side, double bore) const;
    TGObject Lobe(double radius, int side) const;
    TGObject Bore(double radius, int side) const;
    TGObject Hatch(const TGObject& lobe, double radius, int side, const TGObject& bore) const;

    TGPtr<TGDB> mDB;
    ShaftFill mFill;
};
