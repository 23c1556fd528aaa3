// Nothing in the program calls this.

#pragma once

#include "TessagramDoorsWindows/Walls/BaseDWDraw.h"
#include "TessagramDoorsWindows/Windows/WindowOpening.h"

/// The window tool as a procedural tool. Tab applies the current settings to this one window.
class WindowDraw : public BaseDWDraw
{
public:
    WindowDraw(TGPtr<TGDB> db, const aWindSet& settings, const aSmartLayer& layer)
        : BaseDWDraw(db), mSettings(settings), mWindow(db, settings, layer)
    {
    }

    bool ToolDraw(TGPoint) override { return SetIntoWall(mWindow); }

private:
    /// With this tool, an interactive window doesn't cut the lines of the wall.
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

/// Only accepts the press. The palette's window tool is the delegate.
bool DoWindowTool(TGPtr<TGDB> db, TGPoint click);
/// Shows the ends of the window, its width, and the dock.
void UpdateWindowTool(TGPtr<TGDB> db, bool active);
