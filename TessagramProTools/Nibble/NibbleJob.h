#pragma once

#include "TessagramPro/Runtime/ToolModeRec.h"
#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Settings/SizeUnit.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <optional>

/// A length to scale and the same on paper, in points. Below zero nobody has chosen it yet.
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

    /// Those of the drawing's extension lines.
    void TakeFromDimensions(TGPtr<TGDB> db);
    void SetUnsetAmounts(TGPtr<TGDB> db);

    ToolModeRec Mode; ///< 0: a click shortens, 1: it lengthens
    aNibbleAmount Trim, Extend;
    bool ToScale = false; ///< says which lengths count
    aFWSizeUnit SizeUnit = kSizeInMillimetres;
};

struct Nibbled
{
    TGObjectSpec object;
    TGObject changed;
    TGPoint end; ///< the one that has moved
};

/// What becomes of the object under the point: the nearer end of a line, dimension line or arc, or the
/// extension line of a dimension that was picked. None when no more than the amount would remain.
std::optional<Nibbled> NibbleAt(TGPtr<TGDB> db, aNibbleRec set, bool trims, TGPoint click);
