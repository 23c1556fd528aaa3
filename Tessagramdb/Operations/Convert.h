#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGDB;
class TGObject;

// Converts objects to other kinds. The results replace the objects and are selected. When curves are
// converted to straight lines, the preference PolyError is the largest deviation.

// Commands for the selection, each with one undo step. If `withUndo` is false, the caller has opened it.

/// These two beep if there is nothing to convert, but ConvertToPolys() only if `withUndo` is true.
void ConvertToPolys(TGPtr<TGDB> db, bool withUndo);
void ConvertToLines(TGPtr<TGDB> db);
/// Converts paths, placed PDF pages, symbols and hatches to separate objects. Asks the user first if there
/// are locked objects or hatches.
void ConvertToObjects(TGPtr<TGDB> db);
/// Returns whether anything was converted.
bool ConvertToBezier(TGPtr<TGDB> db, bool withUndo);
/// Converts polygons to smooth polygons with the same points.
void SmoothSelected(TGPtr<TGDB> db);
/// Converts smooth polygons back to polygons, and Beziers to open polygons through their nodes.
void UnsmoothSelected(TGPtr<TGDB> db);
/// Converts polygons to Beziers through their points.
void OptSmoothSelected(TGPtr<TGDB> db);

// Whether these commands change the object.

bool ConvertsToPoly(const TGObject* object);
bool ConvertsToLines(const TGObject* object);
bool ConvertsToObjects(const TGObject* object);
bool ConvertsToBezier(const TGObject* object);
bool CanSmooth(const TGObject* object);
bool CanUnsmooth(const TGObject* object);

// For one object, in the undo step that the caller has opened. Sets `changed` to true if the object was
// converted, and never to false.

void ConvertToPolyOne(TGPtr<TGDB> db, const TGObjectSpec& object, bool& changed);
/// The lines are in the reverse order of the edges.
void SmashOne(TGPtr<TGDB> db, const TGObjectSpec& object, bool& changed);
/// Converts a path to one object for each of its subpaths.
void FlattenPath(TGPtr<TGDB> db, const TGObjectSpec& path);
/// For open outlines. Other objects than lines, arcs, polygons and smooth polygons are only copied.
void ConvertOneToBez(TGPtr<TGDB> db, const TGObjectSpec& object);
/// If `smooth` is false, both convert to polygons, like UnsmoothSelected().
void SmoothOne(TGPtr<TGDB> db, const TGObjectSpec& object, bool smooth);
void OptSmoothOne(TGPtr<TGDB> db, const TGObjectSpec& object, bool smooth);
