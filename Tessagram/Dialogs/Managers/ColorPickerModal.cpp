/*
 * Binds a color well to a local copy, so the caller's color stays untouched whether the user
 * accepts or cancels the modal dialog.
 */
#include "Tessagram/Dialogs/Managers/ColorPickerModal.h"

#include "Tessagramdb/Forms/BMDialogBase.h"

Platform::Color ColorPickerModal::showWithDefaultColor(const Platform::Color& color)
{
    Platform::Color chosenColor = color.IsNull() ? Platform::Colors::White : color;
    BMDialogBase dialog(u"ColorPickerModal"_qs, u"Select Color"_qs);
    dialog.colorWell({"colorWell", "Color:"}, chosenColor);
    return dialog.runModal() == BMDialogBase::kAccepted ? chosenColor : Platform::Color();
}
