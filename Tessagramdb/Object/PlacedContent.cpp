/*
 * Reads, measures and places the contents of bitmaps, old pictures, PostScript and PDF pages. The
 * accessors look into the object's record, and a kind without the requested part gives an empty
 * value. FirstPage() parses a PDF and keeps the result in a cache, so PageBox() and CreatePDF()
 * can both ask for the page at little cost. CreatePDF() fills a new record with two rectangles,
 * one for the whole page and one for its visible part.
 */
#include "Tessagramdb/Object/PlacedContent.h"

#include "Platform/Pdf/PdfPage.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Files/PostscriptConverter.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QBuffer>
#include <QCache>
#include <QtEndian>

#include <numbers>

using T = TGObjectType;

// Bitmaps, pictures and PDF pages store their position in the same way.

TGRect TGObject::DestRect() const
{
    // The test happens at compile time for the type of each record, so a new record type takes
    // part as soon as it has a DestRect().
    const auto read = [](const auto& record) -> TGRect {
        if constexpr (requires { record.DestRect(); })
            return record.DestRect();
        return {};
    };
    return std::visit(read, mRecord);
}

void TGObject::SetDestRect(const TGRect& rect)
{
    const auto write = [this, &rect](auto& record) {
        if constexpr (requires { record.SetDestRect(rect); })
            record.SetDestRect(rect);
        else
            TGLogInfo("SetDestRect on a %s", qUtf8Printable(ObjectName()));
    };
    std::visit(write, mRecord);
    SetChanged();
}

TGRect TGObject::CropRect() const
{
    const auto read = [](const auto& record) -> TGRect {
        if constexpr (requires { record.CropRect(); })
            return record.CropRect();
        return {};
    };
    return std::visit(read, mRecord);
}

void TGObject::SetCropRect(const TGRect& rect)
{
    const auto write = [this, &rect](auto& record) {
        if constexpr (requires { record.SetCropRect(rect); })
            record.SetCropRect(rect);
        else
            TGLogInfo("SetCropRect on a %s", qUtf8Printable(ObjectName()));
    };
    std::visit(write, mRecord);
    SetChanged();
}

namespace {

/// The position of the frame in the bytes of an old picture: four sides of 16 bits.
constexpr int kPictureFrame = 2;

TGRect PictureFrame(const QByteArray& picture)
{
    // The frame ends at byte 2 + 8 = 10. Shorter data gives a null rectangle instead of a read
    // past the end.
    if (picture.size() < kPictureFrame + 8)
        return {};
    const auto side = [&picture](int i) {
        return double(qFromBigEndian<qint16>(picture.constData() + kPictureFrame + 2 * i));
    };
    // The sides are stored as top, left, bottom, right: 10, 20, 110, 220 give a width of 200 and a
    // height of 100.
    return {0, 0, side(3) - side(1), side(2) - side(0)};
}

/// The rectangle of the first page, from (0, 0); null if the bytes are not a PDF.
TGRect PageBox(const QByteArray& pdf)
{
    const Platform::PdfPage* page = FirstPage(pdf);
    if (!page)
        return {};
    const QSizeF size = page->MediaBox().size();
    return {0, 0, size.width(), size.height()};
}

/// The cache finds PDFs by the address of their bytes. Storing the bytes here prevents other data from
/// getting the same address.
struct ReadPdf
{
    QByteArray bytes;
    std::vector<Platform::PdfPage> pages;
};

} // namespace

const Platform::PdfPage* FirstPage(const QByteArray& pdf)
{
    constexpr int kMostKept = 32;
    // Never destroyed: pages can't be deleted after the application object.
    static auto& kept = *new QCache<const char*, ReadPdf>(kMostKept);
    if (pdf.isEmpty())
        return nullptr;
    const ReadPdf* read = kept.object(pdf.constData());
    if (!read) {
        // Data without pages is kept too, so it isn't parsed again. The cache owns the entry. At
        // the default cost of 1 and a limit of 32, inserting can't drop the new entry itself, so
        // the pointer is still valid below.
        auto* const found = new ReadPdf{pdf, Platform::PdfPage::Read(pdf)};
        kept.insert(pdf.constData(), found);
        read = found;
    }
    return read->pages.empty() ? nullptr : &read->pages.front();
}

TGRect TGObject::SrcRect() const
{
    switch (mType) {
    case T::bits: {
        const QSize size = ImageData().Picture().Size();
        return {0, 0, double(size.width()), double(size.height())};
    }
    case T::pict:
        return PictureFrame(PICTData().PictureData());
    case T::pdf:
        return PageBox(PDFData().PDFData());
    default:
        return {};
    }
}

QImage TGObject::Image() const
{
    return ImageData().Image();
}

void TGObject::SetImage(const QImage& image)
{
    if (mType == T::bits)
        ImageData().SetImage(image);
    else
        TGLogInfo("An image for a %s", qUtf8Printable(ObjectName()));
    SetChanged();
}

void ChangePixels(TGImageDataRef bitmap, const QImage& pixels)
{
    constexpr int kQuality = 95;
    // JPEG data starts with these two bytes. The test must come before SetImage(), which replaces
    // the encoded data.
    const bool isPhoto = bitmap.Encoded().startsWith("\xff\xd8");
    bitmap.SetImage(pixels);
    if (QBuffer photo; isPhoto && pixels.save(&photo, "jpeg", kQuality))
        bitmap.SetEncoded(photo.data());
}

TGImageDataRef TGObject::ImageData() const
{
    // An object of another kind gives a new record that isn't attached to it, so changes to that
    // record don't reach the object.
    const auto* image = RecordAs<TGImageDataRef>();
    return image ? *image : TGImageDataRef();
}

void TGObject::SetImageData(const TGImageDataRef& data)
{
    ReplaceRecord(data);
}

TGPICTDataRef TGObject::PICTData() const
{
    const auto* picture = RecordAs<TGPICTDataRef>();
    return picture ? *picture : TGPICTDataRef();
}

void TGObject::SetPICTData(const TGPICTDataRef& data)
{
    ReplaceRecord(data);
}

TGPostscriptDataRef TGObject::PostscriptData() const
{
    const auto* postscript = RecordAs<TGPostscriptDataRef>();
    return postscript ? *postscript : TGPostscriptDataRef();
}

void TGObject::SetPostscriptData(const TGPostscriptDataRef& data)
{
    ReplaceRecord(data);
}

TGPDFDataRef TGObject::PDFData() const
{
    const auto* pdf = RecordAs<TGPDFDataRef>();
    return pdf ? *pdf : TGPDFDataRef();
}

void TGObject::SetPDFData(const TGPDFDataRef& data)
{
    ReplaceRecord(data);
}

bool CreatePDF(const QByteArray& bytes, TGObject& object)
{
    const QByteArray pdf = bytes.startsWith("%PDF") ? bytes : PostscriptToPDF(bytes);
    // Comes before any change to the object, so a failure leaves it as it was. It also ensures
    // that FirstPage() isn't null below.
    if (PageBox(pdf).Null())
        return false;
    // Placed as PDF viewers show the page: cropped, rotated and in its own unit. The visible part starts at
    // (0, 0).
    const Platform::PdfPage& page = *FirstPage(pdf);
    const int turn = page.Rotation();
    const double unit = page.Unit();
    // The crop box counts only as far as it lies on the page. If nothing of it does, the whole
    // page is shown.
    const QRectF whole = page.MediaBox(), cropped = page.CropBox() & whole,
                 seen = cropped.isEmpty() ? whole : cropped;
    const TGPoint middle = TGPoint(seen.width(), seen.height()) * unit / 2;
    // The rectangle is stored unrotated and turns about its middle, so a quarter turn swaps the
    // coordinates of the middle. A page of 200 by 100 with a turn of 90 gets the middle (50, 100);
    // after turning it covers 0 to 100 by 0 to 200.
    const TGRect crop(turn % 180 == 0 ? middle : TGPoint(middle.v, middle.h), middle.h, middle.v);
    // PDF heights grow upwards, so the top side comes from the bottom() values. If a page of 600
    // by 800 is seen from 50 to 550 and from 100 to 700, crop is (0, 0, 500, 600) and place is
    // (-50, -100, 550, 700).
    const TGRect place(
        crop.left - (seen.left() - whole.left()) * unit, crop.top - (whole.bottom() - seen.bottom()) * unit,
        crop.right + (whole.right() - seen.right()) * unit, crop.bottom + (seen.top() - whole.top()) * unit);
    TGPDFDataRef record;
    record.SetPDFData(pdf);
    record.SetDestRect(place);
    record.SetCropRect(crop);
    object.SetObjectType(T::pdf);
    object.SetPDFData(record);
    object.SetRotationAngle(turn * std::numbers::pi / 180);
    return true;
}
