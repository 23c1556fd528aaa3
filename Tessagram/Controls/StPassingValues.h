#pragma once

#include <QtGlobal>

#include <unordered_set>

/// Discards the hatches, dashes and arrows that are interned during its lifetime, unless they are still used
/// at its end. Use it when drawing samples: the managers list all interned values, and would show those of
/// the samples.
class StPassingValues
{
public:
    StPassingValues();
    ~StPassingValues();
    Q_DISABLE_COPY_MOVE(StPassingValues)

private:
    std::unordered_set<const void*> mKnown;
};
