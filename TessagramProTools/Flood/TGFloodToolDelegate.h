#pragma once

#include "Tessagramdb/External/PlainTools.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

/// The paint bucket. Fills the closed area around a click with a new object, or gives a clicked shape the
/// tool's fill. Alt-click picks up the attributes of a shape. The press decides what happens; the drawing
/// changes on release.
class TGFloodToolDelegate : public CTGDrawingToolDelegate
{
public:
    TGObjectList createObjects(TGDrawingPhase phase) override;
    bool isDone() override { return mDone; }
    TGObjectSpec madeOf() const override { return mExistingSpec; }
    void toolBeginEditing() override { clearDelegateSettings(); }
    void toolEndEditing() override { clearDelegateSettings(); }
    void cursorUpdate() override;

private:
    void clearDelegateSettings();
    /// Runs once for each click.
    void decide();
    TGObjectList createObjectsForTracking();
    TGObjectList createObjectsForInsertion();
    void refill();

    bool mDone = false;
    bool mFloodFound = false;
    TGObject mFloodObject;
    bool mChangeExisting = false;
    TGObjectSpec mExistingSpec;
};
