#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/StringTable.h"

#include <QString>

#include <vector>

class TGDB;

// What the user does with a drawing's references, from the menu and from the pane. Each is one undo step, or
// none. A file that is missing, damaged or the drawing's own is reported, and its reference keeps what it
// has.

using References = std::vector<TGObjectSpec>;

/// From back to front.
References AllReferences(TGPtr<TGDB> db);
/// Where it was or else, by its name, beside the drawing's own file. Empty when it is at neither place.
QString FindReferencedFile(TGPtr<TGDB> db, const TGObject& reference);

/// How what a reference shows compares with its file.
enum class ReferenceState { missing, changed, upToDate };
ReferenceState StateOf(TGPtr<TGDB> db, const TGObject& reference);
/// In the strip above the sheet, when the drawing is opened or goes to others. Nothing where none has
/// changed.
void SayWhichReferencesChanged(TGPtr<TGDB> db);

/// Before the drawing is written to this file, and after it was read from it. The files that lie on the same
/// ways from there are meant, and the old ones only where there are none.
void NoteWaysToReferences(TGPtr<TGDB> db, const QString& drawing);
void FollowWaysToReferences(TGPtr<TGDB> db, const QString& drawing);

/// On the sheet, and nothing else, as far as a click could.
void SelectReferences(TGPtr<TGDB> db, const References& references);

/// Asks for the file, and how it is to be placed.
void ChooseAndPlaceReference(TGPtr<TGDB> db);
/// As the preferences say.
bool PlaceReference(TGPtr<TGDB> db, const QString& path);
void UpdateReferences(TGPtr<TGDB> db, const References& references);
/// From now on it shows this file, and so do all others that miss the same one.
void LocateReference(TGPtr<TGDB> db, const TGObjectSpec& reference, const QString& path);
/// The objects that they show, whole, take their place, each on its layer.
void BindReferences(TGPtr<TGDB> db, const References& references);
void ResetReferenceMasks(TGPtr<TGDB> db, const References& references);
/// Asks first.
void DeleteReferences(TGPtr<TGDB> db, const References& references);
