#include "Tessagramdb/Attributes/TGAttributeRec.h"

#include "Kitextras/RGBColor.h"
#include "QuorCommon/Crc64.h"
#include "Tessagramdb/Attributes/SharedResourceStreams.h"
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

namespace {

// Drawings grew these fields one after the other. None is written for versions before 69.
constexpr qint64 kFirstVersionWithSharedColors = 20;
constexpr qint64 kFirstVersionWithShadow = 24;
constexpr qint64 kFirstVersionWithGradient = 49;
constexpr qint64 kFirstVersionWithEndCaps = 52;
constexpr qint64 kFirstVersionWithLiveArea = 64;
constexpr qint64 kFirstVersionWithTextOnPath = 70;

void GetColor(TGStreamBase& stream, TGSharedResource<TGColor>& color)
{
    if (stream.streamVersion >= kFirstVersionWithSharedColors)
        GetRCP(stream, color);
    else
        color = TGSharedResource<TGColor>(TGColor(stream.GetRGBColor()));
}

} // namespace

TGAttributeRec::TGAttributeRec()
    : mPenColor(kBlackColor()), mFillColor(kWhiteColor()), mOverPrintColor(kWhiteColor())
{
}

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
    return PenSizeExists(mPenSize, index, table) ? index : 0;
}

quint64 TGAttributeRec::SelfHashID() const
{
    quint64 hash = 0;
    const auto add = [&hash](const auto&... values) { ((hash = crc64(hash, &values, sizeof values)), ...); };
    // Equal values are one object, so the address tells them apart however large they are.
    const auto addIdentity = [&add](const auto&... handles) {
        add(static_cast<const void*>(handles.get())...);
    };
    add(mPenAlpha, mFillAlpha, mPenSize, mOverPrint);
    addIdentity(mPenColor, mFillColor, mOverPrintColor, mPenPattern, mFillPattern, mArrow1, mArrow2, mDash,
                mHatch, mShadow, mGradient, mLiveArea, mTextOnPath);
    add(mEndCaps, mLineJoin, mFlags);
    return hash;
}

void TGAttributeRec::Put(TGStreamBase& stream) const
{
    stream.PutFloat(float(mPenAlpha));
    stream.PutFloat(float(mPenSize));
    stream.PutSInt16(qint16(mLineJoin));
    stream.PutSInt16(qint16(int(mEndCaps) - 1));
    PutRCP(stream, mOverPrintColor);
    PutRCP(stream, mPenColor);
    PutRCP(stream, mFillColor);
    stream.PutFloat(float(mFillAlpha));
    stream.PutUInt16(mFlags);
    PutRCP(stream, mPenPattern);
    PutRCP(stream, mFillPattern);
    PutRCP(stream, mArrow1);
    PutRCP(stream, mArrow2);
    PutRCP(stream, mDash);
    PutRCP(stream, mHatch);
    PutRCP(stream, mShadow);
    PutRCP(stream, mGradient);
    stream.PutSInt8(qint8(mEndCaps));
    PutRCP(stream, mLiveArea);
    if (stream.streamVersion >= kFirstVersionWithTextOnPath)
        PutRCP(stream, mTextOnPath);
}

void TGAttributeRec::Get(TGStreamBase& stream)
{
    const qint64 version = stream.streamVersion;
    mPenAlpha = stream.GetFloat();
    mPenSize = stream.GetFloat();
    mOverPrint = 0;
    mLineJoin = TGLineJoin(stream.GetSInt16());
    mEndCaps = TGLineCap(stream.GetSInt16() + 1);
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
    if (version >= kFirstVersionWithShadow)
        GetRCP(stream, mShadow);
    if (version >= kFirstVersionWithGradient)
        GetRCP(stream, mGradient);
    if (version >= kFirstVersionWithEndCaps)
        mEndCaps = TGLineCap(stream.GetSInt8());
    if (version >= kFirstVersionWithLiveArea)
        GetRCP(stream, mLiveArea);
    if (version >= kFirstVersionWithTextOnPath)
        GetRCP(stream, mTextOnPath);
    SetChanged();
}

TGAttributeRec::operator QVariantMap() const
{
    QVariantMap dictionary{
        {"penAlpha", mPenAlpha},      {"fillAlpha", mFillAlpha},        {"penSize", mPenSize},
        {"overPrint", mOverPrint},    {"endCaps", qlonglong(mEndCaps)}, {"lineJoin", qlonglong(mLineJoin)},
        {"flags", qlonglong(mFlags)},
    };
    const auto insert = [&dictionary](const char* key, const auto& value) {
        if (value)
            dictionary.insert(key, value->HashKey());
    };
    insert("penColorID", mPenColor);
    insert("fillColorID", mFillColor);
    insert("overPrintColorID", mOverPrintColor);
    insert("penPatternID", mPenPattern);
    insert("fillPatternID", mFillPattern);
    insert("arrow1ID", mArrow1);
    insert("arrow2ID", mArrow2);
    insert("dashID", mDash);
    insert("hatchID", mHatch);
    insert("shadowID", mShadow);
    insert("gradientID", mGradient);
    insert("liveAreaID", mLiveArea);
    insert("textOnPathID", mTextOnPath);
    return dictionary;
}
