#pragma once

#include "TessagramPro/Runtime/BasicPointDraw.h"

/// Places a circle with a fixed diameter in the real world.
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
