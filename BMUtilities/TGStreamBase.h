#pragma once

#include "BMUtilities/FourCharCode.h"
#include "QuorCommon/TGPoint.h"

#include <QtEndian>
#include <QtGlobal>

#include <bit>
#include <cstring>
#include <map>
#include <memory>
#include <string>
#include <typeinfo>

class CFontMapper;
class QByteArray;
class QString;
class QVariant;
struct PlatformObject;
struct RGBColor;
template <typename T>
class TGTRect;

namespace Platform {
class Color;
class Font;
class PrintInfo;
} // namespace Platform

/// The typed values of every binary format of the system, big-endian, over the bytes of a concrete stream.
/// The stream version decides the width of several fields, so one set of record writers and readers serves
/// every version.
///
/// Reading never fails half way: what the data does not hold reads as 0, an empty or a null value, and Good()
/// tells it afterwards. Counts that a stream gives pass CheckCount before anything is reserved or looped
/// over.
class TGStreamBase
{
public:
    /// A byte offset.
    using Position = qint64;

    /// The offset of a section that was begun and never ended.
    static constexpr Position kNullOffset = 0x7FFFFFF7;

    enum HeaderOptions { kNoHeader = 0, kWithHeader = 1, kHeaderDone = 2 };

    struct SharedStreamOwner
    {
        quint32 classCode = 0;
        std::shared_ptr<void> object;
    };

    qint64 streamVersion = 1;
    qint64 fileVersion = 1;

    TGStreamBase();
    TGStreamBase(const TGStreamBase&) = delete;
    TGStreamBase& operator=(const TGStreamBase&) = delete;
    virtual ~TGStreamBase();

    void IStreamBase(HeaderOptions option, quint32 fileType, qint64 streamVersion, qint64 fileVersion);

    /// False once the data ended before a read was satisfied, named something that is not there, or could not
    /// be had.
    bool Good() const { return !mFailed; }
    /// For readers that find the data damaged.
    void SetFailed() { mFailed = true; }
    /// For damage inside a block of known length: something is missing from what was read, but reading can go
    /// on behind it.
    void NoteLoss() { mHasLoss = true; }
    bool HasLoss() const { return mHasLoss; }

    // The bytes, supplied by the concrete stream.
    virtual void PutChars(const void* bytes, size_t count);
    virtual void GetChars(void* buffer, size_t count);
    /// Where the marker stands next, at or after the start; kNullOffset when it does not come.
    virtual Position SeekMarker(quint32 marker, Position start);
    virtual Position CurPos() const;
    virtual void SeekPos(Position position);
    /// How many bytes can still be read.
    virtual qint64 BytesLeft() const;
    /// Whether so many records of at least so many bytes each can still follow; if not, the stream has
    /// failed.
    bool CheckCount(qint64 count, qint64 bytesEach = 1);

    // The table of font names that old font records refer to.
    virtual void BeginFontMapPut() = 0;
    virtual void EndFontMapPut() = 0;
    virtual void BeginFontMapGet() = 0;
    virtual void EndFontMapGet() = 0;
    virtual CFontMapper* FontMap() = 0;

    // The header of 8 bytes.
    bool UsesHeader() const { return mUsesHeader; }
    quint32 FileType() const { return mFileType; }
    void SetFileType(quint32 type) { mFileType = type; }
    void SetStreamVersion(qint64 version) { streamVersion = version; }
    void SetFileVersion(qint64 version) { fileVersion = version; }
    void WriteHeader();
    void ReadHeader();

    // Numbers.
    void PutBool(bool value) { PutValue<quint8>(value); }
    void PutChar(char value) { PutValue(quint8(value)); }
    void PutSInt8(qint8 value) { PutValue(value); }
    void PutUInt8(quint8 value) { PutValue(value); }
    void PutSInt16(qint16 value) { PutValue(value); }
    void PutUInt16(quint16 value) { PutValue(value); }
    void PutSInt32(qint32 value) { PutValue(value); }
    void PutUInt32(quint32 value) { PutValue(value); }
    void PutSInt64(qint64 value) { PutValue(value); }
    void PutUInt64(quint64 value) { PutValue(value); }
    void PutFloat(float value) { PutValue(std::bit_cast<quint32>(value)); }
    void PutDouble(double value) { PutValue(std::bit_cast<quint64>(value)); }

    bool GetBool() { return GetValue<quint8>() != 0; }
    signed char GetChar() { return GetValue<qint8>(); }
    qint8 GetSInt8() { return GetValue<qint8>(); }
    quint8 GetUInt8() { return GetValue<quint8>(); }
    qint16 GetSInt16() { return GetValue<qint16>(); }
    quint16 GetUInt16() { return GetValue<quint16>(); }
    qint32 GetSInt32() { return GetValue<qint32>(); }
    quint32 GetUInt32() { return GetValue<quint32>(); }
    qint64 GetSInt64() { return GetValue<qint64>(); }
    quint64 GetUInt64() { return GetValue<quint64>(); }
    /// A value that is no number, infinite or out of range reads as 0; the forms with _ give the bits as they
    /// are.
    float GetFloat() { return Validated(GetFloat_()); }
    float GetFloat_() { return std::bit_cast<float>(GetValue<quint32>()); }
    double GetDouble() { return Validated(GetDouble_()); }
    double GetDouble_() { return std::bit_cast<double>(GetValue<quint64>()); }

    // Geometry and colour. The forms with S are 16-bit below stream version 94, and held at the ends
    // of that range.
    void PutTGPoint(const TGTPoint<double>& point);
    void PutTGRect(const TGTRect<double>& rect);
    void PutSPoint(const TGTPoint<double>& point);
    void PutSRect(const TGTRect<double>& rect);
    void PutRGBColor(const RGBColor& color);
    TGTPoint<double> GetTGPoint();
    TGTRect<double> GetTGRect();
    TGTPoint<double> GetSPoint();
    TGTRect<double> GetSRect();
    RGBColor GetRGBColor();

    // Text and blocks of bytes.
    /// At most 255 bytes of Mac OS Roman; "?" stands for what it does not have.
    void PutPStr(const QString& text);
    QString GetPStr();
    /// Only up to stream version 69.
    void PutString(const std::string& bytes);
    std::string GetString();
    /// UTF-8 in a block. Null and empty stay apart, here and in the blocks.
    void PutQString(const QString& text);
    QString GetQString();
    void PutData(const QByteArray& data);
    QByteArray GetData();
    /// With a length of 64 bits.
    void PutDataBig(const QByteArray& data);
    QByteArray GetDataBig();

    // Sections. A marker is a four-character code.
    void PutMarker(quint32 marker) { PutUInt32(marker); }
    /// Logs a marker that no format knows, and returns it in every case.
    quint32 GetMarker();
    /// Begins a section that readers can skip; UpdateOffset with the position it returns ends it.
    Position WriteNullOffset();
    void WriteNullOffset(Position& where) { where = WriteNullOffset(); }
    void UpdateOffset(Position where);
    Position ReadOffset();
    void SkipSection();

    // Objects that several records point to: written once, then named by their number in order of writing.
    // Writer and reader add an object before its body.
    /// Writes null, or the number of an object written before, and returns true. After false the caller adds
    /// the object and writes it.
    template <typename T>
    bool PutReference(const T* object)
    {
        return PutReference(object, typeid(T));
    }
    template <typename T>
    void AddReference(const T* object)
    {
        AddReference(object, typeid(T));
    }
    /// Null, and the stream has failed, when the number read names no object of this type.
    template <typename T>
    T* GetReference()
    {
        return static_cast<T*>(const_cast<void*>(GetReference(typeid(T))));
    }
    /// Those of the objects above that are held by shared pointer.
    std::map<const void*, SharedStreamOwner> sharedOwners;

    // Values held by shared pointer, each kind with its own class code. Writer and reader add a value after
    // its body. An impossible tag, number or class code throws std::runtime_error.
    using SharedObject = std::shared_ptr<const void>;
    bool PutRCPReference(const SharedObject& object, quint32 classCode);
    bool GetRCPReference(SharedObject& object, quint32 classCode);
    void AddRCPReference(const SharedObject& object, quint32 classCode);

    // Fonts, and colours, dictionaries and print settings, which are written once; a null one is legal.
    void PutPlatformObject(const PlatformObject& object);
    PlatformObject GetPlatformObject();
    void PutColor(const Platform::Color& color);
    Platform::Color GetColor();
    void PutFont(const Platform::Font& font);
    Platform::Font GetFont();
    /// A map, or invalid for none.
    void PutDictionary(const QVariant& dictionary);
    QVariant GetDictionary();
    void PutPrintInfo(const Platform::PrintInfo& info);
    Platform::PrintInfo GetPrintInfo();

protected:
    /// The bytes that can be written and read in place: a value that fits between the position and the limit
    /// needs no call of PutChars or GetChars. Limits of 0 send everything there.
    char* mBytes = nullptr;
    Position mPosition = 0;
    Position mPutLimit = 0;
    Position mGetLimit = 0;

    bool mHeaderRead = true;
    bool mHeaderWritten = true;

private:
    template <typename T>
    void PutValue(T value)
    {
        const T bigEndian = qToBigEndian(value);
        if (mPutLimit - mPosition >= Position(sizeof(T))) {
            std::memcpy(mBytes + mPosition, &bigEndian, sizeof(T));
            mPosition += sizeof(T);
        } else {
            PutChars(&bigEndian, sizeof(T));
        }
    }

    template <typename T>
    T GetValue()
    {
        T bigEndian = 0;
        if (mGetLimit - mPosition >= Position(sizeof(T))) {
            std::memcpy(&bigEndian, mBytes + mPosition, sizeof(T));
            mPosition += sizeof(T);
        } else {
            GetChars(&bigEndian, sizeof(T));
        }
        return qFromBigEndian(bigEndian);
    }

    template <typename Float>
    static Float Validated(Float value)
    {
        ValidateFloat(value);
        return value;
    }

    void PutBlock(const QByteArray& data, bool wide);
    QByteArray GetBlock(bool wide);

    bool PutReference(const void* object, const std::type_info& type);
    void AddReference(const void* object, const std::type_info& type);
    const void* GetReference(const std::type_info& type);

    struct References;
    std::unique_ptr<References> mReferences;
    quint32 mFileType = 0;
    bool mUsesHeader = false;
    bool mFailed = false;
    bool mHasLoss = false;
};

/// For doubles in blocks of raw big-endian bytes; the first validates as GetDouble does.
double DoubleToHost(double bigEndian);
double HostToDouble(double value);
