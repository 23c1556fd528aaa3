// Nothing in the program calls this.

#pragma once

#include "TessagramPro/Bitmaps/BaseBitmapEdit.h"

/// Makes a bitmap clear outside a shape. It keeps its size, its look and its place.
class ClipBits : public BaseBitmapEdit
{
public:
    using BaseBitmapEdit::BaseBitmapEdit;

    TGObject ClipBitsObj(const TGObject& shape) const;
};

/// The same, for a tool that unites shapes.
class CombineBits : public ClipBits
{
public:
    using ClipBits::ClipBits;

    TGObject CombineBitsObj(const TGObject& shape) const { return ClipBitsObj(shape); }
};
