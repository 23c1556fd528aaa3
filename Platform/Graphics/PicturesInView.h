#pragma once

#include <QtGlobal>

#include <cstddef>

namespace Platform {

/// Decoded pictures are cached up to a memory limit. While an object of this class exists, the pictures that
/// are requested belong to a view, which needs all of them at every repaint. The pictures of the last two
/// views stay cached beyond the normal limit.
class PicturesInView
{
public:
    /// Each view must have its own number, other than 0.
    explicit PicturesInView(std::size_t view);
    ~PicturesInView();
    Q_DISABLE_COPY(PicturesInView)

private:
    std::size_t mOuter;
};

} // namespace Platform
