#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Operations/SmartLayer.h"

struct WallFace;

/// A door or a window while it is being placed in a wall. It contains everything that differs between the
/// two. WallToolDelegate and BaseDWDraw add the gesture.
class WallOpening
{
public:
    WallOpening(TGPtr<TGDB> db, const aSmartLayer& layer) : mDB(db), mLayer(layer) {}
    virtual ~WallOpening() = default;

    /// Measures the wall. Call it once. Returns false, with a sound or an alert, if the opening can't be
    /// placed there.
    virtual bool FitInto(const WallFace& first, const WallFace& second) = 0;
    /// Applies the tool's options again during a placement, since the user may have changed them. Returns
    /// false, with a sound or an alert, if the opening can't be placed with them.
    virtual bool TakeLiveSettings() = 0;
    /// Called when the pointer has moved. `free` is true while Shift is held.
    virtual void Follow(TGPoint pointer, bool free) = 0;
    /// Called when Alt is pressed.
    virtual void Flip() = 0;
    /// Returns a new list, in the drawing's coordinates, and in the order that WallCutting.h requires.
    virtual TGObjectList Objects() const = 0;
    virtual bool TrimsWall() const = 0;
    /// Whether trimming also cuts the lines of the wall. Its ends are closed in any case.
    virtual bool CutsWall() const { return TrimsWall(); }
    /// Shows the values of a procedural tool: the position of the pointer, unless overridden.
    virtual void ShowInfo(TGPoint pointer) const;

    /// Cuts the wall and places the opening, in one undo step. Returns the ends that the cut has made.
    TGPolygonRef Place(const WallFace& first, const WallFace& second) const;

protected:
    /// Returns the width up to which an opening cuts the wall. A wider one covers it. A round wall consists
    /// of many short lines: only the two clicked ones would be cut, and the others would cross the opening.
    static double WidestCut(TGPtr<TGDB> db, const WallFace& first, const WallFace& second);

    TGPtr<TGDB> mDB;
    aSmartLayer mLayer;
    double mWidestCut = 0;
};
