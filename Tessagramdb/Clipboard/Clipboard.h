#pragma once

#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGIterators.h"

#include <QString>
#include <QStringList>

class QByteArray;
class QClipboard;
class TGDB;

// Copying and pasting go through the clipboard drawing, which nobody sees: what is copied is read into it and
// from there offered to other programs; what is pasted is imported into it and copied from there.

// The forms of data on the system's clipboard and in drags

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
inline const QString kPasteboardTypeRTF = QStringLiteral("text/rtf");
inline const QString kPasteboardTypeString = QStringLiteral("text/plain");

/// What copying can offer, the best form first. Only forms that there is something in are offered.
extern const QStringList tgPBWriteTypes;
/// What windows with a drawing take.
extern const QStringList tgPBReadTypes;
/// What can be dropped on a canvas.
extern const QStringList tgCanvasDropTypes;

// Drawings without a document, made when they are first asked for. They live as long as the program.

TGPtr<TGDB> TempTGDBStorage(unsigned int key);
TGPtr<TGDB> TGScratchStorage();
TGPtr<TGDB> TGClipboard();
/// For the file that is being placed.
TGPtr<TGDB> TGPlaceClipboard();
TGPtr<TGDB> TGDragClipboard();

/// Whether the system's clipboard offers one of these. Each question of it may wait for seconds, if the
/// program that holds it does not answer: this asks one.
bool ClipboardOffers(const QStringList& anyOfTheseForms);
/// Puts the source's selection into the clipboard drawing and, in several forms, on the system's clipboard.
/// False when that failed, or nothing was there to copy; the clipboard keeps what it had then.
bool Copy(QClipboard* pasteboard, TGPtr<TGDB> source, TGPtr<TGDB> clipboard);
bool Copy(TGPtr<TGDB> source);
/// Takes what the system's clipboard holds into the clipboard drawing, as it suits the destination. False
/// when there was nothing.
bool ImportForPasting(QClipboard* pasteboard, TGPtr<TGDB> clipboard, TGPtr<TGDB> destination);
/// The same, and copies its objects from there into the destination.
bool Paste(QClipboard* pasteboard, TGPtr<TGDB> clipboard, TGPtr<TGDB> destination);
bool PasteClip(TGPtr<TGDB> destination);

/// Replaces the drawing's contents by those of the clipboard, if it has changed since this program wrote or
/// imported it last. True when something was imported.
bool PasteboardToDB(QClipboard* pasteboard, TGPtr<TGDB> db);
/// The same for the clipboard drawing, in any case.
void PasteboardToClipWind();
/// Remembers the clipboard as it is now for the question above.
void NotePasteboardContents(QClipboard* pasteboard);

// The forms themselves

/// The whole drawing; empty when it cannot be written, which the user has been told.
QByteArray MakeNativeDataRef(TGPtr<TGDB> db, long streamVersion);
/// Of a drawing in which one text is selected, and nothing else; otherwise empty.
QByteArray MakeTextDataRef(TGPtr<TGDB> db, const QString& type);
/// One page that shows the objects; empty when there are none.
QByteArray ObjectsToPDFData(TGPtr<TGDB> db, TGObjectTest objects, TGLayerFilter layers);

/// Makes the forms that were only promised so far. Happens by itself when the program quits, so that other
/// programs can paste afterwards.
void CleanupClipboard();

/// The name of layers that take up what comes from other programs.
const QString& nonNativeLayerName();
