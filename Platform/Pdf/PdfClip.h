#pragma once

#include <QPainterPath>

#include <optional>

namespace Platform {

/// What of a page shows, for those who have no clip to paint in: they get what is left of each shape.
class PdfClip
{
public:
    /// From now on only what lies in the path, too.
    void Narrow(const QPainterPath& path);

    bool Hides(const QRectF& bounds) const;
    bool ShowsWhole(const QRectF& bounds) const;
    /// What shows of the bounds, at the most.
    QRectF Shown(const QRectF& bounds) const { return mBounds ? *mBounds & bounds : bounds; }
    /// Without one, everything shows.
    QPainterPath Path() const { return mPath; }

    /// What is left of an area; none when the shapes are too complicated to be cut.
    std::optional<QPainterPath> Cut(const QPainterPath& area) const;
    /// What is left of lines. Curves become lines where they are cut.
    QPainterPath CutLines(const QPainterPath& lines) const;

private:
    std::optional<QRectF> mBounds; ///< none without a clip
    bool mIsRect = false;          ///< the clip is just its bounds
    QPainterPath mPath;
};

} // namespace Platform
