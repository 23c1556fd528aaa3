/*
 * Flips a single door when the mouse loop reports a press, and leaves other doors to BaseDWDraw.
 */
#include "TessagramDoorsWindows/Doors/DoorDraw.h"

void DoorDraw::NextPlace(WallOpening& opening)
{
    if (!mDoor.Single())
        return BaseDWDraw::NextPlace(opening);
    bool pressed = false;
    mLoop.NewTGMouseOS(mOptionHeld, pressed, mShift, mCurrentPt);
    if (pressed)
        opening.Flip();
}
