#pragma once

#include "TessagramPro/Docks/ButtonStyles.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"

class ToolModeRec;

/// One button of a dock: a plain one, or a row of segments of which one is selected. A value.
class FernButton
{
public:
    /// Draws a whole button, background and all, as Draw does.
    using Painter =
        std::function<void(FernQuartzEnv env, const QRectF& rect, const QTransform* transform, bool hot)>;

    FernButton(aFernBtnStyle style, QSizeF size);
    FernButton(aFernBtnStyle style, short count, double segmentWidth, QSizeF size);
    /// Blank segments, for a subclass that draws itself.
    FernButton(short count, double segmentWidth, QSizeF size);
    /// As wide as its segments.
    FernButton(const ButtonFace& face, double height);
    /// A plain button with a look of its own.
    FernButton(Painter painter, QSizeF size);
    FernButton(const FernButton&) = default;
    FernButton& operator=(const FernButton&) = default;
    virtual ~FernButton() = default;

    double Width() const { return mSize.width(); }
    bool IsSegmented() const { return !mPictures.empty(); }
    bool IsVisible() const { return mVisible; }
    void SetVisible(bool visible) { mVisible = visible; }
    /// A disabled button is dimmed, and still picked.
    void SetEnabled(bool enabled) { mEnabled = enabled; }
    /// What a number button shows.
    void SetFlag(short flag) { mFlag = flag; }

    /// From 0. One that the button does not have shows none selected.
    short SelectedSegment() const { return mSelectedSegment; }
    void SetSelectedSegment(short segment) { mSelectedSegment = segment; }
    virtual void SelectSegment(short segment) { SetSelectedSegment(segment); }
    /// Mode 1 is the left segment, as for ButtonPick::GetToolModeValue.
    void SetSelectedToolModeSegment(const ToolModeRec& mode);

    /// From 1; -1 for none.
    short PickedSegment(const QRectF& rect, TGPoint point) const;
    /// For the segment of a pick; may be empty.
    QString Tip(short segment) const;

    /// `hot` while the pointer is over it. After the transform, which may be null, y grows down.
    virtual void Draw(FernQuartzEnv env, const QRectF& rect, const QTransform* transform, bool hot);

private:
    void DrawPlain(FernQuartzEnv env, const QRectF& body, bool hot) const;
    void DrawNumber(FernQuartzEnv env, const QRectF& body) const;
    void DrawSegments(FernQuartzEnv env, const QRectF& body, bool hot) const;

    aFernBtnStyle mStyle = kBlankButton;
    QSizeF mSize;
    std::vector<QIcon> mPictures; ///< one for each segment
    QStringList mTips;
    double mSegmentWidth = 0;
    Painter mPainter;
    short mSelectedSegment = 0;
    short mFlag = 0;
    bool mEnabled = true;
    bool mVisible = true;
};
