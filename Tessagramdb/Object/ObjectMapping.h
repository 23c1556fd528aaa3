#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectList.h"

class TGDB;
class TGObject;

// Whether scaling an object also scales its line width and its text size. Both are off by default, and code
// that changes them must restore them: use StScaleSwitches.

bool ScaleLine();
void SetScaleLine(bool on);
bool ScaleText();
void SetScaleText(bool on);

/// Whether scaling a text wraps its lines to the new rectangle, as when the user drags its handles. Otherwise
/// the text keeps its line breaks.
bool ReframeText();

/// Sets these three switches while it exists.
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

/// Whether scaling an object keeps the distance to its linked copies, as when the user drags a handle or
/// types a size. Otherwise the distance is scaled too, as always inside groups.
bool KeepsCopyDistances();

/// Sets KeepsCopyDistances() while it exists.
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

/// The angle of a rotated object after mapping it from one rectangle to the other.
double MapTurnedAngle(double angle, const TGRect& from, const TGRect& to);

/// Scales the line width by the smaller of the horizontal and the vertical factor.
void ScalePenSize(TGObject* object, const TGRect& from, const TGRect& to);
