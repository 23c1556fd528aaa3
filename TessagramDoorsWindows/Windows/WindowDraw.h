// Nothing in the program calls this.

#pragma once

#include "TessagramDoorsWindows/Walls/BaseDWDraw.h"
#include "TessagramDoorsWindows/Windows/WindowOpening.h"

/// The window tool in its procedural form. Tab takes over the live settings, for this one window.
class WindowDraw : public BaseDWDraw
{
public:
    WindowDraw(TGPtr<TGDB> db, const aWindSet& settings, const aSmartLayer& layer)
        : BaseDWDraw(db), mSettings(settings), mWindow(db, settings, layer)
    {
    }

    bool ToolDraw(TGPoint) override { return SetIntoWall(mWindow); }

private:
    /// In this form an interactive window leaves the wall's lines whole.
    struct Window : WindowOpening
    {
        using WindowOpening::WindowOpening;
        bool CutsWall() const override { return TrimsWall() && !Settings().Intrctive; }
    };

    void NextPlace(WallOpening& opening) override;
    bool CanFlip() const override { return mWindow.Settings().CanFlipSill(); }
    void PlacementEnded() override { gWindSet = mSettings; }

    aWindSet mSettings;
    Window mWindow;
};

/// Takes the press, and no more: the palette's window tool is the delegate.
bool DoWindowTool(TGPtr<TGDB> db, TGPoint click);
/// Shows where the window would end, its width, and the dock.
void UpdateWindowTool(TGPtr<TGDB> db, bool active);
