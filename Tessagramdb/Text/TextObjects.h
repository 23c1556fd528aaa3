#pragma once

#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

#include <vector>

/// The angle of a text after mapping its object from one rectangle to the other.
double MapTextAngle(double angle, const TGRect& bounds, const TGRect& from, const TGRect& to);

/// Whether a text at this angle reads from left to right. A vertical text does if it runs downward, even
/// with rounding errors.
bool ReadsLeftToRight(double angle);

// Keeps texts readable when objects are flipped. Call the first function before flipping: it stores the angle
// of each text and whether it reads from left to right. The second, called afterwards, rotates texts back
// that now read in the other direction, except texts whose letters are to be flipped.

void InitTextReadingDirection(const TGObjectSpec& object, std::vector<TGObjectSpec>& texts,
                              std::vector<bool>& leftToRight, std::vector<double>& angles);
void PreserveTextReadingDirection(std::vector<TGObjectSpec>& texts, std::vector<bool>& leftToRight,
                                  std::vector<double>& angles);
