#pragma once

#include "TessagramPro/Tools/Patterns/BaseLinearPattern.h"
#include "Tessagramdb/Lists/TGObjectList.h"

/// Selects its copies, and collects them in a list that it shares with the caller.
class LinearPattern : public BaseLinearPattern
{
public:
    explicit LinearPattern(const LinearPatSpec& spec, TGObjectList list = {})
        : BaseLinearPattern(spec), mList(list)
    {
    }

    void SetOurList(TGObjectList list) { mList = list; }

protected:
    void LengthAction(double, const TGObject& copy) const override { RibbonAction(copy); }
    void AngleAction(double, const TGObject& copy) const override { RibbonAction(copy); }
    void RibbonAction(const TGObject& copy) const override;

private:
    TGObjectList mList;
};
