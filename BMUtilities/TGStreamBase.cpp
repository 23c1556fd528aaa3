/*
 * Encodes and decodes the values of a binary stream, using basic functions for bytes and positions
 * whose versions here do nothing or return 0. The stream version determines the width of several
 * fields, so it must be known before they are read or written, either from IStreamBase or from the
 * header. A Get function has to read the same fields in the same order as its Put function.
 * Objects that occur repeatedly are written once and then referred to by number. These numbers
 * only match if reader and writer add their objects in the same order.
 */
#include "BMUtilities/TGStreamBase.h"

#include "BMUtilities/StreamReferences.h"
#include "Kitextras/RGBColor.h"
#include "Kitextras/Strings.h"
#include "QuorCommon/TGLog.h"
#include "QuorCommon/TGRect.h"

#include <QByteArray>
#include <QString>
#include <QStringDecoder>

#include <algorithm>
#include <array>
#include <limits>
#include <stdexcept>

namespace {

// Stream versions in which the size of fields changed.
constexpr qint64 kLastVersionWithByteStrings = 69;
// Offsets take 4 bytes before this version, and 8 bytes from it on.
constexpr qint64 kFirstVersionWithLongOffsets = 83;
constexpr qint64 kFirstVersionWithRealPoints = 94;

// These values are stored in streams, so they must not change. Shared objects have their own
// range, so GetRCPReference notices when it meets the tag of a plain object.
enum ReferenceTag : quint8 {
    kNullObject = 0,
    kNewObject = 1,
    kKnownObject = 2,
    kNullShared = 3,
    kNewShared = 4,
    kKnownShared = 5,
};

constexpr std::array kKnownMarkers = {
    FourCharCode("AROW"), FourCharCode("DASH"), FourCharCode("DMS2"), FourCharCode("DSht"),
    FourCharCode("end_"), FourCharCode("Laye"), FourCharCode("LSet"), FourCharCode("LST_"),
    FourCharCode("LYR_"), FourCharCode("MTab"), FourCharCode("OBJ_"), FourCharCode("PATS"),
    FourCharCode("PENs"), FourCharCode("pltt"), FourCharCode("PPAT"), FourCharCode("RSRC"),
    FourCharCode("TABL"), FourCharCode("TGDB"), FourCharCode("TStl"), FourCharCode("View"),
    FourCharCode("WRul"),
};

qint16 Short(double value)
{
    using Limits = std::numeric_limits<qint16>;
    // Converting a double outside the range of the integer would be undefined, so it is limited
    // first: 40000 becomes 32767.
    return TGTPoint<short>::Truncated(std::clamp<double>(value, Limits::min(), Limits::max()));
}

} // namespace

TGStreamBase::TGStreamBase() : mReferences(std::make_unique<References>()) {}

TGStreamBase::~TGStreamBase() = default;

void TGStreamBase::IStreamBase(HeaderOptions option, quint32 fileType, qint64 newStreamVersion,
                               qint64 newFileVersion)
{
    mUsesHeader = option != kNoHeader;
    // Unless the option is kWithHeader, the header counts as done, and ReadHeader returns at once.
    mHeaderRead = mHeaderWritten = option != kWithHeader;
    mFileType = fileType;
    streamVersion = newStreamVersion;
    fileVersion = newFileVersion;
    mFailed = false;
}

void TGStreamBase::PutChars(const void*, size_t) {}

void TGStreamBase::GetChars(void*, size_t) {}

TGStreamBase::Position TGStreamBase::SeekMarker(quint32, Position)
{
    return 0;
}

TGStreamBase::Position TGStreamBase::CurPos() const
{
    return 0;
}

void TGStreamBase::SeekPos(Position) {}

qint64 TGStreamBase::BytesLeft() const
{
    return 0;
}

bool TGStreamBase::CheckCount(qint64 count, qint64 bytesEach)
{
    // Divides instead of multiplying, because a damaged count times the size could overflow. With
    // 100 bytes left and 8 bytes each, 100 / 8 = 12, so 12 elements pass and 13 fail. The minimum
    // of 1 prevents a division by zero.
    const bool fits = count >= 0 && count <= BytesLeft() / std::max<qint64>(bytesEach, 1);
    if (!fits)
        SetFailed();
    return fits;
}

void TGStreamBase::WriteHeader()
{
    mHeaderWritten = true;
    PutUInt32(mFileType);
    // The header has room for 16 bits per version, and takes 8 bytes in total.
    PutUInt16(quint16(streamVersion));
    PutUInt16(quint16(fileVersion));
}

void TGStreamBase::ReadHeader()
{
    if (mHeaderRead)
        return;
    mHeaderRead = true;
    mFileType = GetUInt32();
    // Replaces the version given to IStreamBase, and thereby decides how the fields after the
    // header are read.
    streamVersion = GetUInt16();
    fileVersion = GetUInt16();
}

void TGStreamBase::PutTGPoint(const TGTPoint<double>& point)
{
    PutDouble(point.h);
    PutDouble(point.v);
}

TGTPoint<double> TGStreamBase::GetTGPoint()
{
    const double h = GetDouble();
    const double v = GetDouble();
    return {h, v};
}

void TGStreamBase::PutTGRect(const TGTRect<double>& rect)
{
    PutDouble(rect.top);
    PutDouble(rect.left);
    PutDouble(rect.bottom);
    PutDouble(rect.right);
}

TGTRect<double> TGStreamBase::GetTGRect()
{
    TGTRect<double> rect;
    rect.top = GetDouble();
    rect.left = GetDouble();
    rect.bottom = GetDouble();
    rect.right = GetDouble();
    return rect;
}

void TGStreamBase::PutSPoint(const TGTPoint<double>& point)
{
    if (streamVersion >= kFirstVersionWithRealPoints) {
        PutTGPoint(point);
        return;
    }
    // The short form has v before h, the reverse of PutTGPoint: h = 10, v = 20 is written as 20,
    // 10. It takes 4 bytes instead of 16.
    PutSInt16(Short(point.v));
    PutSInt16(Short(point.h));
}

TGTPoint<double> TGStreamBase::GetSPoint()
{
    if (streamVersion >= kFirstVersionWithRealPoints)
        return GetTGPoint();
    // Must be read before h, see PutSPoint.
    const double v = GetSInt16();
    const double h = GetSInt16();
    return {h, v};
}

void TGStreamBase::PutSRect(const TGTRect<double>& rect)
{
    if (streamVersion >= kFirstVersionWithRealPoints) {
        PutTGRect(rect);
        return;
    }
    for (const double edge : {rect.top, rect.left, rect.bottom, rect.right})
        PutSInt16(Short(edge));
}

TGTRect<double> TGStreamBase::GetSRect()
{
    if (streamVersion >= kFirstVersionWithRealPoints)
        return GetTGRect();
    TGTRect<double> rect;
    rect.top = GetSInt16();
    rect.left = GetSInt16();
    rect.bottom = GetSInt16();
    rect.right = GetSInt16();
    return rect;
}

void TGStreamBase::PutRGBColor(const RGBColor& color)
{
    PutUInt16(color.red);
    PutUInt16(color.green);
    PutUInt16(color.blue);
}

RGBColor TGStreamBase::GetRGBColor()
{
    RGBColor color;
    color.red = GetUInt16();
    color.green = GetUInt16();
    color.blue = GetUInt16();
    return color;
}

void TGStreamBase::PutPStr(const QString& text)
{
    // The length has to fit in one byte. The text is cut after the conversion, so that the limit
    // applies to the encoded bytes.
    const QByteArray bytes = MacRomanBytes(text).left(255);
    PutUInt8(quint8(bytes.size()));
    PutChars(bytes.constData(), bytes.size());
}

QString TGStreamBase::GetPStr()
{
    QByteArray bytes(GetUInt8(), '\0');
    GetChars(bytes.data(), bytes.size());
    return StringWithMacRoman(bytes);
}

void TGStreamBase::PutString(const std::string& bytes)
{
    // For later versions, neither this function nor GetString touches the stream, not even for the
    // length.
    if (streamVersion > kLastVersionWithByteStrings) {
        TGLogFault("Not supported");
        return;
    }
    constexpr size_t kMostBytes = 0xFFFF;
    // Longer strings are cut to 65535 bytes, the most that the 16-bit length can express.
    const auto size = quint16(std::min(bytes.size(), kMostBytes));
    PutUInt16(size);
    PutChars(bytes.data(), size);
}

std::string TGStreamBase::GetString()
{
    if (streamVersion > kLastVersionWithByteStrings) {
        TGLogFault("Not supported");
        return {};
    }
    std::string bytes(GetUInt16(), '\0');
    GetChars(bytes.data(), bytes.size());
    return bytes;
}

void TGStreamBase::PutQString(const QString& text)
{
    if (text.isNull())
        TGLogFault("data: (null)");
    PutData(text.isNull() ? QByteArray() : text.toUtf8());
}

QString TGStreamBase::GetQString()
{
    const QByteArray bytes = GetData();
    // Stateless makes an incomplete character at the end an error, instead of keeping it for a
    // next call.
    QStringDecoder fromUtf8(QStringDecoder::Utf8, QStringDecoder::Flag::Stateless);
    const QString text = fromUtf8(bytes);
    if (bytes.isNull() || fromUtf8.hasError()) {
        TGLogError("s: (null)");
        return {};
    }
    // Keeps an empty text distinct from a null one, which stands for missing or invalid data.
    return text.isNull() ? QStringLiteral("") : text;
}

void TGStreamBase::PutBlock(const QByteArray& data, bool wide)
{
    // A length of -1 marks null data, and 0 marks empty data, so that both survive a round trip.
    const qint64 length = data.isNull() ? -1 : data.size();
    if (wide)
        PutSInt64(length);
    else
        PutSInt32(qint32(length));
    if (length > 0)
        PutChars(data.constData(), data.size());
}

QByteArray TGStreamBase::GetBlock(bool wide)
{
    constexpr quint32 kNullLength = 0xFFFFFFFF;
    qint64 length = 0;
    if (wide) {
        length = GetSInt64();
    } else {
        // Read without a sign, so that lengths from 2 GB on aren't negative: 0x80000000 is
        // 2147483648 bytes. Only the bits of -1 mean null.
        const quint32 shortLength = GetUInt32();
        length = shortLength == kNullLength ? -1 : qint64(shortLength);
    }
    // Checked before the allocation, since a damaged length could request a huge amount of memory.
    // Null data is no error, but another negative length such as -2 marks the stream as failed.
    if (length == -1 || !CheckCount(length))
        return {};
    QByteArray data(length, Qt::Uninitialized);
    GetChars(data.data(), length);
    return data;
}

void TGStreamBase::PutData(const QByteArray& data)
{
    PutBlock(data, false);
}

QByteArray TGStreamBase::GetData()
{
    return GetBlock(false);
}

void TGStreamBase::PutDataBig(const QByteArray& data)
{
    PutBlock(data, true);
}

QByteArray TGStreamBase::GetDataBig()
{
    return GetBlock(true);
}

quint32 TGStreamBase::GetMarker()
{
    const quint32 marker = GetUInt32();
    // An unknown marker is only logged. The caller still gets it and has to decide what to do.
    if (std::ranges::find(kKnownMarkers, marker) == kKnownMarkers.end())
        TGLogError("GetMarker() =  %s", qUtf8Printable(FourCharCodeText(marker)));
    return marker;
}

// Starts a section that readers can skip. The writer keeps the returned position, writes the
// contents and passes the position to UpdateOffset. If the placeholder is at 100 and the contents
// end at 500, then 500 is stored at 100, and SkipSection jumps there.
TGStreamBase::Position TGStreamBase::WriteNullOffset()
{
    const Position where = CurPos();
    if (streamVersion < kFirstVersionWithLongOffsets)
        PutSInt32(qint32(kNullOffset));
    else
        PutSInt64(kNullOffset);
    return where;
}

void TGStreamBase::UpdateOffset(Position where)
{
    const Position end = CurPos();
    SeekPos(where);
    // Must choose the same width as WriteNullOffset, so the stream version may not change within a
    // section. Otherwise, this would overwrite contents or leave part of the placeholder.
    if (streamVersion < kFirstVersionWithLongOffsets)
        PutSInt32(qint32(end));
    else
        PutSInt64(end);
    SeekPos(end);
}

TGStreamBase::Position TGStreamBase::ReadOffset()
{
    return streamVersion < kFirstVersionWithLongOffsets ? GetSInt32() : GetSInt64();
}

void TGStreamBase::SkipSection()
{
    const Position end = ReadOffset();
    // An end equal to the current position is valid, and means that the section is empty.
    if (end >= CurPos()) {
        SeekPos(end);
        return;
    }
    // If the end is before the start, reading a damaged file could loop endlessly.
    SetFailed();
    SeekPos(CurPos() + BytesLeft());
}

// Returns true if nothing remains to be written. After false, the caller has to write the object
// itself and register it with AddReference. Numbers count from 0 in the order of registration, so
// the third object added is number 2.
bool TGStreamBase::PutReference(const void* object, const std::type_info& type)
{
    if (!object) {
        PutUInt8(kNullObject);
        return true;
    }
    // The type is part of the key because an object and its first member can have the same
    // address.
    const std::optional<quint32> number = mReferences->objects.Find({object, type});
    PutUInt8(number ? kKnownObject : kNewObject);
    if (number)
        PutUInt32(*number);
    return number.has_value();
}

void TGStreamBase::AddReference(const void* object, const std::type_info& type)
{
    mReferences->objects.Add({object, type}, {});
}

const void* TGStreamBase::GetReference(const std::type_info& type)
{
    // Only the number is read here, so the caller must already have read the tag. The type is
    // compared because the caller gets an untyped pointer.
    const auto* entry = mReferences->objects.Entry(GetUInt32());
    if (entry && entry->first.second == type)
        return entry->first.first;
    SetFailed();
    return nullptr;
}

bool TGStreamBase::PutRCPReference(const SharedObject& object, quint32 classCode)
{
    if (!object) {
        PutUInt8(kNullShared);
        return true;
    }
    const std::optional<quint32> number = mReferences->shared.Find({object.get(), classCode});
    PutUInt8(number ? kKnownShared : kNewShared);
    if (number)
        PutUInt32(*number);
    return number.has_value();
}

// Returns true if `object` is final, which includes null. After false, a new object follows: the
// caller has to read it and call AddRCPReference. Unlike GetReference, this reports invalid data
// with exceptions.
bool TGStreamBase::GetRCPReference(SharedObject& object, quint32 classCode)
{
    switch (GetUInt8()) {
    case kNullShared:
        object.reset();
        return true;
    case kNewShared:
        return false;
    case kKnownShared: {
        const auto* entry = mReferences->shared.Entry(GetUInt32());
        if (!entry)
            throw std::runtime_error("Invalid RCP stream reference");
        if (entry->first.second != classCode)
            throw std::runtime_error("RCP stream reference has unexpected class");
        object = entry->second;
        return true;
    }
    default:
        throw std::runtime_error("Invalid RCP stream marker");
    }
}

void TGStreamBase::AddRCPReference(const SharedObject& object, quint32 classCode)
{
    // The address in the key only serves the search when writing. Readers get the stored
    // SharedObject itself.
    mReferences->shared.Add({object.get(), classCode}, object);
}

double DoubleToHost(double bigEndian)
{
    // The parameter holds bytes in stream order, not a usable number, so they are swapped as an
    // integer. ValidateFloat can only judge the value afterwards.
    double value = std::bit_cast<double>(qFromBigEndian(std::bit_cast<quint64>(bigEndian)));
    ValidateFloat(value);
    return value;
}

double HostToDouble(double value)
{
    // The result is only meant to be stored, not calculated with. On a little-endian machine, the
    // bits of 1.0, 0x3FF0000000000000, become 0x000000000000F03F.
    return std::bit_cast<double>(qToBigEndian(std::bit_cast<quint64>(value)));
}
