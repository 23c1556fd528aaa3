#pragma once

#include <QByteArray>
#include <QRectF>
#include <QString>

#include <memory>
#include <vector>

namespace Platform {

class GraphicsContext;

/// One page of a PDF file. Copies share the page.
class PdfPage
{
public:
    /// The pages of a file's data, in order; none when it cannot be read. The reason is logged.
    static std::vector<PdfPage> Read(const QByteArray& pdf);
    static bool NeedsPassword(const QByteArray& pdf);

    /// In the page's own unit, y upwards, as written in the file: before the page's own rotation.
    QRectF MediaBox() const;
    /// What readers show and printers print: the media box where the file names no crop box.
    QRectF CropBox() const;
    /// In points. It is 1 but for very large pages.
    double Unit() const;
    /// Degrees clockwise by which readers turn the page: 0, 90, 180 or 270.
    int Rotation() const;

    /// Draws all of the media box, unturned, with one unit of user space for one point and y upwards.
    void Draw(GraphicsContext& context) const;

    /// A file of this page alone, mirrored top for bottom within its media box. Empty when it cannot be
    /// written; the reason is logged.
    QByteArray TurnedOver() const;

private:
    struct Page;
    explicit PdfPage(std::shared_ptr<Page> page);

    std::shared_ptr<Page> mPage;
};

/// While one lives, pages are drawn without waiting until they are rendered: for now as they are known, at
/// another size, or as a grey area.
class PdfStandIns
{
public:
    enum class Wish {
        Sharp, ///< of windows, which draw them again after kPdfPageRenderedNotification
        None,  ///< and none of a window is replaced
    };
    explicit PdfStandIns(Wish wish = Wish::Sharp);
    ~PdfStandIns();
    Q_DISABLE_COPY(PdfStandIns)

    /// Holds all that were drawn since this one began, in the base space of their context.
    const QRectF& Area() const { return mArea; }

private:
    friend class PdfPage;

    const Wish mWish;
    PdfStandIns* mOuter;
    QRectF mArea;
};

inline const QString kPdfPageRenderedNotification = QStringLiteral("PdfPageRenderedNotification");

} // namespace Platform
