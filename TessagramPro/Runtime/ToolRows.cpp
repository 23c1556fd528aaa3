/*
 * Sorts tools into the rows of the palettes outside the main one. A ToolRow leads to its palette
 * through the palette's last row, and to a group through its distance from the first row.
 * AddToolToRow creates the palette if necessary and records the tool's place. ShowToolInRow relies
 * on both, so it may only be called for a tool that was added before.
 */
#include "TessagramPro/Runtime/ToolRows.h"

#include "TessagramPro/LineStyles/LineStyles.h"
#include "TessagramPro/Runtime/ToolServices.h"

#include <map>

namespace {

const ToolPalette& PaletteOf(ToolRow row)
{
    // Works because the palettes are listed in the order of ToolRow: `angles` lies after `measure`
    // but not after `dimensionPoints`, so it finds the second palette. The row must not be `none`,
    // which has no group.
    return *std::ranges::find_if(ToolPalettes(), [row](const ToolPalette& each) { return row <= each.last; });
}

std::map<TGPickboardItemRef, int>& Places()
{
    static auto* const places = new std::map<TGPickboardItemRef, int>; // never freed, since palette items
                                                                       // exist until the very end
    return *places;
}

int PlaceOf(const TGPickboardItemRef& item)
{
    return Places()[item];
}

} // namespace

std::span<const ToolPalette> ToolPalettes()
{
    using enum ToolRow;
    static const ToolPalette kPalettes[] = {
        {gFernworksPalette, "Advanced Tools", TGUUID::Literal("3f6a1c88-0d5e-4b7a-9c21-7e4f5b2d8a60"),
         selection, measure, false},
        {gDimToolsPalette, "Dimension Tools", TGUUID::Literal("3f6a1c88-0d5e-4b7a-9c21-7e4f5b2d8a61"),
         dualDimensions, dimensionPoints, false},
        {gStylePickboard, "Line Styles", TGUUID::Literal("3f6a1c88-0d5e-4b7a-9c21-7e4f5b2d8a62"), lineStyles,
         lineStyles, true},
        {gFavoriteLinesPalette, "Favorite Lines", TGUUID::Literal("3f6a1c88-0d5e-4b7a-9c21-7e4f5b2d8a63"),
         favoriteLines, favoriteLines, true},
    };
    return kPalettes;
}

TGPickboardItemRef AddToolToRow(ToolRow row, int place, const TGToolID& id, TGToolType type,
                                const QString& name)
{
    const ToolPalette& palette = PaletteOf(row);
    // `slot` refers to the palette's global pointer, so this assignment also sets the global,
    // although the ToolPalette is const.
    if (!palette.slot)
        palette.slot = std::make_shared<TGPickboard>(palette.uuid);
    std::vector<TGPickboard::Items>& groups = palette.slot->ToolGroups();
    // In a list, the tool gets a new group at the end. Otherwise the row decides: `angles` is one
    // after `dualDimensions`, hence group 1.
    const size_t group = palette.isAList ? groups.size() : size_t(row) - size_t(palette.first);
    TGPickboardItemRef item = AddToolToPalette(group, id, type, palette.slot, name);
    // Must precede the sorting, which looks up the place of the new item.
    Places()[item] = place;
    if (palette.isAList)
        std::ranges::stable_sort(groups, {}, [](const auto& tools) { return PlaceOf(tools.front()); });
    else
        std::ranges::stable_sort(groups[group], {}, PlaceOf);
    return item;
}

void ShowToolInRow(ToolRow row, const TGPickboardItemRef& item, bool isShown)
{
    const ToolPalette& palette = PaletteOf(row);
    TGPickboard::Items& tools = palette.slot->ToolGroups()[size_t(row) - size_t(palette.first)];
    // Removing the item first, even if it is to be shown, keeps it from appearing twice.
    std::erase(tools, item);
    if (!isShown)
        return;
    tools.push_back(item);
    std::ranges::stable_sort(tools, {}, PlaceOf);
}
