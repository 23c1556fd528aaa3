#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

class TGDB;
class TGHatchRecord;

/// Adds one polygon that shows nothing but the hatch, for all selected objects together: an outline within
/// another is a hole, and lines and arcs whose ends meet are one outline. An open polygon is the last that
/// counts, and the user is asked. The undo step is the caller's.
void HatchMultiple(TGPtr<TGDB> db, const TGSharedResource<TGHatchRecord>& hatch);
