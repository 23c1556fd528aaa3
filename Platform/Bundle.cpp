#include "Platform/Bundle.h"

#include "Platform/PropertyList.h"

#include <QFile>
#include <QFileInfo>
#include <QHash>
#include <QVariantMap>

namespace Platform {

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
    for (const char* ending : {"", ".png", ".svg", ".tiff", ".jpg"})
        if (const QString path = File(name + QLatin1String(ending)); !path.isNull())
            return QImage(path);
    return {};
}

QString Bundle::Text(const QString& key, const QString& table) const
{
    // Cached, since menus and alerts ask for texts all the time, and tables never change.
    static QHash<QString, QVariantMap> tables;
    const QString path = mRoot + u'/' + table + u".plist"_qs;
    auto texts = tables.constFind(path);
    if (texts == tables.constEnd())
        texts =
            tables.insert(path, QFile::exists(path) ? PropertyList::ReadFile(path).toMap() : QVariantMap());
    return texts->value(key, key).toString();
}

} // namespace Platform
