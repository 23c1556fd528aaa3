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

/// What makes a drawing of a file's bytes, or a file's bytes of a drawing. The program and its plug-ins
/// register one for each format.
class TGFileTranslatorBase
{
public:
    virtual ~TGFileTranslatorBase() = default;

    /// Unique, and the same at every start: recent imports are remembered with it.
    virtual QString Name() const = 0;
    /// Without a dot, the usual one first.
    virtual QStringList Extensions() const = 0;
    virtual bool Reads() const { return false; }
    virtual bool Writes() const { return false; }
    /// What a saved drawing would miss and nobody expects: "without paper". Shown where the format is chosen.
    virtual QString Loss() const { return {}; }
    /// Whether the file holds a drawing or a symbol library.
    virtual TGDBDocument::Kind DocumentKind() const { return TGDBDocument::Kind::drawing; }
    /// Recognises a file by its extension, in small letters, and its first 1024 bytes.
    virtual bool Accepts(const QString& extension, const QByteArray& start) const = 0;

    // These throw what went wrong, in words for the user. Call them through the functions below.

    /// Into a drawing that was just made, or emptied.
    virtual void Read(TGPtr<TGDB> db, QIODevice& file) const;
    virtual QByteArray Write(TGPtr<TGDB> db) const;

    /// Whose code it is.
    const std::shared_ptr<TGExternal>& Owner() const { return mOwner; }

private:
    friend class TGFileTranslator;
    std::shared_ptr<TGExternal> mOwner;
};

/// A translator made of functions; those that are missing are what it cannot do.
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

    /// The translator belongs to the external that is current.
    static void AddFileTranslator(std::shared_ptr<TGFileTranslatorBase> translator);

private:
    Format mFormat;
};

/// In the order in which they were added.
const std::vector<std::shared_ptr<TGFileTranslatorBase>>& FileTranslators();
/// Regular files alone: whoever opens a pipe waits until somebody writes into it.
bool OpenToRead(QFile& file, QString* problem = nullptr);
/// The first one that accepts the file; null when there is none.
std::shared_ptr<TGFileTranslatorBase> FindTranslator(const QUrl& file);
std::shared_ptr<TGFileTranslatorBase> FindTranslatorWithName(const QString& name);
/// Only the ending of a known format is one: names of drawings have dots too, as in "Plan 12.05.2026".
QString WithoutExtension(const QString& fileName);

/// Reads with the translator's plug-in current. The data is what the file holds; null reads the file. False,
/// and an error with a text for the user, when that failed; the drawing may hold a part then.
bool ReadFileWithXTNLTranslator(std::shared_ptr<TGFileTranslatorBase> translator, TGPtr<TGDB> db,
                                const QUrl& file, const QByteArray& data, Platform::Error* error = nullptr);
/// Replaces the file whole, or leaves it as it was: false, and an error, unless it was not to be replaced.
bool WriteFileWithXTNLTranslator(std::shared_ptr<TGFileTranslatorBase> translator, TGPtr<TGDB> db,
                                 const QUrl& file, Platform::Error* error = nullptr,
                                 const Platform::MayReplace& mayReplace = {});

/// What errors of files bear as their domain.
extern const QString kTessagramErrors;
