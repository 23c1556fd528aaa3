/*
 * Sets the first values of a drawing's tool settings and saves and loads them. Put and Get must
 * handle the same fields in the same order, and both choose the text format by the stream's
 * version.
 */
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"

#include "BMUtilities/TGStreamBase.h"

namespace {

constexpr qint64 kFirstVersionWithTextStyles = 70;

constexpr auto kLeft = Platform::TextAlignment{};

// The text settings of old drawings: six numbers, of which only the size is used.

void PutLegacyTextState(const TGTextStyleRecord& style, TGStreamBase& stream)
{
    // The size comes third and loses its fraction: 10.5 is written as 10.
    for (const int number : {3, 0, int(style.FontSize()), 0, 0, 0})
        stream.PutSInt16(qint16(number));
}

void GetLegacyTextState(TGTextStyleRecord& style, TGStreamBase& stream)
{
    constexpr qint16 kLargestSize = 16380;
    constexpr qint16 kSizeOtherwise = 9;

    // Unused numbers must still be read, or the fields that follow would be read from the wrong
    // place.
    stream.GetSInt16();
    stream.GetSInt16();
    const qint16 size = stream.GetSInt16();
    // A size of 0 or 16381 becomes 9, while 1 and 16380 are kept.
    style.SetFontSize(size >= 1 && size <= kLargestSize ? size : kSizeOtherwise);
    stream.GetSInt16();
    stream.GetSInt16();
    stream.GetSInt16();
}

} // namespace

// mArcTextInfo copies mDimTextInfo, so it must stay declared after it.
MiscPalSettings::MiscPalSettings()
    : mTextInfo(u"Helvetica"_qs, 12, 0, kBlackColor(), kLeft, 1),
      mDimTextInfo(u"Courier"_qs, 9, 0, kBlackColor(), kLeft, 1), mArcTextInfo(mDimTextInfo)
{
    const DimDefaults length(0, 8, 1, 2, 0x0101);
    const DimDefaults angle(0, 7, 2, 1, 0x0001);
    dimDefaults[0] = length;
    dimDefaults[1] = angle;
    dimDefaults[2] = length;
    dimDefaults[3] = length;
}

void MiscPalSettings::Put(TGStreamBase& stream) const
{
    stream.PutDouble(mOvalRad);
    stream.PutDouble(mRightOffset);
    stream.PutDouble(mLeftOffset);
    stream.PutSInt16(mNumSides);
    // Get reads the first style into mTextInfo, whichever of the two was saved here.
    for (const TGTextStyleRecord* style :
         {ownTextInfo ? &*ownTextInfo : &mTextInfo, &mDimTextInfo, &mArcTextInfo}) {
        if (stream.streamVersion >= kFirstVersionWithTextStyles)
            style->Put(stream);
        else
            PutLegacyTextState(*style, stream);
    }
    for (const DimDefaults& defaults : dimDefaults)
        defaults.Put(stream);
}

void MiscPalSettings::Get(TGStreamBase& stream)
{
    mOvalRad = stream.GetDouble();
    mRightOffset = stream.GetDouble();
    mLeftOffset = stream.GetDouble();
    mNumSides = stream.GetSInt16();
    for (TGTextStyleRecord* style : {&mTextInfo, &mDimTextInfo, &mArcTextInfo}) {
        if (stream.streamVersion >= kFirstVersionWithTextStyles)
            style->Get(stream);
        else
            GetLegacyTextState(*style, stream);
    }
    for (DimDefaults& defaults : dimDefaults)
        defaults.Get(stream);
}
