#pragma once

#include <QMarginsF>
#include <QRectF>
#include <QSizeF>
#include <QString>
#include <QVariantMap>

#include <limits>

class QPageLayout;
class QPageSize;
class QPrinter;
class QPrinterInfo;

namespace Platform {

/// In points. QPageSize::size rounds standard papers to whole points.
QSizeF ExactSize(const QPageSize& paper);

/// Returns the paper in portrait orientation if it is too wide for the printer otherwise, such as a long
/// sheet from a roll.
QPageSize PaperAsFed(const QPrinterInfo& printer, const QPageSize& paper);

/// The paper, and the orientation and scale of the drawing on it. Lengths are in points.
struct PageFormat
{
    /// The values are stored in drawings.
    enum class Orientation { Portrait = 1, Landscape = 2, ReversePortrait = 3, ReverseLandscape = 4 };

    /// The usual paper of the user's country, with margins that any printer supports.
    PageFormat();

    QString paperName;
    QSizeF paperSize;         ///< in portrait orientation; for standard papers, maybe in whole points
    QMarginsF printerMargins; ///< the unprintable margins of the paper in portrait orientation
    Orientation orientation = Orientation::Portrait;
    double scale = 1;

    bool IsLandscape() const;
    /// The paper and its printable area in the actual orientation, y downward. The origin is the top left
    /// corner of the printable area.
    QRectF PaperRect() const;
    QRectF PageRect() const;
    /// The unprintable margins in the actual orientation.
    QMarginsF Margins() const;

    /// Changes the format to what the printer supports: a paper that it has, and margins that are not too
    /// narrow. PDF files support any format. Also changes the page layout of `printer`.
    void FitTo(QPrinter& printer);

    friend bool operator==(const PageFormat&, const PageFormat&) = default;
};

/// The settings of a single print job.
struct PrintSettings
{
    static constexpr quint32 kLastPageOfAll = std::numeric_limits<qint32>::max();

    quint32 firstPage = 1;
    quint32 lastPage = kLastPageOfAll;
    quint32 copies = 1;
    QString jobName;
    QString printerName; ///< empty for the default printer
    QString outputFile;  ///< the path of a PDF file to print to; empty for paper

    /// Reads what the user chose in a print dialog.
    void ReadFrom(const QPrinter& printer);
    /// Call this before the job starts.
    void ApplyTo(QPrinter& printer) const;

    friend bool operator==(const PrintSettings&, const PrintSettings&) = default;
};

/// How a document is printed. Also works if there is no printer.
class PrintInfo
{
public:
    /// For printing without a document.
    static PrintInfo& Shared();

    PageFormat format;
    PrintSettings settings;
    QMarginsF margins{36, 36, 36, 36}; ///< set by the user, for the actual orientation
    /// Additional values of the code that prints, by key.
    QVariantMap dictionary;

    /// In the actual orientation, and not rounded.
    QSizeF PaperSize() const;
    /// The printable area in the actual orientation, with the origin at the bottom left of the paper.
    QRectF ImageablePageBounds() const;

    /// The `dictionary`, plus margins, scale and settings under keys of their own, for files and copies.
    /// Paper size and printable area are not included: they are stored separately, in a format that other
    /// systems understand, too.
    QVariantMap ToDictionary() const;
    /// Missing and invalid values keep their defaults.
    static PrintInfo FromDictionary(const QVariantMap& values);

    /// Reads only paper, orientation and margins.
    void ReadFrom(const QPageLayout& page);
    /// Reads what the user chose in a dialog, or applies the settings to a dialog or print job.
    void ReadFrom(const QPrinter& printer);
    void ApplyTo(QPrinter& printer) const;

    friend bool operator==(const PrintInfo&, const PrintInfo&) = default;
};

} // namespace Platform
