#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"

#include <QString>

#include <vector>

class TGCollection;
class TGDB;
class TGStreamBase;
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
    /// The drawing scale that the file read last gave.
    double StoredScale() const { return mStoredScale; }

    /// Brings the labeled divisions up to date with zoom and units.
    void Validate() const;

    // The views of the rulers draw these into their bounds, whose origin is where the canvas is scrolled to,
    // in units of the screen. Ticks grow from the edge at the canvas. Labels cover them with the fill color
    // of now.
    void DrawHRuler(TGStrokeworks* env, const TGRect& bounds) const;
    void DrawVRuler(TGStrokeworks* env, const TGRect& bounds) const;
    /// The grid lines that cross the rectangle.
    void DrawGrid(TGStrokeworks* env, const TGRect& rect) const;
    /// How far apart those lines are now, in the drawing. The grid itself can be finer.
    TGPoint DrawnGridSize() const;

    // Those of the units
    double Scale() const;
    void SetScale(double scale);
    TGPoint ZeroPt() const;
    void SetZeroPt(const TGPoint& point);
    TGPoint GridSize() const;

    void Put(TGStreamBase& stream) const;
    /// Sets the units too.
    void Get(TGStreamBase& stream);
    /// The units of old drawings, which kept them in the document's collection.
    void GetPatch(const TGCollection* collection);

private:
    friend void UpdateRulerRec(RulerRec& ruler);

    double Zoom() const;
    void DrawRuler(TGStrokeworks* env, const TGRect& bounds, bool vertical) const;
    std::vector<double> CalculateTickLengths() const;
    TGUnitRecord LabelUnits() const;
    void DrawGridLines(TGStrokeworks* env, const TGRect& rect, bool horizontal) const;
    double CalcDrawnGridSpacing(double gridSize, double zoom) const;

    TGPtr<TGDB> mDB;
    TGUnitRecord* mUnits;
    bool mRulerOn = true;
    bool mGridOn = true;
    bool mPageBreaksOn = true;
    double mStoredScale = 1;

    // What one labeled division of the rulers measures on screen, and by how much its number grows.
    mutable double mMajorDivSize = 72;
    mutable double mUnitIncrease = 1;

    // The small divisions, on screen and in the drawing.
    qint16 mDivisions = 32;
    qint16 mDrawnDivisions = 16;
    double mUnitSize = 72;
    double mDivisionSize = 4.5;
    double mRawDivisionSize = 4.5;
    double mLabelScale = 1;
    double mSubDivLength = 2.25;
    double mUnitLength = 72;

    // Without meaning, carried from file to file.
    bool mLegacyFlag1 = true;
    bool mLegacyFlag2 = false;
    bool mLegacyFlag3 = false;
    qint16 mLegacyCode = 2;
};

/// After a change of zoom or units.
void UpdateRulerRec(RulerRec& ruler);
/// Shows the rulers or hides them; tells whether they were shown.
bool ToggleRulers(TGPtr<TGDB> db);

/// The width of the vertical ruler and the height of the horizontal one, on screen.
constexpr double RulerWidth()
{
    return 17;
}
constexpr double RulerHeight()
{
    return 17;
}
