#pragma once

#include "TessagramPro/Dialogs/ToolOptionsPane.h"

// The options of the cloud tool. Every control writes straight into g2DCloudSetting.

/// In the strip.
class TGCloudToolOptionsController : public ToolOptionsPane
{
public:
    static std::unique_ptr<QWidget> controller() { return std::make_unique<TGCloudToolOptionsController>(); }
    TGCloudToolOptionsController();
};

/// In the popover: also what the chosen size measures, and the named setups.
class CloudDialog : public ToolOptionsPane
{
public:
    static std::unique_ptr<QWidget> controller() { return std::make_unique<CloudDialog>(); }
    CloudDialog();

private:
    void DidRefresh() override;
};
