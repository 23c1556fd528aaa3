#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Docks/ButtonPick.h"
#include "TessagramPro/Docks/FernButton.h"

class TGDB;
class TGStrokeworks;

/// The row of buttons that a procedural tool shows in the middle of the window's bottom edge. It is not a
/// widget: the tool's adapter paints it over the canvas, and lets it handle a press first. It has no settings
/// of its own. Most docks are a ToolDock.
class BaseButtonDock
{
public:
    static constexpr double kButtonHeight = 24;

    BaseButtonDock() = default;
    virtual ~BaseButtonDock() = default;
    BaseButtonDock(const BaseButtonDock&) = delete;
    BaseButtonDock& operator=(const BaseButtonDock&) = delete;

    /// Draws into the drawing's hover feedback. The button under the pointer is highlighted, with its tip
    /// above it.
    void Draw(TGPtr<TGDB> db, TGStrokeworks* env);
    /// Returns the button and the segment under the unsnapped pointer.
    ButtonPick Pick(TGPtr<TGDB> db);

    void AddButton(const FernButton& button) { mButtons.push_back(button); }
    double ButtonHeight() const { return kButtonHeight; }
    double ButtonGap() const { return 4; }
    short LastButtonIndex() const { return short(mButtons.size() - 1); }

    /// Updates a button from the tool's settings.
    virtual void SetButton(short /*index*/) {}

    // In the coordinates of a DockView.
    virtual double FirstButtonWidth() const;
    virtual double TotalButtonWidth() const;
    virtual QRectF FirstButtonCGBox(const TGRect& view) const;
    virtual void DrawButtons(const TGRect& view, ButtonPick pick, Platform::GraphicsContext* context,
                             const QTransform* transform);
    /// If the point is on no button, `pick` does not change.
    virtual void PickButton(const TGRect& view, TGPoint point, ButtonPick& pick) const;

protected:
    std::vector<FernButton> mButtons;

private:
    void SetButtons();
    void DrawTip(const TGRect& view, ButtonPick pick, Platform::GraphicsContext* context,
                 const QTransform& transform) const;
    QRectF ButtonBox(const TGRect& view, short index) const;
    double WidthBefore(short index) const;
};
