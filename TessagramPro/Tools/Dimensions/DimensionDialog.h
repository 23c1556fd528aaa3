#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Operations/SmartLayer.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"

/// Where the dimension tools put what they make.
extern aSmartLayer gDimSmartLayer;

/// Edits gDimLineSet in place, which all linear dimension tools share, with its layer and the favourites.
/// Those reach their file by OK alone.
class DimensionDialog : public FWDialog
{
public:
    /// The tools that label points have rows of their own, and no use for tolerances and words.
    explicit DimensionDialog(TGPtr<TGDB> db, const std::function<void(FWDialog&)>& addOwnRows = {});

private:
    void AddMeasureRows();
    void AddTextRows();
    void AddFavorites();
    void PerformOK() override;
};

// Rows that other dialogs have too. Of the two systems only the one in use is there, unless both are shown.

void AddUnitRows(FWDialog& dialog, aDimLineRec& set, const std::function<bool()>& showsBoth);
void AddAccuracyRow(FWDialog& dialog, short& decimals, aNbrFracts& finest,
                    const std::function<bool()>& isFraction);
void AddToleranceRows(FWDialog& dialog, aDimLineRec& set);
/// The style, and the two fields that go with it.
void AddToleranceLine(FWDialog& dialog, short& style,
                      const std::function<std::pair<FormRow*, FormRow*>()>& addFields);
/// What stands before the value and after it.
void AddTextAroundValueRow(FWDialog& dialog, QString& userString);
