#pragma once

#include "TessagramPro/Dialogs/ToolOptionsPane.h"

// The options of the cloud tool. Every control changes g2DCloudSetting immediately.

/// Shown in Tool Settings.
class TGCloudToolOptionsController : public ToolOptionsPane
{
public:
    static std::unique_ptr<QWidget> controller() { return std::make_unique<TGCloudToolOptionsController>(); }
    TGCloudToolOptionsController();
};

/// Shown in the popover. Also contains the dimensions of the chosen size, and the named setups.
class CloudDialog : public ToolOptionsPane
{
public:
    static std::unique_ptr<QWidget> controller() { return std::make_unique<CloudDialog>(); }
    CloudDialog();

private:
    void DidRefresh() override;
};
