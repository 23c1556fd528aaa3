// Nothing in the program calls this.

#pragma once

#include "TessagramDoorsWindows/Doors/DoorOpening.h"
#include "TessagramDoorsWindows/Walls/BaseDWDraw.h"

/// The door tool as a procedural tool.
class DoorDraw : public BaseDWDraw
{
public:
    DoorDraw(TGPtr<TGDB> db, const aDoorSet& settings, const aSmartLayer& layer)
        : BaseDWDraw(db), mSettings(settings), mDoor(db, settings, layer)
    {
    }

    bool ToolDraw(TGPoint) override { return SetIntoWall(mDoor); }

private:
    bool CanFlip() const override { return mDoor.Single(); }
    void PlacementEnded() override { gDoorSet = mSettings; }

    aDoorSet mSettings;
    DoorOpening mDoor;
};
