#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

class TGDB;
class TGObject;
class TGObjectSpec;

// The current tool receives the events of the canvas. The whole program has one current tool, and none until
// a palette has been loaded.

TGPickboardItemRef CurrentTool();
/// Posts the three notifications below, in that order. Does nothing if the item is null, already current or
/// quarantined.
void SetCurrentTool(TGPickboardItemRef item);
/// Also counts when the current tool is chosen again.
unsigned TimesToolWasChosen();
/// Makes the item current if there is no current tool, without notifications. Called while palettes are
/// loaded.
void OfferFirstTool(const TGPickboardItemRef& item);

TGPickboardItemRef PreviousTool();
/// Posts no notification.
void SetPreviousTool(TGPickboardItemRef item);

/// Posted while the old tool is still current.
inline const QString kToolWillChangeNotification = QStringLiteral("TGToolWillChangeNotification");
inline const QString kToolDidChangeNotification = QStringLiteral("TGToolDidChangeNotification");
/// The user info contains "lastToolIndex" and "newToolIndex", which are indexes in the global tool list.
inline const QString kToolChangedNotification = QStringLiteral("TGToolChangedNotification");
void PostToolDidChangeNotification();

TGPickboardItemRef TGPlaceToolRef();
/// This item is not in any palette. Searching for its identifier finds the attach tool, which has the same
/// one.
TGPickboardItemRef TGPasteSpecialToolRef();

// The current attributes are those that the attribute controls show, either of the current tool or of a
// selected object. Changes are announced through the drawing, with "TGToolAttributesChangedNotification" or
// "TGObjectAttributesChangedNotification". If `force` is true, these are posted even if nothing has changed.

TGAttributeRec CurrentAttributeInfo();
TGPickboardItemRef CurrentAttributeTool();
TGObject CurrentAttributeObject();
void SetCurrentAttributesForTool(TGPtr<TGDB> db, const TGPickboardItemRef& item, bool force = false);
void SetCurrentAttributesForObject(TGPtr<TGDB> db, const TGObjectSpec& object, bool force = false);

// The drawing stores the text styles of tools: one for dimensions, one for angular dimensions, and one for
// all other tools. The tools of the notation plug-in store theirs in the preferences. `db` may be null.

TGTextStyleRecord GetToolTextAttributes(TGPtr<TGDB> db, const TGPickboardItemRef& item);
void SetToolTextAttributes(TGPtr<TGDB> db, const TGPickboardItemRef& item, const TGTextStyleRecord& style);
