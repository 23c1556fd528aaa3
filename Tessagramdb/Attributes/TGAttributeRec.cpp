#include "Tessagramdb/Attributes/TGAttributeRec.h"

#include "QuorCommon/Crc64.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"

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
