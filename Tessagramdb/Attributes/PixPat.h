#pragma once

#include "Strokeworks/Patterns.h"
#include "Strokeworks/PixMap.h"

#include <memory>

class TGStreamBase;

/// A color pattern from an old drawing.
struct PixPat
{
    qint16 type = 0;
    PixMap pixMap;
    Pattern pattern = {}; ///< the one-bit fallback
};

namespace QD {

/// A cleared pattern that the caller owns.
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
/// Reads a pattern from data that begins with a stream header, as in old pattern tables.
PixPat UnflattenPixPat(const QByteArray& data);
