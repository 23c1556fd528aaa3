#pragma once

#include "TessagramPro/Dialogs/SegmentedFaces.h"
#include "TessagramProTools/Balloons/BalloonRec.h"

// The segments of the balloon's options, in the order of their enumerations unless said otherwise.

SegmentedFace BalloonShapeBtn();
SegmentedFace BalloonColorStyleBtn();
SegmentedFace BalloonShadowBtn();
/// Always painted in the current fill color of `ball`.
SegmentedFace BallShadeBtn(const BaseBalloon& ball);
SegmentedFace BalloonLineStyleBtn();
/// Starts with "no leader", unlike the enumeration. Bind it with LeaderSegments.
SegmentedFace BalloonLeaderBtn();
SegmentBinding LeaderSegments(aLeaderType& type);
