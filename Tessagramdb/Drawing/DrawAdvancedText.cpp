#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Object/TGMethodTable.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Text/TGText.h"

namespace {

void DrawAdvancedText(TGStrokeworks* env, const TGObject* object, const TGRect*)
{
    const TGTextDataRef text = object->TextData();
    if (!text)
        return;
    if (object->FillPattern()) {
        SetFillAttributes(env, object->AttributeRef());
        FillRotBox(env, text->Bounds(), text->Angle());
    }
    text->Draw(env);
}

const TGMethods sTexts({TGObjectType::kAdvText},
                       [](TGMethodTable& table) { table.Frame = table.Draw = DrawAdvancedText; });

} // namespace
