#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"

class TGDB;
class TGObject;
class TGObjectSpec;

// The current tool gets the events of the canvas. There is one for the whole program, and none before a
// palette is loaded.

TGPickboardItemRef CurrentTool();
/// Posts the three notifications below, in their order. Nothing happens for the tool that is current, for
/// none, and for a quarantined one.
void SetCurrentTool(TGPickboardItemRef item);
/// For palettes that are being loaded: the item becomes current, silently, if no tool is.
void OfferFirstTool(const TGPickboardItemRef& item);

TGPickboardItemRef PreviousTool();
/// Posts nothing.
void SetPreviousTool(TGPickboardItemRef item);

/// The old tool is still current.
inline const QString kToolWillChangeNotification = QStringLiteral("TGToolWillChangeNotification");
inline const QString kToolDidChangeNotification = QStringLiteral("TGToolDidChangeNotification");
/// With "lastToolIndex" and "newToolIndex", places in the global tool list.
inline const QString kToolChangedNotification = QStringLiteral("TGToolChangedNotification");
void PostToolDidChangeNotification();

TGPickboardItemRef TGPlaceToolRef();
/// It is in no palette, and a search for its identifier finds the attach tool, which has the same.
TGPickboardItemRef TGPasteSpecialToolRef();

// The current attributes are what the attribute controls show: those of the current tool, or of a selected
// object. A change is announced through the drawing, as "TGToolAttributesChangedNotification" or
// "TGObjectAttributesChangedNotification"; with force also when nothing differs.

TGAttributeRec CurrentAttributeInfo();
TGPickboardItemRef CurrentAttributeTool();
TGObject CurrentAttributeObject();
void SetCurrentAttributesForTool(TGPtr<TGDB> db, const TGPickboardItemRef& item, bool force = false);
void SetCurrentAttributesForObject(TGPtr<TGDB> db, const TGObjectSpec& object, bool force = false);

// The text style that a tool uses is kept in the drawing, which may be missing: one for dimensions, one for
// angles, one for all else. The tools of the notation plug-in keep theirs in the preferences.

TGTextStyleRecord GetToolTextAttributes(TGPtr<TGDB> db, const TGPickboardItemRef& item);
void SetToolTextAttributes(TGPtr<TGDB> db, const TGPickboardItemRef& item, const TGTextStyleRecord& style);
