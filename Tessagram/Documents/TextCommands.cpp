/*
 * Runs the text commands of a drawing, supplies their check marks and fills their submenus. A
 * command describes its change as a TextChange, and Apply picks the target: the text in the open
 * editor, else the selected texts and dimensions, else the text style of the current tool. Reading
 * follows a similar order in ReachedRuns, from which extractCommonAttributes and CurrentTextStyle
 * derive what menus and dialogs show. The kCommands table ties each command number to its
 * function, its condition and its check mark, and the functions after it offer the same changes to
 * other callers.
 */
#include "Tessagram/Documents/TextCommands.h"

#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Documents/CommandSteps.h"
#include "Tessagram/EditTextWindow/EditTextWindow.h"
#include "Tessagram/EditTextWindow/EditedText.h"
#include "Tessagram/EditTextWindow/FontMenus.h"
#include "Tessagram/EditTextWindow/TextAttributeFunctions.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/DimensionParts.h"
#include "Tessagramdb/Dimensions/DualDimensions.h"
#include "Tessagramdb/Dimensions/EditDimensions.h"
#include "Tessagramdb/Lists/TGIterators.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Operations/ChangeSelected.h"
#include "Tessagramdb/Text/TGTextIterator.h"
#include "Tessagramdb/Text/TextCase.h"

#include <QColorDialog>
#include <QFontDatabase>
#include <QFontDialog>

using Platform::Font;
using Platform::TextAlignment;
using Platform::TextAttributes;
namespace TextAttribute = Platform::TextAttribute;

namespace {

// The value that turning on an outline gives to edited text; 0 turns it off.
constexpr double kOutlineWidth = 3;

// Read in both directions: PerformOnEdited looks up the alignment of a command, CommandsOn the
// command of an alignment. CommandsOn uses the row it finds without a check, so an alignment that
// a paragraph can have needs a row here.
constexpr std::pair<qint64, TextAlignment> kAlignments[] = {{cmdLeftJustify, TextAlignment::Left},
                                                            {cmdCenterJustify, TextAlignment::Center},
                                                            {cmdRightJustify, TextAlignment::Right},
                                                            {cmdFullJustify, TextAlignment::Justified},
                                                            {cmdAlignmentNatural, TextAlignment::Natural}};

// Null unless the running editor belongs to this drawing, so an editor that is open for another
// drawing doesn't catch the commands of this one.
EditedText* EditedTextOf(TGDrawingDocument& document)
{
    EditTextWindow* const editor = EditTextWindow::runningController();
    return editor && editor->db() == document.DB() ? &editor->text() : nullptr;
}

TGObjectIterator SelectedTexts(TGPtr<TGDB> db)
{
    return {db, false, &TGObject::SelectedTextTest, RequestedLayers};
}

bool HasSelectedTexts(TGPtr<TGDB> db)
{
    return db->GetSelectionInfo()->Count(TGObjectType::kAdvText) > 0;
}

/// The dimensions and leaders among the selected objects.
std::vector<TGObjectSpec> SelectedDimensions(TGPtr<TGDB> db)
{
    return db->GetSelectionInfo()->Dimensions();
}

// Reading

Font FontOfDimension(const TGDimensionDataRef& data)
{
    // A dimension keeps font, size and traits as separate values. They are joined here for
    // reading, and SetFontOfDimension writes all three back.
    return data.TextFont().WithSize(data.TextSize()).WithTraits(data.TextTraits());
}

TextAttributes AttributesOfDimension(const TGObject& dimension)
{
    // A dimension with a measuring part reports just a font, so AttributesOf fills in the defaults
    // for the rest, such as black for the color.
    if (const TGObject* const measuring = MeasuringPartOf(dimension))
        return {{TextAttribute::kFont, QVariant::fromValue(FontOfDimension(measuring->DimData()))}};
    // Anything without a measuring part is taken for a leader, whose group must have a member at
    // kLeaderTextPart.
    const TGText* const text = dimension.GroupList()[kLeaderTextPart].TextData();
    return text ? text->TextStyle().GetAttributes() : TextAttributes();
}

/// The attributes of each run in the texts that a command applies to.
QList<TextAttributes> ReachedRuns(TGDrawingDocument& document)
{
    // Limited, since each text must be read. So many runs have little in common anyway.
    constexpr qsizetype kMostRuns = 200;
    // The result has at least one entry on each path, and callers rely on that when they take the
    // first run without a check.
    QList<TextAttributes> runs;
    const auto add = [&runs](const Platform::RichText& text, Platform::TextRange range) {
        for (const auto& run : text.Runs(range))
            runs.append(run.value);
    };
    if (const EditedText* const edited = EditedTextOf(document)) {
        for (const Platform::TextRange part : edited->SelectedParts())
            add(edited->Text(), part);
        // An insertion point covers no characters and thus no runs. What counts then is the style
        // that the next typed characters would get.
        return runs.isEmpty() ? QList{edited->typingAttributes()} : runs;
    }
    if (HasSelectedTexts(document.DB())) {
        TGObjectIterator texts = SelectedTexts(document.DB());
        // The limit is tested between texts, and a text that was begun is read to its end. With
        // 199 runs so far, a text of 5 runs makes 204.
        while (runs.size() < kMostRuns && texts.Next())
            if (const TGText* const text = texts.Object()->TextData())
                add(text->GetWorkingView(), text->GetWorkingView().All());
    }
    // Dimensions are read if the selected texts gave no runs, so in a mixed selection the texts
    // decide what is shown.
    if (runs.isEmpty()) {
        for (const TGObjectSpec& dimension : SelectedDimensions(document.DB()))
            runs.append(AttributesOfDimension(dimension));
    }
    // With nothing to read, the style of the current tool stands in, which is also what Apply
    // would change.
    return runs.isEmpty() ? QList{GetToolTextAttributes(document.DB(), CurrentTool()).GetAttributes()} : runs;
}

QList<qint64> CommandsOn(const TextAttributes& run, const Font& font, TextAlignment alignment)
{
    // A missing attribute converts to 0 and counts as off. Ligatures are the exception: they
    // default to 1, so a run has to store 0 for cmdLigatureNone to be on. The sign of the one
    // superscript attribute tells superscript from subscript, so both can't be on together.
    const std::pair<qint64, bool> styles[] = {
        {cmdBold, font.Traits() & Font::Bold},
        {cmdItalic, font.Traits() & Font::Italic},
        {cmdCondense, font.Traits() & Font::Condensed},
        {cmdExtend, font.Traits() & Font::Expanded},
        {cmdUnderline, run.value(TextAttribute::kUnderline).toInt() != 0},
        {cmdStrikethrough, run.value(TextAttribute::kStrikethrough).toInt() != 0},
        {cmdOutline, run.value(TextAttribute::kOutline).toDouble() != 0},
        {cmdShadow, run.contains(TextAttribute::kShadow)},
        {cmdBaselineSuperscript, run.value(TextAttribute::kSuperscript).toInt() > 0},
        {cmdBaselineSubscript, run.value(TextAttribute::kSuperscript).toInt() < 0},
        {cmdLigatureNone, run.value(TextAttribute::kLigatures, 1).toInt() == 0},
    };
    QList<qint64> commands;
    for (const auto& [command, isOn] : styles) {
        if (isOn)
            commands.append(command);
    }
    // Plain means that none of the styles above is on. This must be tested before the alignment is
    // added, since the list is never empty after that.
    if (commands.isEmpty())
        commands.append(cmdPlain);
    const auto* const aligned =
        std::ranges::find(kAlignments, alignment, [](auto row) { return row.second; });
    commands.append(aligned->first);
    if (alignment == TextAlignment::Natural)
        commands.append(cmdLeftJustify); // for left-to-right scripts
    return commands;
}

CommonTextAttributes AttributesOf(const TextAttributes& run)
{
    // Runs needn't store a font or a color. The defaults filled in here make a run without a color
    // equal to one that is explicitly black, so that the two count as having a common color. A
    // missing background stays a null color.
    const Font font = run.value(TextAttribute::kFont, QVariant::fromValue(Font::User())).value<Font>();
    const auto paragraph = run.value(TextAttribute::kParagraph).value<Platform::ParagraphStyle>();
    const auto color = run.value(TextAttribute::kColor).value<Platform::Color>();
    return {.family = font.FamilyName(),
            .face = font.FaceName(),
            .size = font.Size(),
            .color = color.IsNull() ? Platform::Colors::Black : color,
            .backgroundColor = run.value(TextAttribute::kBackgroundColor).value<Platform::Color>(),
            .lineHeightMultiple = paragraph.lineHeightMultiple,
            .commandsOn = CommandsOn(run, font, paragraph.alignment)};
}

// Changing

/// The same change for each kind of text.
struct TextChange
{
    // Must be set, as must ofSelected: Apply and its helpers call both without a check.
    std::function<void(EditedText&)> ofEdited;
    std::function<void(TGText&)> ofSelected;
    // If empty, the change does nothing when there is no text to apply it to, instead of altering
    // the style of the current tool.
    std::function<void(TGTextStyleRecord&)> ofStyle{};
    // If empty, selected dimensions and leaders are left alone, and a selection of nothing else
    // counts as no text.
    std::function<void(TGDimensionDataRef)> ofDimension{};
};

void ChangeText(TGText* text, const std::function<void(TGText&)>& change)
{
    // TextData can be null, and such an object is skipped.
    if (text)
        text->ChangeInPlace(change);
}

void SetFontOfDimension(TGDimensionDataRef data, const Font& font)
{
    data.SetTextFont(font);
    data.SetTextSize(font.Size());
    data.SetTextTraits(font.Traits());
}

// For dimensions with a measuring part, `change.ofDimension` must be set. ChangeSelectedTexts
// ensures this by letting dimensions through only in that case.
void ChangeDimension(TGPtr<TGDB> db, const TGObjectSpec& dimension, const TextChange& change)
{
    if (const TGObject* const measuring = MeasuringPartOf(*dimension)) {
        // Called while the dimension still has its old shape. The new text data and the rebuild
        // that follows can alter the geometry, so this can't be moved down.
        NoteArrowPlaces(dimension);
        change.ofDimension(measuring->DimData());
        RebuildDimension(db, dimension, db->EffectiveScaleForList(dimension.List()));
        return;
    }
    // A leader holds a real text inside its group, so it takes the change meant for texts. Both
    // the text and the group around it are then marked as changed.
    TGObject& text = dimension->GroupList()[kLeaderTextPart];
    ChangeText(text.TextData(), change.ofSelected);
    text.SetChanged();
    dimension->SetChanged();
}

bool IsSelectedText(const TGObject* object)
{
    return object->SelectedTextTest();
}

/// Whether the object is a selected text, dimension or leader.
bool IsSelectedWriting(const TGObject* object)
{
    // A leader has no measuring part and must be recognized by its group type.
    return object->Selected() && (IsSelectedText(object) || MeasuringPartOf(*object) ||
                                  IsWholeDimension(*object, TGGroupType::leaderDim));
}

void ChangeSelectedTexts(TGPtr<TGDB> db, const TextChange& change)
{
    const TGGesture step(db);
    // If the drawing is locked and permission is not granted, no object is changed.
    if (!db->UnlockedOrModifyPermissionGranted())
        return;
    // The test decides which objects are reached. A change of color has no ofDimension, so with a
    // text and a dimension selected it affects just the text; a change of size affects both.
    ChangeSelected(db, change.ofDimension ? IsSelectedWriting : IsSelectedText,
                   [&](const TGObjectSpec& object) {
                       if (IsSelectedText(object.operator->()))
                           ChangeText(object->TextData(), change.ofSelected);
                       else
                           ChangeDimension(db, object, change);
                   });
}

void Apply(TGDrawingDocument& document, const TextChange& change)
{
    const TGPtr<TGDB> db = document.DB();
    // An open editor takes the whole change, even if other texts are selected in the drawing.
    // Neither those nor the style of the tool are touched.
    if (EditedText* const edited = EditedTextOf(document))
        return change.ofEdited(*edited);
    // A selection of dimensions alone counts if the change can handle them. Otherwise the command
    // falls through to the tool style.
    if (HasSelectedTexts(db) || (change.ofDimension && !SelectedDimensions(db).empty())) {
        TGDrawingToolBase::cancelToolInSession();
        ChangeSelectedTexts(db, change);
    } else if (change.ofStyle) {
        // Works on a copy of the tool's style, which is then stored both for the tool and as the
        // current attributes of the drawing, so the two stay equal.
        TGTextStyleRecord style = GetToolTextAttributes(db, CurrentTool());
        change.ofStyle(style);
        SetToolTextAttributes(db, CurrentTool(), style);
        db->SetCurrentTextAttributes(style);
        db->NoteChange(); // the text attributes are saved with the drawing
    }
    Platform::NotificationCenter::Default().Post(EditTextWindow::kChangedNotification);
}

/// The first run decides whether a style is turned on or off.
void PerformOnEdited(EditedText& text, qint64 command)
{
    // Underline, outline and strikethrough are read as numbers, where 0 is off and any other value
    // is on. An outline thus switches between 0 and kOutlineWidth. Commands without a case here go
    // on to the table of alignments, and a number that isn't there either has no effect.
    switch (command) {
    case cmdPlain:
        return SetTextPlain(text);
    case cmdBold:
        return SetTextBold(text, !GetTextBold(text));
    case cmdItalic:
        return SetTextItalic(text, !GetTextItalic(text));
    case cmdUnderline:
        return SetTextUnderline(text, GetTextUnderline(text) == 0);
    case cmdOutline:
        return SetTextOutline(text, GetTextOutline(text) == 0 ? kOutlineWidth : 0);
    case cmdShadow:
        return SetTextShadow(text, !GetTextShadow(text));
    case cmdCondense:
        return SetTextCondense(text, !GetTextCondense(text));
    case cmdExtend:
        return SetTextExtend(text, !GetTextExtend(text));
    case cmdStrikethrough:
        return SetTextStrike(text, GetTextStrike(text) == 0);
    case cmdTextLeadingIncrease:
    case cmdTextLeadingDecrease:
        return SetLeading(text, command == cmdTextLeadingIncrease ? 1 : -1, true);
    case cmdLowerCase:
    case cmdUpperCase:
    case cmdTitleCase:
        return text.ChangeParts([=](Platform::RichText& all, Platform::TextRange part) {
            return ChangeTextCase(all, part, command);
        });
    }
    for (const auto& [number, alignment] : kAlignments) {
        if (number == command)
            SetTextAlignment(text, alignment);
    }
}

// The command is a template argument, so that each instance is a function of the document alone
// and fits into the kCommands table.
template <qint64 command>
void Perform(TGDrawingDocument& document)
{
    Apply(document, {[](EditedText& text) { PerformOnEdited(text, command); },
                     [&](TGText& text) { text.SetTextAttrsCommand(document.DB(), command); },
                     [](TGTextStyleRecord& style) { style.DoStyleCommand(command); }});
}

template <qint64 command>
bool IsOn(TGDrawingDocument& document)
{
    // True if all runs that were read have the style: one plain word in a bold text is enough to
    // make cmdBold false.
    return extractCommonAttributes(document).commandsOn.contains(command);
}

bool BeginsWith(const TGText& text, qint64 command)
{
    // Asks for the first character alone, which is enough to get the first run. An empty text has
    // no run and counts as not having the style.
    const auto runs = text.GetWorkingView().Runs({0, 1});
    return !runs.isEmpty() && AttributesOf(runs.front().value).commandsOn.contains(command);
}

/// If only some of the selected texts have the style, turns it on for all.
template <qint64 command>
void PerformSwitch(TGDrawingDocument& document)
{
    // Read once before anything changes. Inside the lambda the answer would shift as one text
    // after another is changed. Example: text A is bold and B is plain, so wasOn is false. A
    // differs and gets the command twice, off and on again; B gets it once. Both end up bold.
    const bool wasOn = IsOn<command>(document);
    const auto change = [&](TGText& text) {
        // SetTextAttrsCommand switches by the first run of the text. Run it twice if that run differs from
        // the common state.
        if (BeginsWith(text, command) != wasOn)
            text.SetTextAttrsCommand(document.DB(), command);
        text.SetTextAttrsCommand(document.DB(), command);
    };
    Apply(document, {[](EditedText& text) { PerformOnEdited(text, command); }, change,
                     [](TGTextStyleRecord& style) { style.DoStyleCommand(command); }});
}

/// If other objects are selected, the command is not meant for the text style of a tool.
bool ReachesText(TGDrawingDocument& document)
{
    // With a rectangle selected and the selection tool active this is false. With a drawing tool
    // active it is true, since the style of that tool can still be changed.
    return HasTextAtHand(document) || !document.hasSelection() ||
           (CurrentTool() && CurrentTool()->ToolID() != selectionToolID);
}

/// Without a text, the style can only be turned off: nobody would see that the next texts get it, and its key
/// is easily pressed for something else.
template <qint64 command>
bool ReachesTextOrIsOn(TGDrawingDocument& document)
{
    // IsOn is evaluated last because it has to collect the runs, while the other tests are simple
    // checks.
    return HasTextAtHand(document) || (ReachesText(document) && IsOn<command>(document));
}

/// The text size also applies to dimensions.
bool ReachesTextSize(TGDrawingDocument& document)
{
    // Used for commands whose change has an ofDimension; ReachesText alone would refuse a
    // selection of dimensions.
    return ReachesText(document) || !SelectedDimensions(document.DB()).empty();
}

/// A command for a style or an alignment, with a check mark.
template <qint64 command>
constexpr Command Switch(DocumentFunction<bool> canRun = ReachesText)
{
    // canRun defaults to ReachesText and is replaced in kCommands for styles that need a stricter
    // test. Execution and check mark use the same command, so they can't disagree about what is
    // switched.
    return {command, PerformSwitch<command>, canRun, IsOn<command>};
}

/// The alignment of a caption can't be changed, since it defines where the caption is anchored.
bool CanAlign(TGDrawingDocument& document)
{
    // Edited text and the style of a tool follow the general rule. The test for paragraph text
    // matters just for texts that are selected as objects.
    if (EditedTextOf(document) || !HasTextAtHand(document))
        return ReachesText(document);
    return ParagraphTextSelected(document.DB());
}

bool HasCharactersAtHand(TGDrawingDocument& document)
{
    const EditedText* const edited = EditedTextOf(document);
    // While the editor is open, its selection alone decides: with an insertion point the case
    // commands are off, because there are no characters to convert.
    return edited ? edited->Selection().length > 0 : HasTextAtHand(document);
}

template <int step>
void StepSize(TGDrawingDocument& document)
{
    // The size is kept from going below 0 before CapText limits it: 0.5 with a step of -1 would
    // give -0.5 and becomes 0.
    const auto stepped = [](double size) { return CapText(std::max(size + step, 0.0)); };
    Apply(document, {[](EditedText& text) { AdjustTextSize(text, step); },
                     [&](TGText& text) {
                         // Each run is stepped from its own size, so a text with sizes 10 and 14
                         // gets 11 and 15 and keeps its contrast, as far as CapText allows.
                         for (TGTextIterator runs(&text, TGTextIterator::kFontSize); runs.Next();)
                             runs.SetAttribute(stepped(runs.Attribute().toDouble()));
                     },
                     [&](TGTextStyleRecord& style) { style.SetFontSize(stepped(style.FontSize())); },
                     [&](TGDimensionDataRef data) { data.SetTextSize(stepped(data.TextSize())); }});
}

// Attributes of characters

void ChangeRuns(TGDrawingDocument& document, const QStringList& attributes,
                const std::function<QVariant(const QVariant&)>& changed,
                const std::function<void(TGTextStyleRecord&)>& ofStyle = {},
                const std::function<void(TGDimensionDataRef)>& ofDimension = {})
{
    // `changed` gets the present value of each run and returns the new one; an invalid QVariant
    // removes the attribute. Callers that leave out ofStyle and ofDimension reach characters in
    // texts only, so their commands are offered just with a text at hand.
    Apply(document, {[&](EditedText& text) {
                         // All attributes are changed inside one call of Change, which matters for
                         // commands such as cmdBaselineDefault that reset two at once.
                         text.Change([&] {
                             for (const QString& attribute : attributes)
                                 ChangeTextRuns(text, attribute, TextReach::selection, changed);
                         });
                     },
                     [&](TGText& text) {
                         for (const QString& attribute : attributes)
                             for (TGTextIterator runs(&text, attribute); runs.Next();)
                                 runs.SetAttribute(changed(runs.Attribute()));
                     },
                     ofStyle, ofDimension});
}

/// Removes the attributes, which restores the defaults.
template <const QLatin1StringView&... attributes>
void ResetLetters(TGDrawingDocument& document)
{
    ChangeRuns(document, {attributes...}, [](const QVariant&) { return QVariant(); });
}

/// Sets the attribute on all characters. If all of them have it, removes it.
template <qint64 command, const QLatin1StringView& attribute, int value>
constexpr Command SwitchOfLetters()
{
    return {command,
            [](TGDrawingDocument& document) {
                // Decided before ChangeRuns starts, because IsOn reads the very runs that are
                // about to change. An invalid QVariant removes the attribute, which is not the
                // same as storing 0: for ligatures, 0 is the value that turns them off.
                const QVariant changed = IsOn<command>(document) ? QVariant() : QVariant(value);
                // Superscript and subscript share one attribute with the values 1 and -1, so
                // turning on one replaces the other without a separate step.
                ChangeRuns(document, {attribute}, [&](const QVariant&) { return changed; });
            },
            HasTextAtHand, IsOn<command>};
}

template <const QLatin1StringView& attribute, int step>
void StepLetters(TGDrawingDocument& document)
{
    ChangeRuns(document, {attribute}, [](const QVariant& before) {
        // Steps are half a unit, and the divisor must be 2.0, as 1 / 2 would be 0 in integers. A
        // missing value counts as 0.
        const double after = before.toDouble() + step / 2.0;
        // Back at zero, the attribute is removed instead of stored: 0.5 lowered by a half leaves
        // the run as if it had never been shifted. The exact comparison works for multiples of a
        // half, which a double holds without rounding.
        return after == 0 ? QVariant() : QVariant(after);
    });
}

// Named styles

std::optional<TGTextStyleRecord> gCopiedStyle;

/// Lists the drawing's styles. The items at the end redefine a style to match the current text.
void FillStylesMenu(TGDrawingDocument& document, QMenu& menu)
{
    // The items keep a TGPtr instead of the reference, and test it when they are chosen, since the
    // document may be gone by then.
    const auto add = [self = TGPtr<TGDBDocument>(&document)](QMenu& to, const QString& title, qint64 command,
                                                             auto action) {
        AddMenuItem(to, title, command, [self, action] {
            if (self)
                action(static_cast<TGDrawingDocument&>(*self));
        });
    };
    const std::vector<TGTextStyleRecord>& styles = document.DB()->GetStyleTable();
    for (size_t i = 0; i < styles.size(); ++i)
        add(menu, ShownStyleName(styles[i]), cmdSetTextStyle + qint64(i), [i](TGDrawingDocument& each) {
            // The item remembers an index, not the style, and reads the table again when chosen.
            // It thus applies the style as it is now, and does nothing if the table has become too
            // short.
            if (const auto& now = each.DB()->GetStyleTable(); i < now.size())
                setTextStyle(each, now[i]);
        });
    menu.addSeparator();
    for (size_t i = 0; i < styles.size(); ++i)
        add(menu, LocalizedText(u"Change “%1” to This Text"_qs).arg(ShownStyleName(styles[i])),
            cmdEditTextStyle + qint64(i), [i](TGDrawingDocument& each) {
                std::vector<TGTextStyleRecord>& now = each.DB()->GetStyleTable();
                if (i >= now.size())
                    return;
                // The assignment below replaces the whole record, including its name, so the name
                // is saved and put back. The style keeps its place and name and gets the look of
                // the current text.
                const QString name = now[i].GetStyleName();
                now[i] = CurrentTextStyle(each);
                now[i].SetStyleName(name);
                each.DB()->NoteChange();
            });
    add(menu, LocalizedText(u"Edit Text Styles…"_qs), cmdFontShowStylesPanel, EditTextStyles);
}

// Dialogs

/// The face of the family that is called like the chosen one. If there is none, only changes bold and italic,
/// as far as the user did.
Font LikeFace(const Font& font, const QString& family, const QFont& chosen, const QFont& before)
{
    const QList<Font> faces = Font::Faces(family, font.Size());
    // Compares the names of faces, which finds faces such as "Light" that bold and italic can't
    // express.
    const auto same = std::ranges::find(faces, QFontDatabase::styleString(chosen), &Font::FaceName);
    if (same != faces.end())
        return *same;
    // No such face, and the user left bold and italic as they were, so there is nothing to carry
    // over.
    if (chosen.bold() == before.bold() && chosen.italic() == before.italic())
        return font;
    // Multiplying by a bool gives the bit or 0. If the choice is bold but not italic, Italic is
    // removed and Bold is added, while other traits such as Condensed stay.
    const quint32 traits = chosen.bold() * Font::Bold | chosen.italic() * Font::Italic;
    return font.WithoutTraits((Font::Bold | Font::Italic) & ~traits).WithTraits(traits);
}

void AskForFont(TGDrawingDocument& document)
{
    // The dialog runs its own event loop, in which the document can be closed. The pointer is
    // tested before the document is used again.
    const TGPtr<TGDBDocument> self(&document);
    const Font first = CurrentTextStyle(document).Font();
    QFont shown = first.ToWidgetFont();
    shown.setPointSizeF(first.Size());
    QFontDialog dialog(shown);
    // The choice is compared with this font and not with the one passed in. Otherwise a
    // replacement made by the dialog would look like a choice of the user and be applied to the
    // text.
    const QFont before = dialog.currentFont(); // a missing font is replaced, and the size is rounded
    if (dialog.exec() != QDialog::Accepted || !self)
        return;
    const QFont chosen = dialog.selectedFont();
    const bool isOtherFamily = chosen.family() != before.family();
    // Qt can add the foundry in brackets to a family name: "Name [Foundry]" becomes "Name".
    const QString family = chosen.family().section(u" ["_qs, 0, 0); // without the foundry
    const auto inFamily = [&](const Font& font) {
        return isOtherFamily ? Font(family, font.Size(), font.Traits()) : font;
    };
    // Another family changes the face by itself: from "Book" to "Regular".
    const QString face = QFontDatabase::styleString(chosen);
    // Two conditions: the face was changed, directly or through the family, and the font doesn't
    // arrive at that face just by changing its family. If it does, LikeFace isn't needed.
    const bool isOtherFace =
        (isOtherFamily || face != QFontDatabase::styleString(before)) && face != inFamily(first).FaceName();
    // Applied to each run by itself, and carries over just what the user changed. With runs of 9
    // and 12 points, choosing another family alone leaves both sizes as they are.
    const auto changed = [&](Font font) {
        font = inFamily(font);
        if (isOtherFace)
            font = LikeFace(font, isOtherFamily ? family : font.FamilyName(), chosen, before);
        // Compares whole points, as the dialog rounds the size. An untouched size therefore
        // doesn't round a text of 10.5 points.
        return chosen.pointSize() == before.pointSize() ? font : font.WithSize(CapText(chosen.pointSizeF()));
    };
    ChangeRuns(
        document, {TextAttribute::kFont},
        [&](const QVariant& font) { return QVariant::fromValue(changed(font.value<Font>())); },
        [&](TGTextStyleRecord& style) { style.SetFont(changed(style.Font())); },
        [&](TGDimensionDataRef data) { SetFontOfDimension(data, changed(FontOfDimension(data))); });
}

void AskForColor(TGDrawingDocument& document)
{
    const TGPtr<TGDBDocument> self(&document);
    const QColor chosen = QColorDialog::getColor(CurrentTextStyle(document).FontColor()->Color().ToQColor());
    // The color is invalid if the dialog was canceled.
    if (chosen.isValid() && self)
        setFontColor(document, Platform::Color(chosen));
}

void doSetModalTextSize(TGDrawingDocument& document)
{
    const TGPtr<TGDBDocument> self(&document);
    // If the sizes differ there is no common one, and the request starts with 0.
    if (const auto size = RequestFontSize(extractCommonAttributes(document).size.value_or(0)); size && self)
        setFontSize(document, *size);
}

// The conditions are part of each command's contract. Pasting a style dereferences gCopiedStyle
// without a check and depends on its condition having been true. That style is shared by all
// drawings, so it can be copied in one and pasted in another.
const Commands kCommands{
    {.number = cmdFontSubMenu, .fill = populateFontMenu, .items = {cmdSetFont, cmdSetFont}},
    {.number = cmdSizeSubMenu, .fill = FillSizeMenu, .items = {cmdSetFontSize, cmdSetFontSize}},
    {.number = cmdSpacingSubMenu,
     .fill = FillSpacingMenu,
     .items = {cmdTextLineHeightMultiple, cmdTextLineHeightMultiple}},
    {.number = cmdStylesSubMenu, .fill = FillStylesMenu, .items = {cmdSetTextStyle, cmdLastEditTextStyle}},
    {cmdShowFontPanel, AskForFont, ReachesTextSize},
    {cmdFontShowColorPanel, AskForColor, ReachesText},
    {cmdFontShowStylesPanel, EditTextStyles},
    {cmdTextCopyStyle, [](TGDrawingDocument& d) { gCopiedStyle = CurrentTextStyle(d); }, ReachesTextSize},
    {cmdTextPasteStyle, [](TGDrawingDocument& d) { setTextStyle(d, *gCopiedStyle); },
     [](TGDrawingDocument& d) { return gCopiedStyle && ReachesTextSize(d); }},
    {cmdSetFontSizeBigger, StepSize<1>, ReachesTextSize},
    {cmdSetFontSizeSmaller, StepSize<-1>, ReachesTextSize},
    {cmdSetCustomFontSize, doSetModalTextSize, ReachesTextSize},
    Switch<cmdPlain>(),
    Switch<cmdBold>(),
    Switch<cmdItalic>(),
    Switch<cmdUnderline>(),
    Switch<cmdStrikethrough>(),
    Switch<cmdOutline>(ReachesTextOrIsOn<cmdOutline>),
    Switch<cmdShadow>(HasTextAtHand),
    Switch<cmdCondense>(ReachesTextOrIsOn<cmdCondense>),
    Switch<cmdExtend>(ReachesTextOrIsOn<cmdExtend>),
    Switch<cmdLeftJustify>(CanAlign),
    Switch<cmdCenterJustify>(CanAlign),
    Switch<cmdRightJustify>(CanAlign),
    Switch<cmdFullJustify>(CanAlign),
    Switch<cmdAlignmentNatural>(CanAlign),
    {cmdBaselineDefault, ResetLetters<TextAttribute::kSuperscript, TextAttribute::kBaselineOffset>,
     HasTextAtHand},
    SwitchOfLetters<cmdBaselineSuperscript, TextAttribute::kSuperscript, 1>(),
    SwitchOfLetters<cmdBaselineSubscript, TextAttribute::kSuperscript, -1>(),
    {cmdBaselineRaise, StepLetters<TextAttribute::kBaselineOffset, 1>, HasTextAtHand},
    {cmdBaselineLower, StepLetters<TextAttribute::kBaselineOffset, -1>, HasTextAtHand},
    {cmdKernDefault, ResetLetters<TextAttribute::kKerning>, HasTextAtHand},
    {cmdKernTighten, StepLetters<TextAttribute::kKerning, -1>, HasTextAtHand},
    {cmdKernLoosen, StepLetters<TextAttribute::kKerning, 1>, HasTextAtHand},
    SwitchOfLetters<cmdLigatureNone, TextAttribute::kLigatures, 0>(),
    {cmdLowerCase, Perform<cmdLowerCase>, HasCharactersAtHand},
    {cmdUpperCase, Perform<cmdUpperCase>, HasCharactersAtHand},
    {cmdTitleCase, Perform<cmdTitleCase>, HasCharactersAtHand},
    {cmdTextLeadingIncrease, Perform<cmdTextLeadingIncrease>, HasTextAtHand},
    {cmdTextLeadingDecrease, Perform<cmdTextLeadingDecrease>, HasTextAtHand},
};

} // namespace

CommonTextAttributes extractCommonAttributes(TGDrawingDocument& document)
{
    // Once reset, a value stays empty, because an empty optional differs from any value. Sizes 10,
    // 12, 10 lose the common size at the second run and don't regain it at the third.
    const auto share = [](auto& common, const auto& other) {
        if (common != other)
            common.reset();
    };
    const QList<TextAttributes> runs = ReachedRuns(document);
    CommonTextAttributes common = AttributesOf(runs.first());
    for (const TextAttributes& run : runs.mid(1)) {
        const CommonTextAttributes other = AttributesOf(run);
        share(common.family, other.family);
        share(common.face, other.face);
        share(common.size, other.size);
        share(common.color, other.color);
        share(common.backgroundColor, other.backgroundColor);
        share(common.lineHeightMultiple, other.lineHeightMultiple);
        // Keeps the commands that are on in each run so far. Of a bold and a plain run, the first
        // has cmdBold and the second cmdPlain, so neither is checked; a common alignment remains.
        common.commandsOn.removeIf([&](qint64 command) { return !other.commandsOn.contains(command); });
    }
    return common;
}

bool IsTextCommand(qint64 command)
{
    // Relies on the order of the command numbers: whatever lies between cmdSetFont and
    // cmdTextLeadingDecrease counts as a text command. The submenus are outside these ranges and
    // are listed one by one.
    return (command >= cmdListsBegin && command <= cmdListsEnd) ||
           (command >= cmdSetFont && command <= cmdTextLeadingDecrease) || command == cmdFontSubMenu ||
           command == cmdSizeSubMenu || command == cmdStylesSubMenu || command == cmdSpacingSubMenu;
}

bool HasTextAtHand(TGDrawingDocument& document)
{
    // Selected dimensions don't count. Commands that can handle them use ReachesTextSize.
    return EditedTextOf(document) || HasSelectedTexts(document.DB());
}

void setFontFamily(TGDrawingDocument& document, const Font& descriptor)
{
    // If both names are equal, a family was chosen and not a certain face. Bold or italic are then
    // kept where traits are stored separately.
    const bool isFamily = descriptor.FamilyName() == descriptor.Name();
    Apply(document,
          {[&](EditedText& text) { SetTextFont(text, descriptor.WithSize(0)); },
           [&](TGText& text) { text.SetTextFontName(descriptor.Name()); },
           [&](TGTextStyleRecord& style) {
               // A certain face already includes its traits, so the old ones are dropped;
               // otherwise a tool that was set to bold would make the new face bold too.
               style.SetFont({descriptor.Name(), style.FontSize(), isFamily ? style.Font().Traits() : 0});
           },
           [&](TGDimensionDataRef data) {
               // The size of the dimension is kept. Its traits are replaced just for a certain
               // face, in line with the style above.
               data.SetTextFont(descriptor.WithSize(data.TextSize()));
               if (!isFamily)
                   data.SetTextTraits(descriptor.Traits());
           }});
}

void setFontSize(TGDrawingDocument& document, double size)
{
    Apply(document, {[=](EditedText& text) { SetTextSize(text, size); },
                     [=](TGText& text) { text.SetTextSize(CapText(size)); },
                     [=](TGTextStyleRecord& style) { style.SetFontSize(CapText(size)); },
                     [=](TGDimensionDataRef data) { data.SetTextSize(CapText(size)); }});
}

void setFontColor(TGDrawingDocument& document, const Platform::Color& color)
{
    // Made once, so that all changed texts share one color resource. There is no ofDimension, so
    // dimensions and leaders keep their color.
    const TGSharedResource<TGColor> shared{TGColor(color)};
    Apply(document, {[&](EditedText& text) { SetTextColor(text, color); },
                     [&](TGText& text) { text.SetTextColor(shared); },
                     [&](TGTextStyleRecord& style) { style.SetFontColor(shared); }});
}

void setTextStyle(TGDrawingDocument& document, const TGTextStyleRecord& style)
{
    constexpr short kAllParts = 255;
    Apply(document, {[&](EditedText& text) { SetTextStyle(text, style); },
                     [&](TGText& text) { text.SetTextStyle(style, kAllParts); },
                     [&](TGTextStyleRecord& own) {
                         // Only font and color are taken over. The name and the other values of
                         // the tool's own style stay.
                         own.SetFont(style.Font());
                         own.SetFontColor(style.FontColor());
                     },
                     [&](TGDimensionDataRef data) { SetFontOfDimension(data, style.Font()); }});
}

void ChangeTexts(TGDrawingDocument& document,
                 const std::function<Platform::TextRange(Platform::RichText&, Platform::TextRange)>& change)
{
    Apply(document, {[&](EditedText& text) { text.ChangeParts(change); },
                     [&](TGText& text) {
                         // The change is made in the working view and reaches the text's data
                         // through the flush after it. The returned range matters to the editor
                         // alone and is ignored here.
                         change(text.GetWorkingView(), text.GetWorkingView().All());
                         text.FlushWorkToData();
                     }});
}

void ChangeParagraphs(TGDrawingDocument& document,
                      const std::function<void(Platform::ParagraphStyle&)>& change)
{
    Apply(document, {[&](EditedText& text) { ChangeSelectedParagraphs(text, change); },
                     [&](TGText& text) {
                         // The attribute is read as a copy, so it must be set again after the
                         // change. `change` is called for each run and should therefore give the
                         // same result however often it runs.
                         for (TGTextIterator runs(&text, TextAttribute::kParagraph); runs.Next();) {
                             auto style = runs.Attribute().value<Platform::ParagraphStyle>();
                             change(style);
                             runs.SetAttribute(QVariant::fromValue(style));
                         }
                     }});
}

Platform::ParagraphStyle CurrentParagraph(TGDrawingDocument& document)
{
    // The first run speaks for all, even if the paragraphs differ. Without a paragraph attribute
    // the result is a default ParagraphStyle.
    return ReachedRuns(document).first().value(TextAttribute::kParagraph).value<Platform::ParagraphStyle>();
}

QString ShownStyleName(const TGTextStyleRecord& style)
{
    const QString& name = style.GetStyleName();
    // A style without a name is shown by its font, for example "Serif 12".
    return !name.isEmpty() ? name : u"%1 %2"_qs.arg(style.Font().FamilyName()).arg(style.FontSize());
}

TGTextStyleRecord CurrentTextStyle(TGDrawingDocument& document)
{
    const TextAttributes first = ReachedRuns(document).first();
    // The tool's style is the base, since a run supplies just font and color. The font is replaced
    // if the run has one; the color is replaced in any case, with black if the run has none, so
    // the color of the tool never shows through.
    TGTextStyleRecord style = GetToolTextAttributes(document.DB(), CurrentTool());
    if (const Font font = first.value(TextAttribute::kFont).value<Font>(); !font.IsNull())
        style.SetFont(font);
    const auto color = first.value(TextAttribute::kColor).value<Platform::Color>();
    style.SetFontColor(TGSharedResource<TGColor>(TGColor(color.IsNull() ? Platform::Colors::Black : color)));
    return style;
}

void setTextBackgroundColor(TGDrawingDocument& document, const Platform::Color& color)
{
    Apply(document, {[&](EditedText& text) { SetTextBackgroundColor(text, color); },
                     [&](TGText& text) {
                         // Sets the same color on each run, whatever it had before. Neither this
                         // nor the line height below has a counterpart for tools or dimensions, so
                         // without a text both do nothing but post the notification.
                         for (TGTextIterator runs(&text, TextAttribute::kBackgroundColor); runs.Next();)
                             runs.SetAttribute(QVariant::fromValue(color));
                     }});
}

void setLineHeightMultiple(TGDrawingDocument& document, double multiple)
{
    Apply(document, {[=](EditedText& text) { SetLineHeightMultiple(text, multiple); },
                     [=](TGText& text) { text.SetLineHeightMultiple(multiple); }});
}
