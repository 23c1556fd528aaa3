#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/StringTable.h"

#include <QString>

#include <vector>

class TGDB;

// The commands for a drawing's references, from the menu and the pane. Each makes one undo step, or none if
// nothing changes. They report files that are missing, damaged, or the drawing itself. Such a reference keeps
// its previous content.

using References = std::vector<TGObjectSpec>;

/// In order from back to front.
References AllReferences(TGPtr<TGDB> db);
/// The referenced file at its stored path or, if it is not there, with the same name in the folder of the
/// drawing. Empty if neither exists.
QString FindReferencedFile(TGPtr<TGDB> db, const TGObject& reference);

/// How the content of a reference compares with its file.
enum class ReferenceState { missing, changed, upToDate };
ReferenceState StateOf(TGPtr<TGDB> db, const TGObject& reference);
/// Tells which references are out of date. Called when the drawing is opened, or given to others. Says
/// nothing if all are up to date.
void SayWhichReferencesChanged(TGPtr<TGDB> db);

/// The relative paths from the drawing's file to its references: call NoteWaysToReferences before writing the
/// drawing to this file, and FollowWaysToReferences after reading it. A file found at its relative path takes
/// precedence over the stored absolute path.
void NoteWaysToReferences(TGPtr<TGDB> db, const QString& drawing);
void FollowWaysToReferences(TGPtr<TGDB> db, const QString& drawing);

/// Selects only these references. Hidden ones, and those on layers that can't be edited, are not selected.
void SelectReferences(TGPtr<TGDB> db, const References& references);

/// Asks for a file, and how to place it.
void ChooseAndPlaceReference(TGPtr<TGDB> db);
/// Places a file with the options from the preferences.
bool PlaceReference(TGPtr<TGDB> db, const QString& path);
void UpdateReferences(TGPtr<TGDB> db, const References& references);
/// Changes the file of the reference, and of all other references that miss the same file.
void LocateReference(TGPtr<TGDB> db, const TGObjectSpec& reference, const QString& path);
/// Replaces each reference by the objects that it shows, on their layers. Objects are kept whole, even if the
/// mask hides a part of them.
void BindReferences(TGPtr<TGDB> db, const References& references);
void ResetReferenceMasks(TGPtr<TGDB> db, const References& references);
/// Asks first.
void DeleteReferences(TGPtr<TGDB> db, const References& references);
