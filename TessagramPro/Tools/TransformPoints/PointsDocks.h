/*
 * Declares the docks of the point tools, each of which hands its list of controls to the ToolDock
 * constructor. The controls refer to the global options of PointsSettings.h, and the docks add no
 * fields of their own.
 */
#pragma once

#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Tools/TransformPoints/PointsSettings.h"

struct MovePointsButtonDock : ToolDock
{
    /* The mode chosen here decides whether Shift constrains the angle or frees it. */
    MovePointsButtonDock()
        : ToolDock({Segments(kConstrainedAngle, ToolMode(gMovePtsToolMode)),
                    Segments(kSelectedPoints, g2DMovePtsSelObjs)})
    {
    }
};

struct MovePoints3DButtonDock : ToolDock
{
    MovePoints3DButtonDock() : ToolDock({Segments(kSelectedPoints, g3DMovePtsSelObjs)}) {}
};

struct MovePointsPerspButtonDock : ToolDock
{
    MovePointsPerspButtonDock()
        : ToolDock({Segments(kConstrainedAngle, ToolMode(gPerspMovePtsToolMode)),
                    Segments(kSelectedPoints, gPerspMovePtsSelObjs)})
    {
    }
};

/* Uses the same flag as the dock entry in RotatePts.cpp, so both change one setting. */
struct RotatePointsBtnDock : ToolDock
{
    RotatePointsBtnDock() : ToolDock({Segments(kSelectedPoints, gRotPtsSelObjs)}) {}
};

/* Shaking the mouse flips this same SelObjs flag through HoverWithPointsTool. */
struct ScalePointsBtnDock : ToolDock
{
    ScalePointsBtnDock() : ToolDock({Segments(kSelectedPoints, gScalePtsSet.SelObjs), Gear()}) {}
};

struct ShearPtsBtnDock : ToolDock
{
    ShearPtsBtnDock()
        : ToolDock({Segments(kSelectedPoints, gShearPtsSet.SelObjs),
                    Segments(kShearAxis, TrueFirst(gShearPtsSet.UseHorAxis)), Gear()})
    {
    }
};

struct MirrorPointsBtnDock : ToolDock
{
    MirrorPointsBtnDock() : ToolDock({Segments(kSelectedPoints, gMirPtsSelObjs)}) {}
};

struct DistortPointsBtnDock : ToolDock
{
    DistortPointsBtnDock() : ToolDock({Segments(kSelectedPoints, gDistortPtsSet.SelObjs)}) {}
};
