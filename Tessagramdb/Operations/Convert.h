#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"

class TGDB;
class TGObject;

// Objects give way to objects of another kind, which stand in their place, selected. Curves become straight
// within the preference PolyError.

// Commands on the selection, each one undo step. Without `withUndo` the caller has opened it.

/// These two beep when there is nothing to convert, unless they are only a part of the caller's step.
void ConvertToPolys(TGPtr<TGDB> db, bool withUndo);
void ConvertToLines(TGPtr<TGDB> db);
/// Takes paths, placed PDF pages, symbols and hatches apart. Asks about locked objects and about hatches
/// first.
void ConvertToObjects(TGPtr<TGDB> db);
/// Whether anything was converted.
bool ConvertToBezier(TGPtr<TGDB> db, bool withUndo);
/// Polygons become smooth polygons with the same points.
void SmoothSelected(TGPtr<TGDB> db);
/// Smooth polygons become polygons again, Beziers open polygons through their nodes.
void UnsmoothSelected(TGPtr<TGDB> db);
/// Polygons become Beziers through their points.
void OptSmoothSelected(TGPtr<TGDB> db);

// Whether these commands change the object.

bool ConvertsToPoly(const TGObject* object);
bool ConvertsToLines(const TGObject* object);
bool ConvertsToObjects(const TGObject* object);
bool ConvertsToBezier(const TGObject* object);
bool CanSmooth(const TGObject* object);
bool CanUnsmooth(const TGObject* object);

// One object, in the undo step that the caller has opened. `changed` is set, and never cleared.

void ConvertToPolyOne(TGPtr<TGDB> db, const TGObjectSpec& object, bool& changed);
/// The lines stand in the reverse order of the edges.
void SmashOne(TGPtr<TGDB> db, const TGObjectSpec& object, bool& changed);
/// A path becomes one object for each of its subpaths.
void FlattenPath(TGPtr<TGDB> db, const TGObjectSpec& path);
/// For open outlines: what is no line, arc, polygon or smooth polygon is only copied.
void ConvertOneToBez(TGPtr<TGDB> db, const TGObjectSpec& object);
/// Without `smooth` both unsmooth.
void SmoothOne(TGPtr<TGDB> db, const TGObjectSpec& object, bool smooth);
void OptSmoothOne(TGPtr<TGDB> db, const TGObjectSpec& object, bool smooth);
