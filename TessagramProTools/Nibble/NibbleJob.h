#pragma once

#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

/// A length at the drawing's scale, and the same length on paper, in points. Negative until someone sets it.
struct aNibbleAmount
{
    void SetToScale(TGPtr<TGDB> db, double length);
    void SetOnPaper(TGPtr<TGDB> db, double length);

    double ToScale = -5;
    double OnPaper = -5;
};

struct aNibbleRec : SettingsRecord<aNibbleRec>
{
    aNibbleRec() { Mode.SetMode(0); }

    void Keys(SettingKeys& key);

    /// Uses the lengths that the drawing has for extension lines.
    void TakeFromDimensions(TGPtr<TGDB> db);
    void SetUnsetAmounts(TGPtr<TGDB> db);

    ToolModeRec Mode; ///< 0: a click shortens, 1: it extends
    aNibbleAmount Trim, Extend;
    bool ToScale = false; ///< true: the lengths to scale are used, false: those on paper
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
};

struct Nibbled
{
    TGObjectSpec object;
    TGObject changed;
    TGPoint end; ///< the end that has moved
};

/// Returns the object at this point as it would change: at the nearer end of a line, dimension line or arc,
/// or at the clicked extension line of a dimension. None if no more than the amount would remain.
std::optional<Nibbled> NibbleAt(TGPtr<TGDB> db, aNibbleRec set, bool trims, TGPoint click);
