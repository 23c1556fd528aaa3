/*
 * Converts the texts and bitmaps of old records into the text and image data of a TGObject.
 * GetOldText checks the text record, then builds a TGText with the functions of OldTexts.h, either
 * from a styled part or from the record alone; it is reached through the method table for oldText.
 * GetOldBitmap builds a QImage from a pixel map with a color table or from plain bits, and then
 * sets its place, crop and angle. Fields are consumed strictly in stream order, so even a value
 * that nobody needs must be read to reach the next one.
 */
#include "Tessagramdb/Files/OldObjectStreams.h"

#include "QuorCommon/TGLog.h"
#include "Strokeworks/PixMap.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Files/CFontMapper.h"
#include "Tessagramdb/Files/OldTexts.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"

#include <QPainter>

// Converts kinds of objects that only old drawings contain while reading them.

namespace {

// Texts

/// Whether the fields of an old text record are within these limits. Otherwise the record is damaged.
bool IsValidTextRecord(const QByteArray& record)
{
    struct Limit
    {
        // Offsets count bytes from the start of the record, and both limits are themselves
        // allowed.
        int offset, least, most;
    };
    constexpr int kMost = 32767;
    constexpr Limit kLimits[] = {{40, -1, 1},   {42, -3, 3},   {50, -100, 100}, {52, -1, 100},
                                 {54, -1, 400}, {56, -1, 300}, {58, 0, kMost}};
    constexpr double kMostAngle = 1000;

    TGSimpleStream stream(record, TGStreamBase::kNoHeader);
    const TGRect bounds = stream.GetTGRect();
    const double angle = stream.GetDouble();
    // The comparisons are written so that a NaN fails them, too.
    bool valid = bounds.Height() >= 1 && bounds.Width() >= 1 && std::abs(angle) <= kMostAngle;
    for (const Limit& limit : kLimits) {
        stream.SeekPos(limit.offset);
        const int value = stream.GetSInt16();
        valid = valid && value >= limit.least && value <= limit.most;
    }
    return valid && stream.Good();
}

// A stored run has only a start, so its length follows from the start of the next one, and the
// last run reaches the end of the text. With 12 bytes of text, starts of 0, 5 and 9 give lengths
// of 5, 4 and 3.
std::vector<OldStyledText::Run> GetStyleRuns(const QByteArray& scrap, int length, CFontMapper* fonts)
{
    constexpr qint64 kRunSize = 20;
    TGSimpleStream stream(scrap, TGStreamBase::kNoHeader);
    std::vector<OldStyledText::Run> runs;
    const qint16 count = stream.GetSInt16();
    // The count comes from the file, so it is checked against the run size before the loop. The 20
    // bytes are the fields read below: 4 + 2 + 2 + 2 + 1 + 1 + 2, and 6 for the color.
    if (!stream.CheckCount(count, kRunSize))
        return runs;
    for (qint16 i = 0; i < count; ++i) {
        OldStyledText::Run run;
        // Clamping keeps the ranges inside the text, and the length of the last run from becoming
        // negative.
        run.start = std::clamp(stream.GetSInt32(), 0, length);
        stream.GetSInt16(); // line height and ascent
        stream.GetSInt16();
        const qint16 font = stream.GetSInt16();
        run.font = fonts ? fonts->GetFontIdentity(font) : font;
        run.face = stream.GetUInt8();
        stream.GetUInt8();
        run.size = stream.GetSInt16();
        run.color = stream.GetRGBColor();
        // A start that goes back, such as 3 after 8, gives the earlier run a length of 0 instead
        // of -5.
        if (!runs.empty())
            runs.back().length = std::max(run.start - runs.back().start, 0);
        runs.push_back(run);
    }
    if (!runs.empty())
        runs.back().length = length - runs.back().start;
    return runs;
}

std::unique_ptr<TGText> GetStyledText(TGStreamBase& stream)
{
    OldStyledText styled;
    stream.GetSInt32(); // flags
    styled.viewRect = stream.GetTGRect();
    stream.GetTGRect();
    stream.GetDouble(); // zoom
    styled.isCaption = stream.GetBool();
    styled.characters = stream.GetData();
    // The characters must be read first, because their number limits the runs.
    styled.runs = GetStyleRuns(stream.GetData(), int(styled.characters.size()), stream.FontMap());
    for (int i = 0; i < 3; ++i)
        stream.GetData(); // embedded objects, paragraphs, rulers
    const double angle = stream.GetDouble();
    return CreateAdvancedTextFromWEHandle(styled, angle);
}

// The styled part takes precedence; the record supplies the text only if there is none. Without
// either, the object becomes empty.
void GetOldText(TGObject* object, TGStreamBase& stream)
{
    QByteArray record = stream.GetData();
    // A damaged record is dropped, but reading continues, because the flag and perhaps a styled
    // part still follow in the stream. A styled text then appears with the red fill set here.
    if (!record.isNull() && !IsValidTextRecord(record)) {
        TGLogError("An old text is damaged.");
        record = {};
        object->SetFillPattern(kBlackPat());
        object->SetFillColor(kRedColor());
    }
    std::unique_ptr<TGText> text;
    if (stream.GetBool())
        text = GetStyledText(stream);
    else if (!record.isNull())
        text = CreateAdvancedTextFromHText2(record);

    if (!text) {
        object->SetObjectType(TGObjectType::empty);
        return;
    }
    object->SetObjectType(TGObjectType::kAdvText);
    TGTextDataRef data;
    // After release() the unique_ptr no longer frees the text; the pointer now belongs to the text
    // data.
    data.SetTGTextPtr(text.release());
    object->SetTextData(data);
}

const TGMethods oldTexts({TGObjectType::oldText}, [](TGMethodTable& table) { table.Get = GetOldText; });

// Bitmaps

constexpr quint16 kIsPixelMap = 0x8000;
// Keeps the low 14 bits, the number of bytes in a row. For example, 0x4004 becomes 4.
constexpr quint16 kRowBytes = 0x3FFF;

// The stream has top before left, unlike the constructor of TGRect, which takes left first.
TGTRect<short> GetPixelRect(TGStreamBase& stream)
{
    TGTRect<short> rect;
    rect.top = stream.GetSInt16();
    rect.left = stream.GetSInt16();
    rect.bottom = stream.GetSInt16();
    rect.right = stream.GetSInt16();
    return rect;
}

/// Creates a pixel map from its record and its color table.
PixMap ReadPixMap(const QByteArray& record, const QByteArray& colors, const QByteArray& pixels)
{
    PixMap map;
    map.pixels = pixels;
    TGSimpleStream fields(record, TGStreamBase::kNoHeader);
    // The record is read by position: row bytes at 8, bounds from 10 to 17, then a jump to the
    // pixel size at 36.
    fields.SeekPos(8);
    map.rowBytes = fields.GetUInt16();
    map.bounds = GetPixelRect(fields);
    fields.SeekPos(36);
    map.pixelSize = fields.GetSInt16(); // preceded by the kind of pixels
    fields.GetSInt16();
    map.componentSize = fields.GetSInt16();

    constexpr qsizetype kHeader = 8, kEntry = 8;
    TGSimpleStream entries(colors.mid(kHeader), TGStreamBase::kNoHeader);
    // An entry is a 2-byte number, which is ignored, and a 6-byte color, so colors are numbered by
    // their order. A table of 20 bytes gives (20 - 8) / 8 = 1 entry, and one shorter than its
    // header gives none.
    for (qsizetype i = 0; i < (colors.size() - kHeader) / kEntry; ++i) {
        entries.GetSInt16();
        map.colorTable.push_back(entries.GetRGBColor());
    }
    return map;
}

/// Old pixel maps are opaque, even where they are white.
QImage OnWhite(const QImage& image)
{
    if (image.isNull())
        return image;
    QImage opaque(image.size(), QImage::Format_RGB32);
    opaque.fill(Qt::white);
    // The painter is a temporary, so painting has ended before the image is returned.
    QPainter(&opaque).drawImage(0, 0, image);
    return opaque;
}

/// Converts set bits to black pixels; all others are transparent.
QImage BitsToImage(const QByteArray& bits, const TGTRect<short>& bounds, int rowBytes)
{
    const int width = bounds.right - bounds.left;
    const int height = bounds.bottom - bounds.top;
    // The image reads rowBytes * height bytes, so smaller data must not get past this test. A
    // width of 17 needs 3 bytes per row, as 2 bytes hold only 16 pixels. The product is computed
    // as qsizetype so that it cannot overflow an int.
    if (width <= 0 || height <= 0 || rowBytes * 8 < width || bits.size() < qsizetype(rowBytes) * height) {
        TGLogError("An old bitmap does not hold its pixels.");
        return {};
    }
    QImage image(reinterpret_cast<const uchar*>(bits.constData()), width, height, rowBytes,
                 QImage::Format_Mono);
    image.setColorTable({qRgba(0, 0, 0, 0), qRgb(0, 0, 0)});
    // The image above was built on the memory of the bits; the conversion gives the result pixels
    // of its own, which may outlive them.
    return image.convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

} // namespace

void GetOldBitmap(TGObject* object, TGStreamBase& stream)
{
    constexpr qint64 kLastVersionWithWhiteFill = 9;
    stream.GetUInt16(); // transfer mode
    const TGRect crop = stream.GetTGRect();
    const TGRect source = stream.GetSRect();
    const TGTRect<short> bounds = GetPixelRect(stream);
    const quint16 rowBytes = stream.GetUInt16();
    const double angle = stream.GetDouble();
    const QByteArray bits = stream.GetData();

    TGImageDataRef record;
    // The highest bit of the row bytes decides what follows the pixels: two more blocks for a
    // pixel map, or a 4-byte number for plain bits.
    if (rowBytes & kIsPixelMap) {
        const QByteArray pixelMap = stream.GetData();
        const QByteArray colors = stream.GetData();
        record.SetImage(OnWhite(CreateImageFromBitMap(ReadPixMap(pixelMap, colors, bits))));
        object->SetPenPattern(kNonePat());
    } else {
        stream.GetUInt32();
        record.SetImage(BitsToImage(bits, bounds, rowBytes & kRowBytes));
    }
    if (stream.streamVersion <= kLastVersionWithWhiteFill) {
        object->SetFillColor(kWhiteColor());
        object->SetFillPattern(kBlackPat());
    }

    // The destination starts as the pixel bounds and is mapped using the source and crop
    // rectangles, while the crop rectangle itself is stored unchanged.
    TGRect whole(bounds.left, bounds.top, bounds.right, bounds.bottom);
    whole.Map(source, crop);
    record.SetDestRect(whole);
    record.SetCropRect(crop);
    record.SetRotationAngle(angle);
    object->SetImageData(record);
}
