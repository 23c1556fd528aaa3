#pragma once

#include "TessagramPro/Tools/TransformPoints/PointTransform.h"

/// Mirrors the points across a clicked line, or across a line drawn with Alt held.
class MirrorPts : public PointTransform
{
public:
    using PointTransform::PointTransform;

    /// The two points must be different.
    void SetMirrorStretch(TGPoint a, TGPoint b);

private:
    void TransformPt(TGPoint& point) const override;
    void TransformWholeObj(TGObject& object) const override;
    void MirrorSymbolsIn(TGObject& object) const;

    QCursor GhostCursor(bool withOption) const override;
    Next Pressed(bool withOption) override { return withOption ? DrawMirrorLine() : PickMirrorLine(); }
    Next DrawMirrorLine();
    Next PickMirrorLine();

    TGPoint mLinePt1;
    TGPoint mLinePt2;
};
