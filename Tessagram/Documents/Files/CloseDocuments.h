#pragma once

class TGDocument;

/// Asks whether changes are to be saved. False when the document is to stay open.
bool MayClose(TGDocument& document);
/// From front to back, until one is to stay open.
void CloseAllDocuments();

/// Ends the program, unless one of the drawings is to stay open; then all of them do.
void Quit();
/// The windows are closing, and nothing is asked any more.
bool IsQuitting();

// When the desktop saves its session it may end the program soon, or not at all.

/// Something is not saved, and a question or a file panel is open that may be about it.
bool IsAskingAboutChanges();
/// Asks as Quit does, but nothing ends. False when one of the drawings is to stay open.
bool PrepareToQuit();
/// As Quit, but asks only about what has changed since PrepareToQuit.
void QuitPrepared();
