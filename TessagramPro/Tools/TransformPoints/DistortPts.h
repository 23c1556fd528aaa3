#pragma once

#include "TessagramPro/Tools/TransformPoints/DistortMapper.h"
#include "TessagramPro/Tools/TransformPoints/PointTransform.h"
#include "TessagramPro/Tools/TransformPoints/PointsSettings.h"

/// Bends the points with a frame that begins as their box. Its corners and sides are dragged as often as
/// wanted; then Enter or a click inside it places them, and a click outside does not. Texts and symbols stay.
class DistortPts : public PointTransform
{
public:
    DistortPts(TGPtr<TGDB> db, const TGObject& area, const aDistortPtsSet& settings);

private:
    /// What a press takes hold of: so many corners, clockwise from the first.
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

    /// False when the box is too small to be a frame.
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
