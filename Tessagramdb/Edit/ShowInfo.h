#pragma once

#include "QuorCommon/TGPtr.h"

#include <memory>

class TGDB;
class TGEditHandler;
class TGLayer;
class TGLine;
class TGObject;
class TGObjectList;

/// Shows the values of an object that is being drawn or changed in the edit bar of the drawing. Uses the
/// scale of its layer or, if that is null, of the drawing. A null object is treated like an empty one.
void ShowInfo(TGPtr<TGDB> db, const TGObject& object, std::shared_ptr<TGLayer> layer);
void ShowInfo(TGPtr<TGDB> db, const TGObject* object, std::shared_ptr<TGLayer> layer);

/// Prepares the handler for a line that is not an object, at the scale of the list's layer.
void CalcPLineEdit(TGPtr<TGDB> db, std::shared_ptr<TGEditHandler> handler, TGLine line, TGObjectList list);

// For plug-ins that call them; they show nothing.

void ShowPosition(TGPtr<TGDB> db);
void FilletEditInfo(TGPtr<TGDB> db, double radius);
void OffsetEditInfo(TGPtr<TGDB> db, double distance);
