// Nothing in the program calls this.

#pragma once

#include "TessagramPro/Bitmaps/BaseBitmapEdit.h"

/// Makes a bitmap transparent outside a shape. The bitmap keeps its size, attributes and position.
class ClipBits : public BaseBitmapEdit
{
public:
    using BaseBitmapEdit::BaseBitmapEdit;

    TGObject ClipBitsObj(const TGObject& shape) const;
};

/// The same, for a tool that combines shapes.
class CombineBits : public ClipBits
{
public:
    using ClipBits::ClipBits;

    TGObject CombineBitsObj(const TGObject& shape) const { return ClipBitsObj(shape); }
};
