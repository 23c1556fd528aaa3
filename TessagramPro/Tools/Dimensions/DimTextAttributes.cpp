/*
 * Lends the text style of the built-in line dimension tool to the active tool. Two callbacks read
 * and write that style, and look the built-in tool up anew at each call. The loan lasts from
 * SetUpDimTextAttrs to RestoreDimTextAttrs.
 */
#include "TessagramPro/Tools/Dimensions/DimTextAttributes.h"

#include "TessagramPro/Text/LentTextState.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboard.h"

namespace {

TGPickboardItemRef DimensionTool()
{
    return TGPickboard::GetToolByToolID(dimensionLineToolID);
}

/// Never destroyed: the program may end while such a tool is active.
std::optional<LentTextState>& LentState()
{
    static auto& state = *new std::optional<LentTextState>;
    return state;
}

} // namespace

void SetUpDimTextAttrs()
{
    // Ends an earlier loan before the new state is constructed.
    LentState().reset();
    LentState().emplace([](TGPtr<TGDB> db) { return GetToolTextAttributes(db, DimensionTool()); },
                        [](TGPtr<TGDB> db, const TGTextStyleRecord& style) {
                            SetToolTextAttributes(db, DimensionTool(), style);
                        });
}

void RestoreDimTextAttrs()
{
    LentState().reset();
}
