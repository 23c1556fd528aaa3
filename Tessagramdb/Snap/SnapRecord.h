#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Snap/TGSnapState.h"

class QPainterPath;
class TGDB;
class TGStrokeworks;

/// What a search for one point found. The drawing keeps the last one, from which the indicator is drawn.
struct SnapRecord
{
    TGPtr<TGDB> db;
    TGPoint unsnappedPt;
    TGPoint snappedPt;
    TGPoint hSnap; ///< the points of objects that an alignment took its coordinates from
    TGPoint vSnap;
    TGSnapType requestedType = TGSnapType::none;
    TGSnapType providedType = TGSnapType::none;
    bool snappedH = false;
    bool snappedV = false;
    bool snapped = false;    ///< the search ran to its end
    bool keySnap;            ///< a snap key was held
    bool keyMissed = false;  ///< and what it asks for was not there
    bool turnedAway = false; ///< the tool keeps to an angle and has left the snapped point

    SnapRecord();
    SnapRecord(TGPtr<TGDB> db, const TGPoint& point);

    void Reset() { *this = SnapRecord(); }
    /// Whether there is something to indicate.
    bool Drawable() const { return requestedType == TGSnapType::grid || providedType >= TGSnapType::vertex; }
    bool operator==(const SnapRecord& other) const;
    QString Description(bool detailed) const;

    // The indicator, of one size on the screen. Each gives the area that it covers. Without a surface nothing
    // is drawn, and the scale stands for its zoom.

    /// The mark at the snapped point and, of an alignment, the guides.
    TGRect DrawGuides(TGStrokeworks* env, double scale) const;
    TGRect Bounds(TGStrokeworks* env, double scale) const { return DrawGuides(env, scale); }
    TGRect DrawAlignGuides(TGStrokeworks* env, double scale) const;
    static TGRect DrawSnapAtPoint(TGStrokeworks* env, double scale, const TGPoint& point);
    /// A crossed circle beside the pointer, for a key that has missed.
    TGRect DrawMiss(TGStrokeworks* env, double scale) const;
    /// A cross of 12 units with ticks on its diagonals.
    static QPainterPath CreateIndicatorPath(const TGPoint& point, double unit);
};

/// Ends a search when the user does something: looked for at most once an interval, without taking the event.
class TGSnapAbortContext
{
public:
    TGSnapAbortContext(TGPtr<TGDB> db, unsigned long intervalInNanoseconds);

    bool ShouldAbort();
    bool Aborted() const { return mAborted; }
    /// The interval begins anew.
    void Postpone();

private:
    TGPtr<TGDB> mDB;
    unsigned long mGeneration;
    double mInterval;
    double mNextCheck;
    bool mAborted = false;
};

/// Runs one search for the record's raw point and fills the record: the search that the held keys ask for,
/// and when that finds nothing, vertices and then the grid. Without a context nothing ends it early.
void SnapToObject(TGPtr<TGDB> db, SnapRecord& record, TGSnapAbortContext* context);
