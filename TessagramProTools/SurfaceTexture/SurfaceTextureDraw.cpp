/*
 * Lets the user place a surface texture symbol on a straight edge, on a leader from an edge or a
 * circle, or on a free leader. CanBeginAt stores what was picked in mPlace or mCentre, and these
 * decide which branch Build takes; with neither set, the leader starts at the click. ToolDraw
 * builds once and then tracks the mouse: a Step shows the last build, reads the pointer and,
 * unless it was escaped, builds again from scratch. TexturePlace does the geometry at an edge and
 * remembers its anchor and side between moves.
 */
#include "TessagramProTools/SurfaceTexture/SurfaceTextureDraw.h"

#include "TessagramPro/Feedback/DrawFlavors.h"
#include "TessagramPro/Feedback/LegHighlights.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlaneLines.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Geometry/PlaneRects.h"
#include "TessagramPro/Operations/BuildObjects.h"
#include "TessagramPro/Operations/CommitObjects.h"
#include "TessagramPro/Operations/ObjectTransforms.h"
#include "TessagramPro/Runtime/ClickRules.h"
#include "TessagramPro/Runtime/ModKeys.h"
#include "TessagramPro/Runtime/ToolCursors.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"
#include "Tessagramdb/Geometry/Coincidence.h"
#include "Tessagramdb/Operations/StoreObjects.h"

using T = TGObjectType;

namespace {

/// Whether the line runs as text is read: from left to right, or upward if it is vertical.
bool RunsAsTextReads(TGPoint a, TGPoint b)
{
    // v grows downward, so a.v >= b.v means that a is the lower point.
    return IsVertical(a, b) ? a.v >= b.v : a.h <= b.h;
}

/// Returns the direction away from an edge, upward if the edge runs to the right.
TGPoint UpFrom(TGPoint along)
{
    return {along.v, -along.h};
}

} // namespace

void CalcLeaderRight(TGPoint from, TGPoint to, bool& right)
{
    // The side changes only if the leader is more horizontal than vertical, so it doesn't flip
    // while the pointer moves about near the vertical. An offset of (-10, 4) sets it to the left,
    // and (-4, 10) leaves it as it was.
    if (std::abs(to.h - from.h) > std::abs(to.v - from.v))
        right = from.h <= to.h;
}

// At an edge

TexturePlace::TexturePlace(TGPoint a, TGPoint b, double size)
    : mStart(RunsAsTextReads(a, b) ? a : b), mEnd(RunsAsTextReads(a, b) ? b : a),
      mAlong((mEnd - mStart).Normalized()), mSize(size), mAnchor(mStart)
{
}

// The anchor slides along the edge with the pointer until the pointer is three text heights away.
// From then on it stays where it last was, and the pointer moves the bend. SetAligned has to come
// first, because the side of the leader is measured along the direction that the symbol will have.
void TexturePlace::MoveTo(TGPoint pointer)
{
    constexpr double kReachOfEdge = 3; // in text heights
    const TGPoint up = UpFrom(mAlong);
    const double height = (pointer - mStart).Dot(up);
    mIsAbove = height > -kCoincidence; // a pointer that snapped to the edge is on it, apart from rounding
    mHasLeader = std::abs(height) >= kReachOfEdge * mSize;
    if (!mHasLeader) {
        mAnchor = mBend = PerpendicularPt(mStart, mEnd, pointer);
        return;
    }
    mBend = pointer;
    const TGPoint leader = mBend - mAnchor, along = Along();
    // The leader is measured in the symbol's own directions, so on a rotated edge "right" means
    // toward mEnd.
    CalcLeaderRight({}, {leader.Dot(along), leader.Dot(UpFrom(along))}, mToRight);
}

TGPoint TexturePlace::LandingEnd(double left, double right) const
{
    // A hanging symbol is turned by 180°, so its right part is the one that points back to the
    // bend. The landing ends one text height beyond the tip: with size 10 and a reach of 9, the
    // tip is at 9 and the end at 19; toward the left they are at -10 and -20.
    const double reach = Hangs() ? right : left;
    return mBend + Along() * (mToRight ? mSize + reach : -2 * mSize);
}

TGPoint TexturePlace::Tip(double left, double right) const
{
    if (!mHasLeader)
        return mBend;
    const double reach = Hangs() ? right : left;
    return mBend + Along() * (mToRight ? reach : -mSize);
}

double TexturePlace::Turn() const
{
    if (!mAligned)
        return 0;
    // Below the edge, the additional half turn makes the symbol stand away from the edge on the
    // pointer's side.
    return (Hangs() ? 180 : 0) - GetAngle(mStart, mEnd);
}

std::optional<TGLine> TexturePlace::Extension(double gap, double overhang) const
{
    if (PtinLine(mStart, mEnd, mAnchor))
        return {};
    // The extension starts at the end closer to the anchor. For an edge from 0 to 100, an anchor
    // at 120, a gap of 2 and an overhang of 5, it runs from 102 to 125.
    const bool beyondEnd = LineLength(mAnchor, mEnd) < LineLength(mAnchor, mStart);
    const TGPoint near = beyondEnd ? mEnd : mStart, out = beyondEnd ? mAlong : mAlong * -1;
    return TGLine(near + out * gap, mAnchor + out * overhang);
}

// The tool

bool AcceptablePick(const TGObject& object, TGPoint& centre, double& radius)
{
    return object.WhatObjInSet(T::rtArc, T::arc, T::oval, T::rOval) &&
           IsCircle(object.ObjectType() == T::oval ? object.DataRect() : object.UnRtRect(), centre, radius);
}

bool SurfaceTextureDraw::CanBeginAt(TGPoint click)
{
    click = UnsnappedClick(mDB, click); // at a corner, no edge could be picked
    // Lines are tried first, so a line wins over a circle at the same click.
    if (mPick.PickAllLinePtsDeep(click, mLegStart, mLegEnd)) {
        mPlace.emplace(mLegStart, mLegEnd, mTextSize);
        return true;
    }
    TGPoint centre;
    if (!mPick.PickAllObjDeep(click) || !AcceptablePick(mPick.TheObjS(), centre, mRadius))
        return false;
    // Build takes the circle's branch as soon as mCentre is set, so it is set only for an accepted
    // pick. mRadius has a meaning only together with it.
    mCentre = centre;
    return true;
}

bool SurfaceTextureDraw::ToolDraw(TGPoint click)
{
    SetUpTool(mDB, click, mStart, mCurrent, mUnselected);
    mLoop.SetOptionIsTaken(OptionKeyIsDown());
    // Step shows the object before it builds the next one, so the first must exist before tracking
    // starts.
    Build();
    const Ending ending = TrackTwoPhases(click, mStart, mCurrent, [this](Phase) { return Step(); });
    if (ending == Ending::pointed)
        mWorking = !PlaceDrawnObject(mDB, mObject, mUnselected);
    return !mWorking;
}

SurfaceTextureDraw::Typing SurfaceTextureDraw::Step()
{
    mLoop.Scroll();
    Show();
    Platform::SetCursor(Fernworks::smallPlusCsr());
    mLoop.NewTGMouseOS(mUpright, mShift, mCurrent);
    // Without a database, nothing can be measured or built, so this test has to precede the calls
    // below.
    if (mLoop.Escaped() || !mDB)
        return Typing::none;
    HandleUnSelect(mDB, mStart, mCurrent, mPressTime, mUnselected);
    Build();
    return Typing::none;
}

void SurfaceTextureDraw::Show()
{
    mBuffer.Show([this](TGStrokeworks* env) {
        if (mPlace)
            HiliteLinePts(mDB, env, mLegStart, mLegEnd, mPick);
        else if (mCentre)
            DrawObj(mDB, env, mPick.TheObjS(), kHiliteFillDraw);
        DrawObj(mDB, env, mObject, kStrongDraw);
    });
}

void SurfaceTextureDraw::Build()
{
    // The builders only append to this group, so it must start empty each time.
    mObject = TGObject(T::grp);
    if (mPlace)
        BuildAtEdge();
    else if (mCentre)
        BuildOnLeader(RadialPt(*mCentre, GetAngle(*mCentre, mCurrent), mRadius));
    else
        BuildOnLeader(mStart);
}

TGObject SurfaceTextureDraw::Symbol(bool onLeader) const
{
    SurfaceTextureJob job(mSettings, mTextSize);
    if (onLeader)
        job.OmitAllAround();
    TGObject symbol;
    // With the tip at the origin, the bounds directly tell how far the symbol extends on both
    // sides of its tip.
    job.SetTextureObj(symbol, {});
    return symbol;
}

void SurfaceTextureDraw::BuildAtEdge()
{
    TGPoint pointer = mCurrent;
    // HasLeader still answers for the previous pointer here, since MoveTo comes later. The
    // restriction works on a copy, so mCurrent keeps the real position.
    if (mShift && mPlace->HasLeader())
        mDB->Restrict(mPlace->Anchor(), pointer);
    mPlace->SetAligned(!mUpright);
    mPlace->MoveTo(pointer);

    TGObject symbol = Symbol(mPlace->HasLeader());
    // The extent is taken before the symbol is moved and rotated, because Tip and LandingEnd
    // expect reaches along its unrotated baseline.
    const TGRect extent = symbol.Bounds(mDB);
    const TGPoint tip = mPlace->Tip(-extent.left, extent.right);
    symbol.Offset(mDB, tip);
    RotateTheObj(mDB, &symbol, mPlace->Turn(), tip);
    if (mPlace->HasLeader())
        AddLeader({mPlace->Anchor(), mPlace->Bend(), mPlace->LandingEnd(-extent.left, extent.right)});
    SelectAppendObj(symbol, mObject.GroupList());

    const TGDimensionSettings& dimensions = mDB->DimSetup();
    if (const auto missing = mPlace->Extension(dimensions.WitShort(), dimensions.WitnessExtend())) {
        TGObject extension = NewObjectWithoutArrows(T::line);
        extension.SetLine(*missing);
        SelectAppendObj(extension, mObject.GroupList());
    }
}

void SurfaceTextureDraw::BuildOnLeader(TGPoint from)
{
    CalcLeaderRight(from, mCurrent, mLeaderRight);
    TGObject symbol = Symbol(true);
    const double left = -symbol.Bounds(mDB).left;
    // This is the rule of TexturePlace::LandingEnd for an upright symbol: the landing passes the
    // tip by one text height on either side.
    const TGPoint landing(mLeaderRight ? mTextSize + left : -2 * mTextSize, 0);
    AddLeader({from, mCurrent, mCurrent + landing});
    symbol.Offset(mDB, mCurrent + TGPoint(mLeaderRight ? left : -mTextSize, 0));
    SelectAppendObj(symbol, mObject.GroupList());
}

/// The points are the arrow, the bend and the end.
void SurfaceTextureDraw::AddLeader(const std::vector<TGPoint>& points)
{
    TGObject leader = NewToolObject(T::poly);
    leader.SetPolygonRef(TGPolygonRef(points));
    leader.SetFillPattern(kNonePat());
    leader.SetArrowAtStart(true);
    leader.SetArrowAtEnd(false);
    SelectAppendObj(leader, mObject.GroupList());
    // The circle moves to the bend because Symbol left it out. The test reads mSettings, since
    // OmitAllAround changed only the job's own copy.
    if (mSettings.ShowAllAround && !mSettings.TriangleMode())
        SelectAppendObj(SurfaceTextureJob(mSettings, mTextSize).AllRoundCircle(points[1]),
                        mObject.GroupList());
}
