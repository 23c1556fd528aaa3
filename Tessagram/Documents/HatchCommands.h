#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <optional>

class TGAttributeRec;
class TGDB;
class TGDrawingDocument;
class TGHatchRecord;

/// The hatch of the first selected object, or member of a group, that has one.
TGSharedResource<TGHatchRecord> SelectedHatch(TGPtr<TGDB> db);
bool HasHatch(TGDrawingDocument& document);

/// Returns false for a hatch of lines: its origin and angle can't be changed, only those of its lines.
bool HasPatternHatch(const TGAttributeRec& attributes);

/// The hatch's own line weight or, without one, that of its pattern. Empty if the pens of the pattern differ.
std::optional<double> DrawnLineWeight(const TGHatchRecord& hatch);
