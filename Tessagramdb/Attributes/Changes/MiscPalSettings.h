#pragma once

#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Dimensions/TGDimensionSettings.h"

#include <array>
#include <optional>

/// The initial settings for the tools of one drawing, apart from attributes: numbers, text styles,
/// dimensions.
class MiscPalSettings
{
public:
    MiscPalSettings();

    /// The corner radius of rounded rectangles.
    double OvalRad() const { return mOvalRad; }
    void SetOvalRad(double radius) { mOvalRad = radius; }
    /// The offsets of parallel lines: see WallThickness.
    static constexpr double kFirstOffset = 4.5, kFirstMetricOffset = 1.5 * 72 / 25.4;
    double RightOffset() const { return mRightOffset; }
    void SetRightOffset(double offset) { mRightOffset = offset; }
    double LeftOffset() const { return mLeftOffset; }
    void SetLeftOffset(double offset) { mLeftOffset = offset; }
    /// The number of sides of regular polygons.
    short NumSides() const { return mNumSides; }
    void SetNumSides(short sides) { mNumSides = sides; }

    const TGTextStyleRecord& TextInfo() const { return mTextInfo; }
    void SetTextInfo(const TGTextStyleRecord& style) { mTextInfo = style; }
    /// The drawing's own text style, while a tool has temporarily replaced TextInfo(). Saved instead of
    /// TextInfo().
    std::optional<TGTextStyleRecord> ownTextInfo;
    /// The text styles of dimensions, and of angular dimensions.
    const TGTextStyleRecord& DTextInfo() const { return mDimTextInfo; }
    void SetDTextInfo(const TGTextStyleRecord& style) { mDimTextInfo = style; }
    const TGTextStyleRecord& AtrcTextInfo() const { return mArcTextInfo; }
    void SetArcTextInfo(const TGTextStyleRecord& style) { mArcTextInfo = style; }

    /// By kind: 0 linear, 1 angular, 2 radius, 3 diameter. The others are only read and saved again.
    std::array<DimDefaults, 10> dimDefaults;

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

private:
    double mOvalRad = 18;
    double mRightOffset = kFirstOffset;
    double mLeftOffset = kFirstOffset;
    short mNumSides = 6;
    TGTextStyleRecord mTextInfo;
    TGTextStyleRecord mDimTextInfo;
    TGTextStyleRecord mArcTextInfo;
};
