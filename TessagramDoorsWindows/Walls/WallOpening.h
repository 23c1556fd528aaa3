#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "TessagramPro/Operations/SmartLayer.h"

struct WallFace;

/// One door or window on its way into a wall. It is all that differs between the two; WallToolDelegate and
/// BaseDWDraw add the gesture.
class WallOpening
{
public:
    WallOpening(TGPtr<TGDB> db, const aSmartLayer& layer) : mDB(db), mLayer(layer) {}
    virtual ~WallOpening() = default;

    /// Takes the measures of the wall, once. False, with a sound or an alert, when it cannot stand there.
    virtual bool FitInto(const WallFace& first, const WallFace& second) = 0;
    /// In the middle of a placement, as the user may have changed the tool's options since. False, with a
    /// sound or an alert, when it cannot stand there with them.
    virtual bool TakeLiveSettings() = 0;
    /// The pointer has moved; `free` is the Shift key.
    virtual void Follow(TGPoint pointer, bool free) = 0;
    /// The Option key was pressed.
    virtual void Flip() = 0;
    /// A new list, in the drawing's coordinates and in the order that WallCutting.h asks for.
    virtual TGObjectList Objects() const = 0;
    virtual bool TrimsWall() const = 0;
    /// Whether its lines are cut then; its ends are closed in any case.
    virtual bool CutsWall() const { return TrimsWall(); }
    /// The read-out of a procedural tool; the pointer's place unless it has more to tell.
    virtual void ShowInfo(TGPoint pointer) const;

    /// Cuts the wall and stores the opening, in one undo step. Gives the ends that the cut has made.
    TGPolygonRef Place(const WallFace& first, const WallFace& second) const;

protected:
    /// A wider opening covers the wall. In a round one, which is many short lines, it would only cut the two
    /// that were clicked, and the others would run on through it.
    static double WidestCut(TGPtr<TGDB> db, const WallFace& first, const WallFace& second);

    TGPtr<TGDB> mDB;
    aSmartLayer mLayer;
    double mWidestCut = 0;
};
