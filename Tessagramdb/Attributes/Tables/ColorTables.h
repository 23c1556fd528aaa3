// Nothing in the program calls this.

#pragma once

#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"

#include <memory>

// Access to colors by their index in a table, as old records store them.

using TGColorTableRef = std::shared_ptr<SharedResourceTable<TGColor>>;

/// Whether the colors look the same: each component differs by less than 1/32. Ignores opacity.
bool EqualColors(const Platform::Color& a, const Platform::Color& b);

/// Sets the index to the first equal color or, if there is none, to the last color.
bool ColorExists(const Platform::Color& color, quint16& index, const TGColorTableRef& table);

/// Sets the index of the color, which is appended if the table has no equal one.
void AddColor(const Platform::Color& color, quint16& index, const TGColorTableRef& table);

/// Returns the index of the nearest color in the table.
size_t FindColorIndex(const TGSharedResource<TGColor>& color, const TGColorTableRef& table);

/// Returns the last color if the index is out of range, and black if there is no table.
TGSharedResource<TGColor> GetColorFromPalette(unsigned long index, const TGColorTableRef& table);
