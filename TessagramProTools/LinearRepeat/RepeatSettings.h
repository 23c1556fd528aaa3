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
    bool ToScale = true; // which of the two counts
    aFWSizeUnit SizeUnit = kSizeInMillimetres;

    void Keys(SettingKeys& key);

    /// As a distance in the drawing, for what lies in that list.
    double Spacing(TGPtr<TGDB> db, const TGObjectList& list) const;
    // Both lengths become the same spacing at the drawing's scale.
    void SetLength(TGPtr<TGDB> db, double length);
    void SetOnPaperL(TGPtr<TGDB> db, double length);

    BaseOffset GetBaseOffset(TGPtr<TGDB> db) const;
    /// The other length keeps its value.
    void SetRepeat(const BaseOffset& offset);
};
extern aRepeatSet gRepeat;
