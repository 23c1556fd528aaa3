// Nothing in the program calls this.

#pragma once

#include "TessagramPro/Icons/BaseToolIcon.h"

class TGPickboardItem;
class TGStrokeworks;

enum class DWIconType : qint32 {
#define DW_ICON(type, routine, function) type,
#include "TessagramDoorsWindows/Symbols/DWIcons.inc"
#undef DW_ICON
    count
};

/// The icon of an architectural or electrical symbol in DWIcons.inc. The constructor draws it.
class DWIcon final : public BaseToolIcon
{
public:
    DWIcon(DWIconType type, Platform::GraphicsContext* context, const TGTRect<short>& rect);

    /// Draws nothing for an unknown type.
    void Draw() override;
    /// Writes all icons to the pages of a PDF file, at the size of this icon. Returns false on failure.
    bool WriteOutAllIcons(const QString& path);

    // Designs in coordinates from -1 to 1, which the transform maps to their place

    static QPainterPath CreateTopOfHighwaySymbol(const QTransform& place);
    static QPainterPath CreateBottomOfHighwaySymbol(const QTransform& place);
    static QPainterPath CreateCurvedLineSymbol(const QTransform& place);
    /// A vehicle before and after a turn, and the tracks of its rear wheels, its front wheels and its center.
    static QPainterPath CreateAutoTurnCarPath(const QTransform& place);
    static QPainterPath CreateAutoTurnPurplePath(const QTransform& place);
    static QPainterPath CreateAutoTurnMagentaPath(const QTransform& place);
    static QPainterPath CreateAutoTurnCenterlinePath(const QTransform& place);
    static QPainterPath CreateInsulationFillPath(const QTransform& place);
    static QPainterPath CreateSwitchPath(const QTransform& place);
    /// Three times as large as the others.
    static QPainterPath CreateArmorCablePath(const QTransform& place);

private:
#define DW_ICON(type, routine, function) void routine();
#include "TessagramDoorsWindows/Symbols/DWIcons.inc"
#undef DW_ICON

    void Draw(DWIconType type);

    /// Returns a rectangle whose corner is the center of a pixel.
    QRectF Placed(TGPoint center, IconSize width, IconSize height) const;
    QPainterPath PlacedCircle(TGPoint center, IconSize diameter) const;
    QPainterPath Hexagon(TGPoint center, IconSize toFlats) const;
    void DrawLabel(const QString& text, double size, double rise, FernColor color = kBlackRGB);
    void DrawGrayBar(const QRectF& bar);
    void DrawGrayBar(TGPoint corner, TGPoint size);
    void DrawGraySquare(TGPoint center);
    void DrawLeader(TGPoint tip, TGPoint knee, TGPoint end);
    void DrawSlantedLeader(IconSize end = 1);
    void DrawWall(double y, double from = -kFar, double to = kFar);

    DWIconType mType;
};

// For a palette that doesn't need to know the class.
#define DW_ICON(type, routine, function)                                                                     \
    void function(const std::shared_ptr<TGPickboardItem>& item, TGStrokeworks* env, TGTRect<short> rect);    \
    void function(Platform::GraphicsContext* context, TGTRect<short> rect);
#include "TessagramDoorsWindows/Symbols/DWIcons.inc"
#undef DW_ICON

// Two of them are also exported under these names.
void DraDrawEdgeDetTlIconwXXX(Platform::GraphicsContext* context, TGTRect<short> rect);
void DrawDrawExhaustFanTlIconXXX(Platform::GraphicsContext* context, TGTRect<short> rect);
