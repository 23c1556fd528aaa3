#pragma once

#include <QByteArray>
#include <QRectF>
#include <QString>

#include <memory>
#include <vector>

namespace Platform {

class GraphicsContext;

/// One page of a PDF file. Copies share their data.
class PdfPage
{
public:
    /// Reads all pages in order. If the file can't be read, logs the reason and returns none.
    static std::vector<PdfPage> Read(const QByteArray& pdf);
    static bool NeedsPassword(const QByteArray& pdf);

    /// In the page's own unit, y upward, as written in the file: before the page's rotation.
    QRectF MediaBox() const;
    /// What viewers show and printers print. The media box if the file specifies no crop box.
    QRectF CropBox() const;
    /// The page's unit, in points. 1 except for very large pages.
    double Unit() const;
    /// The clockwise rotation with which viewers show the page, in degrees: 0, 90, 180 or 270.
    int Rotation() const;

    /// Draws the whole media box without the page's rotation. One unit of user space is one point, y upward.
    void Draw(GraphicsContext& context) const;

    /// Returns a file that contains only this page, flipped vertically within its media box. If it can't be
    /// written, logs the reason and returns an empty array.
    QByteArray TurnedOver() const;

private:
    struct Page;
    explicit PdfPage(std::shared_ptr<Page> page);

    std::shared_ptr<Page> mPage;
};

/// While an object of this class exists, PdfPage::Draw does not wait for rendering. It draws a cached
/// rendering of another size instead, or a gray area.
class PdfStandIns
{
public:
    enum class Wish {
        Sharp, ///< for windows: renders in the background; repaint on kPdfPageRenderedNotification
        None,  ///< draws only what is cached, and leaves the renderings for windows alone
    };
    explicit PdfStandIns(Wish wish = Wish::Sharp);
    ~PdfStandIns();
    Q_DISABLE_COPY(PdfStandIns)

    /// The area of all pages that were drawn in this way since this object was created, in the base space of
    /// their context.
    const QRectF& Area() const { return mArea; }

private:
    friend class PdfPage;

    const Wish mWish;
    PdfStandIns* mOuter;
    QRectF mArea;
};

inline const QString kPdfPageRenderedNotification = QStringLiteral("PdfPageRenderedNotification");

} // namespace Platform
