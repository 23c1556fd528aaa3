#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

#include <vector>

class TGDB;
class TGObject;

/// The object's hatch as a vector object: its lines, cut at the object's outline. The object keeps its hatch.
TGObject HardenHatches(TGPtr<TGDB> db, const TGObject* object);

/// While a hatch is turned into objects, its elements are collected instead of drawn: true when this one was.
bool CaptureHatches(const TGObject* object);

TGObject CreateVectorObjectFromLines(const std::vector<TGLine>& lines);
