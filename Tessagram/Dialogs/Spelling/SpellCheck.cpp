/*
 * Checks the spelling of a drawing's texts and puts corrected copies of the objects back.
 * RunSpellCheck picks the objects and hands them to Correct, which copies each one;
 * SpellCheckObject descends through groups to the texts, and SpellCheck has the user review a
 * single text. One dialog serves the whole run, so ignored words carry over from object to object.
 * Once it is aborted the loops at each level stop, but corrections made before that are still
 * passed up and stored.
 */
#include "Tessagram/Dialogs/Spelling/SpellCheck.h"

#include "BMUtilities/Alerts.h"
#include "Platform/Text/SpellChecker.h"
#include "Tessagram/Dialogs/Spelling/SpellCheckerDialog.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Text/TGText.h"

namespace {

using T = TGObjectType;
namespace SpellChecker = Platform::SpellChecker;

bool TextInGroup(const TGObject& object)
{
    if (object.ObjectType() != T::grp)
        return object.WhatObjInSet(T::oldText, T::kAdvText);
    // Hidden members don't count, and an empty group has no text.
    return std::ranges::any_of(object.GroupList(), [](const TGObject& member) {
        return member.VisibleObjectTest() && TextInGroup(member);
    });
}

bool AnyTextSelected(TGPtr<TGDB> db)
{
    for (TGObjectIterator each(db, false, &TGObject::SelectedObjectTest, RequestedLayers); each.Next();) {
        if (TextInGroup(*each.Object()))
            return true;
    }
    return false;
}

/// Excludes linear, radial and diameter dimensions, whose text is computed.
bool IsEntered(const TGObject& object)
{
    const TGGroupType kind = object.SpecialGroupKind();
    return object.WhatObjInSet(T::grp, T::xtnlGrp) && kind != TGGroupType::linearDim &&
           kind != TGGroupType::radDim && kind != TGGroupType::diamDim;
}

/// Whether the check reads the object or a part of it.
bool IsRead(const TGObject& object)
{
    // Visibility is tested first, so a hidden group also hides its members from the check.
    return object.VisibleObjectTest() &&
           (object.ObjectType() == T::kAdvText ||
            (IsEntered(object) && std::ranges::any_of(object.GroupList(), IsRead)));
}

/// The visible layers with texts that the check leaves out, since they are locked or can't be edited now.
QStringList LayersLeftOut(TGPtr<TGDB> db)
{
    QStringList names;
    std::shared_ptr<TGLayer> layer;
    for (TGLayerIterator layers(db, false, VisibleLayers); layers.Next(layer);)
        if (!RequestedLayers(db, layer, db->CurrentLayerIndex()) &&
            std::ranges::any_of(layer->LayerList(), IsRead))
            names << layer->Name();
    return names;
}

/// Scrolls the place into view, above the dialog, which is initially in the center of the window.
void ScrollTo(TGPtr<TGDB> db, TGPoint place)
{
    constexpr double kShareAbove = 0.1;
    TGDrawingDocument* const document = TGDrawingDocument::Find(db);
    const TGRect seen = document ? document->visibleRect() : TGRect();
    // The view stays put if the place is already visible. Otherwise the place is centered
    // horizontally, a tenth of the height from the top: 50 down in a view 500 high.
    if (document && !seen.Contains(place))
        document->showView(place - TGPoint(seen.Width() / 2, seen.Height() * kShareAbove), db->Zoom());
}

bool SpellCheck(TGPtr<TGDB> db, TGText& text, SpellCheckerDialog& dialog)
{
    // The dialog edits this value, and the drawing's text is only touched if a word was corrected.
    Platform::RichText reviewed = text.GetWorkingView();
    const auto show = [&](Platform::TextRange word) {
        // The character's rectangle is relative to the unrotated text, so it is first moved to the
        // text's corner and then turned with the text around its middle. It is measured in the
        // reviewed text, whose earlier corrections may have moved the word.
        TGPoint place = text.Bounds().TopLeft() + TGPoint(reviewed.CharacterRect(word.start).center());
        place.Rotate(text.Angle(), text.Bounds().MidPt());
        ScrollTo(db, place);
    };
    if (!dialog.DoRunSpellCheckerNewText(reviewed, show))
        return false;
    text.ChangeInPlace([&](TGText& corrected) {
        corrected.GetWorkingView() = std::move(reviewed);
        corrected.FlushWorkToData();
    });
    return true;
}

/// Corrects a copy of the drawing's object. Returns true if it has changed.
bool SpellCheckObject(TGPtr<TGDB> db, TGObject& object, SpellCheckerDialog& dialog)
{
    bool changed = false;
    if (TGText* const text = object.TextData(); text && object.ObjectType() == T::kAdvText) {
        changed = SpellCheck(db, *text, dialog);
    } else if (IsEntered(object)) {
        // Abort is tested before the next member is fetched, so no further text is shown after the
        // user closes the dialog. The |= calls the check for a member even if an earlier one has
        // changed.
        for (TGListIterator each(object.GroupList(), false, &TGObject::VisibleObjectTest);
             !dialog.Aborted() && each.Prev();)
            changed |= SpellCheckObject(db, *each.Object(), dialog);
    }
    // A correction deep in nested groups marks each group on the way up as changed.
    if (changed)
        object.SetChanged();
    return changed;
}

void Correct(TGPtr<TGDB> db, const TGObjectSpec& object, SpellCheckerDialog& dialog)
{
    if (object->ObjectType() != T::kAdvText && !IsEntered(object))
        return;
    TGObject copy = object->Copy();
    // Asks about unlocking only when there is something to store. If the user refuses, the
    // corrections are dropped with the copy.
    if (!SpellCheckObject(db, copy, dialog) || (object->Locked() && !OKToUnlock()))
        return;
    // The order matters: undo has to record the object before it is overwritten, and both the old
    // and the new area need redrawing, since corrected text can take up different space.
    db->InvalObject(object);
    db->SetObjectUndo(object);
    object = copy;
    db->InvalObject(object);
}

/// Falls back to any installed dictionary if there is none for the user's language. The dialog can switch to
/// another.
bool FindDictionary()
{
    if (const QStringList languages = SpellChecker::Languages();
        !SpellChecker::HasDictionary() && !languages.isEmpty())
        SpellChecker::SetLanguage(languages.first());
    // Asks again, because there may be no language to switch to.
    return SpellChecker::HasDictionary();
}

// Translates the message, but takes the details as they are, so callers pass them already
// translated.
void Tell(const QString& message, const QString& details = {})
{
    TGStandardAlert1(1, LocalizedText(message), details, LocalizedText(u"OK"_qs));
}

const Commands kCommands{{cmdSpelling, OnDrawing<RunSpellCheck>}};

} // namespace

void RunSpellCheck(TGPtr<TGDB> db)
{
    if (!FindDictionary())
        return Tell(u"No Spelling Dictionary Installed"_qs);
    const bool isOfSelection = AnyTextSelected(db);
    // A selection without text is dropped, and the whole drawing is checked instead.
    if (!isOfSelection)
        db->UnselectAll();

    SpellCheckerDialog dialog;
    TGGesture step(db);
    db->InvalSelection();
    const TGObjectTest test = isOfSelection ? &TGObject::SelectedObjectTest : &TGObject::VisibleObjectTest;
    for (TGObjectIterator each(db, false, test, RequestedLayers); !dialog.Aborted() && each.Prev();) {
        const TGObjectSpec object = each.Spec();
        Correct(db, object, dialog);
        // Comes after Correct, which copies the object while it is still selected. Selected
        // objects of other kinds stay selected.
        if (object->WhatObjInSet(T::oldText, T::kAdvText, T::grp, T::xtnlGrp))
            object->Deselect();
    }
    // Also reached after an abort, so the corrections made until then remain.
    step.Keep();
    ShowNewSelection(db);
    if (dialog.Aborted())
        return;
    if (isOfSelection)
        return Tell(u"Completed spelling check of selected text."_qs);
    const QStringList leftOut = LayersLeftOut(db);
    Tell(u"Completed spelling check of document."_qs,
         leftOut.isEmpty() ? QString()
                           : LocalizedText(u"Layers not checked: %1"_qs).arg(leftOut.join(u", "_qs)));
}
