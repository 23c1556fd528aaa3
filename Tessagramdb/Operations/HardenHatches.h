#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

#include <vector>

class TGDB;
class TGObject;

/// Converts the object's hatch to a vector object: its lines, clipped to the object's outline. The object
/// keeps its hatch.
TGObject HardenHatches(TGPtr<TGDB> db, const TGObject* object);

/// While HardenHatches() converts a hatch, elements of the hatch are collected instead of drawn. Returns true
/// if this element was collected.
bool CaptureHatches(const TGObject* object);

TGObject CreateVectorObjectFromLines(const std::vector<TGLine>& lines);
