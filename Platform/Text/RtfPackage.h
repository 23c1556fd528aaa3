#pragma once

#include <QByteArray>
#include <QHash>
#include <QString>

namespace Platform {

/// RTF in one package with its attached files, as in older drawings.
struct RtfPackage
{
    QByteArray text;
    QHash<QString, QByteArray> files;

    /// For plain RTF, returns a package without files.
    static RtfPackage Unpack(const QByteArray& data);
};

} // namespace Platform
