#pragma once

#include "BMUtilities/TGStreamBase.h"

#include <QByteArray>
#include <QUrl>

#include <memory>

class QIODevice;

/// The stream class for data in memory. When writing, it starts empty and grows; when reading, the data is
/// given or loaded from a file.
class TGSimpleStream : public TGStreamBase
{
public:
    /// Flags for the mode of a file stream. Without kRead, the stream writes.
    enum Mode : unsigned { kWrite = 0, kRead = 8 };

    /// Creates a stream for writing.
    explicit TGSimpleStream(HeaderOptions option);
    /// Creates a stream for reading. A header is read immediately, so that the versions are known.
    TGSimpleStream(const QByteArray& data, HeaderOptions option);
    /// Creates a stream for reading a file that stays open. It is read in parts, so that a large drawing is
    /// never in memory twice.
    TGSimpleStream(QIODevice& file, HeaderOptions option);
    /// Creates a stream for a file. The first block is sufficient to recognize its type. After writing, call
    /// Close.
    TGSimpleStream(const QUrl& url, unsigned mode, bool firstBlockOnly, HeaderOptions option);
    ~TGSimpleStream() override;

    void PutChars(const void* bytes, size_t count) override;
    void GetChars(void* buffer, size_t count) override;
    Position SeekMarker(quint32 marker, Position start) override;
    Position CurPos() const override;
    void SeekPos(Position position) override;
    qint64 BytesLeft() const override;

    /// Reserves space for the position of the font table, which EndFontMapPut writes.
    void BeginFontMapPut() override;
    void EndFontMapPut() override;
    /// Reads the font table in advance. It applies until EndFontMapGet, which skips it.
    void BeginFontMapGet() override;
    void EndFontMapGet() override;
    /// Null outside of these calls.
    CFontMapper* FontMap() override;

    qint64 StreamSize() const;
    /// Returns the bytes written so far, or those being read.
    QByteArray StreamData();
    std::string StringBuffer();

    /// For a stream that writes a file: replaces the whole file, or leaves it unchanged. Returns true if the
    /// file has been stored safely. A stream that has failed does not change the file.
    bool Close();

private:
    void ISimpleStream(HeaderOptions option);
    void ReadFrom(const QByteArray& data);
    /// Whether the next bytes are in memory. Loads them if necessary.
    bool Holds(Position count);

    QByteArray mData; // while writing, longer than the written data
    Position mSize = 0;
    QIODevice* mFile = nullptr; // if set, mData is one part of this file
    Position mPieceStart = 0;
    QUrl mUrl;
    bool mWritable = false;
    std::unique_ptr<CFontMapper> mFontMap;
    Position mFontMapOffset = 0;
};
