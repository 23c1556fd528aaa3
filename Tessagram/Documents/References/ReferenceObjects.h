#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/ReferenceMask.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

// Makes, updates and masks reference objects. Nothing here changes a drawing.
//
// References in the source drawing are left out, so two drawings can refer to each other.

/// How a reference reads its source drawing, when it is placed and at every update.
struct ReferenceOptions
{
    bool visibleLayersOnly = false;
    QString layerPrefix;
    bool keepsRealSize = false; ///< if the source gets another scale; otherwise its size on paper
};

/// Places the source's origin on the drawing's origin. Returns an empty object if the source has nothing to
/// show.
TGObject MakeReference(TGPtr<TGDB> db, TGPtr<TGDB> source, const ReferenceOptions& options, double scale);
/// Replaces the content with the source's current one. Keeps the reference's position, rotation, scale and
/// flips.
void RefillReference(TGPtr<TGDB> db, TGObject& reference, TGPtr<TGDB> source);

/// The name of the layer in this drawing that shows the source layer `name`.
QString LayerNameIn(const TGObject& reference, const QString& name);

/// The file's path relative to the folder of the drawing, so that both can be copied together.
void NoteWay(TGObject& reference, const QString& way);
QString NotedWay(const TGObject& reference);
/// The modification time of the file when the reference was last read, in seconds, by the clock of the disk.
/// 0 if unknown.
void NoteFileTime(TGObject& reference, qint64 time);
qint64 NotedFileTime(const TGObject& reference);

/// The mask must be a rectangle, which may be rotated.
void MaskReference(TGObject& reference, const TGPolygonRef& mask);
void UnmaskReference(TGPtr<TGDB> db, TGObject& reference);
