#pragma once

#include "QuorCommon/TGLine.h"
#include "TessagramPro/Operations/Picking.h"

class FeedbackTarget;

/// One of the two lines of a wall, as the user has picked it: a line, or a side of another object.
struct WallFace
{
    explicit WallFace(TGPtr<TGDB> db) : pick(db), mDB(db) {}

    /// Uses the unsnapped point, since a snap could move the click to the other face, or off the wall.
    /// Ignores dimensions and texts, and prefers a line that can be cut to other lines at the same place. A
    /// click that hits nothing takes the nearest line a little farther away, since the faces of a wall are
    /// thin and often clicked in haste.
    bool Pick(TGPoint where);
    /// Highlights the line with its end handles. Does nothing if none was found.
    void Hilite(const FeedbackTarget& target) const;

    /// Returns the object on the layer: the one that was picked, or the group that contains it.
    TGObjectSpec Wall() const { return pick.Outermost(); }

    PickInfoRec pick;
    TGLine leg;
    bool found = false;

private:
    bool PickExactly(TGPoint where);
    void PreferNearestLine(TGPoint where);

    TGPtr<TGDB> mDB;
};

/// Whether the two lines are a wall: parallel, apart, and side by side for some length. If not, a message
/// says so.
bool CanUseAsWall(const TGLine& first, const TGLine& second);
/// Whether an opening may cut the wall: it consists of two free lines, and nothing is drawn from face to
/// face. Any other wall stays complete below the opening, which covers it.
bool CanBeCut(TGPtr<TGDB> db, const WallFace& first, const WallFace& second);
/// Whether an opening of this width fits on the page. If not, shows an alert. `complaint` is the key of its
/// text.
bool FitsThePage(TGPtr<TGDB> db, double width, const QString& complaint);

/// Feedback while hovering: the line at this point, and on it the ends of an opening with this width.
void MarkOpening(const FeedbackTarget& target, TGPoint where, double width);
