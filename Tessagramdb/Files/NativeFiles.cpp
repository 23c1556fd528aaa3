/*
 * Opens and writes whole drawings and symbol libraries. Opening checks the header first and then
 * reads the content inside a wrapper that replaces the streams' errors with one general message. A
 * drawing reads and writes its own content, while a library is put together here part by part, so
 * its reader must take the parts in the order in which the writer puts them. Failures found here
 * leave as std::runtime_error.
 */
#include "BMUtilities/Alerts.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Files/FormatVersion.h"
#include "Tessagramdb/Files/ObjectStreams.h"
#include "Tessagramdb/Files/SectionStreams.h"
#include "Tessagramdb/Files/TGDBStream.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Files/TablesBlock.h"
#include "Tessagramdb/LocalizedText.h"

#include <QBuffer>

#include <stdexcept>

namespace {

constexpr quint32 kDrawingType = FourCharCode("Tg%4");
constexpr qint64 kFileVersion = 910;

[[noreturn]] void Refuse(const char* reason, const char* table = "Localizable")
{
    throw std::runtime_error(
        LocalizedText(QString::fromLatin1(reason), QString::fromLatin1(table)).toStdString());
}

/// Refuses files that are no drawing or library, or have a newer format, before anything is read.
void CheckHeader(const TGSimpleStream& stream, quint32 type)
{
    // The order of the tests decides the message: version 95 is reported as newer, version 17 as
    // damaged, and the version of a file of another type is not looked at.
    if (stream.FileType() != type)
        Refuse("The file has another format.");
    if (stream.streamVersion > FormatVersion::kCurrent)
        Refuse("Data from a newer and incompatible format of Tessagram cannot be read.",
               "TGDocumentSavePanelDelegate");
    if (!stream.Good() || stream.streamVersion < FormatVersion::kOldest)
        Refuse("The data is damaged.");
}

/// The exceptions of the streams tell where the data is damaged. This is only for the log.
template <typename Read>
void ReadContent(Read read)
{
    // Other exceptions, such as std::bad_alloc, pass through unchanged.
    try {
        read();
    } catch (const std::runtime_error& problem) {
        TGLogError("ex: %s", problem.what());
        Refuse("The data is damaged.");
    }
}

QByteArray WriteDrawing(TGPtr<TGDB> db, qint64 version)
{
    constexpr const char* kToldAlready = "";
    TGSimpleStream stream(TGStreamBase::kWithHeader);
    stream.SetStreamVersion(version);
    ClearDiskError();
    if (!db->Put(stream))
        throw std::runtime_error(kToldAlready);
    return stream.StreamData();
}

} // namespace

void OpenFileTX10(TGPtr<TGDB> db, QIODevice& file)
{
    TGSimpleStream stream(file, TGStreamBase::kWithHeader);
    CheckHeader(stream, kDrawingType);
    ReadContent([&] { db->Get(stream); });
}

void OpenFileTX10(TGPtr<TGDB> db, const QByteArray& data)
{
    QBuffer file;
    // The data must be set before opening, because an open QBuffer does not accept it.
    file.setData(data);
    file.open(QBuffer::ReadOnly);
    OpenFileTX10(db, file);
}

QByteArray WriteTX10File(TGPtr<TGDB> db)
{
    return WriteDrawing(db, FormatVersion::kCurrent);
}

QByteArray WriteTX9File(TGPtr<TGDB> db)
{
    return WriteDrawing(db, FormatVersion::kPrevious);
}

void OpenSymbolLibrary(TGPtr<TGDB> db, QIODevice& file)
{
    TGSimpleStream stream(file, TGStreamBase::kWithHeader);
    CheckHeader(stream, kSymbolLibraryType);
    ReadContent([&] {
        // Fonts stored by number are looked up in this map, so it must be there before the tables
        // and symbols are read.
        stream.BeginFontMapGet();
        GetTables(db, stream);
        GetStyleTables(db, stream);
        db->SetHatchTable(GetHatchTable(stream));
        db->SymbolList().clear();
        GetList(db->SymbolList(), stream);
        CheckReading(stream);
        stream.EndFontMapGet();
    });
    db->SetBeenSaved(true);
    // Loss is not a failure here: what was read stays in the library, and the damage is reported.
    if (stream.HasLoss())
        ReportDamage(*db);
}

QByteArray WriteSymbolLibrary(TGPtr<TGDB> db, qint64 streamVersion)
{
    TGSimpleStream stream(TGStreamBase::kWithHeader);
    // Type and versions belong to the header, so they are set before it is written.
    stream.SetFileType(kSymbolLibraryType);
    stream.SetStreamVersion(streamVersion);
    stream.SetFileVersion(kFileVersion);
    stream.WriteHeader();
    stream.BeginFontMapPut();
    PutTables(db, stream);
    PutStyleTables(db, stream);
    PutHatchTable(db->HatchTable(), stream);
    PutList(db->SymbolList(), stream);
    stream.EndFontMapPut();
    // The writes above are not checked one by one; this single test stands for them.
    if (!stream.Good())
        Refuse("The symbol library cannot be written.");
    return stream.StreamData();
}
