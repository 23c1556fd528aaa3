// Nothing in the program calls this.

#pragma once

#include "TessagramPro/Docks/BaseButtonDock.h"

#include <memory>

/// Shows a door with the current settings. Under the pointer, it shows a gear for each system of measurement.
class FernDoorButton : public FernButton
{
public:
    FernDoorButton(short count, double segmentWidth, QSizeF size) : FernButton(count, segmentWidth, size) {}

    void Draw(FernQuartzEnv env, const QRectF& rect, const QTransform* transform, bool hot) override;
};

/// The one button of a procedural door tool.
class DoorBtnDock : public BaseButtonDock
{
public:
    DoorBtnDock();

    void DrawButtons(const TGRect& view, ButtonPick pick, Platform::GraphicsContext* context,
                     const QTransform* transform) override;
};

extern std::unique_ptr<DoorBtnDock> gDoorBtnDock;
void SetUpDoorBtnDock();
void ShutDownDoorBtnDock();
