#pragma once

#include "Strokeworks/Patterns.h"
#include "Strokeworks/PixMap.h"

#include <memory>

class TGStreamBase;

/// A colour pattern of an old drawing.
struct PixPat
{
    qint16 type = 0;
    PixMap pixMap;
    Pattern pattern = {}; ///< for where pixels cannot be shown
};

namespace QD {

/// A cleared pattern on the heap, for callers that hand it on.
inline std::unique_ptr<PixPat> NewPixPat()
{
    return std::make_unique<PixPat>();
}
inline void DisposePixPat(std::unique_ptr<PixPat>& pattern)
{
    pattern.reset();
}

} // namespace QD

inline bool EqualPattern(const Pattern& a, const Pattern& b)
{
    return a == b;
}
bool EqualPixPattern(const PixPat& a, const PixPat& b);

PixPat GetPixPat(TGStreamBase& stream);
/// From data that begins with a stream's header, as old pattern tables hold it.
PixPat UnflattenPixPat(const QByteArray& data);
