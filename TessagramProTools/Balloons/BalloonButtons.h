#pragma once

#include "TessagramPro/Dialogs/SegmentedFaces.h"
#include "TessagramProTools/Balloons/BalloonRec.h"

// The segments of the balloon's options, in the order of their enumerations unless said otherwise.

SegmentedFace BalloonShapeBtn();
SegmentedFace BalloonColorStyleBtn();
SegmentedFace BalloonShadowBtn();
/// In the fill colour that the setup has whenever they are painted.
SegmentedFace BallShadeBtn(const BaseBalloon& ball);
SegmentedFace BalloonLineStyleBtn();
/// No leader comes first; LeaderSegments binds it.
SegmentedFace BalloonLeaderBtn();
SegmentBinding LeaderSegments(aLeaderType& type);
