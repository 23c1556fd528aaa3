#pragma once

#include "Platform/Color.h"

#include <QRectF>
#include <QTransform>

#include <array>
#include <functional>
#include <memory>

namespace Platform {

class GraphicsContext;
class PaintTexture;

/// What fills a shape or colors a pen: a color, an 8 × 8 one-bit pattern, or a tile that a function draws.
/// Patterns and tiles are positioned in base space, so they don't move when the matrix changes.
class Paint
{
public:
    /// Eight rows from top to bottom. The highest bit of a row is its leftmost pixel.
    using Rows = std::array<quint8, 8>;
    using DrawTile = std::function<void(GraphicsContext&)>;

    Paint(const Color& color) : mColor(color) {}

    /// Set bits have the foreground color, clear bits the background color. The pattern repeats every 8 ×
    /// `scale` base units.
    static Paint Pattern(const Rows& rows, const Color& foreground, const Color& background, double alpha = 1,
                         double scale = 1);

    /// Repeats the rectangle `bounds` of the tile's own coordinate system in both directions. `toBase` maps
    /// those coordinates to base space; for a tile in user coordinates, pass the context's CTM. The function
    /// may be called again later for another resolution, so it must own what it draws.
    static Paint Tile(const QRectF& bounds, const QTransform& toBase, DrawTile draw, double alpha = 1);

    /// Null for patterns and tiles.
    const Color& PlainColor() const { return mColor; }
    const PaintTexture* Texture() const { return mTexture.get(); }
    /// The opacity of a whole pattern or tile.
    double TextureAlpha() const { return mTextureAlpha; }

private:
    Paint(std::shared_ptr<const PaintTexture> texture, double alpha);

    Color mColor;
    std::shared_ptr<const PaintTexture> mTexture;
    double mTextureAlpha = 1;
};

} // namespace Platform
