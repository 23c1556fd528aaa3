#pragma once

#include "TessagramPro/Docks/ButtonStyles.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"

class ToolModeRec;

/// One button of a dock: a plain button, or a row of segments of which one is selected. A value type.
class FernButton
{
public:
    /// Draws the whole button with its background. The parameters are those of Draw().
    using Painter =
        std::function<void(FernQuartzEnv env, const QRectF& rect, const QTransform* transform, bool hot)>;

    FernButton(aFernBtnStyle style, QSizeF size);
    FernButton(aFernBtnStyle style, short count, double segmentWidth, QSizeF size);
    /// Has blank segments, for a subclass that draws them itself.
    FernButton(short count, double segmentWidth, QSizeF size);
    /// As wide as its segments.
    FernButton(const ButtonFace& face, double height);
    /// A plain button with its own painter.
    FernButton(Painter painter, QSizeF size);
    FernButton(const FernButton&) = default;
    FernButton& operator=(const FernButton&) = default;
    virtual ~FernButton() = default;

    double Width() const { return mSize.width(); }
    bool IsSegmented() const { return !mPictures.empty(); }
    bool IsVisible() const { return mVisible; }
    void SetVisible(bool visible) { mVisible = visible; }
    /// A disabled button is dimmed.
    void SetEnabled(bool enabled) { mEnabled = enabled; }
    /// Sets the number that a number button shows.
    void SetFlag(short flag) { mFlag = flag; }

    /// Counted from 0. If the button has no such segment, none is shown as selected.
    short SelectedSegment() const { return mSelectedSegment; }
    void SetSelectedSegment(short segment) { mSelectedSegment = segment; }
    virtual void SelectSegment(short segment) { SetSelectedSegment(segment); }
    /// Mode 1 is the left segment, as for ButtonPick::GetToolModeValue.
    void SetSelectedToolModeSegment(const ToolModeRec& mode);

    /// Returns the segment at the point, counted from 1, or −1 if there is none.
    short PickedSegment(const QRectF& rect, TGPoint point) const;
    /// Returns the tip for a picked segment. May be empty.
    QString Tip(short segment) const;

    /// `hot` is true while the pointer is over the button. After the transform, which may be null, y
    /// increases downward.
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
