/*
 * Holds the spacing as a real length and a paper length, with ToScale choosing between them. The
 * typed setters convert one into the other; Spacing gives the result in drawing coordinates.
 */
#include "TessagramProTools/LinearRepeat/RepeatSettings.h"

#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGDB.h"

// Initialized at compile time, so that static objects in other files can use it whatever their
// order of initialization.
constinit aRepeatSet gRepeat;

void aRepeatSet::Keys(SettingKeys& key)
{
    key("Length", Length);
    key("OnPaperL", OnPaperL);
    key("ToScale", ToScale);
    key("SizeUnit", SizeUnit);
}

double aRepeatSet::Spacing(TGPtr<TGDB> db, const TGObjectList& list) const
{
    // The scale comes from the objects in the list, whereas the setters below convert with that of
    // the drawing.
    return ToScale ? ScaleToLocal(db->EffectiveScaleForList(list), Length) : OnPaperL;
}

void aRepeatSet::SetLength(TGPtr<TGDB> db, double length)
{
    Length = length;
    OnPaperL = ScaleToLocal(db, length);
}

void aRepeatSet::SetOnPaperL(TGPtr<TGDB> db, double length)
{
    Length = ScaleToGlobal(db, length);
    OnPaperL = length;
}

BaseOffset aRepeatSet::GetBaseOffset(TGPtr<TGDB> db) const
{
    BaseOffset offset;
    offset.TheOffset = ToScale ? Length : OnPaperL;
    offset.ToScale = ToScale;
    offset.SizeUnit = SizeUnit;
    offset.TheUnits = GetUnitsSafe(db);
    return offset;
}

void aRepeatSet::SetRepeat(const BaseOffset& offset)
{
    // ToScale has to be set first, since the next line uses it to choose the length to write.
    ToScale = offset.ToScale;
    (ToScale ? Length : OnPaperL) = offset.TheOffset;
    SizeUnit = offset.SizeUnit;
}
