#pragma once

#include "Platform/Graphics/Paint.h"

#include <QBrush>

namespace Platform {

struct PaintTile
{
    QRectF bounds;
    QTransform toBase;
    Paint::DrawTile draw;

    /// Draws tiles side by side, in the tile's own coordinates. Tile (0, 0) is the one at `bounds`.
    void Draw(GraphicsContext& context, const QRect& columnsAndRows) const;
};

/// The repeated image behind a pattern or a tile.
class PaintTexture
{
public:
    struct Place
    {
        QPointF patternOrigin; ///< in base space
        double patternScale = 1;
        double pixelsPerUnit = 1;
        bool drawsToScreen = false;
    };

    virtual ~PaintTexture() = default;
    virtual QBrush BaseBrush(const Place& place) const = 0;
    virtual bool IsSmoothed() const { return false; }
    /// Null for patterns.
    virtual const PaintTile* Tile() const { return nullptr; }
};

} // namespace Platform
