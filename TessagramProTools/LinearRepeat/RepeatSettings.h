#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/BaseOffset.h"

class TGDB;
class TGObjectList;

/// The spacing of Linear Repeat, in points.
struct aRepeatSet : SettingsRecord<aRepeatSet>
{
    double Length = 54; // in the real world
    double OnPaperL = 54;
    bool ToScale = true; // true: Length is used, false: OnPaperL
    aFWSizeUnit SizeUnit = kSizeInMillimetres;

    void Keys(SettingKeys& key);

    /// Returns the distance in the drawing, for objects in this list.
    double Spacing(TGPtr<TGDB> db, const TGObjectList& list) const;
    // Both functions set both lengths, to the same spacing at the drawing's scale.
    void SetLength(TGPtr<TGDB> db, double length);
    void SetOnPaperL(TGPtr<TGDB> db, double length);

    BaseOffset GetBaseOffset(TGPtr<TGDB> db) const;
    /// Only sets the length that the offset uses.
    void SetRepeat(const BaseOffset& offset);
};
extern aRepeatSet gRepeat;
