// Nothing in the program calls this.

#pragma once

#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"

#include <memory>

// Colours by their place in a table, as old records name them.

using TGColorTableRef = std::shared_ptr<SharedResourceTable<TGColor>>;

/// Whether nobody would tell them apart: each component differs by less than 1/32. Opacity does not count.
bool EqualColors(const Platform::Color& a, const Platform::Color& b);

/// Gives the index of the first equal colour; of the last one when there is none.
bool ColorExists(const Platform::Color& color, quint16& index, const TGColorTableRef& table);

/// Gives the index of the colour, which is appended when the table has no equal one.
void AddColor(const Platform::Color& color, quint16& index, const TGColorTableRef& table);

/// The nearest colour of the table.
size_t FindColorIndex(const TGSharedResource<TGColor>& color, const TGColorTableRef& table);

/// The last colour for an index beyond the end; black without a table.
TGSharedResource<TGColor> GetColorFromPalette(unsigned long index, const TGColorTableRef& table);
