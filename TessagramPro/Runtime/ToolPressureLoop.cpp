/*
 * Takes the pressure and the lean of a pen from events, first from the one that is current when
 * the loop is created. Mouse events leave the values as they are.
 */
#include "TessagramPro/Runtime/ToolPressureLoop.h"

#include "Platform/Input/InputState.h"
#include "QuorCommon/TGAngles.h"

#include <QInputDevice>

bool gWeHaveATablet = false;

ToolPressureLoop::ToolPressureLoop(TGPtr<TGDB> db) : ToolLoop(db)
{
    GetTabletInfo(Platform::InputState::CurrentEvent());
}

void ToolPressureLoop::GetTabletInfo(const Event& event)
{
    if (event.pointer == Event::Pointer::Mouse)
        return;
    mPressure = event.pressure;
    mHaveTilt = event.tellsTilt;
    if (mHaveTilt)
        mAngle = StylusAngle(event.tilt.x(), event.tilt.y());
}

double StylusAngle(double tiltX, double tiltY)
{
    // Tilts of (1, 1) and (-1, -1) both give 45 + 90 = 135. A tiltX of 0 gives 0 for every tiltY,
    // which avoids the division by zero.
    return tiltX == 0 ? 0 : std::fmod(RadToDeg(std::atan(tiltY / tiltX)) + 90, 180);
}

void CheckTablet()
{
    gWeHaveATablet = std::ranges::any_of(QInputDevice::devices(), [](const QInputDevice* device) {
        return device->type() == QInputDevice::DeviceType::Stylus;
    });
}
