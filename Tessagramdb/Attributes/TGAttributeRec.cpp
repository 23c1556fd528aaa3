/*
 * Stores the attributes of an object and converts them to and from streams and dictionaries.
 * Numbers lie in the record itself, while colors, patterns, dashes and the like are handles to
 * shared resources, which may be null and are replaced rather than edited. Put() and Get() must
 * stay mirror images, with later fields guarded by the stream version. The dictionary conversions
 * share the table in ForEachValue(), and SelfHashID() relies on the sharing by hashing addresses.
 */
#include "Tessagramdb/Attributes/TGAttributeRec.h"

#include "Kitextras/RGBColor.h"
#include "QuorCommon/Crc64.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGDashedLine.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGLineEndType.h"
#include "Tessagramdb/Attributes/TGLiveArea.h"
#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Attributes/TGShadow.h"
#include "Tessagramdb/Attributes/TGTextOnPath.h"
#include "Tessagramdb/Files/DictionaryAdapter.h"
#include "Tessagramdb/Files/SharedResourceStreams.h"

namespace {

// The first stream version that contains each field.
constexpr qint64 kFirstVersionWithSharedColors = 20;
constexpr qint64 kFirstVersionWithShadow = 24;
constexpr qint64 kFirstVersionWithGradient = 49;
constexpr qint64 kFirstVersionWithEndCaps = 52;
constexpr qint64 kFirstVersionWithLiveArea = 64;
constexpr qint64 kFirstVersionWithTextOnPath = 70;

// Streams before version 20 have only plain RGB values and cannot say that a color is missing: a
// null color is written as a default RGBColor, and GetColor() makes a real color of it.
void PutColor(TGStreamBase& stream, const TGSharedResource<TGColor>& color)
{
    if (stream.streamVersion >= kFirstVersionWithSharedColors)
        PutRCP(stream, color);
    else
        stream.PutRGBColor(color ? RGBColor(*color) : RGBColor());
}

void GetColor(TGStreamBase& stream, TGSharedResource<TGColor>& color)
{
    if (stream.streamVersion >= kFirstVersionWithSharedColors)
        GetRCP(stream, color);
    else
        color = TGSharedResource<TGColor>(TGColor(stream.GetRGBColor()));
}

/// Converts the code of a cap or join. Damaged files may contain any number; those become the plain form.
template <typename Code>
Code KnownCode(int code)
{
    // Accepts -1 to 2, so 2 stays 2 and 3 becomes 0.
    return Code(code >= -1 && code <= 2 ? code : 0);
}

} // namespace

TGAttributeRec::TGAttributeRec()
    : mPenColor(kBlackColor()), mFillColor(kWhiteColor()), mOverPrintColor(kWhiteColor())
{
}

// Built once, on the first call, and shared by all callers. Pen and fill color are null here, so
// code that gets this record must test them before use.
const TGAttributeRec& TGAttributeRec::NullAttributes()
{
    static const TGAttributeRec attributes = [] {
        TGAttributeRec none;
        none.mPenSize = 0;
        none.mPenColor = nullptr;
        none.mFillColor = nullptr;
        none.mEndCaps = TGLineCap::none;
        none.mLineJoin = TGLineJoin::none;
        return none;
    }();
    return attributes;
}

long long TGAttributeRec::HatchOrigin() const
{
    return mHatch ? mHatch->HatchOrigin() : 0;
}

void TGAttributeRec::SetHatchOrigin(long long origin)
{
    if (!mHatch)
        return;
    // Other records may share the hatch, so a copy gets the new origin and replaces the handle in
    // this record only.
    TGHatchRecord hatch(*mHatch);
    hatch.SetHatchOrigin(short(origin));
    SetHatch(TGSharedResource<TGHatchRecord>(hatch));
}

double TGAttributeRec::ScreenPenSize(double minimumThinLine, double zoom, bool wysiwyg) const
{
    return GetScaledPenSize(mPenSize, minimumThinLine, zoom, wysiwyg);
}

unsigned long TGAttributeRec::PenIndex(const std::shared_ptr<SharedResourceTable<TGPenRecord>>& table) const
{
    unsigned long index = 0;
    // A size that is not in the table gives 0, whatever value the search left in index.
    return PenSizeExists(mPenSize, index, table) ? index : 0;
}

// Chains the fields into one checksum, so the order of the calls is part of the result. Because of
// the addresses, the value holds only within the running program and while the resources exist; it
// cannot identify attributes in a file.
quint64 TGAttributeRec::SelfHashID() const
{
    quint64 hash = 0;
    const auto add = [&hash](const auto&... values) { ((hash = crc64(hash, &values, sizeof values)), ...); };
    // Equal values are the same object, so its address identifies a value of any size.
    const auto addIdentity = [&add](const auto&... handles) {
        // The cast passes the pointer itself, so add() hashes the bytes of the address and not the
        // value behind it.
        add(static_cast<const void*>(handles.get())...);
    };
    add(mPenAlpha, mFillAlpha, mPenSize, mOverPrint);
    addIdentity(mPenColor, mFillColor, mOverPrintColor, mPenPattern, mFillPattern, mArrow1, mArrow2, mDash,
                mHatch, mShadow, mGradient, mLiveArea, mTextOnPath);
    add(mEndCaps, mLineJoin, mFlags);
    return hash;
}

// The fields are written without names, so their order and width are the format, and Get() must
// read the same ones. Opacities and weight are narrowed to single precision: 0.1 comes back as
// about 0.1000000015.
void TGAttributeRec::Put(TGStreamBase& stream) const
{
    const qint64 version = stream.streamVersion;
    stream.PutFloat(float(mPenAlpha));
    stream.PutFloat(float(mPenSize));
    stream.PutSInt16(qint16(mLineJoin));
    // The cap is stored one lower here, so 2 becomes 1, and Get() adds the 1 again. From version
    // 52 on, the plain value follows in a field of its own, which then overrides this one.
    stream.PutSInt16(qint16(int(mEndCaps) - 1));
    PutColor(stream, mOverPrintColor);
    PutColor(stream, mPenColor);
    PutColor(stream, mFillColor);
    stream.PutFloat(float(mFillAlpha));
    stream.PutUInt16(mFlags);
    PutRCP(stream, mPenPattern);
    PutRCP(stream, mFillPattern);
    PutRCP(stream, mArrow1);
    PutRCP(stream, mArrow2);
    PutRCP(stream, mDash);
    PutRCP(stream, mHatch);
    if (version >= kFirstVersionWithShadow)
        PutRCP(stream, mShadow);
    if (version >= kFirstVersionWithGradient)
        PutRCP(stream, mGradient);
    if (version >= kFirstVersionWithEndCaps)
        stream.PutSInt8(qint8(mEndCaps));
    if (version >= kFirstVersionWithLiveArea)
        PutRCP(stream, mLiveArea);
    if (version >= kFirstVersionWithTextOnPath)
        PutRCP(stream, mTextOnPath);
}

void TGAttributeRec::Get(TGStreamBase& stream)
{
    const qint64 version = stream.streamVersion;
    mPenAlpha = stream.GetFloat();
    mPenSize = stream.GetFloat();
    // The stream has no field for this number, so it gets a fixed value.
    mOverPrint = 0;
    mLineJoin = KnownCode<TGLineJoin>(stream.GetSInt16());
    mEndCaps = KnownCode<TGLineCap>(stream.GetSInt16() + 1);
    GetColor(stream, mOverPrintColor);
    GetColor(stream, mPenColor);
    GetColor(stream, mFillColor);
    mFillAlpha = stream.GetFloat();
    mFlags = stream.GetUInt16();
    GetRCP(stream, mPenPattern);
    GetRCP(stream, mFillPattern);
    GetRCP(stream, mArrow1);
    GetRCP(stream, mArrow2);
    GetRCP(stream, mDash);
    GetRCP(stream, mHatch);
    // A stream older than a field leaves that field as it was in the record.
    if (version >= kFirstVersionWithShadow)
        GetRCP(stream, mShadow);
    if (version >= kFirstVersionWithGradient)
        GetRCP(stream, mGradient);
    if (version >= kFirstVersionWithEndCaps)
        mEndCaps = KnownCode<TGLineCap>(stream.GetSInt8());
    if (version >= kFirstVersionWithLiveArea)
        GetRCP(stream, mLiveArea);
    if (version >= kFirstVersionWithTextOnPath)
        GetRCP(stream, mTextOnPath);
    // The fields above are assigned directly, so the record is marked as changed once, after the
    // last of them.
    SetChanged();
}

// Conversion to and from dictionaries

namespace {

/// Calls the action with each value's key, getter and setter, and the adapter's functions that store and find
/// it.
template <typename Action>
void ForEachValue(Action action)
{
    using R = TGAttributeRec;
    using A = DictionaryAdapter;
    // One line per shared value serves both conversions to a dictionary and the one back. The
    // types of the member pointers vary from value to value, so an action needs auto parameters.
    // Under a renamed key, entries in existing dictionaries would no longer be found.
    action("penColorID", &R::PenColor, &R::SetPenColor, &A::PutColor, &A::GetColor);
    action("fillColorID", &R::FillColor, &R::SetFillColor, &A::PutColor, &A::GetColor);
    action("overPrintColorID", &R::OverPrintColor, &R::SetOverPrintColor, &A::PutColor, &A::GetColor);
    action("penPatternID", &R::PenPattern, &R::SetPenPattern, &A::PutPattern, &A::GetPattern);
    action("fillPatternID", &R::FillPattern, &R::SetFillPattern, &A::PutPattern, &A::GetPattern);
    action("arrow1ID", &R::Arrow1, &R::SetArrow1, &A::PutLineEnd, &A::GetLineEnd);
    action("arrow2ID", &R::Arrow2, &R::SetArrow2, &A::PutLineEnd, &A::GetLineEnd);
    action("dashID", &R::Dash, &R::SetDash, &A::PutDash, &A::GetDash);
    action("hatchID", &R::Hatch, &R::SetHatch, &A::PutHatch, &A::GetHatch);
    action("shadowID", &R::Shadow, &R::SetShadow, &A::PutShadow, &A::GetShadow);
    action("gradientID", &R::Gradient, &R::SetGradient, &A::PutGradient, &A::GetGradient);
    action("liveAreaID", &R::LiveArea, &R::SetLiveArea, &A::PutLiveArea, &A::GetLiveArea);
    action("textOnPathID", &R::TextOnPath, &R::SetTextOnPath, &A::PutTextOnPath, &A::GetTextOnPath);
}

QVariantMap Numbers(const TGAttributeRec& attributes, std::uint16_t flags)
{
    return {
        {"penAlpha", attributes.PenAlpha()},
        {"fillAlpha", attributes.FillAlpha()},
        {"penSize", attributes.PenSize()},
        {"overPrint", attributes.OverPrint()},
        {"endCaps", qlonglong(attributes.EndCaps())},
        {"lineJoin", qlonglong(attributes.LineJoin())},
        {"flags", qlonglong(flags)},
    };
}

} // namespace

TGAttributeRec::operator QVariantMap() const
{
    QVariantMap dictionary = Numbers(*this, mFlags);
    // Stores only the hash key of each shared value, without handing the value to an adapter; null
    // handles get no entry.
    ForEachValue([&](const char* key, auto get, auto, auto, auto) {
        if (const auto& value = (this->*get)())
            dictionary.insert(key, value->HashKey());
    });
    return dictionary;
}

QVariantMap TGAttributeRec::NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const
{
    QVariantMap dictionary = Numbers(*this, mFlags);
    // Unlike the conversion above, this passes each value to the adapter and stores the identifier
    // that it returns, by which the constructor finds the value again.
    ForEachValue([&](const char* key, auto get, auto, auto put, auto) {
        if (const auto& value = (this->*get)())
            dictionary.insert(key, (adapter->*put)(value));
    });
    return dictionary;
}

// Absent entries keep the defaults, and an invalid dictionary is logged and gives a default
// record.
TGAttributeRec::TGAttributeRec(DictionaryAdapter* adapter, const QVariant& dictionary) : TGAttributeRec()
{
    if (!dictionary.isValid()) {
        TGLogError("NULL dictionary");
        return;
    }
    const QVariantMap entries = dictionary.toMap();
    GetDictionaryValueIf(entries.value("penAlpha"), mPenAlpha);
    GetDictionaryValueIf(entries.value("fillAlpha"), mFillAlpha);
    GetDictionaryValueIf(entries.value("penSize"), mPenSize);
    GetDictionaryValueIf(entries.value("overPrint"), mOverPrint);
    GetDictionaryValueIf(entries.value("flags"), mFlags);
    if (int caps; GetDictionaryValueIf(entries.value("endCaps"), caps))
        mEndCaps = TGLineCap(caps);
    if (int join; GetDictionaryValueIf(entries.value("lineJoin"), join))
        mLineJoin = TGLineJoin(join);
    ForEachValue([&](const char* key, auto, auto set, auto, auto find) {
        if (const QVariant id = entries.value(key); id.isValid())
            (this->*set)((adapter->*find)(id.toString()));
    });
}
