#include "Tessagram/Documents/TextCommands.h"

#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/DB/TGSelectionInfo.h"
#include "Tessagramdb/DB/TGUndoListChanges.h"
#include "Tessagramdb/Text/TGText.h"

#include <algorithm>

namespace {

using Document = TGDrawingDocument;

template <typename Change>
void ChangeTexts(TGPtr<TGDB> db, Change change)
{
    const TGGesture step(db);
    if (!db->UnlockedOrModifyPermissionGranted())
        return;
    db->InvalSelection();
    SetTextUndo(db);
    for (TGObjectIterator each(db, false, &TGObject::SelectedTextTest, RequestedLayers); each.Next();) {
        if (TGText* const text = each.Object()->TextData()) {
            change(*text);
            each.Object()->SetChanged();
        }
    }
    ShowNewSelection(db);
}

bool IsText(const TGObject* object)
{
    return object->ObjectType() == TGObjectType::kAdvText && object->TextData();
}

/// A caption is as wide as its lines, and has no alignment.
bool IsParagraph(const TGObject* object)
{
    return IsText(object) && !object->TextData()->IsCaption();
}

template <auto has>
bool Shows(const TGObject* object)
{
    if (!IsText(object))
        return false;
    const TGText* const text = object->TextData();
    return (text->*has)() != 0;
}

template <Platform::TextAlignment alignment>
bool IsAligned(const TGObject* object)
{
    return IsParagraph(object) && object->TextData()->TextAlignmet() == alignment;
}

template <TGMenuCommand command>
void setFontStyle(Document& document)
{
    ChangeTexts(document.DB(), [&](TGText& text) { text.SetTextAttrsCommand(document.DB(), command); });
}

template <int points>
void AdjustSize(Document& document)
{
    ChangeTexts(document.DB(),
                [](TGText& text) { text.SetTextSize(std::max(text.TextSize() + points, 1.0)); });
}

template <TGMenuCommand command>
constexpr Command kChange{command, setFontStyle<command>, AnySelected<IsText>};

template <TGMenuCommand command, auto has>
constexpr Command kStyle{command, setFontStyle<command>, AnySelected<IsText>, AnySelected<Shows<has>>};

template <TGMenuCommand command, Platform::TextAlignment alignment>
constexpr Command kAlignment{command, setFontStyle<command>, AnySelected<IsParagraph>,
                             AnySelected<IsAligned<alignment>>};

const Commands kCommands{
    kChange<cmdPlain>,
    kStyle<cmdBold, &TGText::TextBold>,
    kStyle<cmdItalic, &TGText::TextItalic>,
    kStyle<cmdUnderline, &TGText::TextUnderline>,
    kStyle<cmdStrikethrough, &TGText::TextStrikethrough>,
    kStyle<cmdOutline, &TGText::TextOutline>,
    kStyle<cmdShadow, &TGText::TextShadow>,
    kStyle<cmdCondense, &TGText::TextCondense>,
    kStyle<cmdExtend, &TGText::TextExtend>,
    kChange<cmdLowerCase>,
    kChange<cmdUpperCase>,
    kChange<cmdTitleCase>,

    {cmdSetFontSizeBigger, AdjustSize<1>, AnySelected<IsText>},
    {cmdSetFontSizeSmaller, AdjustSize<-1>, AnySelected<IsText>},
    kChange<cmdTextLeadingIncrease>,
    kChange<cmdTextLeadingDecrease>,

    kAlignment<cmdLeftJustify, Platform::TextAlignment::Left>,
    kAlignment<cmdCenterJustify, Platform::TextAlignment::Center>,
    kAlignment<cmdRightJustify, Platform::TextAlignment::Right>,
    kAlignment<cmdFullJustify, Platform::TextAlignment::Justified>,
};

} // namespace

void setFontSize(TGPtr<TGDB> db, double size)
{
    if (size > 0)
        ChangeTexts(db, [size](TGText& text) { text.SetTextSize(size); });
}

void doSetTextLineSpace(TGPtr<TGDB> db, double multiple)
{
    if (multiple > 0)
        ChangeTexts(db, [multiple](TGText& text) { text.SetLineHeightMultiple(multiple); });
}
