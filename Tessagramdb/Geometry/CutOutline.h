#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPath.h"

#include <vector>

/// The open paths into which a segment cuts one subpath, in their order along it; none when it stays as it
/// is. Their ends lie on the segment itself, or on a node that is the same point. The places of the cuts are
/// appended to `cutPoints`.
std::vector<TGPath> CutOutline(const TGPath& outline, const TGLine& cut, std::vector<TGPoint>& cutPoints);
