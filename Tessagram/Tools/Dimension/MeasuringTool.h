#pragma once

#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"

/// Return before the pointer has left the last point, when the next one would say where the dimension goes:
/// none is placed.
inline bool EndsWithoutPlace(TGDrawingTool& tool)
{
    return tool.phase() == TGDrawingPhase::insertion && (tool.restsOnLastClick() || tool.standsOnTypedPt());
}

/// The delegate of a tool that writes lengths: the strip says from the beginning at which scale, and after
/// the first click whether what was clicked has another.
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
