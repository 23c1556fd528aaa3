/*
 * Writes a whole drawing to a stream and reads it back. TGDB::Put writes the previews and then the
 * body, either directly or, for some versions, through a second stream in memory that is
 * compressed. TGDB::Get skips the previews, unpacks the body if necessary and takes the version
 * from its beginning, on which the later steps depend. The body has no directory, so its parts
 * must be read in the order in which PutBody writes them. If reading stops after a layer exists,
 * the drawing keeps what was read and the user is told about the damage.
 */
#include "Tessagramdb/Files/TGDBStream.h"
#include "Tessagramdb/Files/FormatVersion.h"

#include "BMUtilities/Alerts.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGDBImpl.h"
#include "Tessagramdb/Files/DrawingHeader.h"
#include "Tessagramdb/Files/DrawingPreview.h"
#include "Tessagramdb/Files/DrawingSettings.h"
#include "Tessagramdb/Files/LegacySettings.h"
#include "Tessagramdb/Files/ObjectStreams.h"
#include "Tessagramdb/Files/SectionStreams.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/WallThickness.h"

#include <zlib.h>

#include <limits>
#include <memory>
#include <stdexcept>

// A drawing file contains previews for other programs, and then the body with the symbols and guide lines of
// the drawing, its tables and layers, and its settings.

namespace {

using Drawing = TGDB::impl;

/// The stream versions in which these fields were added or got their present form.
enum Since : qint64 {
    kPageSetup = 44,
    kWindowsAndHatches = 47,
    kPreview = 55,
    kCompressedBody = 58,
    kTextIndex = 65,
    kSecondPreview = 67,
    kPlainBody = 70,
    kSelectedSymbol = 86,
    kDrawingID = 87,
};

constexpr quint32 kFileType = FourCharCode("Tg%4");
constexpr qint64 kFileVersion = 910;
constexpr qint64 kPrintRecordSize = 120;

// Versions 58 to 69 have a compressed body. In older and newer ones it follows the previews
// directly.
bool HasCompressedBody(const TGStreamBase& stream)
{
    return stream.streamVersion >= kCompressedBody && stream.streamVersion < kPlainBody;
}

// Before the body

void PutPreviews(TGPtr<TGDB> db, bool omit, TGStreamBase& stream)
{
    const QByteArray preview = omit ? QByteArray() : DrawingPreview(db);
    // The picture is written twice, before and after the text. Without a preview both are empty
    // arrays, not null ones.
    const QByteArray picture = preview.isNull() ? QByteArray("") : preview;
    stream.PutData(picture);
    stream.PutQString(omit ? QStringLiteral("") : DrawingText(db));
    stream.PutData(picture);
}

// A block is its length and then its bytes. The length 0xFFFFFFFF stands for a null value, which
// has no bytes, so the position must not move by it.
void SkipBytes(TGStreamBase& stream)
{
    constexpr quint32 kNothing = 0xFFFFFFFF;
    const quint32 length = stream.GetUInt32();
    if (length != kNothing && stream.CheckCount(length))
        stream.SeekPos(stream.CurPos() + length);
}

void SkipPreviews(TGStreamBase& stream)
{
    // The order is that in the file. Version 60 has one block to skip, version 66 has two, and
    // from 67 on there are three.
    for (const Since since : {kPreview, kTextIndex, kSecondPreview}) {
        if (stream.streamVersion >= since)
            SkipBytes(stream);
    }
}

void PutCompressed(const QByteArray& body, TGStreamBase& stream)
{
    // Offsets have only 31 bits in these versions.
    if (body.size() > std::numeric_limits<qint32>::max())
        throw std::runtime_error("The drawing is too large for this format.");
    // compressBound gives the greatest length that the result can have. compress2 then replaces
    // size with the real length, and only that many bytes are written.
    uLongf size = compressBound(uLong(body.size()));
    QByteArray packed(qsizetype(size), Qt::Uninitialized);
    const int result = compress2(reinterpret_cast<Bytef*>(packed.data()), &size,
                                 reinterpret_cast<const Bytef*>(body.constData()), uLong(body.size()),
                                 Z_DEFAULT_COMPRESSION);
    if (result != Z_OK) {
        TGLogFault("file compress failed. compressionResult: %d", result);
        throw std::runtime_error("The drawing cannot be compressed.");
    }
    // GetCompressed needs both lengths before the bytes: the first for the result, the second for
    // the packed data.
    stream.PutUInt32(quint32(body.size()));
    stream.PutUInt32(quint32(size));
    stream.PutChars(packed.constData(), size);
}

QByteArray GetCompressed(TGStreamBase& stream)
{
    constexpr quint64 kGreatestRatio = 1032;
    const quint32 size = stream.GetUInt32();
    const quint32 packedSize = stream.GetUInt32();
    // Deflate cannot shrink data by more than about this ratio, so 1000 packed bytes give at most
    // 1,032,000. The test comes before the allocation, because a damaged length could ask for up
    // to 4 GB. The product has 64 bits and does not overflow.
    if (!stream.CheckCount(packedSize) || size > packedSize * kGreatestRatio)
        throw std::runtime_error("The length of the drawing is damaged.");
    QByteArray packed(packedSize, Qt::Uninitialized);
    stream.GetChars(packed.data(), packedSize);
    QByteArray body(size, Qt::Uninitialized);
    uLongf read = size;
    const int result = uncompress(reinterpret_cast<Bytef*>(body.data()), &read,
                                  reinterpret_cast<const Bytef*>(packed.constData()), packedSize);
    // A shorter result is an error as well, since the rest of the uninitialized array would be
    // random bytes.
    if (result != Z_OK || read != size) {
        TGLogError("unCompressResult: %d", result);
        throw std::runtime_error("The drawing cannot be decompressed.");
    }
    return body;
}

// The start of the body

void PutBeginning(TGDB& db, const Drawing& drawing, TGStreamBase& stream)
{
    stream.PutChars(nullptr, kPrintRecordSize); // print record of old systems
    // The version is repeated within the body, and GetBeginning sets that of its stream from here.
    stream.PutSInt32(qint32(stream.streamVersion));
    stream.PutSInt32(qint32(db.CountWindow()));
    stream.PutBool(true);
    stream.PutBool(drawing.wysiwyg);
    if (stream.streamVersion >= kDrawingID)
        db.ID().Put(stream);
}

/// Returns the identifier of the drawing; zero for old files.
TGUUID GetBeginning(Drawing& drawing, TGStreamBase& stream)
{
    stream.SeekPos(stream.CurPos() + kPrintRecordSize);
    const qint32 version = stream.GetSInt32();
    CheckReading(stream);
    if (version < FormatVersion::kOldest || version > FormatVersion::kCurrent)
        throw std::runtime_error("The version of the drawing is damaged.");
    // From here on, the version checks for this stream use the number in the body.
    stream.SetStreamVersion(version);
    // The number of windows and the next flag are not used, but must be read to reach the fields
    // after them.
    stream.GetSInt32();
    stream.GetBool();
    drawing.wysiwyg = stream.GetBool();
    TGUUID id = TGUUID::Zero();
    if (version >= kDrawingID)
        id.Get(stream);
    CheckReading(stream);
    return id;
}

// Symbols and guide lines

void PutSymbols(const Drawing& drawing, TGStreamBase& stream)
{
    PutList(drawing.symbols, stream);
    if (stream.streamVersion < kSelectedSymbol)
        return;
    // The file does not contain deleted symbols, so the index is adjusted.
    qint64 selected = -1;
    // Counts the symbols up to the selected one that are written, starting at -1. If the second of
    // three symbols is deleted and the third is selected, the result is 1. The condition must
    // agree with what PutList leaves out. Without a selection the loop does not run, and -1 is
    // written.
    for (long i = 0; i <= drawing.selectedSymbol; ++i)
        selected += !drawing.symbols[i].Deleted() && drawing.symbols[i].NotEmptyObject();
    stream.PutSInt64(selected);
}

void GetSymbols(Drawing& drawing, TGStreamBase& stream)
{
    drawing.symbols.clear();
    GetList(drawing.symbols, stream);
    const qint64 selected = stream.streamVersion >= kSelectedSymbol ? stream.GetSInt64() : -1;
    CheckReading(stream);
    // An index outside the list, such as 3 for three symbols, means no selection, so that it is
    // not used to access the list later.
    drawing.selectedSymbol = selected >= 0 && selected < qint64(drawing.symbols.size()) ? selected : -1;
}

void GetGuidelines(Drawing& drawing, TGStreamBase& stream)
{
    drawing.guideLines.clear();
    GetList(drawing.guideLines, stream);
}

// The whole body

void PutBody(TGDB& db, TGSimpleStream& stream, TGLayerFilter layers, TGObjectTest objects)
{
    Drawing& drawing = *db.Impl();
    PutBeginning(db, drawing, stream);
    stream.BeginFontMapPut();
    PutSymbols(drawing, stream);
    PutList(drawing.guideLines, stream);
    db.UpdateRulerRec();
    // The filter and the test apply to this part only. Symbols, guide lines and settings are
    // written whatever they select.
    PutHeader(&db, stream, layers, objects);
    PutSettings(db, stream);
}

/// For a drawing whose size could not be read.
void FitDrawingSize(TGDB& db)
{
    TGRect bounds;
    TGObjectIterator objects(&db, false, &TGObject::AllObjectTest, RequestedLayers);
    while (objects.Next())
        bounds |= objects.Object()->PixelBounds(1);
    // The size is measured from the origin, so bounds from (50, 40) to (300, 200) give 300 by 200.
    // Without objects to the right of and below the origin, the size stays as it is.
    if (bounds.right > 0 && bounds.bottom > 0)
        db.SetDrawingSize({bounds.right, bounds.bottom});
}

/// Reads everything after the beginning. Returns false if a part is missing. Throws if there is nothing to
/// show.
bool GetBody(TGDB& db, TGSimpleStream& stream)
{
    Drawing& drawing = *db.Impl();
    // What the drawing contained before must go first. The test in the handler also relies on it:
    // a layer found there comes from this stream.
    drawing.layers->clear();
    drawing.groupEdits.clear();
    drawing.currentLayer = 0;
    drawing.undo = {};
    drawing.resetUndosAtCommit = true;
    bool hasSize = false;
    try {
        stream.BeginFontMapGet(); // reads the end of the data, which may be missing
        const StFreshReading objects(stream);
        GetSymbols(drawing, stream);
        GetGuidelines(drawing, stream);
        GetHeader(&db, stream);
        const StFreshReading settings(stream);
        GetSizes(db, stream);
        hasSize = true;
        GetSettings(db, stream);
        FindScaleOfWallThickness(db);
        // Here the hatches come from the collection, so it must have been read before.
        if (stream.streamVersion < kWindowsAndHatches)
            GetHatchesFromCollection(&db, drawing.collection, long(stream.streamVersion));
    } catch (const std::exception& problem) {
        TGLogError("ex: %s", problem.what());
        stream.SetFailed();
        // Without a layer there is nothing to show, so the exception goes on to the caller of
        // TGDB::Get. The drawing gets a layer first, so that it is not left without one.
        if (drawing.layers->empty()) {
            db.AddLayer();
            throw;
        }
        // The layers come before the sizes, so objects can exist while their drawing has no size
        // yet.
        if (!hasSize)
            FitDrawingSize(db);
    }
    return stream.Good() && !stream.HasLoss();
}

} // namespace

void ReportDamage(TGDB& db)
{
    db.SetWasReadWhole(false);
    Error(LocalizedText(QStringLiteral("The drawing is damaged. Only a part of it could be read.")),
          LocalizedText(QStringLiteral("Save it under another name to keep the damaged file.")));
}

bool TGDB::Put(TGSimpleStream& stream, bool omitPreview, TGLayerFilter layers, TGObjectTest objects)
{
    // Nothing has been written here, and no disk error is set.
    if (!ValidScribble())
        return false;
    try {
        stream.SetFileType(kFileType);
        stream.SetFileVersion(kFileVersion);
        PutPreviews(this, omitPreview, stream);
        if (HasCompressedBody(stream)) {
            // The length of the packed body stands before it, so the body is completed in memory
            // first. It needs the version of the outer stream, which decides what fields are
            // written.
            TGSimpleStream body(TGStreamBase::kWithHeader);
            body.SetFileType(kFileType);
            body.SetFileVersion(kFileVersion);
            body.SetStreamVersion(stream.streamVersion);
            PutBody(*this, body, layers, objects);
            PutCompressed(body.StreamData(), stream);
        } else {
            PutBody(*this, stream, layers, objects);
        }
    } catch (const std::exception& problem) {
        // Exceptions end here, and the caller learns of them from the result and the disk error.
        // TGDB::Get lets them pass.
        TGLogError("ex: %s", problem.what());
        stream.SetFailed();
    }
    if (!stream.Good())
        SetDiskError(-1);
    return stream.Good();
}

void TGDB::Get(TGSimpleStream& stream)
{
    if (!ValidScribble())
        return;
    if (stream.streamVersion > FormatVersion::kCurrent) {
        Error(LocalizedText(
            QStringLiteral("Data from a newer and incompatible format of Tessagram cannot be read."),
            QStringLiteral("TGDocumentSavePanelDelegate")));
        throw std::runtime_error("The drawing has a newer format.");
    }
    SkipPreviews(stream);
    CheckReading(stream);
    std::unique_ptr<TGSimpleStream> body;
    if (HasCompressedBody(stream))
        body = std::make_unique<TGSimpleStream>(GetCompressed(stream), TGStreamBase::kWithHeader);
    // The source can refer to the stream that body owns, so body must exist until the end of the
    // method.
    TGSimpleStream& source = body ? *body : stream;

    const TGUUID id = GetBeginning(*mImpl, source);
    // Old files give zero, and the drawing then keeps the identifier it has.
    if (id != TGUUID::Zero() && !FindDocument(id)) // a copy of an open drawing needs its own identifier
        mID = id;
    const bool complete = GetBody(*this, source);
    RestoreWindowPosition();
    // This uses the collection, so it must come before obsolete items are removed from it.
    if (source.streamVersion < kPageSetup)
        GetBlackBackground(this, mImpl->collection);
    RemoveObsoleteCollections(mImpl->collection);
    // GetBody can also end without an exception and without layers, if the file contains none.
    if (mImpl->layers->empty()) {
        AddLayer();
        TGLogError("Drawing has no layers");
    }
    SetBeenSaved(true);
    if (!complete)
        ReportDamage(*this);
}
