#pragma once

#include <QtGlobal>

#include <cstddef>

namespace Platform {

/// What has been read of the files of pictures stays in memory up to a limit. While one of these lives,
/// whoever asks for pictures paints one view, which shows all of them at once and asks for them again at each
/// change: they stay beyond the limit, until the next but one view is painted.
class PicturesInView
{
public:
    /// Every view has a number of its own, other than 0.
    explicit PicturesInView(std::size_t view);
    ~PicturesInView();
    Q_DISABLE_COPY(PicturesInView)

private:
    std::size_t mOuter;
};

} // namespace Platform
