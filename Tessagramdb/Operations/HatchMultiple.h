#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

class TGDB;
class TGHatchRecord;

/// Adds one hatched polygon for all selected objects together. The caller has opened an undo step for the
/// selection.
void HatchMultiple(TGPtr<TGDB> db, const TGSharedResource<TGHatchRecord>& hatch);
