#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"
#include "Tessagramdb/Object/TGObject.h"

enum class BreakSymbol : qint32 { zigzag, tooth, slanted, curve, loop, wave, scribble };

struct aBreakLnRec : SettingsRecord<aBreakLnRec>
{
    BreakSymbol LnType = BreakSymbol::zigzag;
    bool DoubleBreak = true;
    short BrkSize = 1; ///< 0 small, 1 medium, 2 large
    double SmSize = 12;
    double MdSize = 22;
    double LgSize = 32;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;

    /// False for waves and scribbles, whose height depends on their length.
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

/// Converts lines to the symbol that shows where a part is broken off. Its size is measured on paper.
class BreakLineJob
{
public:
    BreakLineJob(TGPtr<TGDB> db, const aBreakLnRec& settings) : mDB(db), mSet(settings) {}

    /// The symbol extends past both ends of the line as far as extension lines do. Returns an empty object if
    /// the line is too short for the symbol.
    TGObject LineToBrkLine(const TGObject& line) const;
    /// Groups both symbols with a white mask that hides what is between them.
    static TGObject DoubleBreak(const TGObject& first, const TGObject& second);

private:
    /// These build the symbol on a horizontal line that starts at the origin.
    TGObject SymbolOn(double length, double size) const;
    TGObject ZigzagOn(double length, double size) const;
    TGObject CurveOn(double length, double size) const;
    TGObject WaveOn(double length) const;
    TGObject ScribbleOn(double length) const;

    TGPtr<TGDB> mDB;
    aBreakLnRec mSet;
};
