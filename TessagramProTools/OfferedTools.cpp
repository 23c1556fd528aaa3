/*
 * Shows or hides the optional tools in the palettes according to the user's settings. Each entry
 * of a table pairs a tool's name with a flag in gOptionalTools; the name leads to the palette
 * item, and the item's card gives its row and place. Names without an item or a card are skipped.
 */
#include "TessagramProTools/OfferedTools.h"

#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramProTools/CoreSettings.h"
#include "TessagramProTools/PlugIn.h"

#include <algorithm>

namespace {

const struct
{
    const char* name;
    bool aOptionalToolsRec::*isOffered;
} kOptionalTools[] = {
    {"Shaft Break", &aOptionalToolsRec::SBrkTool},
    {"Dual Dimension, Baseline", &aOptionalToolsRec::BaseDimTool},
    {"Dual Dimension, Face", &aOptionalToolsRec::FaceDimTool},
    {"Trim to Edge", &aOptionalToolsRec::MLTrimTool},
    {"Surface Texture", &aOptionalToolsRec::SurfaceRTool},
};

// Palettes must be in ascending order of their last row, since the first one that reaches the
// card's row is taken.
TGPickboard::Items& RowOf(const ToolCard& card)
{
    const auto palette =
        std::ranges::find_if(ToolPalettes(), [&](const ToolPalette& each) { return card.row <= each.last; });
    return palette->slot->ToolGroups()[size_t(card.row) - size_t(palette->first)];
}

// Items without a card are passed over. With equal places, the item goes after those already
// there.
void PutBack(const TGPickboardItemRef& item, int place, TGPickboard::Items& row)
{
    const auto next = std::ranges::find_if(row, [place](const TGPickboardItemRef& other) {
        const ToolCard* const card = FindToolCard(other->ToolID());
        return card && card->place > place;
    });
    row.insert(next, item);
}

} // namespace

void ShowOfferedTools()
{
    for (const auto& [name, isOffered] : kOptionalTools) {
        const TGPickboardItemRef item =
            TGPickboard::GetToolByToolName(GetLocalizedNSString(QString::fromUtf8(name)));
        const ToolCard* const card = item ? FindToolCard(item->ToolID()) : nullptr;
        if (!card)
            continue;
        // Taking the item out first keeps repeated calls from adding it twice.
        TGPickboard::Items& row = RowOf(*card);
        std::erase(row, item);
        if (gOptionalTools.*isOffered)
            PutBack(item, card->place, row);
    }
}
