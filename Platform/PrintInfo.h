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

namespace Platform {

/// In points. The toolkit's own functions round standard papers to whole ones.
QSizeF ExactSize(const QPageSize& paper);

/// The paper and how the drawing lies on it, in points.
struct PageFormat
{
    /// The values are those of old drawings.
    enum class Orientation { Portrait = 1, Landscape = 2, ReversePortrait = 3, ReverseLandscape = 4 };

    /// The paper that the user's country uses, with a margin that any printer can keep.
    PageFormat();

    QString paperName;
    QSizeF paperSize;         ///< upright, whatever the orientation; a standard paper may be in whole points
    QMarginsF printerMargins; ///< of the upright paper: where the printer cannot print
    Orientation orientation = Orientation::Portrait;
    double scale = 1;

    bool IsLandscape() const;
    /// Paper and printable area as they lie, from the top left corner of the printable area downwards.
    QRectF PaperRect() const;
    QRectF PageRect() const;
    /// The margins as the paper lies.
    QMarginsF Margins() const;

    /// Becomes what this printer can make of it: a paper that it has, and no margin that is too narrow for
    /// it. A file takes any page. The printer's own page changes.
    void FitTo(QPrinter& printer);

    friend bool operator==(const PageFormat&, const PageFormat&) = default;
};

/// What one print job asks of the printer.
struct PrintSettings
{
    static constexpr quint32 kLastPageOfAll = std::numeric_limits<qint32>::max();

    quint32 firstPage = 1;
    quint32 lastPage = kLastPageOfAll;
    quint32 copies = 1;
    QString jobName;
    QString printerName; ///< empty for the usual one
    QString outputFile;  ///< a PDF file instead of paper

    /// What the user chose in a dialog.
    void ReadFrom(const QPrinter& printer);
    /// Before the job begins.
    void ApplyTo(QPrinter& printer) const;

    friend bool operator==(const PrintSettings&, const PrintSettings&) = default;
};

/// How a document prints. Works without any printer.
class PrintInfo
{
public:
    /// The one for what has no document.
    static PrintInfo& Shared();

    PageFormat format;
    PrintSettings settings;
    QMarginsF margins{36, 36, 36, 36}; ///< the user's own, as the paper lies
    /// Values of whoever prints, by key.
    QVariantMap dictionary;

    /// As the paper lies, and exact.
    QSizeF PaperSize() const;
    /// Where the printer can print, as the paper lies, with the origin at the bottom left.
    QRectF ImageablePageBounds() const;

    /// The `dictionary` and, under keys of their own, margins, scale and settings, for files and copies. The
    /// paper and its printable area are not in it: they are stored as a geometry that other systems
    /// understand too.
    QVariantMap ToDictionary() const;
    /// What is missing or senseless keeps its default.
    static PrintInfo FromDictionary(const QVariantMap& values);

    /// Paper, orientation and margins alone.
    void ReadFrom(const QPageLayout& page);
    /// Takes over what the user chose in a dialog, or gives it to the dialog or the job.
    void ReadFrom(const QPrinter& printer);
    void ApplyTo(QPrinter& printer) const;

    friend bool operator==(const PrintInfo&, const PrintInfo&) = default;
};

} // namespace Platform
