#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGPtr.h"

#include <QString>

#include <vector>

class TGDB;
struct aDimLineRec;

/// The marks of a ruler: those that are far enough apart at the drawing's zoom.
class TickInfoRec
{
public:
    /// A secondary ruler has the other system of units, as set in `settings`. One without numbers is compact.
    TickInfoRec(TGPtr<TGDB> db, bool isSecondary, bool isCompact, const aDimLineRec& settings);

    /// Equal ticks at equal distances.
    struct Row
    {
        double height, width; ///< on screen
        double first, step;   ///< in the drawing
    };
    const std::vector<Row>& Rows() const { return mRows; }
    /// The height on screen, or 0 if there are no ticks.
    double MaxTickHeight() const { return mRows.empty() ? 0 : mRows.front().height; }

    double NumberStep() const { return mNumberStep; }
    QString NumberAt(double distance) const;

private:
    void AddRows(const double (&heights)[6], double unit, double majorStep, int parts);

    TGPtr<TGDB> mDB;
    TGUnitRecord mUnits; ///< the units of the drawing
    bool mIsSecondary;
    std::vector<Row> mRows;
    double mNumberStep = 0;
};
