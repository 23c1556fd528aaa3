/*
 * Draws a text object: first the fill behind its rotated box, then its letters or, where they
 * would be too small to read, a substitute from GreekTextBlock in the text's color. IsGreeked
 * makes that choice, and the method table uses the same function for Draw and Frame.
 */
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Drawing/DrawAttributes.h"
#include "Tessagramdb/Drawing/OtherDrawers.h"
#include "Tessagramdb/Object/TGMethodTable.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"
#include "Tessagramdb/Text/TGText.h"

double gPreviewPixels = 0;

namespace {

constexpr double kLeastInPreview = 3; // in pixels; smaller letters can't be read

bool IsGreeked(const TGStrokeworks* env, const TGText& text)
{
    // A preview decides by size alone, before the user's settings are looked at: text of size 12
    // at a scale of 0.1 with 2 preview pixels gives 2.4, which is below 3.
    if (gPreviewPixels > 0)
        return text.TextSize() * UnitOnScreen(env) * gPreviewPixels < kLeastInPreview;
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
    GreekTextBlock(env, text->TextColor()->Color(), text->Bounds(), text->Angle());
}

const TGMethods sTexts({TGObjectType::kAdvText},
                       [](TGMethodTable& table) { table.Frame = table.Draw = DrawAdvancedText; });

} // namespace
