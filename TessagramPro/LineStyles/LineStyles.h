#pragma once

// Named line styles: Normal, Hairline, Center, Hidden and so on. A style consists of the attributes of the
// palette item in its slot. If a slot is empty, functions for its style do nothing.

#include <memory>

class TGObject;
class TGPickboard;
class TGPickboardItem;

using LineStyleSlot = std::shared_ptr<TGPickboardItem>;

/// To be called when a plug-in starts. Fills the slots with the default values, unless that has been done.
/// The styles are then only used for objects, since a tool that borrowed one would lose its own attributes.
void InstallLineStyles();

void GiveStyle(const LineStyleSlot& style, TGObject* object);
/// A tool can borrow a style while it is active: sets the attributes of the current tool to those of the
/// style.
void ActivateStyleTool(const LineStyleSlot& style);
/// If the tool has borrowed this style, saves in the style what the user has changed in the tool in the
/// meantime.
void DeactivateStyleTool(const LineStyleSlot& style);

#define LINE_STYLE(SLOT, GIVE, TO_TOOL, FROM_TOOL)                                                           \
    extern LineStyleSlot SLOT;                                                                               \
    inline void GIVE(TGObject* object)                                                                       \
    {                                                                                                        \
        GiveStyle(SLOT, object);                                                                             \
    }                                                                                                        \
    inline void TO_TOOL()                                                                                    \
    {                                                                                                        \
        ActivateStyleTool(SLOT);                                                                             \
    }                                                                                                        \
    inline void FROM_TOOL()                                                                                  \
    {                                                                                                        \
        DeactivateStyleTool(SLOT);                                                                           \
    }
#include "TessagramPro/LineStyles/LineStyles.inc"
#undef LINE_STYLE

/// Also removes the arrows if the slot is empty.
void GetHairlineStyleNoArrows(TGObject* object);
/// Applies only the pen.
void GetOutlinePenStyle(TGObject* object);
/// Applies the pen of the current tool, and its dash if it has one. To be called after a style was applied.
void GetToolPen(TGObject* object);
/// Applies width, pattern and color of the pen or, if the slot is empty, those of a new line.
void AdoptTextBorderStyle(TGObject* object);

/// Whether tools borrow styles. Objects always get them.
bool GetUseStyle();
void SetUseStyle(bool use);
/// Returns the last tool that called ActivateStyleTool, whether or not it has borrowed a style.
std::shared_ptr<TGPickboardItem> GetCurTool();

// For a tool's activate procedure.
void ActivateANormalStyleTool(bool activating);
void ActivateAPointStyleTool(bool activating);
void ActivateLeaderStyleTool(bool activating);

// Restore the default values. The alternate ones are round in millimeters.
void ResetStyleToolsAttributes(bool alternate);
void ResetCenterlineStyleAttributes(bool alternate);
void ResetPhantomlineStyleAttributes(bool alternate);
void ResetHiddenlineStyleAttributes(bool alternate);
void ResetLongDashStyleAttributes(bool alternate);
void ResetDimensionlineStyleAttributes(bool alternate);
void ResetSectionlineStyleAttributes(bool alternate);
void ResetLeaderlineStyleAttributes(bool alternate);

// The palettes of the tool sets. Null until a palette is created.
extern std::shared_ptr<TGPickboard> gFernworksPalette;
extern std::shared_ptr<TGPickboard> gStylePickboard;
extern std::shared_ptr<TGPickboard> gDimToolsPalette;
extern std::shared_ptr<TGPickboard> gFavoriteLinesPalette;
extern std::shared_ptr<TGPickboard> gFW3DPalette;
extern std::shared_ptr<TGPickboard> gPerspectiveToolsPalette;
