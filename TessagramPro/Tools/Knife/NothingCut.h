#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

#include <vector>

class QString;
class TGDB;
class TGObject;

/// For a knife that came to nothing along the path: the strip says why it left alone what it met, or that it
/// met nothing. `taken` names the kinds that it cuts.
void SayWhyNothingIsCut(TGPtr<TGDB> db, const std::vector<TGPoint>& path, bool (*cuts)(const TGObject&),
                        const QString& taken);
/// For one that cuts whatever has an outline, along a line.
void SayWhyNothingIsCut(TGPtr<TGDB> db, const TGLine& line);
