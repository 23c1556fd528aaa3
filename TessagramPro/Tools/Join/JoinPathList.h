#pragma once

#include "TessagramPro/Tools/Join/JoinPath.h"

/// All chains that are connected to the two ends of a picked object. Each object that touches an end starts a
/// chain. A chain ends where it branches, and no object is in two chains.
class JoinPathList
{
public:
    JoinPathList() = default;
    /// Chains at the end nearer to the click come first.
    JoinPathList(TGPtr<TGDB> db, const TGObjectSpec& picked, TGPoint click);

    const std::vector<JoinPath>& Paths() const { return mPaths; }

private:
    std::vector<JoinPath> mPaths;
};
