#pragma once

#include "Tessagram/Inspectors/Layers/LayerCommands.h"
#include "Tessagramdb/Forms/BMDialogBase.h"

/// The dialog for lock, colour, opacity and scale of one layer or several. OK stores only what was changed.
class TGLayerSettings : public BMDialogBase
{
public:
    /// At least one layer. Where they differ the first one's values are shown.
    TGLayerSettings(TGPtr<TGDB> db, const LayerHandles& layers);

    void runModalAndApply();

private:
    /// An empty flag: the layers differ.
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
    QString mScaleText; // when the scale came from the menu
};
