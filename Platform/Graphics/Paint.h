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

/// What fills a shape or inks a pen: a colour, an 8 × 8 one-bit pattern, or a tile that a function draws.
/// Patterns and tiles lie in base space, so they stay as they are while the matrix changes.
class Paint
{
public:
    /// Eight rows from the top down; the highest bit of a row is its leftmost pixel.
    using Rows = std::array<quint8, 8>;
    using DrawTile = std::function<void(GraphicsContext&)>;

    Paint(const Color& color) : mColor(color) {}

    /// Set bits show the foreground, clear bits the background. A cell measures 8 × `scale` base units.
    static Paint Pattern(const Rows& rows, const Color& foreground, const Color& background, double alpha = 1,
                         double scale = 1);

    /// Repeats `bounds`, a rectangle of the tile's own space, in both directions. `toBase` maps that space to
    /// base space: a tile that is given in user coordinates takes the context's CTM. The function may be
    /// called again whenever another resolution is wanted, so it has to own what it draws.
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
