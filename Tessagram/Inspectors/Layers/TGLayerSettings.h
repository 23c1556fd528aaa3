#pragma once

#include "Tessagram/Inspectors/Layers/LayerCommands.h"
#include "Tessagramdb/Forms/BMDialogBase.h"

/// The dialog for lock, color, opacity and scale of one layer or several. OK stores only what was changed.
class TGLayerSettings : public BMDialogBase
{
public:
    /// Needs at least one layer. If the layers differ, shows the values of the first.
    TGLayerSettings(TGPtr<TGDB> db, const LayerHandles& layers);

    void runModalAndApply();

private:
    /// A flag is empty if the layers differ.
    struct Values
    {
        std::optional<bool> lockOn, colorOn, scaleOn;
        TGSharedResource<TGColor> color;
        double scale = 1;
        double alpha = 1;
    };
    static Values ValuesOf(const LayerHandles& layers);

    void AddColorRows();
    void AddScaleRows();
    void placeNearMouse();
    void setLayerInfo(const LayerHandle& layer);

    const LayerHandles mLayers;
    const Values mBefore;
    Values mValues;
    bool mAlphaWasSet = false;
    QString mScaleText; // set if the scale was chosen in the menu
};
