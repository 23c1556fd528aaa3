#pragma once

#include <QByteArray>
#include <QSizeF>
#include <QString>

namespace Platform {

class PdfLayers;

/// What QPdfWriter can't write into a PDF file: the author, and page sizes that are not whole points.
struct PdfDescription
{
    QString title;
    QString creator;
    QString author;
    QString subject;
    QSizeF pageSize; ///< in points, for every page; measured from the lower left corner

    /// Returns the file with this description and the layers added. If that fails, logs the reason and
    /// returns an empty array.
    QByteArray AppliedTo(const QByteArray& pdf, const PdfLayers& layers) const;
};

/// The user's full name as the system knows it, or else the login name.
QString FullUserName();

} // namespace Platform
