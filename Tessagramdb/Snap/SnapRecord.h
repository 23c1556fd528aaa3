#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Snap/TGSnapState.h"

class QPainterPath;
class TGDB;
class TGStrokeworks;

/// The result of a search for one point. The drawing keeps the last one to draw the indicator.
struct SnapRecord
{
    TGPtr<TGDB> db;
    TGPoint unsnappedPt;
    TGPoint snappedPt;
    TGPoint hSnap; ///< the points of objects with which an alignment is aligned
    TGPoint vSnap;
    TGSnapType requestedType = TGSnapType::none;
    TGSnapType providedType = TGSnapType::none;
    bool snappedH = false;
    bool snappedV = false;
    bool snapped = false;    ///< the search was not aborted
    bool keySnap;            ///< a snap key was held
    bool keyMissed = false;  ///< a snap key was held, but found nothing
    bool turnedAway = false; ///< the tool constrains the angle, and so has left the snapped point

    SnapRecord();
    SnapRecord(TGPtr<TGDB> db, const TGPoint& point);

    void Reset() { *this = SnapRecord(); }
    /// Whether there is something to indicate.
    bool Drawable() const { return requestedType == TGSnapType::grid || providedType >= TGSnapType::vertex; }
    bool operator==(const SnapRecord& other) const;
    QString Description(bool detailed) const;

    // The indicator has the same size on the screen at any zoom. Each function returns the area that it
    // covers. Without a surface nothing is drawn, and `scale` is used in place of the surface's zoom.

    /// Draws the mark at the snapped point and, for an alignment, the guides.
    TGRect DrawGuides(TGStrokeworks* env, double scale) const;
    TGRect Bounds(TGStrokeworks* env, double scale) const { return DrawGuides(env, scale); }
    TGRect DrawAlignGuides(TGStrokeworks* env, double scale) const;
    static TGRect DrawSnapAtPoint(TGStrokeworks* env, double scale, const TGPoint& point);
    /// Draws a crossed circle beside the pointer: the held snap key has found nothing.
    TGRect DrawMiss(TGStrokeworks* env, double scale) const;
    /// Returns a cross 12 units wide, with ticks on its diagonals.
    static QPainterPath CreateIndicatorPath(const TGPoint& point, double unit);
};

/// Aborts a search when the user does something. Checks for waiting events at most once per interval, and
/// leaves them in the queue.
class TGSnapAbortContext
{
public:
    TGSnapAbortContext(TGPtr<TGDB> db, unsigned long intervalInNanoseconds);

    bool ShouldAbort();
    bool Aborted() const { return mAborted; }
    /// Restarts the interval.
    void Postpone();

private:
    TGPtr<TGDB> mDB;
    unsigned long mGeneration;
    double mInterval;
    double mNextCheck;
    bool mAborted = false;
};

/// Runs one search for the unsnapped point of the record, and fills the record. Uses the search that the held
/// keys request; if that finds nothing, vertices and then the grid. Without a context the search is never
/// aborted.
void SnapToObject(TGPtr<TGDB> db, SnapRecord& record, TGSnapAbortContext* context);
