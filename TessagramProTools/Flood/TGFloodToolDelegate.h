#pragma once

#include "Tessagramdb/External/PlainTools.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

/// The paint bucket: fills the closed area round a click with a new object, gives a clicked shape the tool's
/// fill, or with Option takes a shape's attributes. The press decides; the release changes the drawing.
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
    /// Once for a click.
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
