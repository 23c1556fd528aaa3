#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPath.h"

#include <vector>

/// Cuts one subpath along a line segment. Returns the resulting open paths in their order along the subpath,
/// or nothing if it is not cut. The ends lie on the segment itself, or on a node that is the same point. The
/// positions of the cuts are appended to `cutPoints`.
std::vector<TGPath> CutOutline(const TGPath& outline, const TGLine& cut, std::vector<TGPoint>& cutPoints);
