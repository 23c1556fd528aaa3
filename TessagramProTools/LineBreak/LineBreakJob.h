#pragma once

#include "TessagramPro/Operations/Picking.h"
#include "TessagramProTools/LineBreak/LineBreakSettings.h"
#include "TessagramProTools/Trim/TrimObjList.h"

#include <span>

class TGStrokeworks;

/// What a broken line passes: a straight leg or a guide line, or an arc or oval.
struct LineBreakPick
{
    TGPoint pick;
    TGLine line;
    TGObject curve;      ///< empty where the line counts
    TGObjectSpec object; ///< outermost, in the drawing
};

/// What lies under the point besides the lines that are to be broken: at a crossing they may be in front.
std::optional<LineBreakPick> PickLineBreak(TGPtr<TGDB> db, TGPoint where,
                                           std::span<const TGObjectSpec> broken);

/// What breaks would change.
struct LineBreaks : TrimObjList
{
    struct Spot
    {
        TGObjectSpec neighbor; ///< it lies directly under or over this
        bool isOver;
        TGObject oval;
    };

    void Draw(TGPtr<TGDB> db, TGStrokeworks* env) const;
    /// In one undo step, with the sound. False when there is nothing to place.
    bool Place(TGPtr<TGDB> db) const;

    std::optional<Spot> spot; ///< hides what passes a dimension, which cannot be cut
};

/// Breaks lines where they pass one crossing.
class LineBreakJob
{
public:
    LineBreakJob(TGPtr<TGDB> db, const aLineBreakRec& settings, const LineBreakPick& crossing);

    void FlipJump() { mFlipsJump = true; }
    /// Otherwise an arc leaps to the side where the crossing was picked.
    void JumpToward(TGPoint direction) { mJumpDirection = direction; }

    /// The click says which side of the crossing stays. Dimensions get a white spot instead.
    void Break(const TGObjectSpec& target, TGPoint click, LineBreaks& results);

private:
    class Way;

    std::optional<TGPoint> CrossingOn(const TGLine& line, TGPoint click) const;
    /// How far from the crossing the gap ends, measured along the line.
    double Reach(const TGLine& line) const;
    void CutLine(const TGObjectSpec& target, TGPoint click, LineBreaks& results) const;
    void CutSide(const TGObjectSpec& target, TGPoint click, LineBreaks& results) const;
    /// What the line becomes, which is the target or a side of it.
    Successors Cut(const TGObjectSpec& target, const TGLine& line, TGPoint crossing, TGPoint click,
                   LineBreaks& results) const;
    /// Adds what stays on that side of the crossing, 1 or −1, when the gap there ends at `base`.
    void Keep(const Way& way, int side, double base, Successors& broken, LineBreaks& results) const;
    TGObject JumpArc(const TGObject& target, const TGLine& line, TGPoint crossing) const;
    void CoverCrossing(const TGObjectSpec& dimension, TGPoint click, LineBreaks& results) const;

    TGPtr<TGDB> mDB;
    const aLineBreakRec mSet;
    const LineBreakPick& mCrossing;
    double mGap = 0; ///< at the scale of what is broken
    std::optional<TGPoint> mJumpDirection;
    bool mFlipsJump = false;
};

/// A polygon or a rectangle, of which one side is broken.
bool HasStraightSides(const TGObject& object);
/// Whether it can be broken there, or covered: a line, a side or a dimension that tools may change.
bool AcceptableLineBreakPick(TGPtr<TGDB> db, TGPoint where, const TGObjectSpec& object);
