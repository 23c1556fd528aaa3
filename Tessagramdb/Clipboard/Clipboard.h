#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGIterators.h"

#include <QString>
#include <QStringList>

#include <functional>

class QByteArray;
class QClipboard;
class TGDB;

// Copying and pasting go through the clipboard drawing, a hidden drawing. Copied objects are read into it,
// and offered to other programs from there. Pasted data is imported into it, and copied from there.

// The data types on the system's clipboard and in drags

inline const QString TGPasteboardTypeTGDB10 = QStringLiteral("application/vnd.tessagram.tx10");
inline const QString TGPasteboardTypeTGDB9 = QStringLiteral("application/vnd.tessagram.tx9");
inline const QString TGPasteboardTypeTGObject = QStringLiteral("application/vnd.tessagram.tx10.TGObject");
inline const QString TGPasteboardTypeTGObjectList =
    QStringLiteral("application/vnd.tessagram.tx10.TGObjectList");
inline const QString TGPasteboardTypeTGSymbol = QStringLiteral("application/vnd.tessagram.tx10.symbol");
inline const QString TGPasteboardTypeRowIndex = QStringLiteral("application/vnd.tessagram.row.index");
inline const QString kPasteboardTypeFileURL = QStringLiteral("text/uri-list");
inline const QString kPasteboardTypePDF = QStringLiteral("application/pdf");
inline const QString kPasteboardTypeTIFF = QStringLiteral("image/tiff");
inline const QString kPasteboardTypePNG = QStringLiteral("image/png");
inline const QString kPasteboardTypeBMP = QStringLiteral("image/bmp");
inline const QString kPasteboardTypeRTF = QStringLiteral("text/rtf");
inline const QString kPasteboardTypeString = QStringLiteral("text/plain");

/// The types that Copy() can offer, the best first. Types without any data are left out.
extern const QStringList tgPBWriteTypes;
/// The types that windows with a drawing accept.
extern const QStringList tgPBReadTypes;
/// The types that can be dropped on a canvas.
extern const QStringList tgCanvasDropTypes;

// Drawings without a document. Each is created on first use and exists until the program ends.

TGPtr<TGDB> TempTGDBStorage(unsigned int key);
TGPtr<TGDB> TGScratchStorage();
TGPtr<TGDB> TGClipboard();
/// Holds the file that is being placed.
TGPtr<TGDB> TGPlaceClipboard();
TGPtr<TGDB> TGDragClipboard();

/// Whether the system's clipboard offers one of these types. Queries the clipboard only once, since each
/// query can block for seconds. Returns true if the program that owns the clipboard does not respond, so that
/// pasting can say so.
bool ClipboardOffers(const QStringList& anyOfTheseForms);
/// Runs `ask`, which queries the system's clipboard and returns whether it got an answer. If there is none
/// for seconds, tells the user and returns false. Then it does not run another query until something is
/// copied, or a minute has passed.
bool AskForCopy(const std::function<bool()>& ask);
/// Copies the source's selection to the clipboard drawing and, as several types, to the system's clipboard.
/// Returns false if that failed or nothing was selected; the system's clipboard then keeps its contents.
bool Copy(QClipboard* pasteboard, TGPtr<TGDB> source, TGPtr<TGDB> clipboard);
bool Copy(TGPtr<TGDB> source);
/// Imports the system's clipboard into the clipboard drawing, with the scale and view of the destination.
/// Returns false if there was nothing to import.
bool ImportForPasting(QClipboard* pasteboard, TGPtr<TGDB> clipboard, TGPtr<TGDB> destination);
/// As above, and then copies the imported objects to the destination.
bool Paste(QClipboard* pasteboard, TGPtr<TGDB> clipboard, TGPtr<TGDB> destination);
bool PasteClip(TGPtr<TGDB> destination);

/// If the clipboard has changed since this program last wrote or imported it, replaces the drawing's contents
/// with those of the clipboard. Returns true if anything was imported.
bool PasteboardToDB(QClipboard* pasteboard, TGPtr<TGDB> db);
/// Replaces the contents of the clipboard drawing, even if the clipboard has not changed.
void PasteboardToClipWind();
/// Marks the clipboard's current contents as known, so that PasteboardToDB() does not import them again.
void NotePasteboardContents(QClipboard* pasteboard);

// The data for each type

/// Returns the whole drawing, or an empty array if it can't be written; the user has then been told.
QByteArray MakeNativeDataRef(TGPtr<TGDB> db, long streamVersion);
/// Returns the text if exactly one text is selected and nothing else; otherwise an empty array.
QByteArray MakeTextDataRef(TGPtr<TGDB> db, const QString& type);
/// Returns one page with the objects, or an empty array if there are none.
QByteArray ObjectsToPDFData(TGPtr<TGDB> db, TGObjectTest objects, TGLayerFilter layers);

/// Creates the data that has only been promised so far. Called automatically when the program quits, so that
/// other programs can still paste afterwards. Also stores the objects, for ObjectsOfPicture().
void CleanupClipboard();
/// After the program has quit, some desktops keep only the picture of the copied objects. If `png` is exactly
/// that picture, returns the objects as native data; otherwise an empty array.
QByteArray ObjectsOfPicture(const QByteArray& png);

/// The name of the layer for objects from other programs.
const QString& nonNativeLayerName();
