#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;

// Whether scaling an object also scales its line widths, and the sizes of its letters. Off at first; whoever
// sets them puts them back.

bool ScaleLine();
void SetScaleLine(bool on);
bool ScaleText();
void SetScaleText(bool on);

/// Whether a text takes the rectangle that it is brought to and wraps in it, as when its own handles are
/// dragged. Else it is carried along, and what stands on one line stays on one.
bool ReframeText();

/// Sets them for a block.
class StScaleSwitches
{
public:
    StScaleSwitches(bool line, bool text, bool reframeText = false);
    ~StScaleSwitches();
    StScaleSwitches(const StScaleSwitches&) = delete;
    StScaleSwitches& operator=(const StScaleSwitches&) = delete;

private:
    bool mLine;
    bool mText;
    bool mReframeText;
};

/// Whether linked copies keep their distance from the object that they follow, as when a handle is dragged or
/// a size typed. Else it grows as they do, which it always does in a group.
bool KeepsCopyDistances();

/// Keeps them for a block, or lets them grow.
class StKeptCopyDistances
{
public:
    explicit StKeptCopyDistances(bool kept = true);
    ~StKeptCopyDistances();
    StKeptCopyDistances(const StKeptCopyDistances&) = delete;
    StKeptCopyDistances& operator=(const StKeptCopyDistances&) = delete;

private:
    bool mBefore;
};

void OffsetObj(TGPtr<TGDB> db, TGObject* object, TGPoint offset);
void OffsetList(TGPtr<TGDB> db, const TGObjectList& list, TGPoint offset);
void MapObj(TGPtr<TGDB> db, unsigned long index, const TGObjectList& list, const TGRect& from,
            const TGRect& to);

/// The angle of something turned, after it was carried from one rectangle to the other.
double MapTurnedAngle(double angle, const TGRect& from, const TGRect& to);

/// Scales the line width as much as the less stretched direction.
void ScalePenSize(TGObject* object, const TGRect& from, const TGRect& to);
