#pragma once

#include <QByteArray>
#include <QImage>
#include <QString>

namespace Platform {

/// The resources of a library or plug-in, by name: `Bundle(u":/TessagramPro"_qs).Picture(u"Door"_qs)`. The
/// root may be a folder of the system as well.
class Bundle
{
public:
    explicit Bundle(const QString& root) : mRoot(root) {}

    /// The path of a file below the root; null when there is none.
    QString File(const QString& name) const;
    /// Null when there is no such file.
    QByteArray Data(const QString& name) const;
    /// The name may leave out the ending. Null when there is no such picture.
    QImage Picture(const QString& name) const;
    /// The text that the string table TABLE.plist holds for the key; the key itself where it holds none.
    QString Text(const QString& key, const QString& table = u"Localizable"_qs) const;

private:
    QString mRoot;
};

} // namespace Platform
