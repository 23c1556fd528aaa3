#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/OtherDrawers.h"
#include "Tessagramdb/Object/TGMethodTable.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/TGText.h"

namespace {

bool IsGreeked(const TGStrokeworks* env, const TGText& text)
{
    if (!TGStrokeworks::GetGreeking() || !DrawsOnScreen(env))
        return false;
    return TGUserDefaults::HideText() || (TGUserDefaults::Greeking() && text.TextSize() * UnitOnScreen(env) <
                                                                            TGStrokeworks::GetGreekingSize());
}

void DrawAdvancedText(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    const TGTextDataRef text = object->TextData();
    if (!text)
        return;
    if (object->FillPattern()) {
        SetFillAttributes(env, object->AttributeRef());
        FillRotBox(env, text->Bounds(), text->Angle());
    }
    if (!IsGreeked(env, *text))
        return text->Draw(env);
    const TGSharedResource<TGColor> color = text->TextStyle().FontColor();
    GreekTextBlock(env, color ? color->Color() : Platform::Colors::Black, text->Bounds(), text->Angle());
}

const TGMethods sTexts({TGObjectType::kAdvText},
                       [](TGMethodTable& table) { table.Frame = table.Draw = DrawAdvancedText; });

} // namespace
