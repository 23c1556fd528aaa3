#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

class TGDB;
class TGStrokeworks;
class TGUnitRecord;

/// The rulers and the grid of one drawing. Units, zero point and grid size are those of the drawing's unit
/// record.
class RulerRec
{
public:
    explicit RulerRec(TGUnitRecord* units);

    void SetDB(TGPtr<TGDB> db) { mDB = db; }

    bool RulerOn() const { return mRulerOn; }
    void SetRulerOn(bool on) { mRulerOn = on; }
    bool GridOn() const { return mGridOn; }
    void SetGridOn(bool on) { mGridOn = on; }
    bool PageBreaksOn() const { return mPageBreaksOn; }
    void SetPageBreaksOn(bool on) { mPageBreaksOn = on; }

    /// Brings what depends on zoom and units up to date.
    void Validate() const {}
    /// The grid lines that cross the rectangle.
    void DrawGrid(TGStrokeworks*, const TGRect&) const {}

private:
    TGPtr<TGDB> mDB;
    TGUnitRecord* mUnits;
    bool mRulerOn = true;
    bool mGridOn = true;
    bool mPageBreaksOn = true;
};

/// After a change of zoom or units.
void UpdateRulerRec(RulerRec& ruler);

/// The width of the vertical ruler and the height of the horizontal one, on screen.
constexpr double RulerWidth()
{
    return 17;
}
constexpr double RulerHeight()
{
    return 17;
}
