#pragma once

#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Commands/ToolRemark.h"

/// Whether Return was pressed before the pointer has left the last point, while the next point would define
/// where the dimension goes. No dimension is placed then.
inline bool EndsWithoutPlace(TGDrawingTool& tool)
{
    return tool.phase() == TGDrawingPhase::insertion && (tool.restsOnLastClick() || tool.standsOnTypedPt());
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
