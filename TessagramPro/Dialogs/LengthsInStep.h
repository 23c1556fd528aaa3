#pragma once

#include "TessagramPro/Dialogs/ToolRows.h"
#include "TessagramPro/Text/UnitConversions.h"

/// For FWDialog::ScaledLength, if both lengths are the same size at the drawing's scale. If the user types
/// one of them, the other is updated.
struct LengthsInStep
{
    LengthsInStep(const TGPtr<TGDB>& db, double& global, double& paper)
        : toScale([&global] { return global; },
                  [db, &global, &paper](double typed) {
                      global = typed;
                      paper = ScaleToLocal(db, typed);
                  }),
          onPaper([&paper] { return paper; },
                  [db, &global, &paper](double typed) {
                      paper = typed;
                      global = ScaleToGlobal(db, typed);
                  })
    {
    }

    FWNumber toScale, onPaper;
};
