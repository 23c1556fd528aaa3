#pragma once

#include "TessagramPro/Tools/Join/JoinPath.h"

/// All chains that hang on the two ends of a picked object. Whatever touches it begins one; where a chain
/// branches, it ends. No object is in two of them.
class JoinPathList
{
public:
    JoinPathList() = default;
    /// Those on the end nearer to the click come first.
    JoinPathList(TGPtr<TGDB> db, const TGObjectSpec& picked, TGPoint click);

    const std::vector<JoinPath>& Paths() const { return mPaths; }

private:
    std::vector<JoinPath> mPaths;
};
