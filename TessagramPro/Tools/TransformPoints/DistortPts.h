#pragma once

#include "TessagramPro/Tools/TransformPoints/DistortMapper.h"
#include "TessagramPro/Tools/TransformPoints/PointTransform.h"
#include "TessagramPro/Tools/TransformPoints/PointsSettings.h"

/// Distorts the points with a frame that starts as their bounds. The user drags its corners and sides, as
/// often as needed. Return or a click inside then applies the distortion, a click outside cancels it. Texts
/// and symbols don't change.
class DistortPts : public PointTransform
{
public:
    DistortPts(TGPtr<TGDB> db, const TGObject& area, const aDistortPtsSet& settings);

private:
    /// The part of the frame that a press drags: `count` corners, clockwise from `first`.
    struct Grip
    {
        size_t first;
        size_t count;
    };

    void TransformPt(TGPoint& point) const override { mMapper.DistortPt(point); }
    void TransformWholeObj(TGObject& object) const override;
    void TransformDimLineObj(TGObject&, bool& rebuild) const override { rebuild = true; }
    void StretchEntireDimensionGroup(TGObject& group, double scale, bool final) const override;
    void TransformBitmap(TGObject& bitmap, bool final) const override;

    Next Began() override;
    Next AreaChanged() override { return Began(); }
    Next Pressed(bool withOption) override;
    void Entered() override;
    bool BendsShapes() const override { return true; }
    QCursor GhostCursor(bool withOption) const override;
    bool HasFinished() override { return mIsDragged; }
    bool IsSelecting() const override { return !mIsDragged; }
    void DrawAnts(TGStrokeworks* env) override;
    void UpdateMoreStuff(TGStrokeworks* env) override { DrawDistortHdls(env); }

    /// Returns false if the box is too small for a frame.
    bool ResetDistortFrameBox();
    TGObject Frame() const;
    std::optional<Grip> PtInCornerHdl(TGPoint point) const;
    std::optional<Grip> PickPolySide(TGPoint point) const;
    std::optional<Grip> GripAt(TGPoint point) const;
    bool FrameContains(TGPoint point) const;
    void Drag(Grip grip);
    void MoveCorners(Grip grip, TGPoint by);
    void DrawDistortHdls(TGStrokeworks* env) const;
    void DrawFrameAndGhosts(TGStrokeworks* env, bool asObjects);

    const bool mShowAction;
    DistortMapper mMapper;
    bool mIsDragged = false;
};
