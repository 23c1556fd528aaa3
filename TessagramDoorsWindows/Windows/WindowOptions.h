#pragma once

#include "TessagramDoorsWindows/Walls/WallOptionsPane.h"

/// The options of the window tool. Every control writes straight into gWindSet.
class TGWindowToolOptionsControllerBase : public WallOptionsPane
{
protected:
    using WallOptionsPane::WallOptionsPane;

    // The rows that strip and popover have both.
    void ModeRow(const QString& label);
    void SizeRows();
    void SillRow(const QString& label);
};

/// In the strip: what changes from one window to the next.
class TGWindowToolOptionsController : public TGWindowToolOptionsControllerBase
{
public:
    static std::unique_ptr<QWidget> controller() { return std::make_unique<TGWindowToolOptionsController>(); }
    TGWindowToolOptionsController();
};

/// In the popover: everything, with a sample.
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
