#pragma once

#include "Tessagramdb/Commands/ToolRemark.h"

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
