// Nothing in the program calls this.

#pragma once

#include "TessagramPro/Icons/BaseToolIcon.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"

class TGPickboardItem;
class TGStrokeworks;

enum class DimIconType : quint32 {
#define DIM_ICON(type, routine, function) type,
#include "TessagramPro/Icons/DimIcons.inc"
#undef DIM_ICON
    count
};

/// What is shown instead of a value: one dot for each decimal place.
enum class TextDotChoice { bar, oneDot, twoDots, threeDots, longDot };
enum class aSpacingChoice { atPoint, aboveLine };

/// The icon of a dimension tool from DimIcons.inc. Its value is a placeholder that depends on the settings of
/// linear dimensions. The constructor draws the icon, and leaves the context with the standard pen in black.
class DimIcon final : public BaseToolIcon
{
public:
    DimIcon(DimIconType type, Platform::GraphicsContext* context, const TGTRect<short>& rect);

    /// Draws nothing if the type is unknown.
    void Draw() override;
    /// Writes all icons in the size of this one to "DimToolIcons.pdf", in the folder for temporary images.
    /// Returns false if that fails.
    bool WriteOutAllIcons();

    TextDotChoice GetEngAccyBoxChoice() const;
    TextDotChoice GetMetricAccyBoxChoice() const;
    bool GetEngShowUnitChoice() const;
    short DimStyle() const { return mSettings.DimStyle; }

private:
    enum class Form { full, compact };

    /// The value in one system of measurement.
    struct Block
    {
        TextDotChoice dots;
        FernColor color;
        bool unitMark;
        bool tolerance = true;
        bool limits = true; ///< whether the tolerance is shown in the style of limits too
    };

#define DIM_ICON(type, routine, function) void routine();
#include "TessagramPro/Icons/DimIcons.inc"
#undef DIM_ICON

    void Draw(DimIconType type);

    void DrawDimText(TGPoint point, aSpacingChoice spacing, Form form);
    void DrawDimTextDots(const Block& block, TGPoint point, double y, double height, Form form);
    void DrawDimTextRect(const QRectF& rect);
    void DrawCompactDots(TextDotChoice dots, TGPoint center, double height);
    void DrawOneOrTwoTolerance(TGPoint point, bool limits);

    void DrawSmallArrow(TGPoint tip, double degrees);
    void DrawSpan(TGPoint left, TGPoint right, Form form);
    void DrawExtensionLine(TGPoint end);
    void DrawValueAfter(TGPoint end);
    void DrawLeader(TGPoint tail, TGPoint knee);
    void DrawSolid(const QPainterPath& outline);

    DimIconType mType;
    aDimLineRec mSettings = gDimLineSet;
};

// For palettes, which can use these without the class.
#define DIM_ICON(type, routine, function)                                                                    \
    void function(std::shared_ptr<TGPickboardItem>* item, TGStrokeworks* env, TGTRect<short> rect);
#include "TessagramPro/Icons/DimIcons.inc"
#undef DIM_ICON
