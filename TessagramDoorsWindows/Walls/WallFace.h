#pragma once

#include "QuorCommon/TGLine.h"
#include "TessagramPro/Operations/Picking.h"

class FeedbackTarget;

/// One of the two lines of a wall, as the user has picked it: a line, or a leg or side of something else.
struct WallFace
{
    explicit WallFace(TGPtr<TGDB> db) : pick(db), mDB(db) {}

    /// At the unsnapped point: a snap would carry the click to the other face, or off the wall.
    /// Dimensions and texts are looked through, and a line that can be cut goes before other legs in its
    /// place.
    bool Pick(TGPoint where);
    /// With its end handles. Nothing unless it was found.
    void Hilite(const FeedbackTarget& target) const;

    /// What lies on the layer: the leg's object, or the group that it is in.
    TGObjectSpec Wall() const { return WallOf(pick); }
    static TGObjectSpec WallOf(const PickInfoRec& pick);

    PickInfoRec pick;
    TGLine leg;
    bool found = false;

private:
    void PreferNearestLine(TGPoint where);

    TGPtr<TGDB> mDB;
};

/// Whether the two legs are a wall: parallel, apart, and side by side for some length. If not, the strip says
/// so.
bool CanUseAsWall(const TGLine& first, const TGLine& second);
/// Whether an opening may cut the wall: it is two free lines, and nothing is drawn from face to face. Any
/// other wall stays whole below the opening, which covers it.
bool CanBeCut(TGPtr<TGDB> db, const WallFace& first, const WallFace& second);
/// Whether an opening of that width fits on the page. If not, the user reads the text of that key.
bool FitsThePage(TGPtr<TGDB> db, double width, const QString& complaint);

/// Hover feedback: the leg under the point, and on it the ends of an opening of that width.
void MarkOpening(const FeedbackTarget& target, TGPoint where, double width);
