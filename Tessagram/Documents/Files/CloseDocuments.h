#pragma once

class TGDocument;

/// Asks whether to save changes. Returns false if the document must stay open. Without `canCancel`, asks
/// until the changes are saved or discarded.
bool MayClose(TGDocument& document, bool canCancel = true);
/// Closes from front to back, and stops if a document must stay open.
void CloseAllDocuments();

/// Quits, unless one of the documents must stay open; then none of them is closed.
void Quit();
/// True while the windows close for quitting. Nothing may ask the user then.
bool IsQuitting();

// When the desktop saves its session, the program may be ended soon afterwards, or not at all.

/// Whether there are unsaved changes, and an open message or file dialog may be about them.
bool IsAskingAboutChanges();
/// Whether there is something to save. Finishes what is being typed or drawn, except for a text.
bool HasUnsavedWork();
/// Asks about all documents like Quit(), but closes nothing. Returns false if one of them must stay open.
bool PrepareToQuit(bool canCancel = true);
/// Quits, but only asks about changes since PrepareToQuit().
void QuitPrepared();
