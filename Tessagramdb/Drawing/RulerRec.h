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

/// The rulers and the grid of a drawing. Units, zero point and grid size are taken from the drawing's units.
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
    /// The drawing scale in the file that was last read.
    double StoredScale() const { return mStoredScale; }

    /// Updates the labeled divisions for the current zoom and units.
    void Validate() const;

    // The ruler views call these with their bounds, whose origin is the scroll position of the canvas, in
    // pixels on screen. Ticks start at the edge next to the canvas. Labels cover them with the current fill
    // color.
    void DrawHRuler(TGStrokeworks* env, const TGRect& bounds) const;
    void DrawVRuler(TGStrokeworks* env, const TGRect& bounds) const;
    /// Draws the grid lines that intersect the rectangle.
    void DrawGrid(TGStrokeworks* env, const TGRect& rect) const;
    /// The current distance between the visible grid lines, in drawing units. The grid itself can be finer.
    TGPoint DrawnGridSize() const;

    // These are stored in the units.
    double Scale() const;
    void SetScale(double scale);
    TGPoint ZeroPt() const;
    void SetZeroPt(const TGPoint& point);
    TGPoint GridSize() const;

    void Put(TGStreamBase& stream) const;
    /// Also sets the units.
    void Get(TGStreamBase& stream);
    /// Reads the units from old drawings, which stored them in the document's collection.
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

    // The size on screen of one labeled division of the rulers, and the difference between two labels.
    mutable double mMajorDivSize = 72;
    mutable double mUnitIncrease = 1;

    // The small divisions, on screen and in the drawing
    qint16 mDivisions = 32;
    qint16 mDrawnDivisions = 16;
    double mUnitSize = 72;
    double mDivisionSize = 4.5;
    double mRawDivisionSize = 4.5;
    double mLabelScale = 1;
    double mSubDivLength = 2.25;
    double mUnitLength = 72;

    // Unused, but read from files and saved again
    bool mLegacyFlag1 = true;
    bool mLegacyFlag2 = false;
    bool mLegacyFlag3 = false;
    qint16 mLegacyCode = 2;
};

/// Must be called after the zoom or the units have changed.
void UpdateRulerRec(RulerRec& ruler);
/// Shows or hides the rulers. Returns whether they were visible before.
bool ToggleRulers(TGPtr<TGDB> db);

/// The width of the vertical ruler and the height of the horizontal ruler, in pixels on screen.
constexpr double RulerWidth()
{
    return 17;
}
constexpr double RulerHeight()
{
    return 17;
}
