#pragma once

#include <QPainterPath>

#include <optional>

namespace Platform {

/// The clip of a PDF page, for importers that can't set a clip themselves and need the visible part of each
/// shape.
class PdfClip
{
public:
    /// Intersects the clip with the path.
    void Narrow(const QPainterPath& path);

    bool Hides(const QRectF& bounds) const;
    bool ShowsWhole(const QRectF& bounds) const;
    /// The part of the bounds that can be visible at most.
    QRectF Shown(const QRectF& bounds) const { return mBounds ? *mBounds & bounds : bounds; }
    /// Empty if there is no clip.
    QPainterPath Path() const { return mPath; }

    /// The visible part of an area. Returns nothing if the shapes are too complex to intersect.
    std::optional<QPainterPath> Cut(const QPainterPath& area) const;
    /// The visible part of lines. Curves that are cut become line segments.
    QPainterPath CutLines(const QPainterPath& lines) const;

private:
    std::optional<QRectF> mBounds; ///< not set if there is no clip
    bool mIsRect = false;          ///< whether the clip is a rectangle
    QPainterPath mPath;
};

} // namespace Platform
