#pragma once

#include "BMUtilities/TGStreamBase.h"

#include <QByteArray>
#include <QUrl>

#include <memory>

class QIODevice;

/// The concrete stream, over bytes in memory: empty and growing for writing, given or loaded from a file for
/// reading.
class TGSimpleStream : public TGStreamBase
{
public:
    /// Bits of the mode word of a file stream; without kRead it writes.
    enum Mode : unsigned { kWrite = 0, kRead = 8 };

    /// For writing.
    explicit TGSimpleStream(HeaderOptions option);
    /// For reading. A header is read at once, so that the versions are known.
    TGSimpleStream(const QByteArray& data, HeaderOptions option);
    /// For reading a file that stays open, a piece at a time: a large drawing never lies in memory twice.
    TGSimpleStream(QIODevice& file, HeaderOptions option);
    /// On a file. To recognise its type, the first block is enough. A file written to needs Close.
    TGSimpleStream(const QUrl& url, unsigned mode, bool firstBlockOnly, HeaderOptions option);
    ~TGSimpleStream() override;

    void PutChars(const void* bytes, size_t count) override;
    void GetChars(void* buffer, size_t count) override;
    Position SeekMarker(quint32 marker, Position start) override;
    Position CurPos() const override;
    void SeekPos(Position position) override;
    qint64 BytesLeft() const override;

    /// Keeps room for the place of the font table, which EndFontMapPut writes.
    void BeginFontMapPut() override;
    void EndFontMapPut() override;
    /// Reads the font table ahead; it counts until EndFontMapGet, which passes over it.
    void BeginFontMapGet() override;
    void EndFontMapGet() override;
    /// Null outside these calls.
    CFontMapper* FontMap() override;

    qint64 StreamSize() const;
    /// The bytes written so far, or those being read.
    QByteArray StreamData();
    std::string StringBuffer();

    /// Replaces the file of a stream made for writing, whole or not at all; true when it is safely there. A
    /// stream that has failed leaves the file as it is.
    bool Close();

private:
    void ISimpleStream(HeaderOptions option);
    void ReadFrom(const QByteArray& data);
    /// Whether the next bytes are in memory, fetched if need be.
    bool Holds(Position count);

    QByteArray mData; // while writing, longer than what is written
    Position mSize = 0;
    QIODevice* mFile = nullptr; // then the data is one piece of it
    Position mPieceStart = 0;
    QUrl mUrl;
    bool mWritable = false;
    std::unique_ptr<CFontMapper> mFontMap;
    Position mFontMapOffset = 0;
};
