#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Object/ReferenceMask.h"
#include "Tessagramdb/Object/TGObject.h"

class TGDB;

// Reference objects as values: made of another drawing, filled anew, masked. Nothing here changes a drawing.
//
// The references that the other drawing has itself stay behind, so two drawings can show each other.

/// How a reference reads its drawing, when it is placed and at every update.
struct ReferenceOptions
{
    bool visibleLayersOnly = false;
    QString layerPrefix;
};

/// The source's origin lies on that of the drawing. Empty when the source has nothing to show.
TGObject MakeReference(TGPtr<TGDB> db, TGPtr<TGDB> source, const ReferenceOptions& options, double scale);
/// With what the source holds now, moved, turned, scaled and mirrored as the old content was.
void RefillReference(TGPtr<TGDB> db, TGObject& reference, TGPtr<TGDB> source);

/// Of the layer here that shows this one of the source.
QString LayerNameIn(const TGObject& reference, const QString& name);

/// The way from the folder of the drawing's own file, for one that is copied with all that belongs to it.
void NoteWay(TGObject& reference, const QString& way);
QString NotedWay(const TGObject& reference);
/// When the file was written that the reference shows, in seconds and by the clock of the disk. 0 when nobody
/// has noted it.
void NoteFileTime(TGObject& reference, qint64 time);
qint64 NotedFileTime(const TGObject& reference);

/// The mask is a rectangle, turned or not.
void MaskReference(TGObject& reference, const TGPolygonRef& mask);
void UnmaskReference(TGPtr<TGDB> db, TGObject& reference);
