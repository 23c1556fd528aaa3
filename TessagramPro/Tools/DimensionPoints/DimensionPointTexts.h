#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGPtr.h"

#include <QString>

class TGDB;

// Return the coordinates that dimension points show, measured from the zero point of the units.

QString GetXString(TGPtr<TGDB> db, const TGUnitRecord& units, double h);
QString GetYString(TGPtr<TGDB> db, const TGUnitRecord& units, double v);
/// Returns a height: it increases upward, even if the drawing counts downward.
QString GetHeightString(TGPtr<TGDB> db, const TGUnitRecord& units, double v);

/// Returns the prefix, without a plus at its end if the value starts with a minus.
QString PrefixBefore(const QString& value, const QString& prefix);

/// The text next to a dimension point.
struct DimensionPointLabel
{
    TGPoint point;
    double z = 0; ///< a height in the real world

    QString line1, line2; ///< text of the user

    bool dual = false; ///< uses the units `top` and `bottom` instead of `main`
    TGUnitRecord main, top, bottom;

    bool showX = false, showY = false, showZ = false;
    /// If false, x and y are in one pair of parentheses, without prefixes.
    bool newLineForY = false;
    bool newLineForZ = false;
    QString xPrefix, yPrefix, zPrefix;
};

/// Returns only the height. The second of dual values has its own line, unless y is shown.
QString GetZString(const DimensionPointLabel& label);
QString AssembleDimPtStr(TGPtr<TGDB> db, const DimensionPointLabel& label);
