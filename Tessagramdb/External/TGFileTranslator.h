#pragma once

#include "Platform/Error.h"
#include "Platform/ReplaceFile.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/DB/TGDBApplication.h"

#include <QByteArray>
#include <QString>
#include <QStringList>

#include <memory>
#include <vector>

class QFile;
class QIODevice;
class QUrl;
class TGDB;
class TGExternal;

/// Converts the bytes of a file to a drawing, or a drawing to the bytes of a file. The program and its
/// plug-ins register one translator for each format.
class TGFileTranslatorBase
{
public:
    virtual ~TGFileTranslatorBase() = default;

    /// Must be unique and always the same, since recent imports are stored with it.
    virtual QString Name() const = 0;
    /// Without a dot. The usual extension comes first.
    virtual QStringList Extensions() const = 0;
    virtual bool Reads() const { return false; }
    virtual bool Writes() const { return false; }
    /// What a saved drawing unexpectedly loses, for example "without paper". Shown where the user chooses the
    /// format.
    virtual QString Loss() const { return {}; }
    /// Whether the file holds a drawing or a symbol library.
    virtual TGDBDocument::Kind DocumentKind() const { return TGDBDocument::Kind::drawing; }
    /// Recognizes a file by its extension, in lower case, and its first 1024 bytes.
    virtual bool Accepts(const QString& extension, const QByteArray& start) const = 0;

    // These throw exceptions with a text for the user. Call them only through the functions below.

    /// Reads into a drawing that is new or has been emptied.
    virtual void Read(TGPtr<TGDB> db, QIODevice& file) const;
    virtual QByteArray Write(TGPtr<TGDB> db) const;

    /// The external that the translator belongs to.
    const std::shared_ptr<TGExternal>& Owner() const { return mOwner; }

private:
    friend class TGFileTranslator;
    std::shared_ptr<TGExternal> mOwner;
};

/// A translator made of functions. What a missing function would do is not supported.
class TGFileTranslator : public TGFileTranslatorBase
{
public:
    struct Format
    {
        QString name;
        QStringList extensions;
        TGDBDocument::Kind kind = TGDBDocument::Kind::drawing;
        bool (*accepts)(const QString& extension, const QByteArray& start) = nullptr;
        void (*read)(TGPtr<TGDB> db, QIODevice& file) = nullptr;
        QByteArray (*write)(TGPtr<TGDB> db) = nullptr;
        QString loss = {};
    };
    explicit TGFileTranslator(Format format) : mFormat(std::move(format)) {}

    QString Name() const override { return mFormat.name; }
    QStringList Extensions() const override { return mFormat.extensions; }
    bool Reads() const override { return mFormat.read; }
    bool Writes() const override { return mFormat.write; }
    QString Loss() const override { return mFormat.loss; }
    TGDBDocument::Kind DocumentKind() const override { return mFormat.kind; }
    bool Accepts(const QString& extension, const QByteArray& start) const override;
    void Read(TGPtr<TGDB> db, QIODevice& file) const override;
    QByteArray Write(TGPtr<TGDB> db) const override;

    /// Registers a translator. It belongs to the current external.
    static void AddFileTranslator(std::shared_ptr<TGFileTranslatorBase> translator);

private:
    Format mFormat;
};

/// Returns all translators in the order in which they were added.
const std::vector<std::shared_ptr<TGFileTranslatorBase>>& FileTranslators();
/// Opens only regular files: opening a pipe would block until somebody writes to it.
bool OpenToRead(QFile& file, QString* problem = nullptr);
/// Returns the first translator that accepts the file; null if there is none.
std::shared_ptr<TGFileTranslatorBase> FindTranslator(const QUrl& file);
std::shared_ptr<TGFileTranslatorBase> FindTranslatorWithName(const QString& name);
/// Removes only extensions of known formats, since names of drawings can contain dots, as in "Plan
/// 12.05.2026".
QString WithoutExtension(const QString& fileName);

/// Reads the file with the translator's plug-in as the current external. `data` is the content of the file;
/// if it is null, the file is read. On failure, returns false and an error with a text for the user; the
/// drawing may then be incomplete.
bool ReadFileWithXTNLTranslator(std::shared_ptr<TGFileTranslatorBase> translator, TGPtr<TGDB> db,
                                const QUrl& file, const QByteArray& data, Platform::Error* error = nullptr);
/// Replaces the whole file, or leaves it unchanged and returns false. The error has no text if `mayReplace`
/// prevented it.
bool WriteFileWithXTNLTranslator(std::shared_ptr<TGFileTranslatorBase> translator, TGPtr<TGDB> db,
                                 const QUrl& file, Platform::Error* error = nullptr,
                                 const Platform::MayReplace& mayReplace = {});

/// The domain of errors about files.
extern const QString kTessagramErrors;
