/*
 * Holds the list of file translators and runs them on behalf of their owners. AddFileTranslator()
 * fills the list, and the Find functions search it in the order of adding, by content or by name.
 * ReadFileWithXTNLTranslator() and WriteFileWithXTNLTranslator() do the work through Run(), which
 * makes the translator's owner current and turns exceptions into a Platform::Error. Translators
 * therefore report failure by throwing, while callers of these two functions get false and a text.
 */
#include "Tessagramdb/External/TGFileTranslator.h"

#include "Platform/ReplaceFile.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/LocalizedText.h"

#include <QBuffer>
#include <QFile>
#include <QFileInfo>
#include <QUrl>

#include <algorithm>
#include <stdexcept>

const QString kTessagramErrors = QStringLiteral("TessagramErrors");

namespace {

// Marks that lie beyond this block are not seen by Accepts().
constexpr qint64 kFirstBlock = 1024;

using Translators = std::vector<std::shared_ptr<TGFileTranslatorBase>>;

Translators& Added()
{
    static Translators translators;
    return translators;
}

// Throws a runtime_error because Run() passes the text of that type on to the user.
[[noreturn]] void Refuse(const char* reason)
{
    throw std::runtime_error(LocalizedText(QString::fromLatin1(reason)).toStdString());
}

// Returns false so that callers can fail in one statement. An empty text is not logged but still
// fills the error, as when mayReplace prevents writing.
bool Fail(Platform::Error* error, const QString& text)
{
    if (!text.isEmpty())
        TGLogError("%s", qUtf8Printable(text));
    if (error)
        *error = {kTessagramErrors, -1, text};
    return false;
}

/// Runs a translator's code as its owner. Catches all exceptions and converts them to the error.
template <typename Work>
bool Run(const TGFileTranslatorBase& translator, Platform::Error* error, Work work)
{
    // Declared outside the try block, so the owner is still current while an exception is handled.
    const StExternalState owner(translator.Owner());
    try {
        work();
        return true;
    } catch (const std::runtime_error& problem) {
        // The text is shown as it is, so a translator must throw it already localized and in
        // UTF-8.
        return Fail(error, QString::fromUtf8(problem.what()));
    } catch (const std::bad_alloc&) {
        return Fail(error, LocalizedText(QStringLiteral("There is not enough memory.")));
    } catch (...) {
        // Also takes standard exceptions that are not runtime errors. A std::out_of_range from a
        // bad index, for example, is a logic_error and ends up here.
        return Fail(error, LocalizedText(QStringLiteral("The data is damaged.")));
    }
}

} // namespace

void TGFileTranslatorBase::Read(TGPtr<TGDB>, QIODevice&) const
{
    Refuse("Files of this format cannot be read.");
}

QByteArray TGFileTranslatorBase::Write(TGPtr<TGDB>) const
{
    Refuse("Files of this format cannot be written.");
}

// A format without this function never matches by content and has to be chosen by name.
bool TGFileTranslator::Accepts(const QString& extension, const QByteArray& start) const
{
    return mFormat.accepts && mFormat.accepts(extension, start);
}

void TGFileTranslator::Read(TGPtr<TGDB> db, QIODevice& file) const
{
    if (!mFormat.read)
        return TGFileTranslatorBase::Read(db, file);
    mFormat.read(db, file);
}

QByteArray TGFileTranslator::Write(TGPtr<TGDB> db) const
{
    return mFormat.write ? mFormat.write(db) : TGFileTranslatorBase::Write(db);
}

void TGFileTranslator::AddFileTranslator(std::shared_ptr<TGFileTranslatorBase> translator)
{
    // The first translator with a name stays and a later one is dropped, since searches by name
    // can return only one.
    if (FindTranslatorWithName(translator->Name())) {
        TGLogError("There are two file translators with the name %s.", qUtf8Printable(translator->Name()));
        return;
    }
    // During a plug-in's initialization this is the plug-in, otherwise usually the application.
    // Run() later makes the same external current.
    translator->mOwner = TGExternal::currentExternal();
    Added().push_back(std::move(translator));
}

const Translators& FileTranslators()
{
    return Added();
}

bool OpenToRead(QFile& file, QString* problem)
{
    const QFileInfo info(file);
    // A missing file does not count as "other", so open() is tried and supplies the reason. For a
    // folder or a pipe, open() is not called at all.
    const bool isOther = info.exists() && !info.isFile();
    if (!isOther && file.open(QFile::ReadOnly))
        return true;
    if (problem)
        *problem = isOther ? LocalizedText(QStringLiteral("It is not a regular file.")) : file.errorString();
    return false;
}

std::shared_ptr<TGFileTranslatorBase> FindTranslator(const QUrl& file)
{
    QFile source(file.toLocalFile());
    if (!OpenToRead(source))
        return nullptr;
    // Lower case is what Accepts() expects: "Plan.PDF" gives "pdf".
    const QString extension = QFileInfo(source).suffix().toLower();
    const QByteArray start = source.read(kFirstBlock);
    const auto accepts = [&](const auto& translator) { return translator->Accepts(extension, start); };
    // The first match wins, so a translator with a loose test must be added after the stricter
    // ones.
    const auto found = std::find_if(Added().begin(), Added().end(), accepts);
    return found == Added().end() ? nullptr : *found;
}

std::shared_ptr<TGFileTranslatorBase> FindTranslatorWithName(const QString& name)
{
    const auto hasName = [&](const auto& translator) { return translator->Name() == name; };
    const auto found = std::find_if(Added().begin(), Added().end(), hasName);
    return found == Added().end() ? nullptr : *found;
}

QString WithoutExtension(const QString& fileName)
{
    const QString extension = QFileInfo(fileName).suffix();
    const bool isKnown = std::ranges::any_of(Added(), [&](const auto& translator) {
        return translator->Extensions().contains(extension, Qt::CaseInsensitive);
    });
    // The 1 is for the dot: "House.TX10" loses 5 characters and becomes "House". In "Plan
    // 12.05.2026" the suffix "2026" belongs to no translator, so the name stays whole.
    return isKnown ? fileName.chopped(extension.size() + 1) : fileName;
}

bool ReadFileWithXTNLTranslator(std::shared_ptr<TGFileTranslatorBase> translator, TGPtr<TGDB> db,
                                const QUrl& file, const QByteArray& data, Platform::Error* error)
{
    if (!translator || !db)
        return Fail(error, LocalizedText(QStringLiteral("Files of this format cannot be read.")));
    // Null means that no content was given. An empty array that is not null is content of zero
    // bytes, and the file is not opened.
    if (!data.isNull()) {
        QBuffer source;
        source.setData(data);
        source.open(QBuffer::ReadOnly);
        return Run(*translator, error, [&] { translator->Read(db, source); });
    }
    QFile source(file.toLocalFile());
    QString problem;
    if (!OpenToRead(source, &problem))
        return Fail(error, problem);
    const bool isRead = Run(*translator, error, [&] { translator->Read(db, source); });
    // A translator may take a failed read for the end of the data and return normally, or call the
    // data damaged. The device's own error therefore overrides its result and replaces its text.
    return source.error() == QFile::NoError ? isRead : Fail(error, source.errorString());
}

bool WriteFileWithXTNLTranslator(std::shared_ptr<TGFileTranslatorBase> translator, TGPtr<TGDB> db,
                                 const QUrl& file, Platform::Error* error,
                                 const Platform::MayReplace& mayReplace)
{
    if (!translator || !db)
        return Fail(error, LocalizedText(QStringLiteral("Files of this format cannot be written.")));
    QByteArray content;
    // The content is complete in memory before the file is touched, so a translator that throws
    // leaves the old file as it was.
    if (!Run(*translator, error, [&] { content = translator->Write(db); }))
        return false;
    QString problem;
    return Platform::ReplaceFile(file.toLocalFile(), content, &problem, mayReplace) || Fail(error, problem);
}
