#pragma once

// Named line styles: Normal, Hairline, Center, Hidden and so on. A style is the attributes of the palette
// item in its slot. While a slot is empty, all that is done with its style does nothing.

#include <memory>

class TGObject;
class TGPickboard;
class TGPickboardItem;

using LineStyleSlot = std::shared_ptr<TGPickboardItem>;

/// At the start of a plug-in: fills the slots with the factory's values, unless that has been done. The
/// styles then serve objects only; a tool that borrowed one would lose its own attributes.
void InstallLineStyles();

void GiveStyle(const LineStyleSlot& style, TGObject* object);
/// A tool borrows a style while it is active: the current tool takes the style's attributes.
void ActivateStyleTool(const LineStyleSlot& style);
/// What the user has changed in that tool meanwhile becomes the style's, if the tool borrowed this one.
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

/// The arrows go also while the slot is empty.
void GetHairlineStyleNoArrows(TGObject* object);
/// The pen alone.
void GetOutlinePenStyle(TGObject* object);
/// What the user has chosen for the current tool, over a style: its pen, and its dash if it has one.
void GetToolPen(TGObject* object);
/// Width, pattern and colour of the pen; those of a new line while the slot is empty.
void AdoptTextBorderStyle(TGObject* object);

/// Whether tools borrow styles. Objects are given them regardless.
bool GetUseStyle();
void SetUseStyle(bool use);
/// The tool that last borrowed a style, or would have.
std::shared_ptr<TGPickboardItem> GetCurTool();

// For a tool's activate procedure.
void ActivateANormalStyleTool(bool activating);
void ActivateAPointStyleTool(bool activating);
void ActivateLeaderStyleTool(bool activating);

// Back to the factory's values. The alternate set is made of millimetres.
void ResetStyleToolsAttributes(bool alternate);
void ResetCenterlineStyleAttributes(bool alternate);
void ResetPhantomlineStyleAttributes(bool alternate);
void ResetHiddenlineStyleAttributes(bool alternate);
void ResetLongDashStyleAttributes(bool alternate);
void ResetDimensionlineStyleAttributes(bool alternate);
void ResetSectionlineStyleAttributes(bool alternate);
void ResetLeaderlineStyleAttributes(bool alternate);

// The palettes of the tool sets, empty until one is built.
extern std::shared_ptr<TGPickboard> gFernworksPalette;
extern std::shared_ptr<TGPickboard> gStylePickboard;
extern std::shared_ptr<TGPickboard> gDimToolsPalette;
extern std::shared_ptr<TGPickboard> gFavoriteLinesPalette;
extern std::shared_ptr<TGPickboard> gFW3DPalette;
extern std::shared_ptr<TGPickboard> gPerspectiveToolsPalette;
