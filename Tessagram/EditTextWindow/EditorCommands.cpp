/*
 * Routes menu commands to the text that is being edited. Both validateUserInterfaceItem() and
 * performCommand() look first in a table that pairs command numbers with a function to run and a
 * condition. Then come commands that interrupt the edit, such as saving, and then pen colors and
 * text styles. The search and replacement strings are shared by the Find dialog and Find Again,
 * and outlive the dialog. Edits of several steps are wrapped in EditedText::Change(), so that one
 * undo takes them back.
 */
#include "Tessagram/EditTextWindow/EditorCommands.h"

#include "BMUtilities/Alerts.h"
#include "Platform/Text/RtfReader.h"
#include "Platform/Text/RtfWriter.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/Application/MenuItems.h"
#include "Tessagram/Documents/TextCommands.h"
#include "Tessagram/EditTextWindow/EditTextWindow.h"
#include "Tessagram/EditTextWindow/EditedText.h"
#include "Tessagram/EditTextWindow/Spelling.h"
#include "Tessagram/EditTextWindow/TextAttributeFunctions.h"
#include "Tessagram/EditTextWindow/TextLinks.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Attributes/Tables/SharedResourceTable.h"
#include "Tessagramdb/Attributes/Tables/TGAttributeTables.h"
#include "Tessagramdb/Clipboard/Clipboard.h"
#include "Tessagramdb/Commands/TGKeyCommand.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/LocalizedText.h"
#include "Tessagramdb/Text/TextLists.h"
#include "Tessagramdb/Text/TextTables.h"

#include <QClipboard>
#include <QColorDialog>
#include <QDialogButtonBox>
#include <QGuiApplication>
#include <QMimeData>
#include <QPushButton>

namespace {

void Copy(EditedText& text)
{
    // The clipboard takes ownership of the data, so it is not deleted here.
    auto* const data = new QMimeData;
    data->setText(text.SelectedWords());
    data->setData(kPasteboardTypeRTF, Platform::WriteRtfForOtherPrograms(text.SelectedText()));
    QGuiApplication::clipboard()->setMimeData(data);
}

void Clear(EditedText& text)
{
    // With NoMove, a bare caret has nothing to delete, so this affects the selection alone.
    text.Delete(QTextCursor::NoMove);
}

void Cut(EditedText& text)
{
    // The copy must come first, since clearing empties the selection.
    Copy(text);
    Clear(text);
}

bool CanPastePlain(const EditedText&)
{
    return ClipboardOffers({kPasteboardTypeString, kPasteboardTypeFileURL});
}

bool CanPaste(const EditedText&)
{
    // The last type is Qt's own name for image data. Paste() turns to images when the clipboard
    // has neither rich nor plain text.
    return ClipboardOffers(
        {kPasteboardTypeRTF, kPasteboardTypeString, kPasteboardTypeFileURL, u"application/x-qt-image"_qs});
}

/// Pastes values into the table cells from the caret on. Returns false if there are no such cells, or no
/// cells to paste.
bool PasteIntoCells(EditedText& text, const Platform::RichText& values)
{
    // Both conditions are checked before anything changes, so that after false the caller can
    // still insert the values as ordinary text at the selection.
    const int first = text.Selection().start;
    if (!NextCell(text.Text(), first) || !HoldsCells(values))
        return false;
    text.Change([&] {
        const int end = FillCells(text.Text(), first, values);
        text.Select(end, end);
    });
    return true;
}

void PastePlain(EditedText& text)
{
    QString characters;
    // The function stores the text and reports whether there is any. If that fails, the selection
    // stays as it is.
    if (!AskForCopy([&] { return !(characters = QGuiApplication::clipboard()->text()).isEmpty(); }))
        return;
    // Cells and running text both get the typing attributes. The single step keeps the paste apart
    // from keys typed before it.
    if (!PasteIntoCells(text, Platform::RichText(characters, text.typingAttributes())))
        text.Type(characters, EditedText::Step::single);
}

void Paste(EditedText& text)
{
    const QMimeData* const data = QGuiApplication::clipboard()->mimeData();
    if (ClipboardOffers({kPasteboardTypeRTF})) {
        QByteArray rtf;
        if (!AskForCopy([&] { return !(rtf = data->data(kPasteboardTypeRTF)).isEmpty(); }))
            return;
        // A copied cell with the value 42 may arrive as "42" and a line break in RTF, but as plain
        // "42" in the text format. The break is then removed, so that pasting does not split the
        // line. If the plain text ends with a break too, it stays.
        Platform::RichText pasted = WithHangingLines(Platform::ReadRtf(rtf));
        // As rich text, a single cell of a spreadsheet ends with a line break. Tables always do.
        if (pasted.CountTables() == 0 && pasted.PlainText().endsWith(u'\n') && data->hasText() &&
            !data->text().endsWith(u'\n'))
            pasted.Replace({pasted.Length() - 1, 1}, {});
        if (!PasteIntoCells(text, pasted))
            text.Insert(pasted);
        return;
    }
    if (data->hasText())
        return PastePlain(text);
    QImage image;
    if (!AskForCopy([&] { return !(image = QGuiApplication::clipboard()->image()).isNull(); }))
        return;
    // The picture becomes a text of its own with the current typing attributes, so Insert() can
    // fit it to the line like other pasted pictures.
    Platform::RichText picture({}, text.typingAttributes());
    picture.Insert(0, Platform::TextPicture::FromImage(image));
    text.Insert(picture);
}

// Kept between dialogs, so that Find Again works after the dialog is closed and the next dialog
// shows the last search.
QString gSought;

QString gReplacement;

/// Searches after the selection, and then from the start of the text.
bool SelectNext(EditedText& text)
{
    const QString characters = text.Text().PlainText();
    // Starting at the end of the selection skips the current match. In "one two one" with the
    // first "one" selected, the search from 3 finds 8. The next one starts at 11, finds nothing
    // and begins again at 0. A sole match is therefore found again.
    qsizetype found = characters.indexOf(gSought, text.Selection().End(), Qt::CaseInsensitive);
    if (found < 0)
        found = characters.indexOf(gSought, 0, Qt::CaseInsensitive);
    if (found >= 0)
        text.SelectAndShow({int(found), int(gSought.size())});
    return found >= 0;
}

void SayNotFound()
{
    Error(LocalizedText(u"“%1” is not in this text."_qs).arg(gSought));
}

void FindAgain(EditedText& text)
{
    if (!SelectNext(text))
        SayNotFound();
}

/// Replaces the selection if it matches the search, and finds the next match.
void Replace(EditedText& text)
{
    // The comparison protects a selection that is not a match: the first click then just finds
    // one. After a replacement the caret stands behind the new text, so the search goes on from
    // there and does not start inside it.
    const Platform::TextRange selected = text.Selection();
    const QString characters = text.Text().PlainText().mid(selected.start, selected.length);
    if (!gSought.isEmpty() && characters.compare(gSought, Qt::CaseInsensitive) == 0)
        text.Type(gReplacement, EditedText::Step::single);
    FindAgain(text);
}

void ReplaceAll(EditedText& text)
{
    // An empty search must not reach EditedText::ReplaceAll(), which advances by the length of the
    // sought text.
    if (!gSought.isEmpty() && !text.ReplaceAll(gSought, gReplacement))
        SayNotFound();
}

/// Stays open after finding, since people often want to replace the result.
class FindDialog : public BMDialogBase
{
public:
    explicit FindDialog(EditedText& text)
        : BMDialogBase(u"FindInText"_qs, u"Find and Replace in This Text"_qs), mText(text)
    {
        Buttons()->button(QDialogButtonBox::Ok)->setText(LocalizedText(u"Find"_qs));
        Buttons()->button(QDialogButtonBox::Cancel)->setText(LocalizedText(u"Close"_qs));
    }

private:
    bool ValidateValues() override
    {
        // The Ok button, labeled Find, leads here. Returning false keeps the dialog open.
        FindAgain(mText);
        return false;
    }

    EditedText& mText;
};

void Find(EditedText& text)
{
    FindDialog dialog(text);
    dialog.text({"findField", "Find:"}, gSought);
    dialog.text({"replaceField", "Replace with:"}, gReplacement);
    // These buttons work on the text at once, while the dialog stays open. Each click is an undo
    // step of its own if it changes the text.
    dialog.line("actions", [&] {
        dialog.button({"replaceButton", "Replace"}, [&] { Replace(text); });
        dialog.button({"replaceAllButton", "Replace All"}, [&] { ReplaceAll(text); });
    });
    dialog.runModal();
}

/// Puts the caret in the first cell.
void InsertTable(EditedText& text)
{
    constexpr int kMost = 100;
    int rows = 3, columns = 3;
    BMDialogBase dialog(u"TextTable"_qs, u"Insert Table"_qs);
    dialog.integer({"rowsField", "Rows:"}, rows).Range(1, kMost);
    dialog.integer({"columnsField", "Columns:"}, columns).Range(1, kMost);
    if (dialog.runModal() != BMDialogBase::kAccepted)
        return;
    // Inserting the table, removing the empty line and placing the caret form one undo step.
    text.Change([&] {
        // Remembered before the insertion, which leaves the caret behind the table. The first cell
        // is later searched from here.
        const int place = text.Selection().start;
        Platform::TextAttributes look = text.typingAttributes();
        look.remove(Platform::TextAttribute::kParagraph); // a list does not continue in the cells
        text.Insert(EmptyTable(rows, columns, look));
        // A paragraph of length 1 consists of its end alone.
        if (text.Text().ParagraphsAt({text.Caret(), 0}).length == 1) // the table replaces an empty line
            text.Delete(QTextCursor::NextCharacter);
        if (const std::optional<int> cell = FirstCellFrom(text.Text(), place))
            text.Select(*cell, *cell);
    });
}

bool IsInTable(const EditedText& text)
{
    return IsInOneTable(text.Text(), text.Selection());
}

void InsertRow(EditedText& text)
{
    text.Change([&] {
        // InsertRows() returns the position at which the caret continues.
        const int row = InsertRows(text.Text(), text.Caret(), 1);
        text.Select(row, row);
    });
}

/// Deletes all selected rows.
void DeleteRow(EditedText& text)
{
    text.Change([&] {
        const int next = RemoveRows(text.Text(), text.Selection()).startBelow;
        text.Select(next, next);
    });
}

void AskForColor(EditedText& text)
{
    const auto before =
        text.typingAttributes().value(Platform::TextAttribute::kColor).value<Platform::Color>();
    // The dialog starts with black if the typing attributes have no color. When it is canceled it
    // returns an invalid color, and the text stays unchanged.
    if (const QColor chosen = QColorDialog::getColor(before.IsNull() ? Qt::black : before.ToQColor());
        chosen.isValid())
        SetTextColor(text, {chosen.redF(), chosen.greenF(), chosen.blueF()});
}

bool HasSelection(const EditedText& text)
{
    return text.Selection().length > 0;
}

bool HasCharacters(const EditedText& text)
{
    return !text.Text().IsEmpty();
}

// Plain function pointers allow a constexpr table. The lambdas in it must therefore not capture
// anything.
struct EditingCommand
{
    qint64 number;
    void (*run)(EditedText&);
    bool (*canRun)(const EditedText&);
};

// A command listed here is both enabled and run through its entry, and takes precedence over the
// groups checked later. A new editing command needs just one line.
constexpr EditingCommand kEditingCommands[] = {
    {cmdUndo, [](EditedText& text) { text.Undo(); }, [](const EditedText& text) { return text.CanUndo(); }},
    {cmdRedo, [](EditedText& text) { text.Redo(); }, [](const EditedText& text) { return text.CanRedo(); }},
    {cmdCut, Cut, HasSelection},
    {cmdCopy, Copy, HasSelection},
    {cmdPaste, Paste, CanPaste},
    {cmdPasteAndMatchStyle, PastePlain, CanPastePlain},
    {cmdClear, Clear, HasSelection},
    {cmdSelectAll, [](EditedText& text) { text.Select(0, text.Text().Length()); }, HasCharacters},
    {cmdModalPenColor, AskForColor, [](const EditedText&) { return true; }},
    {cmdSpelling, checkSpelling, HasCharacters},
    {cmdFontShowTablePanel, InsertTable, [](const EditedText&) { return true; }},
    {kInsertRow, InsertRow, IsInTable},
    {kDeleteRow, DeleteRow, IsInTable},
    {cmdFontShowLinkPanel, EditLink, CanEditLink},
    {cmdFind, Find, HasCharacters},
    {cmdFindAgain, FindAgain, [](const EditedText&) { return !gSought.isEmpty(); }},
};

// These commands are enabled only while a text is edited.
const Commands kOnlyHere{{.number = cmdFind},
                         {.number = cmdFindAgain},
                         {.number = cmdPasteAndMatchStyle},
                         {.number = cmdFontShowTablePanel},
                         {.number = kInsertRow},
                         {.number = kDeleteRow},
                         {.number = cmdFontShowLinkPanel}};

const EditingCommand* FindEditingCommand(qint64 number)
{
    // Compares the `number` of each entry and stops at the first match, so a number should be
    // listed once.
    const auto* const found = std::ranges::find(kEditingCommands, number, &EditingCommand::number);
    return found == std::end(kEditingCommands) ? nullptr : found;
}

/// Commands that need the edited text to be stored in the drawing.
bool InterruptsTheEdit(qint64 command)
{
    constexpr qint64 kCommands[] = {cmdSave,  cmdSaveAs,      cmdSaveCopy, cmdSavePDF, cmdExport,
                                    cmdPrint, cmdPrintSheets, cmdClose,    cmdQuit};
    // The listed commands count only if the application knows them. The range of translators is
    // accepted without that test.
    return (std::ranges::count(kCommands, command) > 0 && FindCommand(command)) ||
           (command >= cmdTranslator && command <= cmdLastTranslator);
}

/// Checks the command's own conditions: Print Sheets, for example, needs sheets.
bool CanRun(qint64 command)
{
    // A command without an entry or without a condition can run. Otherwise its condition is asked
    // about the front document, but only after Takes() has accepted that document.
    const Command* const known = FindCommand(command);
    TGDocument* const document = FrontDocument();
    return !known || !known->canRun || (known->canRun.Takes(document) && known->canRun(document));
}

bool IsPenColor(qint64 command)
{
    return command >= cmdPenColor && command <= cmdLastPenColor;
}

bool IsTextStyle(qint64 command)
{
    return command >= cmdSetTextStyle && command <= cmdLastTextStyle;
}

/// Black if the table has no such entry.
Platform::Color PenColorOf(qint64 command)
{
    // The command must have passed IsPenColor(), so the index is not negative. The first pen color
    // command gives index 0.
    const auto table = GColorTable();
    const auto index = std::size_t(command - cmdPenColor);
    return table && index < table->size() ? (*table)[index]->Color() : Platform::Colors::Black;
}

} // namespace

TGCommandTarget::Answer EditorCommands::validateUserInterfaceItem(qint64 command)
{
    // The table decides first, even if the answer is disabled.
    if (const EditingCommand* const editing = FindEditingCommand(command))
        return editing->canRun(mText) ? Answer::enabled : Answer::disabled;
    if (InterruptsTheEdit(command))
        return CanRun(command) ? Answer::enabled : Answer::disabled;
    // The submenu needs its own test, so that the colors in it can be reached.
    if (IsPenColor(command) || command == cmdPenColorSubMenu || IsTextStyle(command))
        return Answer::enabled;
    // Text commands and commands with `keepsEntry` are left to other targets. What remains is
    // disabled, so a command unknown here cannot change the drawing during the edit.
    const Command* const known = FindCommand(command);
    return IsTextCommand(command) || (known && known->keepsEntry) ? Answer::notMine : Answer::disabled;
}

void EditorCommands::performCommand(qint64 command)
{
    if (const EditingCommand* const editing = FindEditingCommand(command))
        return editing->run(mText);
    // The command is handed over to run as part of the interruption. The function captures just
    // the number and so does not depend on this object.
    if (InterruptsTheEdit(command))
        return EditTextWindow::interruptTextEditing(
            [command] { PerformMenuKeyCommand(TGKeyCommand(command)); });
    if (IsPenColor(command))
        return SetTextColor(mText, PenColorOf(command));
    const std::vector<TGTextStyleRecord>& styles = mDB->GetStyleTable();
    // A number below cmdSetTextStyle becomes a huge unsigned index, so this one comparison rejects
    // numbers on both sides of the range, and they do nothing.
    if (const auto index = std::size_t(command - cmdSetTextStyle); index < styles.size())
        SetTextStyle(mText, styles[index]);
}
