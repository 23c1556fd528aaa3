#pragma once

#include "Tessagramdb/External/PlainTools.h"

/// The palette's cloud tool. A cloud follows clicked corners, until a click on the first corner, or a single
/// drag. Each step rebuilds the whole cloud from the current settings.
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
    /// Sets `closed` if the end of the path needed an extra scallop.
    TGObject createCloudObject(const std::vector<TGPoint>& way, bool& closed) const;

    bool mDone = false;
};
