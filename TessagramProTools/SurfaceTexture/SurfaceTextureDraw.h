#pragma once

#include "TessagramPro/Operations/Picking.h"
#include "TessagramPro/Runtime/BaseTool.h"
#include "TessagramProTools/SurfaceTexture/SurfaceTextureJob.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

/// The place of a symbol that belongs to an edge: on the edge, or on a leader from it. The edge always runs
/// from left to right, or upward if it is vertical, so that the symbol doesn't depend on how it was drawn.
class TexturePlace
{
public:
    TexturePlace(TGPoint a, TGPoint b, double size);

    void MoveTo(TGPoint pointer);
    /// Whether the symbol is rotated with the edge. Otherwise it is upright.
    void SetAligned(bool aligned) { mAligned = aligned; }

    bool HasLeader() const { return mHasLeader; }
    TGPoint Anchor() const { return mAnchor; }
    TGPoint Bend() const { return mBend; }
    /// The end of the leader, and the tip of the symbol. The arguments tell how far the symbol extends on
    /// both sides of its tip.
    TGPoint LandingEnd(double left, double right) const;
    TGPoint Tip(double left, double right) const;
    /// The angle for RotateTheObj.
    double Turn() const;
    /// Returns the line that extends the edge to a symbol beyond its end.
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

/// Sets whether a leader between these points ends toward the right. A steep leader keeps its side.
void CalcLeaderRight(TGPoint from, TGPoint to, bool& right);

/// Draws a symbol at an edge or a circle, or on a free leader.
class SurfaceTextureDraw : public BaseTool
{
public:
    SurfaceTextureDraw(TGPtr<TGDB> db, const SurfaceTextureRec& settings, double textSize)
        : BaseTool(db), mSettings(settings), mTextSize(textSize), mPick(db)
    {
    }

    /// Looks for an edge or a circle at the click. Returns false if there is none. Not called with Alt, which
    /// draws a free leader.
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

/// Finds the center and radius of a circle, or of an arc of a circle.
bool AcceptablePick(const TGObject& object, TGPoint& centre, double& radius);
