#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"

#include <QTransform>
#include <QVariantMap>

class TGDB;
class TGObject;

// A reference is visible only inside its mask, and every change to the reference transforms the mask too. So
// it is enough to store where the mask's corners are in the source drawing: the transform from there to their
// current position also places new content.

/// Additional data that is stored with a reference, next to its record.
QVariantMap ReferenceNotes(const TGObject& reference);
void AddReferenceNotes(TGObject& reference, const QVariantMap& more);

/// The transform from the source drawing to this drawing. If the notes don't contain it, the origins of both
/// drawings are assumed to match.
QTransform PlacementOf(const TGObject& reference);

/// Whether the user drew the mask. Such a mask keeps its position on the content; any other is fitted to the
/// content.
bool IsMasked(const TGObject& reference);
void SetReferenceMask(TGObject& reference, const TGPolygonRef& mask, const QTransform& placement,
                      bool isTheUsers);
/// Sets the mask to the area of the content, with room for pens and shadows. Leaves the mask unchanged if the
/// content is empty.
void FitMaskToContent(TGPtr<TGDB> db, TGObject& reference, const QTransform& placement);
/// Fits the mask to the content again. Call it after scaling, rotating or flipping both: pens and texts keep
/// their sizes or get a new layout, so they may extend beyond the mask. The mask's center stays, since
/// references are rotated about it. Masks that the user drew don't change.
void CoverChangedContent(TGPtr<TGDB> db, TGObject& reference);
