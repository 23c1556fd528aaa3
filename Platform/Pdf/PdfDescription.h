#pragma once

#include <QByteArray>
#include <QSizeF>
#include <QString>

namespace Platform {

class PdfLayers;
class PdfOriginals;

/// What Qt's writer cannot put into a PDF file: it knows no author, and rounds pages to whole points.
struct PdfDescription
{
    QString title;
    QString creator;
    QString author;
    QString subject;
    QSizeF pageSize; ///< in points from the lower left corner, for every page

    /// The file with all this in it. Empty, and the reason logged, when that fails.
    QByteArray AppliedTo(const QByteArray& pdf, const PdfLayers& layers, const PdfOriginals& pictures) const;
};

/// As the system knows it, else the name that the user logs in with.
QString FullUserName();

} // namespace Platform
