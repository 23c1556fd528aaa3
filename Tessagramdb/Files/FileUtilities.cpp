/*
 * Helps with the files around a drawing, namely its log, TIFF images and temporary names, and
 * keeps one list of symbol records for the whole program.
 */
#include "Tessagramdb/Files/FileUtilities.h"

#include "BMUtilities/TemporaryFiles.h"
#include "Kitextras/Strings.h"
#include "Platform/Clock.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGKindRecords.h"

#include <QDir>
#include <QFileInfo>
#include <QImageWriter>

void ReadLogInfo(const QUrl& drawing, TGPtr<TGDB> db)
{
    // Just the last extension is replaced: the log of "plan.v2.x" is "plan.v2.log". Without a log
    // file, the present text stays and gets the new entry.
    const QFileInfo file(drawing.toLocalFile());
    QFile log(file.dir().filePath(file.completeBaseName() + QStringLiteral(".log")));
    if (log.open(QIODevice::ReadOnly)) {
        std::string text = StringWithMacRoman(log.readAll()).toStdString();
        // Otherwise the entry appended below would continue the last line.
        if (!text.ends_with('\n') && !text.ends_with('\r'))
            text += '\n';
        db->LogInfo() = text;
    }
    db->AppendLogInfo(LocalizedText(QStringLiteral("Open")));
}

bool ImageWriteToURL(const QImage& image, const QUrl& url)
{
    QImageWriter writer(url.toLocalFile(), "tiff");
    const bool written = writer.write(image);
    if (!written)
        TGLogInfo("Failed to write image to %s", qUtf8Printable(url.toString()));
    return written;
}

QUrl TemporaryFileURL()
{
    // Four decimals separate names by a ten-thousandth of a second; faster calls can get the same
    // one.
    const QString name = QStringLiteral("Tessagram%1.data").arg(Platform::Time(), 0, 'f', 4);
    return QUrl::fromLocalFile(QDir(TemporaryTGDirectory().toLocalFile()).filePath(name));
}

std::vector<TGSymbolDataRef>& SymbolRecords()
{
    static std::vector<TGSymbolDataRef> records;
    return records;
}

TGSymbolDataRef FindSymbolRecord(const TGUUID& id)
{
    // The first match counts if an ID occurs twice. Without a match, the result is an empty
    // reference.
    for (const TGSymbolDataRef& record : SymbolRecords())
        if (record.ID() == id)
            return record;
    TGLog("FindSymbolRecord symbolID: %s", qUtf8Printable(id.UUIDString()));
    return {};
}
