#pragma once

#include "QuorCommon/TGPtr.h"

#include <vector>

class TGDB;
class TGObject;

// Numbers of dimensions that lines run through. Most of them are wider than the length that they show.

/// Whether the line or the dimension arc runs through the number. It can be a part of any dimension.
bool RunsThroughNumber(const TGObject& line, const TGObject& measuringPart);
/// If one of the dimension's own lines runs through its number, gives the number a white background.
void CoverOwnLines(TGObject& dimension);

/// In a chain of short dimensions, numbers can overlap. Moves this number to the other side of its line, or
/// farther away, until it can be read beside the numbers of the others.
void KeepNumberClear(TGPtr<TGDB> db, TGObject& dimension, const std::vector<TGObject>& others);
/// Sorts the dimensions so that each is in front of those whose lines run through its number. Such numbers
/// get a white background.
std::vector<TGObject> InDrawingOrder(std::vector<TGObject> dimensions);
