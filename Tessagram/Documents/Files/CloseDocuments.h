#pragma once

class TGDocument;

/// Asks whether to save changes. Returns false if the document must stay open.
bool MayClose(TGDocument& document);
/// Closes from front to back, and stops if a document must stay open.
void CloseAllDocuments();

/// Quits, unless one of the documents must stay open; then none of them is closed.
void Quit();
/// True while the windows close for quitting. Nothing may ask the user then.
bool IsQuitting();

// When the desktop saves its session, the program may be ended soon afterwards, or not at all.

/// Whether there are unsaved changes, and an open message or file dialog may be about them.
bool IsAskingAboutChanges();
/// Asks about all documents like Quit(), but closes nothing. Returns false if one of them must stay open.
bool PrepareToQuit();
/// Quits, but only asks about changes since PrepareToQuit().
void QuitPrepared();
