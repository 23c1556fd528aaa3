#pragma once

#include <QStringList>

#include <functional>
#include <memory>

class TGDB;
class TGDocument;
class TGDrawingDocument;

// Drawings and libraries come into windows of their own. What goes wrong is told to the user here. Each call
// can run dialogs, during which any document may close.

/// An empty drawing in a window of its own.
TGDrawingDocument* NewDocument();
/// A symbol library without symbols.
TGDocument* NewLibrary();
/// The file's drawing or library in a window of its own; the window that shows it already comes to the front,
/// and is brought up to date as RevertToSaved does it. Null when the file cannot be read.
TGDocument* OpenDocument(const QString& path);
void ChooseAndOpenDocuments();
/// Asks first, unless it only follows a file that somebody else has written. The file opens in the document's
/// place, which closes; it stays when the file cannot be read. Gives the one that is there afterwards.
TGDocument* RevertToSaved(TGDocument& document);

/// The user's own, "Stationery". A drawing that is saved there is stationery.
QString StationeryFolder();
/// Its files that can be read.
QStringList readableStationery();
/// An untitled copy of one of them.
void openStationery(const QString& path);

/// An untitled copy of a file's document. Null, and the user knows why, when the file cannot be read.
TGDocument* OpenUntitled(const QString& path);
/// The first with a window that passes the test; null when there is none.
TGDocument* FindDocument(const std::function<bool(const TGDocument&)>& matches);
/// From now on it is as its file is.
void MarkSaved(TGDB& db);
