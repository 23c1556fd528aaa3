#include "Tessagramdb/Operations/LongBreak.h"

#include "Tessagramdb/Object/ObjectFunctions.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/StoreObjects.h"

namespace {

/// Coordinates along and across the line, from its center.
constexpr TGPoint kZigzag[] = {{-4.0032, 0}, {-3.0024, -5.9976}, {0, 5.9976}, {2.0016, -2.0016}, {2.4696, 0}};

/// Only in lines of medium length, the size of the zigzag depends on the length.
double ZigzagScale(double length)
{
    constexpr double kGrowsFrom = 162, kGrowsBelow = 612;
    return length > kGrowsFrom && length < kGrowsBelow ? 1 + (length - kGrowsFrom) / length : 1;
}

} // namespace

TGObject CreatLongBreakObject(TGPoint first, TGPoint second)
{
    const TGLine run(first, second);
    std::vector<TGPoint> points{first};
    for (TGPoint corner : kZigzag) {
        corner.Scale(ZigzagScale(run.Length()));
        corner.Rotate(run.Angle());
        points.push_back(run.MidPt() + corner);
    }
    points.push_back(second);

    TGObject group(TGObjectType::grp);
    for (std::size_t i = 1; i < points.size(); ++i) {
        TGObject line = NewToolLine(points[i - 1], points[i]);
        line.SetArrowAtStart(line.ArrowAtStart() && i == 1);
        line.SetArrowAtEnd(line.ArrowAtEnd() && i + 1 == points.size());
        line.Select();
        AppendObj(line, group.GroupList());
    }
    return group;
}
