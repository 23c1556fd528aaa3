#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

class TGAttributeRec;
class TGDB;
class TGHatchRecord;

/// Of the first selected object that has one. Those in groups do not count: they are only given and taken.
TGSharedResource<TGHatchRecord> SelectedHatch(TGPtr<TGDB> db);

/// False also for a hatch of lines, which has neither an origin nor an angle but those of its lines.
bool HasPatternHatch(const TGAttributeRec& attributes);
