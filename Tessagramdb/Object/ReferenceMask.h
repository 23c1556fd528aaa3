#pragma once

#include "QuorCommon/TGPolygonRef.h"
#include "QuorCommon/TGPtr.h"

#include <QTransform>
#include <QVariantMap>

class TGDB;
class TGObject;

// What one sees of a reference lies inside its mask. Whatever is done to a reference is done to its mask too.
// So it is enough to note where the mask's corners lie in the source: the way from there to where they are
// now is the way that new content has to go.

/// What is kept with a reference beside its record.
QVariantMap ReferenceNotes(const TGObject& reference);
void AddReferenceNotes(TGObject& reference, const QVariantMap& more);

/// From the source to the drawing. Where the notes do not tell, the source's origin is taken to lie on ours.
QTransform PlacementOf(const TGObject& reference);

/// A mask of the user's, which stays with the content. Any other grows and shrinks with it.
bool IsMasked(const TGObject& reference);
void SetReferenceMask(TGObject& reference, const TGPolygonRef& mask, const QTransform& placement,
                      bool isTheUsers);
/// With room for pens and shadows. Content that is nothing leaves the mask as it is.
void FitMaskToContent(TGPtr<TGDB> db, TGObject& reference, const QTransform& placement);
/// After content and mask were scaled, turned or mirrored alike: pens and texts keep their sizes or are laid
/// out anew, so a mask that nobody drew has to cover them again. Its middle, about which references turn,
/// stays.
void CoverChangedContent(TGPtr<TGDB> db, TGObject& reference);
