/*
 * Holds the settings of two offset tools and turns their shared distances into lengths for a
 * drawing. ToScale decides which distance is in force, TheOffset or OnPOffset, and Local,
 * GetBaseOffset and Set all follow it, so the other one keeps its value. The Keys functions of
 * both records pass on the shared keys first and then their own.
 */
#include "TessagramPro/Tools/Offsets/OffsetSettings.h"

#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGDB.h"

#include <utility>

// constinit gives the record its defaults before any dynamic initializer runs, so static objects
// in other files can read it whatever the order.
constinit aParOffRec gParaOff2DSet;
ToolModeRec gParaOff2DTMode;
constinit aThickenSet gThicken2DSet;
ToolModeRec gThicken2DMode;

double OffsetLengths::Local(const TGPtr<TGDB>& db) const
{
    return ToScale ? ScaleToLocal(db, TheOffset) : OnPOffset;
}

BaseOffset OffsetLengths::GetBaseOffset(const TGPtr<TGDB>& db) const
{
    BaseOffset offset;
    offset.TheOffset = ToScale ? TheOffset : OnPOffset;
    offset.ToScale = ToScale;
    offset.SizeUnit = SizeUnit;
    offset.TheUnits = GetUnitsSafe(db);
    return offset;
}

void OffsetLengths::Set(const BaseOffset& offset)
{
    // Comes first because the next line picks the field by the new value.
    ToScale = offset.ToScale;
    (ToScale ? TheOffset : OnPOffset) = offset.TheOffset;
    // SizeUnit belongs to the paper distance, so a real-world offset leaves it alone.
    if (!ToScale)
        SizeUnit = offset.SizeUnit;
}

void OffsetLengths::Exchange()
{
    std::swap(TheOffset, DeckOffset);
    std::swap(OnPOffset, OnPDeckOff);
}

std::vector<FirstValue> OffsetLengths::FirstLengths()
{
    return {InUnits(TheOffset, 50), InUnits(OnPOffset, 50), InUnits(DeckOffset, 100),
            InUnits(OnPDeckOff, 100)};
}

void OffsetLengths::Keys(SettingKeys& key)
{
    key.AboveZero("TheOffset", TheOffset);
    key.AboveZero("DeckOffset", DeckOffset);
    key.AboveZero("OnPOffset", OnPOffset);
    key.AboveZero("OnPDeckOff", OnPDeckOff);
    key("ToScale", ToScale);
    key("SizeUnit", SizeUnit);
}

void aParOffRec::Keys(SettingKeys& key)
{
    OffsetLengths::Keys(key);
    key("NbrOffsets", NbrOffsets, 1);
    key("Linked", Linked);
    key("CornerType", CornerType, 0, 255);
    key("Clipping", Clipping);
    key("CopyAttr", CopyAttr);
    key("OnCurrLayer", OnCurrLayer);
}

void aThickenSet::Keys(SettingKeys& key)
{
    OffsetLengths::Keys(key);
    key("OneWay", OneWay);
    key("SolidFill", SolidFill);
    key("Clipping", Clipping);
}
