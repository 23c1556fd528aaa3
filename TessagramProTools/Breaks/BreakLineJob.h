#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"
#include "Tessagramdb/Object/TGObject.h"

enum class BreakSymbol : qint32 { zigzag, tooth, slanted, curve, loop, wave, scribble };

struct aBreakLnRec : SettingsRecord<aBreakLnRec>
{
    BreakSymbol LnType = BreakSymbol::zigzag;
    bool DoubleBreak = true;
    short BrkSize = 1; ///< small, medium, large
    double SmSize = 12;
    double MdSize = 22;
    double LgSize = 32;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;

    /// The others are as high as their length makes them.
    bool HasHeight() const { return LnType != BreakSymbol::wave && LnType != BreakSymbol::scribble; }
    double& Size() { return BrkSize == 0 ? SmSize : BrkSize == 1 ? MdSize : LgSize; }

    void Keys(SettingKeys& key)
    {
        key("LnType", LnType, 0, 6);
        key("DoubleBreak", DoubleBreak);
        key("BrkSize", BrkSize, 0, 2);
        key.AboveZero("SmSize", SmSize);
        key.AboveZero("MdSize", MdSize);
        key.AboveZero("LgSize", LgSize);
        key("SizeUnit", SizeUnit);
    }
};

/// Turns lines into the symbol that stands where a part is broken off. Its size is one on paper.
class BreakLineJob
{
public:
    BreakLineJob(TGPtr<TGDB> db, const aBreakLnRec& settings) : mDB(db), mSet(settings) {}

    /// It stands out at both ends as far as extension lines do. Empty where the line is too short for it.
    TGObject LineToBrkLine(const TGObject& line) const;
    /// Two of them, and a white mask that hides what lies between.
    static TGObject DoubleBreak(const TGObject& first, const TGObject& second);

private:
    /// On a level line from the origin.
    TGObject SymbolOn(double length, double size) const;
    TGObject ZigzagOn(double length, double size) const;
    TGObject CurveOn(double length, double size) const;
    TGObject WaveOn(double length) const;
    TGObject ScribbleOn(double length) const;

    TGPtr<TGDB> mDB;
    aBreakLnRec mSet;
};
