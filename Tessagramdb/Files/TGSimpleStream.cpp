/*
 * Implements a stream over a buffer in memory, which holds either all the data or one piece of an
 * open file. mPosition counts from the start of the buffer, and mPieceStart is where the buffer
 * begins in the file, or 0 without a file. mPutLimit and mGetLimit tell how far mBytes may be used
 * directly; setting one to 0 makes the next access go through PutChars or Holds, which renew them.
 * A stream that writes to a URL collects everything in memory until Close.
 */
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Files/FormatVersion.h"

#include "Platform/Memory.h"
#include "Platform/ReplaceFile.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Files/CFontMapper.h"

#include <QFile>

#include <algorithm>
#include <utility>

namespace {

constexpr quint32 kUnknownFileType = FourCharCode("????");
constexpr qint64 kCurrentFileVersion = 910;
constexpr qint64 kFirstBlockSize = 1024;
constexpr qint64 kSmallestBuffer = 4096;
constexpr qint64 kPieceSize = 1 << 20;

} // namespace

TGSimpleStream::TGSimpleStream(HeaderOptions option)
{
    ISimpleStream(option);
    mWritable = true;
}

TGSimpleStream::TGSimpleStream(const QByteArray& data, HeaderOptions option)
{
    ISimpleStream(option);
    ReadFrom(data);
}

TGSimpleStream::TGSimpleStream(QIODevice& file, HeaderOptions option)
{
    ISimpleStream(option);
    if (file.size() == 0) { // some files do not report their size
        ReadFrom(file.readAll());
        return;
    }
    // Only the pointer is kept, so the file must outlive the stream. The size must be known before
    // ReadHeader, because Holds loads nothing beyond it.
    mFile = &file;
    mSize = file.size();
    ReadHeader();
}

TGSimpleStream::TGSimpleStream(const QUrl& url, unsigned mode, bool firstBlockOnly, HeaderOptions option)
    : mUrl(url)
{
    ISimpleStream(option);
    // No file is opened or changed here; that is left to Close.
    if (!(mode & kRead)) {
        mWritable = true;
        return;
    }
    QFile file(url.toLocalFile());
    if (file.open(QIODevice::ReadOnly))
        ReadFrom(firstBlockOnly ? file.read(kFirstBlockSize) : file.readAll());
    // One test covers a failed open as well as a failed read.
    if (file.error() != QFileDevice::NoError) {
        TGLog("Can't open file. error: %s", qUtf8Printable(file.errorString()));
        SetFailed();
    }
}

TGSimpleStream::~TGSimpleStream() = default;

void TGSimpleStream::ISimpleStream(HeaderOptions option)
{
    if (option == kWithHeader)
        IStreamBase(option, kUnknownFileType, FormatVersion::kCurrent, kCurrentFileVersion);
    else
        IStreamBase(option, 0, 1, 1);
}

void TGSimpleStream::ReadFrom(const QByteArray& data)
{
    // QByteArray shares its bytes, so this does not duplicate the data. Calling data() instead of
    // constData() below could.
    mData = data;
    mSize = data.size();
    mBytes = const_cast<char*>(mData.constData()); // never written to, since mPutLimit stays 0
    ReadHeader();
}

void TGSimpleStream::PutChars(const void* bytes, size_t count)
{
    Q_ASSERT(mWritable);
    // Must precede the calculation of the size and the end, which have to include the header.
    if (!mHeaderWritten)
        WriteHeader();
    // Must come before mPutLimit changes: while the limit is above 0, everything up to mPosition
    // counts as written.
    mSize = StreamSize();
    const Position end = mPosition + Position(count);
    // A first write of 10 bytes allocates 4096. When these are full, 10 more bytes need 4106, and
    // the buffer grows to 4 * 4096 = 16384.
    if (end > mData.size()) {
        // New memory takes longer than writing to it, so the buffer grows rarely, and in large pages.
        QByteArray larger(std::max({end, 4 * mData.size(), kSmallestBuffer}), Qt::Uninitialized);
        Platform::UseLargePages(larger.data(), std::size_t(larger.size()));
        std::memcpy(larger.data(), mData.constData(), std::size_t(mSize));
        mData.swap(larger);
    }
    // If a caller still holds the array from StreamData, data() makes a separate copy first, so
    // the caller's bytes do not change.
    mBytes = mData.data();
    mPutLimit = mData.size();
    // After a seek beyond the end, the gap contains uninitialized memory. With a size of 100 and a
    // position of 150, bytes 100 to 149 are cleared.
    if (mPosition > mSize)
        std::memset(mBytes + mSize, 0, mPosition - mSize);
    if (bytes)
        std::memcpy(mBytes + mPosition, bytes, count);
    else
        std::memset(mBytes + mPosition, 0, count);
    mPosition = end;
}

void TGSimpleStream::GetChars(void* buffer, size_t count)
{
    ReadHeader();
    // A read is all or nothing: if too few bytes are left, the buffer is zeroed, the position
    // stays, and the stream fails.
    if (Holds(Position(count))) {
        std::memcpy(buffer, mBytes + mPosition, count);
        mPosition += Position(count);
        return;
    }
    std::memset(buffer, 0, count);
    SetFailed();
}

bool TGSimpleStream::Holds(Position count)
{
    if (mFile && count > mData.size() - mPosition && count <= BytesLeft()) {
        // The new piece starts at the current position, so a value is never split. With 6 bytes
        // left in the piece and 16 wanted, those 6 are loaded again with what follows. A request
        // above kPieceSize is loaded whole.
        mPieceStart += std::exchange(mPosition, 0);
        const Position wanted = std::min(std::max(count, kPieceSize), mSize - mPieceStart);
        mData.resize(wanted);
        mBytes = mData.data();
        const Position read = mFile->seek(mPieceStart) ? mFile->read(mBytes, wanted) : 0;
        if (read < wanted) { // the file has become shorter, or cannot be read
            mData.truncate(std::max<Position>(read, 0));
            // With the smaller size, BytesLeft shrinks too, so later requests beyond the end fail
            // without another attempt to load.
            mSize = mPieceStart + mData.size();
        }
    }
    // In a buffer that is being written, the limit is the written size, not the buffer's, whose
    // rest is uninitialized.
    mGetLimit = mFile ? mData.size() : StreamSize();
    return count <= mGetLimit - mPosition;
}

TGStreamBase::Position TGSimpleStream::SeekMarker(quint32 marker, Position start)
{
    const quint32 bigEndian = qToBigEndian(marker);
    const QByteArrayView wanted(reinterpret_cast<const char*>(&bigEndian), sizeof bigEndian);
    // Searches all the data, not just the loaded piece, so the result counts from the start of the
    // stream.
    const Position found = StreamData().indexOf(wanted, std::max<Position>(start, 0));
    return found < 0 ? kNullOffset : found;
}

TGStreamBase::Position TGSimpleStream::CurPos() const
{
    return mPieceStart + mPosition;
}

void TGSimpleStream::SeekPos(Position position)
{
    if (position == kNullOffset)
        return;
    // Keeps the size before the position moves. If mSize is still 100 after direct writes up to
    // 500, going back to 20 would otherwise lose the last 400 bytes.
    mSize = StreamSize();
    if (position < 0 || (position > mSize && !mWritable)) {
        SetFailed();
        position = mSize; // so that nothing can be read there
    }
    mPosition = position - mPieceStart;
    if (mFile && (mPosition < 0 || mPosition > mData.size())) { // in another part of the file
        mData.clear();
        mGetLimit = 0;
        mPieceStart = position;
        mPosition = 0;
    }
    if (position > mSize)
        mPutLimit = 0; // the gap is filled by the next write
}

qint64 TGSimpleStream::BytesLeft() const
{
    return std::max<qint64>(StreamSize() - CurPos(), 0);
}

void TGSimpleStream::BeginFontMapPut()
{
    mFontMap = std::make_unique<CFontMapper>();
    mFontMapOffset = WriteNullOffset();
}

void TGSimpleStream::EndFontMapPut()
{
    // The reserved offset now leads here, to a second offset that leads past the table.
    // BeginFontMapGet follows the first, and EndFontMapGet uses the second to skip the table.
    UpdateOffset(mFontMapOffset);
    const Position section = WriteNullOffset();
    mFontMap->WriteFontTable(*this);
    UpdateOffset(section);
    mFontMap.reset();
}

void TGSimpleStream::BeginFontMapGet()
{
    const Position table = ReadOffset();
    if (table == kNullOffset)
        return;
    const Position next = CurPos();
    SeekPos(table);
    // Passes the second offset, so that the font mapper starts at the table itself.
    ReadOffset();
    mFontMap = std::make_unique<CFontMapper>(*this);
    SeekPos(next);
}

void TGSimpleStream::EndFontMapGet()
{
    SkipSection();
    if (mFontMap)
        mFontMap->ReportUnmappedFonts();
    mFontMap.reset();
}

CFontMapper* TGSimpleStream::FontMap()
{
    return mFontMap.get();
}

qint64 TGSimpleStream::StreamSize() const
{
    // The size does not include the latest writes yet.
    return mPutLimit > 0 ? std::max(mSize, mPosition) : mSize;
}

QByteArray TGSimpleStream::StreamData()
{
    // This moves the position of the file, which does no harm because Holds seeks before it reads.
    if (mFile)
        return mFile->seek(0) ? mFile->readAll() : QByteArray();
    if (mWritable) {
        mSize = StreamSize();
        mPutLimit = 0; // the next write must copy the returned data
        mData.resize(mSize);
        mBytes = mData.data();
    }
    return mData;
}

std::string TGSimpleStream::StringBuffer()
{
    return StreamData().toStdString();
}

bool TGSimpleStream::Close()
{
    // There is nothing to store for a stream that reads or has no URL, so this counts as success.
    if (!mWritable || mUrl.isEmpty())
        return true;
    if (!Good())
        return false;
    const bool good = Platform::ReplaceFile(mUrl.toLocalFile(), StreamData());
    if (!good) {
        TGLog("writeToURL:atomically good: %d", good);
        SetFailed();
    }
    return good;
}
