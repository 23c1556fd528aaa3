#pragma once

#include "Strokeworks/Patterns.h"
#include "Strokeworks/PixMap.h"

class TGStreamBase;

/// A colour pattern of an old drawing.
struct PixPat
{
    PixMap pixMap;
    Pattern pattern = {}; ///< for where pixels cannot be shown
};

PixPat GetPixPat(TGStreamBase& stream);
/// From data that begins with a stream's header, as old pattern tables hold it.
PixPat UnflattenPixPat(const QByteArray& data);
