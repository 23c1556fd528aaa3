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

/// Reads and writes typed values in all binary formats of the program, big-endian. A concrete stream supplies
/// the bytes. The stream version determines the size of several fields, so that the same code can read and
/// write records of all versions.
///
/// Reading never stops halfway. Missing data is read as 0, or as an empty or null value, and Good() returns
/// false afterward. Call CheckCount for each count in a stream before you allocate memory or start a loop.
class TGStreamBase
{
public:
    /// Offset in bytes.
    using Position = qint64;

    /// The offset in a section that was never ended.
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

    /// False after a read beyond the end of the data, after a reference to something that doesn't exist, or
    /// if the data is not accessible.
    bool Good() const { return !mFailed; }
    /// Call this if you find that the data is damaged.
    void SetFailed() { mFailed = true; }
    /// Call this for damage inside a block of known length: something is missing, but reading can continue
    /// after the block.
    void NoteLoss() { mHasLoss = true; }
    bool HasLoss() const { return mHasLoss; }

    // Access to the bytes, implemented by the concrete stream.
    virtual void PutChars(const void* bytes, size_t count);
    virtual void GetChars(void* buffer, size_t count);
    /// The position of the next marker, at or after `start`. Returns kNullOffset if there is none.
    virtual Position SeekMarker(quint32 marker, Position start);
    virtual Position CurPos() const;
    virtual void SeekPos(Position position);
    /// The number of bytes that can still be read.
    virtual qint64 BytesLeft() const;
    /// Whether the remaining data is long enough for this many records with at least this many bytes each. If
    /// not, the stream fails.
    bool CheckCount(qint64 count, qint64 bytesEach = 1);

    // The table of font names to which old font records refer.
    virtual void BeginFontMapPut() = 0;
    virtual void EndFontMapPut() = 0;
    virtual void BeginFontMapGet() = 0;
    virtual void EndFontMapGet() = 0;
    virtual CFontMapper* FontMap() = 0;

    // The 8-byte header.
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
    /// These return 0 for NaN, infinite and out-of-range values. Those with an underscore return the value
    /// unchecked.
    float GetFloat() { return Validated(GetFloat_()); }
    float GetFloat_() { return std::bit_cast<float>(GetValue<quint32>()); }
    double GetDouble() { return Validated(GetDouble_()); }
    double GetDouble_() { return std::bit_cast<double>(GetValue<quint64>()); }

    // Geometry and colors. In stream versions below 94, the functions with an S in their name use 16-bit
    // numbers, and clamp the coordinates.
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

    // Text and byte arrays.
    /// Writes at most 255 bytes in Mac OS Roman. Unsupported characters become "?".
    void PutPStr(const QString& text);
    QString GetPStr();
    /// Only for stream versions up to 69.
    void PutString(const std::string& bytes);
    std::string GetString();
    /// UTF-8. Null and empty text are different, and so are null and empty byte arrays.
    void PutQString(const QString& text);
    QString GetQString();
    void PutData(const QByteArray& data);
    QByteArray GetData();
    /// With a 64-bit length.
    void PutDataBig(const QByteArray& data);
    QByteArray GetDataBig();

    // Sections. Markers are four-character codes.
    void PutMarker(quint32 marker) { PutUInt32(marker); }
    /// Returns the next marker. Logs it if it is unknown.
    quint32 GetMarker();
    /// Begins a section that readers can skip. To end it, pass the returned position to UpdateOffset.
    Position WriteNullOffset();
    void WriteNullOffset(Position& where) { where = WriteNullOffset(); }
    void UpdateOffset(Position where);
    Position ReadOffset();
    void SkipSection();

    // Objects to which several records point. They are written once, and then referred to by their number in
    // the order of writing. Both writer and reader must add an object before its content.
    /// Writes null or the number of an object that has already been written, and returns true. If it returns
    /// false, the caller must add the object and write it.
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
    /// If the number refers to no object of this type, returns null, and the stream fails.
    template <typename T>
    T* GetReference()
    {
        return static_cast<T*>(const_cast<void*>(GetReference(typeid(T))));
    }
    /// The objects above that are owned by shared pointers.
    std::map<const void*, SharedStreamOwner> sharedOwners;

    // Values owned by shared pointers. Each type has its own class code. Both writer and reader must add a
    // value after its content. Invalid tags, numbers and class codes throw std::runtime_error.
    using SharedObject = std::shared_ptr<const void>;
    bool PutRCPReference(const SharedObject& object, quint32 classCode);
    bool GetRCPReference(SharedObject& object, quint32 classCode);
    void AddRCPReference(const SharedObject& object, quint32 classCode);

    // Fonts, colors, dictionaries and print settings. All except fonts are only written once. Null values are
    // allowed.
    void PutPlatformObject(const PlatformObject& object);
    PlatformObject GetPlatformObject();
    void PutColor(const Platform::Color& color);
    Platform::Color GetColor();
    void PutFont(const Platform::Font& font);
    Platform::Font GetFont();
    /// The dictionary is a map, or invalid if there is none.
    void PutDictionary(const QVariant& dictionary);
    QVariant GetDictionary();
    void PutPrintInfo(const Platform::PrintInfo& info);
    Platform::PrintInfo GetPrintInfo();

protected:
    /// Memory for direct access: values that fit between the position and the limit are read and written
    /// without calling GetChars or PutChars. If the limits are 0, those are always called.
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

/// For doubles in raw big-endian blocks. DoubleToHost validates them like GetDouble.
double DoubleToHost(double bigEndian);
double HostToDouble(double value);
