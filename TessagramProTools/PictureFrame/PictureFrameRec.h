#pragma once

#include "QuorCommon/TGRect.h"
#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"
#include "TessagramProTools/Colors/ColorSourceRow.h"

// Frame styles only have numbers. A style is a mat around an opening, or a molding.
enum aFrameStyle : qint32 {
    kRectFrame = 0,
    kFirstRoundFrame = 1, ///< four styles, with increasingly round corners
    kOvalFrame = 5,
    kFirstRoundedMat = 6, ///< the same five styles, with a mat in the shape of the opening
    kOvalMat = 10,
    kFirstMoulding = 11,
    kFrameStyleCount = 24,
};

/// The settings of the picture frame tool. Widths are points on paper.
struct PictureFrameRec : SettingsRecord<PictureFrameRec>
{
    static constexpr double kLeastWidth = 2;

    qint32 FrameStyle = kRectFrame;
    double MatSize = 144; ///< width of the mat or the molding
    double CoreSize = 20;
    short NbrRuledLines = 0;
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
    bool UseShadow = true;
    bool UseCore = true; ///< a band between picture and mat
    RGBColor MatColor{37522, 38036, 31868};
    RGBColor CoreColor{59881, 59881, 59881};
    // Only for the dialog
    quint8 MatColor1Choice = 7, MatColor2Choice = 0, MatPrismaChoice = 0;
    quint8 CoreColor1Choice = 17, CoreColor2Choice = 0, CorePrismaChoice = 0;
    aColorSource MatPickerView = kFrameColors1;
    aColorSource CorePickerView = kFrameColors1;

    void Keys(SettingKeys& key);

    bool HasMoulding() const { return FrameStyle >= kFirstMoulding; }
    /// The corner diameter of a rounded opening that fills the rectangle.
    double CornerDiameter(const TGRect& rect) const;
    bool CanDoNextStyle(short steps) const { return FrameStyle + steps < kFrameStyleCount; }
    bool CanDoPreviousStyle(short steps) const { return FrameStyle >= steps; }
};

/// Whether both look the same.
bool SamePictureFrame(const PictureFrameRec& a, const PictureFrameRec& b);

extern PictureFrameRec gPictureFrame;
