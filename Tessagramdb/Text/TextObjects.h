#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

/// The angle of a text after its object was carried from one rectangle to the other.
double MapTextAngle(double angle, const TGRect& bounds, const TGRect& from, const TGRect& to);

/// Rounding must not decide about an upright text: it counts as left to right when it runs downwards.
bool ReadsLeftToRight(double angle);

// Mirroring turns texts as well. The first notes for a text whether it reads from left to right, and its
// angle; the second, after the mirroring, turns back those that now read the other way, but for texts that
// are meant to look mirrored.

void InitTextReadingDirection(const TGObjectSpec& object, std::vector<TGObjectSpec>& texts,
                              std::vector<bool>& leftToRight, std::vector<double>& angles);
void PreserveTextReadingDirection(std::vector<TGObjectSpec>& texts, std::vector<bool>& leftToRight,
                                  std::vector<double>& angles);
