#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "QuorCommon/TGPtr.h"

#include <QString>

#include <vector>

class TGDB;
struct aDimLineRec;

/// Which marks a ruler has: those that stand far enough apart at the drawing's zoom.
class TickInfoRec
{
public:
    /// A secondary ruler is in the other system of measure, in the units that the settings have for it. One
    /// without numbers is compact.
    TickInfoRec(TGPtr<TGDB> db, bool isSecondary, bool isCompact, const aDimLineRec& settings);

    /// Equal ticks at equal distances.
    struct Row
    {
        double height, width; ///< on screen
        double first, step;   ///< in the drawing
    };
    const std::vector<Row>& Rows() const { return mRows; }
    /// On screen; 0 without any ticks.
    double MaxTickHeight() const { return mRows.empty() ? 0 : mRows.front().height; }

    double NumberStep() const { return mNumberStep; }
    QString NumberAt(double distance) const;

private:
    void AddRows(const double (&heights)[6], double unit, double majorStep, int parts);

    TGPtr<TGDB> mDB;
    TGUnitRecord mUnits; ///< of the drawing
    bool mIsSecondary;
    std::vector<Row> mRows;
    double mNumberStep = 0;
};
