#pragma once

#include <QByteArray>
#include <QSizeF>
#include <QString>

namespace Platform {

/// What Qt's writer cannot put into a PDF file: it knows no author, and rounds pages to whole points.
struct PdfDescription
{
    QString title;
    QString creator;
    QString author;
    QString subject;
    QSizeF pageSize; ///< in points from the lower left corner, for every page

    /// The file with all this in it; as it was, and logged, when it cannot be read.
    QByteArray AppliedTo(const QByteArray& pdf) const;
};

/// As the system knows it, else the name that the user logs in with.
QString FullUserName();

} // namespace Platform
