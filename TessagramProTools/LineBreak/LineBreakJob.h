#pragma once

#include "TessagramPro/Operations/Picking.h"
#include "TessagramProTools/LineBreak/LineBreakSettings.h"
#include "TessagramProTools/Trim/TrimObjList.h"

#include <span>

class TGStrokeworks;

/// What a line passes where it is broken: a straight segment or a guide line, or an arc or an oval.
struct LineBreakPick
{
    TGPoint pick;
    TGLine line;
    TGObject curve;      ///< empty if `line` is used
    TGObjectSpec object; ///< the picked object or, for a member, its group
};

/// Picks at a point, but never the lines to be broken: at an intersection they may be in front.
std::optional<LineBreakPick> PickLineBreak(TGPtr<TGDB> db, TGPoint where,
                                           std::span<const TGObjectSpec> broken);

/// The changes that breaking lines would make.
struct LineBreaks : TrimObjList
{
    struct Spot
    {
        TGObjectSpec neighbor; ///< the spot is placed directly above or below this object
        bool isOver;
        TGObject oval;
    };

    void Draw(TGPtr<TGDB> db, TGStrokeworks* env) const;
    /// Applies the changes in one undo step, and plays a sound. Returns false if there is nothing to place.
    bool Place(TGPtr<TGDB> db) const;

    std::optional<Spot> spot; ///< covers the intersection with a dimension, which can't be cut
};

/// Breaks lines where they pass one line or curve.
class LineBreakJob
{
public:
    LineBreakJob(TGPtr<TGDB> db, const aLineBreakRec& settings, const LineBreakPick& crossing);

    void FlipJump() { mFlipsJump = true; }
    /// Sets the side of the arc that jumps over the intersection. Without it, that is the side where the
    /// other line was picked.
    void JumpToward(TGPoint direction) { mJumpDirection = direction; }

    /// The click tells which side of the intersection to keep. Dimensions get a white spot instead.
    void Break(const TGObjectSpec& target, TGPoint click, LineBreaks& results);

private:
    class Way;

    std::optional<TGPoint> CrossingOn(const TGLine& line, TGPoint click) const;
    /// Returns how far from the intersection the gap ends, measured along the line.
    double Reach(const TGLine& line) const;
    void CutLine(const TGObjectSpec& target, TGPoint click, LineBreaks& results) const;
    void CutSide(const TGObjectSpec& target, TGPoint click, LineBreaks& results) const;
    /// Returns what replaces the line, which is the target or one of its sides.
    Successors Cut(const TGObjectSpec& target, const TGLine& line, TGPoint crossing, TGPoint click,
                   LineBreaks& results) const;
    /// Adds the part to keep on one side of the intersection (1 or −1), where the gap ends at `base`.
    void Keep(const Way& way, int side, double base, Successors& broken, LineBreaks& results) const;
    TGObject JumpArc(const TGObject& target, const TGLine& line, TGPoint crossing) const;
    void CoverCrossing(const TGObjectSpec& dimension, TGPoint click, LineBreaks& results) const;

    TGPtr<TGDB> mDB;
    const aLineBreakRec mSet;
    const LineBreakPick& mCrossing;
    double mGap = 0; ///< at the scale of the target's layer
    std::optional<TGPoint> mJumpDirection;
    bool mFlipsJump = false;
};

/// Whether the object is a polygon or a rectangle, of which one side can be broken.
bool HasStraightSides(const TGObject& object);
/// Whether the object can be broken at this point, or covered: a line, a side or a dimension that tools may
/// change.
bool AcceptableLineBreakPick(TGPtr<TGDB> db, TGPoint where, const TGObjectSpec& object);
