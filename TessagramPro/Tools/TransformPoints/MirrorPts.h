#pragma once

#include "TessagramPro/Tools/TransformPoints/PointTransform.h"

/// Reflects the points across a line that is clicked, or drawn with Option held.
class MirrorPts : public PointTransform
{
public:
    using PointTransform::PointTransform;

    /// The points differ.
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
