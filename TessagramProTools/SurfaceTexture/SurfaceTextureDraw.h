#pragma once

#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramProTools/SurfaceTexture/SurfaceTextureJob.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

/// Where a symbol goes that belongs to an edge: on it, or on a leader from it. The edge runs from left to
/// right, an upright one upwards, so that the symbol is the same however the edge was drawn.
class TexturePlace
{
public:
    TexturePlace(TGPoint a, TGPoint b, double size);

    void MoveTo(TGPoint pointer);
    /// Whether the symbol is turned with the edge; else it stands upright.
    void SetAligned(bool aligned) { mAligned = aligned; }

    bool HasLeader() const { return mHasLeader; }
    TGPoint Anchor() const { return mAnchor; }
    TGPoint Bend() const { return mBend; }
    /// Of the end of the leader and of the symbol's tip, which reaches so far to both sides.
    TGPoint LandingEnd(double left, double right) const;
    TGPoint Tip(double left, double right) const;
    /// As RotateTheObj takes it.
    double Turn() const;
    /// What is missing of the edge up to the symbol.
    std::optional<TGLine> Extension(double gap, double overhang) const;

private:
    TGPoint Along() const { return mAligned ? mAlong : TGPoint(1, 0); }
    bool Hangs() const { return mAligned && !mIsAbove; }

    TGPoint mStart, mEnd, mAlong;
    double mSize;
    TGPoint mAnchor, mBend;
    bool mAligned = true;
    bool mIsAbove = true;
    bool mHasLeader = false;
    bool mToRight = true;
};

/// Whether a leader that goes there lands to the right; a steep one keeps its side.
void CalcLeaderRight(TGPoint from, TGPoint to, bool& right);

/// A symbol at an edge or a circle, or on a free leader.
class SurfaceTextureDraw : public BaseTool
{
public:
    SurfaceTextureDraw(TGPtr<TGDB> db, const SurfaceTextureRec& settings, double textSize)
        : BaseTool(db), mSettings(settings), mTextSize(textSize), mPick(db)
    {
    }

    /// Without Option, false when there is neither edge nor circle at the click.
    bool CanBeginAt(TGPoint click);
    bool ToolDraw(TGPoint click) override;

private:
    Typing Step();
    void Build();
    void BuildAtEdge();
    void BuildOnLeader(TGPoint from);
    void AddLeader(const std::vector<TGPoint>& points);
    TGObject Symbol(bool onLeader) const;
    void Show();

    const SurfaceTextureRec mSettings;
    const double mTextSize;
    PickInfoRec mPick;
    std::optional<TexturePlace> mPlace;
    TGPoint mLegStart, mLegEnd;
    std::optional<TGPoint> mCentre;
    double mRadius = 0;

    TGObject mObject;
    TGPoint mStart, mCurrent;
    bool mUpright = false, mShift = false;
    bool mUnselected = false;
    bool mLeaderRight = true;
};

/// The centre and radius of a circle or of its arc.
bool AcceptablePick(const TGObject& object, TGPoint& centre, double& radius);
