#pragma once

#include <QByteArray>
#include <QHash>
#include <QString>

namespace Platform {

/// RTF packed together with the files that it shows, as older drawings hold it.
struct RtfPackage
{
    QByteArray text;
    QHash<QString, QByteArray> files;

    /// Plain RTF gives a package without files.
    static RtfPackage Unpack(const QByteArray& data);
};

} // namespace Platform
