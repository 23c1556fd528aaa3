/*
 * Holds the look of a drawn object as plain numbers and flags, plus shared handles to larger
 * values such as colors, patterns and dashes. Getters read the fields directly, while setters pass
 * the field and its new value to the inherited Set(). One record can serve many objects, so
 * callers fill in a record of their own and then wrap it in a TGSharedResource, as
 * StartingAttributes() in TGAttributeStyle.cpp does. Put() and Get() move a record through a
 * stream, and the map conversions replace the shared values by hash keys.
 */
#pragma once

#include "BMUtilities/CHashBase.h"
#include "BMUtilities/FourCharCode.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"
#include "Tessagramdb/DB/TGUUID.h"

#include <QVariantMap>

// These classes are only named here because the record holds them through TGSharedResource. A
// source file that looks inside a value includes its header itself, as TGAttributeStyle.cpp does
// for colors and patterns.
class DictionaryAdapter;
class TGColor;
class TGDashedLine;
class TGGradient;
class TGHatchRecord;
class TGLineEndType;
class TGLiveArea;
class TGPattern;
class TGPenRecord;
class TGShadow;
class TGStreamBase;
class TGTextOnPath;
template <typename T>
class SharedResourceTable;

/// The codes that drawing files use; -1 means "none chosen" in a summary of several objects.
enum class TGLineCap : std::int32_t { none = -1, butt = 0, round = 1, square = 2 };
// Renumbering these codes would change the corners of lines in drawings that are already saved,
// and -1 must stay free for the summary.
enum class TGLineJoin : std::int32_t { none = -1, miter = 0, round = 1, bevel = 2 };

/// How an object looks: its stroke, its fill, and what goes with them. Objects that look alike share one
/// record, held through TGSharedResource<TGAttributeRec>.
class TGAttributeRec : public CHashBase
{
public:
    static constexpr quint32 kClassCode = FourCharCode("attr");

    // The defaults beside the fields below apply unless the constructor sets something else.
    TGAttributeRec();
    TGAttributeRec(DictionaryAdapter* adapter, const QVariant& dictionary);

    /// A record without any values, from which the summary of a selection starts.
    static const TGAttributeRec& NullAttributes();

    double PenAlpha() const { return mPenAlpha; }
    double FillAlpha() const { return mFillAlpha; }
    double PenSize() const { return mPenSize; }
    // A stroke is centered on its path, so a pen of size 3 reaches 1.5 to either side.
    double HalfPenSize() const { return mPenSize * 0.5; }
    double OverPrint() const { return mOverPrint; }
    TGLineCap EndCaps() const { return mEndCaps; }
    TGLineJoin LineJoin() const { return mLineJoin; }
    // This and the getters below return a reference to the field itself, so it lives no longer
    // than the record and shows later changes. Copy the handle to keep the value.
    const TGSharedResource<TGColor>& PenColor() const { return mPenColor; }
    const TGSharedResource<TGColor>& FillColor() const { return mFillColor; }
    const TGSharedResource<TGColor>& OverPrintColor() const { return mOverPrintColor; }
    const TGSharedResource<TGPattern>& PenPattern() const { return mPenPattern; }
    const TGSharedResource<TGPattern>& FillPattern() const { return mFillPattern; }
    const TGSharedResource<TGLineEndType>& Arrow1() const { return mArrow1; }
    const TGSharedResource<TGLineEndType>& Arrow2() const { return mArrow2; }
    const TGSharedResource<TGDashedLine>& Dash() const { return mDash; }
    const TGSharedResource<TGHatchRecord>& Hatch() const { return mHatch; }
    const TGSharedResource<TGShadow>& Shadow() const { return mShadow; }
    const TGSharedResource<TGGradient>& Gradient() const { return mGradient; }
    const TGSharedResource<TGLiveArea>& LiveArea() const { return mLiveArea; }
    const TGSharedResource<TGTextOnPath>& TextOnPath() const { return mTextOnPath; }
    // The flag is separate from the arrow handles. Switching an arrow off leaves mArrow1 and
    // mArrow2 alone, so its shape is still there when it is switched on again.
    bool ArrowAtStart() const { return mFlags & 1; }
    bool ArrowAtEnd() const { return mFlags & 2; }
    // Tests only that a pattern is present. An empty pattern draws a solid line but still counts
    // as dashed here.
    bool Dashed() const { return mDash != nullptr; }

    void SetPenAlpha(double alpha) { Set(mPenAlpha, alpha); }
    void SetFillAlpha(double alpha) { Set(mFillAlpha, alpha); }
    void SetPenSize(double size) { Set(mPenSize, size); }
    void SetOverPrint(double amount) { Set(mOverPrint, amount); }
    void SetEndCaps(TGLineCap cap) { Set(mEndCaps, cap); }
    void SetLineJoin(TGLineJoin join) { Set(mLineJoin, join); }
    void SetPenColor(const TGSharedResource<TGColor>& color) { Set(mPenColor, color); }
    void SetFillColor(const TGSharedResource<TGColor>& color) { Set(mFillColor, color); }
    void SetOverPrintColor(const TGSharedResource<TGColor>& color) { Set(mOverPrintColor, color); }
    void SetPenPattern(const TGSharedResource<TGPattern>& pattern) { Set(mPenPattern, pattern); }
    void SetFillPattern(const TGSharedResource<TGPattern>& pattern) { Set(mFillPattern, pattern); }
    void SetArrow1(const TGSharedResource<TGLineEndType>& arrow) { Set(mArrow1, arrow); }
    void SetArrow2(const TGSharedResource<TGLineEndType>& arrow) { Set(mArrow2, arrow); }
    void SetDash(const TGSharedResource<TGDashedLine>& dash) { Set(mDash, dash); }
    void SetHatch(const TGSharedResource<TGHatchRecord>& hatch) { Set(mHatch, hatch); }
    void SetShadow(const TGSharedResource<TGShadow>& shadow) { Set(mShadow, shadow); }
    void SetGradient(const TGSharedResource<TGGradient>& gradient) { Set(mGradient, gradient); }
    void SetLiveArea(const TGSharedResource<TGLiveArea>& liveArea) { Set(mLiveArea, liveArea); }
    void SetTextOnPath(const TGSharedResource<TGTextOnPath>& text) { Set(mTextOnPath, text); }
    // Changes bit 0 alone: flags of 3 become 2 when this is switched off, so the end arrow stays
    // on. The bit operators yield int, and the cast restores the type of mFlags.
    void SetArrowAtStart(bool on) { Set(mFlags, std::uint16_t(on ? mFlags | 1 : mFlags & ~1)); }
    // Bit 1 works in the same way: flags of 1 become 3 when this is switched on.
    void SetArrowAtEnd(bool on) { Set(mFlags, std::uint16_t(on ? mFlags | 2 : mFlags & ~2)); }

    /// Returns 0 if there is no hatch.
    long long HatchOrigin() const;
    /// Replaces the hatch by a copy with this origin. Does nothing without a hatch.
    void SetHatchOrigin(long long origin);

    /// The pen width in drawing units at this zoom; see GetScaledPenSize().
    double ScreenPenSize(double minimumThinLine, double zoom, bool wysiwyg) const;
    unsigned long PenIndex(const std::shared_ptr<SharedResourceTable<TGPenRecord>>& table) const;
    bool Valid() const { return true; }

    // Shared values are told apart by their hashes, so a new field that affects the look must be
    // included, or records that differ only there could pass for the same one.
    quint64 SelfHashID() const override;

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);
    /// Refers to the values by their hash keys.
    operator QVariantMap() const;
    /// As above, and also adds the values to the adapter's tables.
    QVariantMap NSDictionaryAddingLeavesToContainer(DictionaryAdapter* adapter) const;

private:
    TGUUID mID;
    double mPenAlpha = 1;
    double mFillAlpha = 1;
    double mPenSize = 1;
    double mOverPrint = 0;
    TGSharedResource<TGColor> mPenColor;
    TGSharedResource<TGColor> mFillColor;
    TGSharedResource<TGColor> mOverPrintColor;
    TGSharedResource<TGPattern> mPenPattern;
    TGSharedResource<TGPattern> mFillPattern;
    TGSharedResource<TGLineEndType> mArrow1;
    TGSharedResource<TGLineEndType> mArrow2;
    TGSharedResource<TGDashedLine> mDash;
    TGSharedResource<TGHatchRecord> mHatch;
    TGSharedResource<TGShadow> mShadow;
    TGSharedResource<TGGradient> mGradient;
    TGSharedResource<TGLiveArea> mLiveArea;
    TGSharedResource<TGTextOnPath> mTextOnPath;
    TGLineCap mEndCaps = TGLineCap::round;
    TGLineJoin mLineJoin = TGLineJoin::miter;
    // Bit 0 is the arrow at the start, bit 1 the arrow at the end.
    std::uint16_t mFlags = 0;
};
