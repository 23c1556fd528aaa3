#pragma once

#include <QByteArray>
#include <QImage>
#include <QString>

namespace Platform {

/// Reads an image file. Renders vector images with the pixels of the sharpest screen. Returns null if the
/// file can't be read.
QImage ReadPicture(const QString& path);

/// The resources of a library or plug-in, found by name: `Bundle(u":/TessagramPro"_qs).Picture(u"Door"_qs)`.
/// The root may also be a folder on disk.
class Bundle
{
public:
    explicit Bundle(const QString& root) : mRoot(root) {}

    /// The path of a file below the root. Null if there is no such file.
    QString File(const QString& name) const;
    /// Null if there is no such file.
    QByteArray Data(const QString& name) const;
    /// The file extension may be left out. Null if there is no such picture.
    QImage Picture(const QString& name) const;
    /// The text for the key in the string table TABLE.plist. Returns the key itself if the table has none.
    QString Text(const QString& key, const QString& table = u"Localizable"_qs) const;

private:
    QString mRoot;
};

} // namespace Platform
