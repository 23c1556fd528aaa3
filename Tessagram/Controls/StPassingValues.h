#pragma once

#include <QtGlobal>

#include <unordered_set>

/// The hatches, dashes and arrows that are interned during its life are forgotten at its end, unless somebody
/// has kept them. The managers list every value that is known, and what was made for a picture is none to
/// offer.
class StPassingValues
{
public:
    StPassingValues();
    ~StPassingValues();
    Q_DISABLE_COPY_MOVE(StPassingValues)

private:
    std::unordered_set<const void*> mKnown;
};
