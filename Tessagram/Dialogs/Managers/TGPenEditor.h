#pragma once

#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Forms/BMDialogBase.h"

#include <optional>

/// Edits a copy of a line weight: its size, and the unit in which it is shown.
class TGPenEditor : public BMDialogBase
{
public:
    explicit TGPenEditor(const TGPenRecord& pen);

    const TGPenRecord& attribute() const { return mPen; }

private:
    void SetUnit(EPenUnit unit);

    TGPenRecord mPen;
    std::optional<double> mBareNumber; ///< typed without a unit: the chosen unit applies
};
