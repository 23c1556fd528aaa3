#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

class TGDB;
class TGHatchRecord;

/// Adds one polygon that shows only the hatch, for all selected objects together. An outline inside another
/// is a hole, and lines and arcs whose ends meet form one outline. If there are open polygons, asks the user
/// first, and closes them. The caller opens the undo step.
void HatchMultiple(TGPtr<TGDB> db, const TGSharedResource<TGHatchRecord>& hatch);
