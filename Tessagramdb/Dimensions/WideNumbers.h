#pragma once

#include "QuorCommon/TGPtr.h"

#include <vector>

class TGDB;
class TGObject;

// Numbers that lines would run through, most of them wider than what they measure.

/// Whether the line or the dimension arc does, of whatever dimension it is a part.
bool RunsThroughNumber(const TGObject& line, const TGObject& measuringPart);
/// Where one of its own lines would, a dimension gets the white ground on which its number is drawn.
void CoverOwnLines(TGObject& dimension);

/// In a chain such numbers would lie on each other: this one goes to the other side of its line, or farther
/// off, until it can be read beside those of the others.
void KeepNumberClear(TGPtr<TGDB> db, TGObject& dimension, const std::vector<TGObject>& others);
/// Each in front of those whose lines would run through its number, which gets a ground.
std::vector<TGObject> InDrawingOrder(std::vector<TGObject> dimensions);
