#pragma once

#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"

#include <cmath>

/// Whether Return was pressed before the pointer has left the last point, while the next point would define
/// where the dimension goes. No dimension is placed then.
inline bool EndsWithoutPlace(TGDrawingTool& tool)
{
    return tool.phase() == TGDrawingPhase::insertion && (tool.restsOnLastClick() || tool.standsOnTypedPt());
}

/// The direction in which a dimension of this line is placed; no value if the line is slanted, since its
/// dimension can then be horizontal, vertical, or parallel to it.
inline std::optional<TGPoint> DirectionFrom(const TGLine& measured)
{
    constexpr double kLevel = 1e-6;
    const TGPoint along = measured.Delta();
    if ((std::abs(along.h) < kLevel) == (std::abs(along.v) < kLevel))
        return std::nullopt;
    return TGPoint(along.v, -along.h).Normalized();
}

/// The delegate of a tool that writes lengths. The Tool Settings tell from the beginning which scale applies
/// and, after the first click, whether the clicked object has another one.
template <typename Delegate>
class MeasuringTool : public Delegate
{
public:
    using Delegate::Delegate;

    void becomeActive() override
    {
        Delegate::becomeActive();
        SayWhichScaleCounts();
    }
    void firstPointEntered() override
    {
        Delegate::firstPointEntered();
        SayScaleOfClicked(this->db(), this->tool()->rawPointAtIndex(0));
    }
};
