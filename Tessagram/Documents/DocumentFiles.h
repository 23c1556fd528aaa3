#pragma once

#include <QString>
#include <QStringList>

#include <memory>

class TGDocument;
class TGDrawingDocument;
class TGFileTranslatorBase;

// Drawings and their files, as the user asks for them. What goes wrong is told to the user here. Each call
// can run dialogs, during which any document may close.

/// An empty drawing in a window of its own.
TGDrawingDocument* NewDocument();
/// A symbol library without symbols.
TGDocument* NewLibrary();
/// The file's drawing or library in a window of its own; the window that shows it already comes to the front.
/// Null when the file cannot be read.
TGDocument* OpenDocument(const QString& path);
void ChooseAndOpenDocuments();

/// False when the drawing is not saved, for whatever reason; the old file is as it was then.
bool SaveDocument(TGDocument& document);
bool SaveDocumentAs(TGDocument& document);
/// In its own format; the document stays with its own file.
bool SaveCopy(TGDocument& document);
/// The whole sheet on one page of its size.
bool SavePDF(TGDocument& document);
/// Asks first. The file opens in the document's place, which closes; it stays when the file cannot be read.
void RevertToSaved(TGDocument& document);
bool CanExport(const TGDocument& document, const TGFileTranslatorBase& translator);
/// Saves a copy in another format; the document stays with its own file.
bool ExportDocument(TGDocument& document, std::shared_ptr<TGFileTranslatorBase> translator);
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

/// One in the program's own formats; empty when the user cancels.
QString ChooseDrawingFile(const char* title);

void doPlace();
/// Gives the file's contents to the place tool, and makes that current.
bool PlaceFile(const QString& path);

/// Adds what a file holds to the drawing, in one undo step.
void ChooseAndImport(TGDrawingDocument& document);
/// With a translator of before, or the one that accepts the file.
bool ImportFile(TGDrawingDocument& document, const QString& path,
                std::shared_ptr<TGFileTranslatorBase> translator);

/// The user's own, "Stationery". A drawing that is saved there is stationery.
QString StationeryFolder();
/// Its files that can be read.
QStringList readableStationery();
/// An untitled copy of one of them.
void openStationery(const QString& path);
/// An untitled copy of the document as it is now.
void DuplicateDocument(TGDocument& document);
