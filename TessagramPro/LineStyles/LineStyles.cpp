/*
 * Holds the slots of the line styles and passes their attributes to objects and tools.
 * InstallLineStyles fills the slots before the default values are written into them. Objects
 * simply receive attributes, whereas a tool borrows them: ActivateStyleTool remembers the tool,
 * the slot and a copy of the style, and DeactivateStyleTool needs all three to decide whether the
 * tool's changes go back into the style. This state exists once, so only one loan is tracked at a
 * time.
 */
#include "TessagramPro/LineStyles/LineStyles.h"

#include "TessagramPro/Runtime/ToolModeRec.h"
#include "Tessagramdb/Attributes/Changes/ChangeObjectAttributes.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/Commands/TGPickboardItem.h"
#include "Tessagramdb/Object/TGObject.h"

// Defines the slots that the header declares. The list is included again with another meaning of
// the macro to fill them.
#define LINE_STYLE(SLOT, GIVE, TO_TOOL, FROM_TOOL) LineStyleSlot SLOT;
#include "TessagramPro/LineStyles/LineStyles.inc"
#undef LINE_STYLE

std::shared_ptr<TGPickboard> gFernworksPalette;
std::shared_ptr<TGPickboard> gStylePickboard;
std::shared_ptr<TGPickboard> gDimToolsPalette;
std::shared_ptr<TGPickboard> gFavoriteLinesPalette;
std::shared_ptr<TGPickboard> gFW3DPalette;
std::shared_ptr<TGPickboard> gPerspectiveToolsPalette;

namespace {

bool gUseStyle = true;
std::shared_ptr<TGPickboardItem> gCurTool;
/// Null if the tool has not borrowed a style, because borrowing was off when it was chosen.
const LineStyleSlot* gBorrowed = nullptr;
// Tells DeactivateStyleTool whether the style itself was changed during the loan.
TGAttributeRec gLookWhenBorrowed;

void BorrowWhileActive(const LineStyleSlot& style, bool activating)
{
    if (activating)
        ActivateStyleTool(style);
    else
        DeactivateStyleTool(style);
}

// Leaves out alpha and dash; callers that want them set them separately.
void TakePen(const TGAttributeRec& from, TGObject& object)
{
    object.SetLineWidth(from.PenSize());
    object.SetPenPattern(from.PenPattern());
    object.SetPenColor(from.PenColor());
}

} // namespace

void InstallLineStyles()
{
    // The normal style stands for all slots. Filling them again would discard changes to the
    // styles.
    if (gNormalLineToolNum)
        return;
#define LINE_STYLE(SLOT, GIVE, TO_TOOL, FROM_TOOL) SLOT = std::make_shared<TGPickboardItem>();
#include "TessagramPro/LineStyles/LineStyles.inc"
#undef LINE_STYLE
    // Must follow the creation of the items, since a reset skips empty slots.
    ResetStyleToolsAttributes(false);
    SetUseStyle(false);
}

// Objects

void GiveStyle(const LineStyleSlot& style, TGObject* object)
{
    if (style)
        object->SetAttributes(style->Attributes());
}

void GetHairlineStyleNoArrows(TGObject* object)
{
    GetHairlineStyle(object);
    RemoveArrows(*object);
}

void GetOutlinePenStyle(TGObject* object)
{
    if (!gOutlineToolNum)
        return;
    TakePen(gOutlineToolNum->Attributes(), *object);
    object->SetPenAlpha(gOutlineToolNum->PenAlpha());
}

void GetToolPen(TGObject* object)
{
    const TGPickboardItemRef tool = CurrentTool();
    if (!tool)
        return;
    TakePen(tool->Attributes(), *object);
    object->SetPenAlpha(tool->PenAlpha());
    if (tool->Dash())
        object->SetDash(tool->Dash());
}

void AdoptTextBorderStyle(TGObject* object)
{
    // The style goes to a temporary line first, so that the object receives its pen but not its
    // fill, dash or arrows.
    TGObject line(TGObjectType::line);
    GetTextBorderStyle(&line);
    TakePen(line.Attributes(), *object);
}

// Tools

bool GetUseStyle()
{
    return gUseStyle;
}

void SetUseStyle(bool use)
{
    gUseStyle = use;
}

std::shared_ptr<TGPickboardItem> GetCurTool()
{
    return gCurTool;
}

void ActivateStyleTool(const LineStyleSlot& style)
{
    gCurTool = CurrentTool();
    // Keeps the address of the slot, which DeactivateStyleTool compares with the one it is given.
    gBorrowed = gUseStyle && style && gCurTool ? &style : nullptr;
    if (!gBorrowed)
        return;
    gLookWhenBorrowed = style->Attributes();
    gCurTool->SetAttributes(gLookWhenBorrowed);
}

void DeactivateStyleTool(const LineStyleSlot& style)
{
    // If, for example, the user restores the default values during the loan, the style no longer
    // equals the copy. The tool's older values must then not overwrite it.
    const bool wasReset = style && style->Attributes() != gLookWhenBorrowed;
    if (!gUseStyle || gBorrowed != &style || wasReset)
        return;
    TGPickboardItem taker = *gCurTool; // the tool only took the attributes for which it has a control
    // Starts from the full style and lets SetAttributes replace only what the tool can control.
    // For a tool without arrow controls, the arrows of the style are thus preserved.
    taker.Attributes() = style->Attributes();
    taker.SetAttributes(gCurTool->Attributes());
    style->SetAttributes(taker.Attributes());
}

void ActivateANormalStyleTool(bool activating)
{
    ActivateAToolModeTool(activating);
    BorrowWhileActive(gNormalLineToolNum, activating);
}

void ActivateAPointStyleTool(bool activating)
{
    ActivateAToolModeTool(activating);
    BorrowWhileActive(gPointStyleToolNum, activating);
}

void ActivateLeaderStyleTool(bool activating)
{
    BorrowWhileActive(gLdrLnStyleToolNum, activating);
}
