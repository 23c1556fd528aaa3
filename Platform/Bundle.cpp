/*
 * Finds resources by joining a root and a name, so Qt resources and folders on disk work alike.
 * Data and pictures share one file lookup, whose null result means missing. String tables are
 * property lists, cached by full path for all bundles together.
 */
#include "Platform/Bundle.h"

#include "Platform/PropertyList.h"

#include <QFile>
#include <QFileInfo>
#include <QGuiApplication>
#include <QHash>
#include <QImageReader>
#include <QVariantMap>

namespace Platform {

QImage ReadPicture(const QString& path)
{
    QImageReader reader(path);
    if (!qGuiApp || reader.format() != "svg")
        return reader.read();
    const double ratio = qGuiApp->devicePixelRatio();
    // At a ratio of 2, a picture of 24 × 24 is rendered with 48 × 48 pixels, and still measures 24
    // × 24 when drawn.
    reader.setScaledSize((QSizeF(reader.size()) * ratio).toSize());
    QImage picture = reader.read();
    picture.setDevicePixelRatio(ratio);
    return picture;
}

QString Bundle::File(const QString& name) const
{
    const QString path = mRoot + u'/' + name;
    return QFileInfo(path).isFile() ? path : QString();
}

QByteArray Bundle::Data(const QString& name) const
{
    QFile file(File(name));
    return !file.fileName().isEmpty() && file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

QImage Bundle::Picture(const QString& name) const
{
    // The empty ending comes first, so a name that already has its extension matches as it is.
    for (const char* ending : {"", ".png", ".svg", ".tiff", ".jpg"})
        if (const QString path = File(name + QLatin1String(ending)); !path.isNull())
            return ReadPicture(path);
    return {};
}

QString Bundle::Text(const QString& key, const QString& table) const
{
    // Cached, since menus and alerts ask for texts all the time, and tables never change.
    static QHash<QString, QVariantMap> tables;
    const QString path = mRoot + u'/' + table + u".plist"_qs;
    auto texts = tables.constFind(path);
    // A missing table is stored as an empty map, so the disk is not asked again.
    if (texts == tables.constEnd())
        texts =
            tables.insert(path, QFile::exists(path) ? PropertyList::ReadFile(path).toMap() : QVariantMap());
    return texts->value(key, key).toString();
}

} // namespace Platform
