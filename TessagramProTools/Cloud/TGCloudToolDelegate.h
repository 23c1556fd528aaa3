#pragma once

#include "Tessagramdb/External/PlainTools.h"

/// The palette's cloud tool: along clicked corners, until a click lands on the first, or along one drag. The
/// whole cloud is built anew at every step, from the live settings.
class TGCloudToolDelegate : public CTGDrawingToolDelegate
{
public:
    TGObjectList createObjects(TGDrawingPhase phase) override;
    bool isDone() override;
    bool undoesPoints() override;
    bool hasFinishedWork() override;
    void becomeActive() override;
    void becomeInactive() override;
    void toolBeginEditing() override { mDone = false; }
    void firstPointEntered() override;
    void cursorUpdate() override;
    std::shared_ptr<TGToolDelegateEditHandler> createEditHandler() override;
    std::unique_ptr<QWidget> toolSettingsViewController() override;
    std::unique_ptr<QWidget> toolSettingsPopoverViewController() override;

private:
    TGObjectList createObjectsPolygonCloud();
    TGObjectList createObjectsFreehandCloud(TGDrawingPhase phase);
    TGObject createCloudObject_(const std::vector<TGPoint>& corners) const;
    /// `closed` becomes true when the end of the way needed a scallop of its own.
    TGObject createCloudObject(const std::vector<TGPoint>& way, bool& closed) const;

    bool mDone = false;
};
