#pragma once

#include "Strokeworks/Patterns.h"
#include "Strokeworks/PixMap.h"

class TGStreamBase;

/// A colour pattern of an old drawing.
struct PixPat
{
    qint16 type = 0;
    PixMap pixMap;
    Pattern pattern = {}; ///< for where pixels cannot be shown
};

inline bool EqualPattern(const Pattern& a, const Pattern& b)
{
    return a == b;
}
bool EqualPixPattern(const PixPat& a, const PixPat& b);

PixPat GetPixPat(TGStreamBase& stream);
/// From data that begins with a stream's header, as old pattern tables hold it.
PixPat UnflattenPixPat(const QByteArray& data);
