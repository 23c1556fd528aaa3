#pragma once

#include "QuorCommon/TGLine.h"
#include "QuorCommon/TGPtr.h"

#include <vector>

class QString;
class TGDB;
class TGObject;

/// For a knife that has cut nothing along the path. Tool Settings says why the objects on the path were not
/// cut, or that there are none. `taken` names the kinds of objects that the knife cuts.
void SayWhyNothingIsCut(TGPtr<TGDB> db, const std::vector<TGPoint>& path, bool (*cuts)(const TGObject&),
                        const QString& taken);
/// For a knife that cuts all objects with an outline, along a line.
void SayWhyNothingIsCut(TGPtr<TGDB> db, const TGLine& line);
