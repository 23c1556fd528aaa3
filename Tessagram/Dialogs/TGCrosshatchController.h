#pragma once

#include "Tessagram/Controls/AttributePictures.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Forms/BMDialogBase.h"

/// Creates a hatch from families of parallel lines, called stages. OK appends it to the table of hatches.
class TGCrosshatchController : public BMDialogBase
{
public:
    /// The fields show the units of the drawing.
    explicit TGCrosshatchController(TGPtr<TGDB> db);

protected:
    void valuesFromDialog() override;

private:
    struct Stage
    {
        double angle; ///< counter-clockwise, as in all fields
        double offset;
        double spacing;
        TGAttributeRec pen;
    };

    void AddStageRow();
    void AddMeasure(const FormName& name, TGUnitType type, double Stage::*measure);
    void AddPenButton(const FormName& name, TGAttributeType type);

    void addStage();
    void subtractButtonAction();
    void SetPen(TGAttributeType type, qint64 command);
    Stage& Current() { return mStages[size_t(mCurrentStage)]; }
    TGSharedResource<TGHatchRecord> CreateLineHatch() const;

    std::vector<Stage> mStages; // never empty
    int mCurrentStage = 0;
};
