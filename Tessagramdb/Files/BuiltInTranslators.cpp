/*
 * Defines the translators that come with the program and registers them in InitFileTranslators().
 * Native formats are told apart by type and version, foreign ones by marks in their first bytes,
 * and the picture formats can only be written. Two further entries serve only as choices in file
 * dialogs and never match a file. The functions at the end look up particular translators by name,
 * so they give null until registration has run.
 */
#include "Tessagramdb/Files/BuiltInTranslators.h"
#include "Tessagramdb/Files/FormatVersion.h"

#include "Tessagramdb/DB/TGDB.h"

#include <QIODevice>
#include <QtEndian>

namespace {

constexpr quint32 kDrawingType = FourCharCode("Tg%4");

/// Native files start with their type and the stream version.
template <quint32 type, int first, int last>
bool AcceptsNative(const QString&, const QByteArray& start)
{
    // The size is tested first, so that a short file is refused before its bytes are read. The
    // type takes bytes 0 to 3 and the version bytes 4 and 5, both big-endian: 00 2A is version 42,
    // which belongs to Tessagram 9, while 41 belongs to Tessagram 8.
    if (start.size() < 8 || qFromBigEndian<quint32>(start.constData()) != type)
        return false;
    const int version = qFromBigEndian<quint16>(start.constData() + 4);
    return version >= first && version <= last;
}

bool AcceptsPDF(const QString&, const QByteArray& start)
{
    // Two stray bytes before "%PDF" give head 2 and are accepted. A file that begins with "%!" and
    // mentions "%PDF" later is refused.
    const qsizetype head = start.indexOf("%PDF");
    // PostScript files may mention PDF, and drawings from later versions have a preview.
    return head >= 0 && !start.first(head).contains("%!") && !start.startsWith("Tg%");
}

bool AcceptsEPSF(const QString&, const QByteArray& start)
{
    const bool hasPreview = start.startsWith("\xC5\xD0\xD3\xC6");
    // Only the first line counts. "%!PS-Adobe-3.0 EPSF-3.0" is accepted, while a file that
    // mentions EPSF further down is left to AcceptsPostscript().
    return hasPreview || (start.startsWith("%!") && start.left(start.indexOf('\n')).contains("EPSF"));
}

bool AcceptsPostscript(const QString&, const QByteArray& start)
{
    // This is also true of most EPSF files, so the PostScript format must be registered after
    // EPSF.
    return start.startsWith("%!");
}

/// An item in the format menu of the file dialogs that stands for the formats of other translators.
class PanelChoice : public TGFileTranslatorBase
{
public:
    PanelChoice(const QString& name, bool allFiles) : mName(name), mAllFiles(allFiles) {}

    QString Name() const override { return mName; }
    QStringList Extensions() const override
    {
        if (mAllFiles)
            return {QStringLiteral("*")};
        QStringList extensions;
        // Collected anew at each call, so formats that plug-ins add later are included.
        for (const auto& translator : FileTranslators()) {
            // Leaving out the panel choices prevents this object from calling its own Extensions()
            // without end, and keeps "*" out of the list.
            if (translator->Reads() && !dynamic_cast<const PanelChoice*>(translator.get()))
                extensions += translator->Extensions();
        }
        extensions.removeDuplicates();
        return extensions;
    }
    bool Reads() const override { return true; }
    // FindTranslator() thus never returns a panel choice. Read() is not overridden and would
    // refuse, so the real translator must be found from the file.
    bool Accepts(const QString&, const QByteArray&) const override { return false; }

private:
    QString mName;
    bool mAllFiles;
};

using Kind = TGDBDocument::Kind;

// Names are stored in the list of recent imports, so they must never change.
const QString kDrawingName = QStringLiteral("Tessagram 10");
const QString kLibraryName = QStringLiteral("Tessagram 10 Library");
const QString kAllImportableName = QStringLiteral("All Importable");

// The drawing formats share one reader and differ in the versions they accept; the same holds for
// the libraries. The Tessagram 8 entries have no write function, so Writes() is false for them.
// The name constants must stay above this table, because objects in a file are initialized in
// order.
const TGFileTranslator::Format kNativeFormats[] = {
    {kDrawingName,
     {"tx10"},
     Kind::drawing,
     AcceptsNative<kDrawingType, 70, FormatVersion::kCurrent>,
     OpenFileTX10,
     WriteTX10File},
    {"Tessagram 9",
     {"tx9"},
     Kind::drawing,
     AcceptsNative<kDrawingType, 42, FormatVersion::kPrevious>,
     OpenFileTX10,
     WriteTX9File,
     "without the paper and the fonts of dimensions"},
    {"Tessagram 8",
     {"tx8"},
     Kind::drawing,
     AcceptsNative<kDrawingType, FormatVersion::kOldest, 41>,
     OpenFileTX10},
    {kLibraryName,
     {"tx10Lib"},
     Kind::symbolLibrary,
     AcceptsNative<kSymbolLibraryType, 70, FormatVersion::kCurrent>,
     OpenSymbolLibrary,
     [](TGPtr<TGDB> db) { return WriteSymbolLibrary(db, FormatVersion::kCurrent); }},
    {"Tessagram 9 Library",
     {"tx9Lib"},
     Kind::symbolLibrary,
     AcceptsNative<kSymbolLibraryType, 42, FormatVersion::kPrevious>,
     OpenSymbolLibrary,
     [](TGPtr<TGDB> db) { return WriteSymbolLibrary(db, FormatVersion::kPrevious); }},
    {"Tessagram 8 Library",
     {"tx8Lib"},
     Kind::symbolLibrary,
     AcceptsNative<kSymbolLibraryType, FormatVersion::kOldest, 41>,
     OpenSymbolLibrary},
};

/// For formats that can only be read as a whole.
template <void (*open)(TGPtr<TGDB>, const QByteArray&)>
void OpenWhole(TGPtr<TGDB> db, QIODevice& file)
{
    // A failed read only looks like shorter data here. ReadFileWithXTNLTranslator() checks the
    // file for errors afterwards.
    open(db, file.readAll());
}

/// Some programs write a few bytes before the beginning of a PDF file.
void OpenPDFFromItsHead(TGPtr<TGDB> db, const QByteArray& file)
{
    // With three stray bytes, mid(3) starts at the mark. If there is no mark, indexOf() gives -1
    // and mid() returns the whole file.
    OpenPDF(db, file.mid(file.indexOf("%PDF")));
}

// EPSF stands before PostScript because the first match wins. The picture formats have neither an
// accept nor a read function, so they are found by name and only write.
const TGFileTranslator::Format kForeignFormats[] = {
    {"PDF", {"pdf"}, Kind::drawing, AcceptsPDF, OpenWhole<OpenPDFFromItsHead>},
    {"EPSF", {"eps", "epsf"}, Kind::drawing, AcceptsEPSF, OpenWhole<OpenPostscript>},
    {"PostScript", {"ps"}, Kind::drawing, AcceptsPostscript, OpenWhole<OpenPostscript>},
    {"BMP", {"bmp"}, Kind::drawing, nullptr, nullptr, [](TGPtr<TGDB> db) { return WritePicture(db, "BMP"); }},
    {"PNG", {"png"}, Kind::drawing, nullptr, nullptr, [](TGPtr<TGDB> db) { return WritePicture(db, "PNG"); }},
    {"JPEG",
     {"jpg", "jpeg"},
     Kind::drawing,
     nullptr,
     nullptr,
     [](TGPtr<TGDB> db) { return WritePicture(db, "JPEG"); }},
};

} // namespace

// Must run after the application has been added, since each translator records the current
// external as its owner. The order here is the order of FileTranslators() and of the search by
// content.
void InitFileTranslators()
{
    for (const TGFileTranslator::Format& format : kNativeFormats)
        TGFileTranslator::AddFileTranslator(std::make_shared<TGFileTranslator>(format));
    TGFileTranslator::AddFileTranslator(std::make_shared<PanelChoice>(QStringLiteral("All Files"), true));
    TGFileTranslator::AddFileTranslator(std::make_shared<PanelChoice>(kAllImportableName, false));
    for (const TGFileTranslator::Format& format : kForeignFormats)
        TGFileTranslator::AddFileTranslator(std::make_shared<TGFileTranslator>(format));
}

std::shared_ptr<TGFileTranslatorBase> TessagramTranslator()
{
    return FindTranslatorWithName(kDrawingName);
}

std::shared_ptr<TGFileTranslatorBase> SymbolTranslator()
{
    return FindTranslatorWithName(kLibraryName);
}

std::shared_ptr<TGFileTranslatorBase> AllImportable()
{
    return FindTranslatorWithName(kAllImportableName);
}

// Gives the translator for the current format, whichever older format the document was read from.
// Document types other than a drawing get the library translator.
std::shared_ptr<TGFileTranslatorBase> TGDB::Translator() const
{
    if (!ValidScribble())
        return nullptr;
    return DocumentType() == int(Kind::drawing) ? TessagramTranslator() : SymbolTranslator();
}
