#pragma once

#include "TessagramPro/Runtime/BasicPointDraw.h"

/// Drops a circle of a given size in the real world.
class FixedCircleDraw : public BasicPointDraw
{
public:
    FixedCircleDraw(TGPtr<TGDB> db, double diameter) : BasicPointDraw(db), mDiameter(diameter) {}

protected:
    void InitOurObject() override;
    void DrawOurObject() override;

private:
    const double mDiameter;
};
