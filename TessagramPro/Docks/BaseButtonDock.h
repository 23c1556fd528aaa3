#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Docks/ButtonPick.h"
#include "TessagramPro/Docks/FernButton.h"

class TGDB;
class TGStrokeworks;

/// The strip of buttons that a procedural tool shows in the middle of the window's bottom edge. It is no
/// widget: the tool's adapter paints it over the canvas, and asks it first about a press. It holds no
/// settings. Most docks are a ToolDock.
class BaseButtonDock
{
public:
    static constexpr double kButtonHeight = 24;

    BaseButtonDock() = default;
    virtual ~BaseButtonDock() = default;
    BaseButtonDock(const BaseButtonDock&) = delete;
    BaseButtonDock& operator=(const BaseButtonDock&) = delete;

    /// Into the drawing's hover feedback, with the button under the pointer hot and its tip above it.
    void Draw(TGPtr<TGDB> db, TGStrokeworks* env);
    /// What lies under the unsnapped pointer.
    ButtonPick Pick(TGPtr<TGDB> db);

    void AddButton(const FernButton& button) { mButtons.push_back(button); }
    double ButtonHeight() const { return kButtonHeight; }
    double ButtonGap() const { return 4; }
    short LastButtonIndex() const { return short(mButtons.size() - 1); }

    /// Brings a button up to date from the tool's settings.
    virtual void SetButton(short /*index*/) {}

    // In the coordinates of a DockView.
    virtual double FirstButtonWidth() const;
    virtual double TotalButtonWidth() const;
    virtual QRectF FirstButtonCGBox(const TGRect& view) const;
    virtual void DrawButtons(const TGRect& view, ButtonPick pick, Platform::GraphicsContext* context,
                             const QTransform* transform);
    /// Leaves the pick as it is when the point is on no button.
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
