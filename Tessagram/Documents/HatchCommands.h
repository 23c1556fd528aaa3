#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <optional>

class TGAttributeRec;
class TGDB;
class TGDrawingDocument;
class TGHatchRecord;

/// Of the first selected object, or member of a group, that has one.
TGSharedResource<TGHatchRecord> SelectedHatch(TGPtr<TGDB> db);
bool HasHatch(TGDrawingDocument& document);

/// False also for a hatch of lines, which has neither an origin nor an angle but those of its lines.
bool HasPatternHatch(const TGAttributeRec& attributes);

/// Its own, or else that of its pattern; nothing where the pens of the pattern differ.
std::optional<double> DrawnLineWeight(const TGHatchRecord& hatch);
