#pragma once

#include "TessagramPro/Tools/Rectangles/RtRectDraw.h"

/// The first two points set the center line, the third one the distance of the sides from it.
class RtRectDrawCL : public RtRectDraw
{
public:
    using RtRectDraw::RtRectDraw;

protected:
    void SetUpOurEditWindow(FernEdit& edit) const override;
    void ShowOurLineInfo(FernEdit& edit, TGPoint start, TGPoint end) const override;
    bool EditOurLineInfo(FernEdit& edit, TGPoint start, TGPoint& end) override;
    void SetOurRectOvalObj(TGPoint first, TGPoint second, TGPoint third) override;
    void ResetOurEditWindow(FernEdit& edit) const override;
    void ShowOurRectInfo(FernEdit& edit) const override;
    bool EditOurRectPts(FernEdit& edit, TGPoint first, TGPoint second, TGPoint& third) const override;
};

/// Draws the oval inside a rectangle at any angle.
class RtOvalDraw : public RtRectDraw
{
public:
    using RtRectDraw::RtRectDraw;

protected:
    void InitOurObject() override;
    void ResetOurEditWindow(FernEdit& edit) const override;
    void ShowOurRectInfo(FernEdit& edit) const override;
};

class RtOvalDrawCL : public RtRectDrawCL
{
public:
    using RtRectDrawCL::RtRectDrawCL;

protected:
    void InitOurObject() override;
    void ResetOurEditWindow(FernEdit& edit) const override;
};
