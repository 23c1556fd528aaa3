#pragma once

#include "TessagramPro/Dialogs/FWDialog.h"
#include "TessagramPro/Operations/SmartLayer.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"

/// The layer on which the dimension tools place their objects.
extern aSmartLayer gDimSmartLayer;

/// Edits the settings that all linear dimension tools share: gDimLineSet, their layer, and the favorites. The
/// favorites are written to their file only with OK.
class DimensionDialog : public FWDialog
{
public:
    /// Tools that label points add rows of their own. The dialog then has no rows for tolerances and texts.
    explicit DimensionDialog(TGPtr<TGDB> db, const std::function<void(FWDialog&)>& addOwnRows = {});

private:
    void AddMeasureRows();
    void AddTextRows();
    void AddFavorites();
    void PerformOK() override;
};

// Rows that other dialogs share. They show only the system in use, English or metric, unless both are shown.

void AddUnitRows(FWDialog& dialog, aDimLineRec& set, const std::function<bool()>& showsBoth);
void AddAccuracyRow(FWDialog& dialog, short& decimals, aNbrFracts& finest,
                    const std::function<bool()>& isFraction);
void AddToleranceRows(FWDialog& dialog, aDimLineRec& set);
/// Adds the tolerance style, and its two fields.
void AddToleranceLine(FWDialog& dialog, short& style,
                      const std::function<std::pair<FormRow*, FormRow*>()>& addFields);
/// Adds the fields for the text before and after the value.
void AddTextAroundValueRow(FWDialog& dialog, QString& userString);
