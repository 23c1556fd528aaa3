#pragma once

#include "QuorCommon/TGPtr.h"

#include <memory>

class TGDB;
class TGEditHandler;
class TGLayer;
class TGLine;
class TGObject;
class TGObjectList;

/// Shows the values of an object that is being drawn or changed in the drawing's edit bar, at the scale of
/// its layer or, without one, of the drawing. A missing object has the values of an empty one.
void ShowInfo(TGPtr<TGDB> db, const TGObject& object, std::shared_ptr<TGLayer> layer);
void ShowInfo(TGPtr<TGDB> db, const TGObject* object, std::shared_ptr<TGLayer> layer);

/// Sets the handler up for a line that is no object, at the scale of the list's layer.
void CalcPLineEdit(TGPtr<TGDB> db, std::shared_ptr<TGEditHandler> handler, TGLine line, TGObjectList list);

// For plug-ins that call them; they show nothing.

void ShowPosition(TGPtr<TGDB> db);
void FilletEditInfo(TGPtr<TGDB> db, double radius);
void OffsetEditInfo(TGPtr<TGDB> db, double distance);
