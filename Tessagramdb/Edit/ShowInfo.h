#pragma once

#include "QuorCommon/TGPtr.h"

#include <memory>

class TGDB;
class TGLayer;
class TGObject;

/// Shows the values of an object that is being drawn or changed in the drawing's edit bar, at the scale of
/// its layer or, without one, of the drawing. A missing object has the values of an empty one.
void ShowInfo(TGPtr<TGDB> db, const TGObject& object, std::shared_ptr<TGLayer> layer);
void ShowInfo(TGPtr<TGDB> db, const TGObject* object, std::shared_ptr<TGLayer> layer);
