/*
 * Runs the text editor on a text object, takes over the result and refits the bounds; it also
 * finds texts by picking or in the selection. The overloads of EditAdvancedText lead from an
 * object specification to the object and on to its TGText, whose Edit does the work. The object
 * overload hides the object meanwhile and redraws its area before and after. While the editor
 * runs, EditTextActive returns true.
 */
#include "Tessagramdb/Text/EditAdvancedText.h"

#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Object/CStickyNote.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Selection/TGPicking.h"
#include "Tessagramdb/Text/TGText.h"

#include <exception>

#include <QScopedValueRollback>

Platform::Registry<TGTextEditor>& TGTextEditor::Registry()
{
    // Created on the first call, so an editor can be registered during static initialization in
    // whatever order the files are initialized.
    static Platform::Registry<TGTextEditor> registry;
    return registry;
}

namespace {
bool gIsEditingText = false;
}

bool EditTextActive()
{
    return gIsEditingText;
}

void TGText::Edit(TGPtr<TGDB> db, long selectionStart, long selectionEnd)
{
    const std::unique_ptr<TGTextEditor> editor = TGTextEditor::Registry().Make(TGTextEditor::kName);
    if (!editor)
        return;
    const bool isNote = IsStickyNote(this), grows = GrowsWithLetters();
    // The selection is given as start and length: from 3 to 7 becomes {3, 4}.
    const TGTextEditor::Text text{.rtf = mData,
                                  .isCaption = grows,
                                  .selection = {int(selectionStart), int(selectionEnd - selectionStart)},
                                  .backColor = isNote ? CStickyNote::kPaper : Platform::Color(),
                                  .trueFlip = isNote ? nullptr : &mTrueFlip,
                                  .bounds = mBounds,
                                  .rotation = mAngle};
    // Must be read before SetRTFData replaces the letters, since the shift of the top edge below
    // needs the old value.
    const double extraAscent = ExtraAscent();
    try {
        // Puts the flag back on each way out of the block, also after an exception.
        const QScopedValueRollback editing(gIsEditingText, true);
        // When the editor reports no result, the text data and the bounds are left alone.
        if (!editor->RunEditor(db, text))
            return;
        SetRTFData(editor->RTFData(), false);
    } catch (const std::exception& exception) {
        TGLogError("Exception occured in Tessagram: %s", exception.what());
        return;
    }

    if (grows && !mIsCaption && Empty())
        return ClearWorkingView(); // keeps its bounds, so that the user can click it
    const TGRect old = mBounds;
    const QSizeF size = editor->FinalTextSize();
    if (grows) {
        mBounds.left = LeftOfCaption(old, size.width(), TextAlignmet());
        // Keeps the first baseline in place when the extra ascent changes. If it grows from 2 to
        // 5, the top moves by 2 - 5 = -3, that is, up by 3.
        mBounds.top += extraAscent - ExtraAscent();
    }
    // Needs the final left and top, so it must come after the shift above.
    mBounds.right = mBounds.left + size.width();
    mBounds.bottom = mBounds.top + size.height();
    ReflowBounds(old);
    ClearWorkingView();
}

bool EditAdvancedText(TGPtr<TGDB> db, TGText* text, long selectionStart, long selectionEnd)
{
    if (!text) {
        TGLogError("Yikes, no advanced text");
        return false;
    }
    text->Edit(db, selectionStart, selectionEnd);
    return !text->Empty();
}

bool EditAdvancedText(TGPtr<TGDB> db, TGObject* object, long selectionStart, long selectionEnd)
{
    // Taken before the edit, since the old area must be redrawn even if the text shrinks.
    const TGRect before = object->PixelBounds(db->Zoom());
    object->Deselect();
    object->SetHidden(true);
    db->InvalDrawingRect(before);

    const TGTextDataRef text = object->TextData(); // keeps the text alive while the user edits it
    const bool hasCharacters = EditAdvancedText(db, text, selectionStart, selectionEnd);
    if (!db)
        return hasCharacters; // the drawing was closed, and the object is gone
    // An emptied text is not marked as changed; the caller learns of it from the result false.
    if (hasCharacters)
        object->SetChanged();
    object->SetHidden(false);
    object->Select();
    // The union covers both a text that grew and one that shrank.
    db->InvalDrawingRect(before | object->PixelBounds(db->Zoom()));
    return hasCharacters;
}

bool EditAdvancedText(TGPtr<TGDB> db, const TGObjectSpec& object, long selectionStart, long selectionEnd)
{
    return EditAdvancedText(db, static_cast<TGObject*>(object), selectionStart, selectionEnd);
}

bool TextPicked(TGPtr<TGDB> db, const TGPoint& point, TGObjectSpec& text, TGObjectSpec& group)
{
    using T = TGObjectType;
    SelDiscrimT kinds(false);
    kinds.Add({T::oldText, T::grp, T::xtnlGrp, T::dimLine, T::kAdvText}); // dimensions cover texts below them
    TGObjectSpec outer, inner;
    // For a text inside a group, inner is the text and outer the group. If the innermost hit is of
    // another listed kind, nothing is reported and both results stay unchanged.
    if (!PickObject(db, point, outer, inner, kinds) || inner->ObjectType() != T::kAdvText)
        return false;
    text = inner;
    // For a text that stands alone, group keeps its old value, so the caller should pass an empty
    // one to tell the cases apart.
    if (outer->WhatObjInSet(T::grp, T::xtnlGrp))
        group = outer;
    return true;
}

bool ParagraphTextSelected(TGPtr<TGDB> db)
{
    TGObjectIterator texts(db, false, &TGObject::SelectedTextTest, RequestedLayers);
    // One selected text that is not a caption is enough; objects without text data are passed
    // over.
    while (texts.Next())
        if (const TGText* const text = texts.Object()->TextData(); text && !text->IsCaption())
            return true;
    return false;
}
