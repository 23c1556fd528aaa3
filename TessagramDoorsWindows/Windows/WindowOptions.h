#pragma once

#include "TessagramDoorsWindows/Walls/WallOptionsPane.h"

/// The options of the window tool. Every control changes gWindSet immediately.
class TGWindowToolOptionsControllerBase : public WallOptionsPane
{
protected:
    using WallOptionsPane::WallOptionsPane;

    // Rows for both Tool Settings and the popover.
    void ModeRow(const QString& label);
    void SizeRows();
    void SillRow(const QString& label);
};

/// Shown in Tool Settings: what changes from one window to the next.
class TGWindowToolOptionsController : public TGWindowToolOptionsControllerBase
{
public:
    static std::unique_ptr<QWidget> controller() { return std::make_unique<TGWindowToolOptionsController>(); }
    TGWindowToolOptionsController();
};

/// Shown in the popover: all options, with a sample.
class TGWindowToolXOptionsController : public TGWindowToolOptionsControllerBase
{
public:
    static std::unique_ptr<QWidget> controller()
    {
        return std::make_unique<TGWindowToolXOptionsController>();
    }
    explicit TGWindowToolXOptionsController(bool showRemember = true);

private:
    void FrameRows();
    void DidRefresh() override;

    FernSampleView* mSampleBox;
};

/// Edits gWindOptions.
class WindowOptionsDialog : public SmartLayerDialog
{
public:
    WindowOptionsDialog();
    void DoRunWindowOptionsDialog() { RunDialog(); }
};
