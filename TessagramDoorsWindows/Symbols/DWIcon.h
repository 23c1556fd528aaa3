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

/// The icon of an architectural or electrical symbol, one of those in DWIcons.inc. Making it draws it.
class DWIcon final : public BaseToolIcon
{
public:
    DWIcon(DWIconType type, Platform::GraphicsContext* context, const TGTRect<short>& rect);

    /// Nothing for a type that there is not.
    void Draw() override;
    /// At this icon's size, as the pages of a PDF file. False when that fails.
    bool WriteOutAllIcons(const QString& path);

    // Designs in a frame from -1 to 1, which the transform places

    static QPainterPath CreateTopOfHighwaySymbol(const QTransform& place);
    static QPainterPath CreateBottomOfHighwaySymbol(const QTransform& place);
    static QPainterPath CreateCurvedLineSymbol(const QTransform& place);
    /// A vehicle before and after a turn, and the tracks of its rear wheels, its front wheels and its middle.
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

    /// With its corner on the middle of a pixel.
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

// For a palette, which need not know the class.
#define DW_ICON(type, routine, function)                                                                     \
    void function(const std::shared_ptr<TGPickboardItem>& item, TGStrokeworks* env, TGTRect<short> rect);    \
    void function(Platform::GraphicsContext* context, TGTRect<short> rect);
#include "TessagramDoorsWindows/Symbols/DWIcons.inc"
#undef DW_ICON

// Two of them are exported under these names as well.
void DraDrawEdgeDetTlIconwXXX(Platform::GraphicsContext* context, TGTRect<short> rect);
void DrawDrawExhaustFanTlIconXXX(Platform::GraphicsContext* context, TGTRect<short> rect);
