#pragma once

#include <QStringList>

#include <functional>
#include <memory>

class TGDB;
class TGDocument;
class TGDrawingDocument;

// These open drawings and libraries in their own windows, and tell the user about errors. Each call can run
// dialogs, during which any document may be closed.

/// Opens an empty drawing.
TGDrawingDocument* NewDocument();
/// Opens an empty symbol library.
TGDocument* NewLibrary();
/// Opens the drawing or library in a file. If a window already shows the file, brings that to the front, and
/// updates it as RevertToSaved does. Returns null if the file can't be read.
TGDocument* OpenDocument(const QString& path);
/// A dynamic property of the empty drawing that each start of the program opens.
inline constexpr char kIsOfStart[] = "isOfStart";
/// Opens several files. If one of them is a drawing, and the one in front is still the empty one of a start,
/// closes that. Returns the last document that could be opened, or null.
TGDocument* OpenDocuments(const QStringList& paths);
void ChooseAndOpenDocuments();
/// Opens the file again, and closes the previous document. Asks first, unless there are no unsaved changes
/// and somebody else has written the file. If the file can't be read, the previous document stays open.
/// Returns the document that is open afterwards.
TGDocument* RevertToSaved(TGDocument& document);

/// The user's folder "Stationery". Every drawing saved there is stationery.
QString StationeryFolder();
/// The readable files in the stationery folder.
QStringList readableStationery();
/// Opens an untitled copy of a stationery file.
void openStationery(const QString& path);

/// Opens an untitled copy of the document in a file. Returns null if the file can't be read, after telling
/// the user.
TGDocument* OpenUntitled(const QString& path);
/// The first document that has a window and passes the test; null if there is none.
TGDocument* FindDocument(const std::function<bool(const TGDocument&)>& matches);
/// The files of the open documents, in the order in which these were opened.
QStringList OpenFiles();
/// Marks the drawing as identical to its file.
void MarkSaved(TGDB& db);
