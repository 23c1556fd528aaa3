#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGPtr.h"

#include <QString>

class TGDB;

// The coordinates of a point as dimension points tell them, counted from the units' zero point.

QString GetXString(TGPtr<TGDB> db, const TGUnitRecord& units, double h);
QString GetYString(TGPtr<TGDB> db, const TGUnitRecord& units, double v);
/// More is higher up, also where the drawing counts downwards.
QString GetHeightString(TGPtr<TGDB> db, const TGUnitRecord& units, double v);

/// A minus takes the place of a plus right before it.
QString PrefixBefore(const QString& value, const QString& prefix);

/// What stands beside a dimension point.
struct DimensionPointLabel
{
    TGPoint point;
    double z = 0; ///< a height in the real world

    QString line1, line2; ///< the user's own

    bool dual = false; ///< in the units `top` and `bottom`, not in `main`
    TGUnitRecord main, top, bottom;

    bool showX = false, showY = false, showZ = false;
    /// Without it, x and y stand in one pair of parentheses and have no prefixes.
    bool newLineForY = false;
    bool newLineForZ = false;
    QString xPrefix, yPrefix, zPrefix;
};

/// The height alone; of dual ones the second on a line of its own unless y is shown.
QString GetZString(const DimensionPointLabel& label);
QString AssembleDimPtStr(TGPtr<TGDB> db, const DimensionPointLabel& label);
