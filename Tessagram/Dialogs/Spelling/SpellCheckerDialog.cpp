/*
 * Leads the user through the misspelled words of a text and applies corrections to the caller's
 * text at once. During a run, the selection in mTextView is the state that the rest follows: a
 * change of it fills the guesses and the suggested correction, and the buttons act on it and then
 * search on. When no misspelled word is left, the dialog accepts itself, so closing it in another
 * way counts as aborting. Positions in the view and in mText have to agree, so the view is
 * refilled after each correction.
 */
#include "Tessagram/Dialogs/Spelling/SpellCheckerDialog.h"

#include "Platform/Text/SpellChecker.h"

#include <QDialogButtonBox>
#include <QLineEdit>
#include <QListWidget>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QScopedValueRollback>

using Platform::TextRange;
namespace SpellChecker = Platform::SpellChecker;

SpellCheckerDialog::SpellCheckerDialog()
    : BMDialogBase(u"BMSpellChecker"_qs, u"Spelling"_qs), mTextView(new QPlainTextEdit),
      mTableView(new QListWidget), mSystemLanguages(SpellChecker::Languages())
{
    constexpr int kLinesShown = 6;
    mTextView->setReadOnly(true);
    mTextView->setTabChangesFocus(true);
    mTextView->setCenterOnScroll(true);
    QPalette colors = mTextView->palette(); // highlights the word even without the keyboard focus
    for (const auto role : {QPalette::Highlight, QPalette::HighlightedText})
        colors.setBrush(QPalette::Inactive, role, colors.brush(QPalette::Active, role));
    mTextView->setPalette(colors);
    mTextView->setMaximumHeight(kLinesShown * fontMetrics().lineSpacing());
    mTableView->setMaximumHeight(mTextView->maximumHeight());

    custom({"mTextView", "Text:"}, mTextView);
    mCorrectionField =
        static_cast<QLineEdit*>(text({"correctionField", "Change to:"}, mCorrection).Live().Control());
    custom({"mTableView", "Guesses:"}, mTableView);
    // The menu's indexes are those of mSystemLanguages, and a current language that isn't in the
    // list gives -1. After a switch the selected word needs new guesses.
    choice(
        {"mLanguageMenu", "Language:"}, BuildLanguageMenu(),
        [this] { return int(mSystemLanguages.indexOf(SpellChecker::Language())); },
        [this](int index) {
            SpellChecker::SetLanguage(mSystemLanguages.value(index));
            GuessSpelling();
        });
    AddActions();

    connect(mTextView, &QPlainTextEdit::selectionChanged, this, &SpellCheckerDialog::GuessSpelling);
    connect(mTableView, &QListWidget::currentTextChanged, this, [this](const QString& guess) {
        DiscardEdits();
        mCorrection = guess;
        Refresh();
    });
    // Queued, because correcting leads to GuessSpelling(), which deletes the list's items, and the
    // double click on one of them has to finish first.
    connect(mTableView, &QListWidget::itemDoubleClicked, this, &SpellCheckerDialog::CorrectWord,
            Qt::QueuedConnection);
}

void SpellCheckerDialog::AddActions()
{
    // Makes a button that acts on the selected word and goes on to the next. The word is read
    // before the search moves the selection.
    const auto withWord = [this](const FormName& name,
                                 std::function<void(const QString&)> action) -> FormRow& {
        return button(name, [this, action] {
            action(SelectedWord());
            FindNextWord();
        });
    };
    const auto hasWord = [this] { return Selection().length > 0; };
    line("actions", [&] {
        QWidget* const correct = button({"mCorrectBtn", "Correct"}, [this] {
                                     CorrectWord();
                                 }).EnabledWhen([=, this] {
                                       return hasWord() && !mCorrection.isEmpty();
                                   }).Control();
        // Return in the correction field thus corrects the word.
        static_cast<QPushButton*>(correct)->setDefault(true);
        button({"findNextButton", "Find Next"}, [this] { FindNextWord(); });
        withWord({"ignoreButton", "Ignore"}, [this](const QString& word) {
            mIgnored << word;
        }).EnabledWhen(hasWord);
        withWord({"learnButton", "Learn"}, SpellChecker::Learn).EnabledWhen(hasWord);
        withWord({"forgetButton", "Forget"}, SpellChecker::Forget).EnabledWhen([this] {
            return SpellChecker::HasLearned(SelectedWord());
        });
    });
    // Leaves Done as the only standard button. It rejects, which ends the whole check, and without
    // autoDefault it can't take over from Correct as the default button.
    Buttons()->clear();
    Buttons()->addButton(Text(u"Done"_qs), QDialogButtonBox::RejectRole)->setAutoDefault(false);
}

FormChoices SpellCheckerDialog::BuildLanguageMenu() const
{
    FormChoices choices;
    for (const QString& language : mSystemLanguages) {
        const QString name = QLocale(language).nativeLanguageName();
        // Languages that QLocale has no name for are shown as multilingual. Others read like
        // "Deutsch (de_DE)".
        choices.emplace_back(u"%1 (%2)"_qs.arg(name.isEmpty() ? Text(u"Multilingual"_qs) : name, language));
    }
    return choices;
}

/// The height of the text view, and so the number of visible lines, is only known when the dialog is shown.
void SpellCheckerDialog::showEvent(QShowEvent* event)
{
    BMDialogBase::showEvent(event);
    mTextView->ensureCursorVisible();
}

bool SpellCheckerDialog::DoRunSpellCheckerNewText(Platform::RichText& text,
                                                  const std::function<void(TextRange)>& show)
{
    // Resets mText on return, so that a late call of CorrectWord() finds no text.
    const QScopedValueRollback running(mText, &text);
    mShow = show;
    mCorrectedAny = false;
    mTextView->setPlainText(text.PlainText());
    // The view must be filled by now, since FindNext() selects in it. If it finds nothing, the
    // dialog isn't shown and the run doesn't count as aborted.
    mAborted = FindNext(0) && runModal(mCorrectionField) != kAccepted;
    return mCorrectedAny;
}

TextRange SpellCheckerDialog::Selection() const
{
    const QTextCursor cursor = mTextView->textCursor();
    return {cursor.selectionStart(), cursor.selectionEnd() - cursor.selectionStart()};
}

QString SpellCheckerDialog::SelectedWord() const
{
    return mTextView->textCursor().selectedText();
}

bool SpellCheckerDialog::FindNext(int from)
{
    const QString characters = mText->PlainText();
    // Searched anew each time, since corrections, learned words and another language change the
    // result.
    QList<TextRange> words = SpellChecker::MisspelledWords(characters);
    words.removeIf(
        [&](TextRange word) { return mIgnored.contains(characters.mid(word.start, word.length)); });
    if (words.isEmpty())
        return false;
    // Relies on words in ascending order. With words at 3, 10 and 20, a search from 12 finds 20,
    // and one from 21 starts over at 3. Find Next on the only misspelled word therefore returns to
    // it.
    const auto next = std::ranges::lower_bound(words, from, {}, &TextRange::start);
    const TextRange word = next == words.end() ? words.first() : *next;
    QTextCursor cursor(mTextView->document());
    cursor.setPosition(word.start);
    cursor.setPosition(word.End(), QTextCursor::KeepAnchor);
    // The changed selection triggers GuessSpelling().
    mTextView->setTextCursor(cursor);
    mShow(word);
    return true;
}

void SpellCheckerDialog::GoOnFrom(int position)
{
    if (!FindNext(position))
        okAction();
}

void SpellCheckerDialog::GuessSpelling()
{
    const QString word = SelectedWord();
    // Line breaks in a selection count as spaces too, so no guesses are made for a selection
    // across lines.
    const bool isOneWord = !word.isEmpty() && std::ranges::none_of(word, [](QChar c) { return c.isSpace(); });
    mTableView->clear();
    mTableView->addItems(isOneWord ? SpellChecker::Guesses(word) : QStringList());
    DiscardEdits();
    // Set after the list is cleared, which can itself report a changed guess. Selecting the first
    // row then replaces the word with the best guess; without guesses the word itself remains.
    mCorrection = word;
    mTableView->setCurrentRow(0);
    Refresh();
    mCorrectionField->selectAll(); // typing replaces the suggestion
}

void SpellCheckerDialog::CorrectWord()
{
    // Both values are copied first, because refilling the view resets the selection and with it
    // the correction.
    const TextRange word = Selection();
    const QString correction = mCorrection;
    if (!mText || word.length == 0 || correction.isEmpty())
        return;
    // An unchanged word is left as it is, and the search just goes on.
    if (correction != SelectedWord()) {
        mText->Replace(SpellChecker::ReplacedBy(correction, word, mText->PlainText()), correction);
        mTextView->setPlainText(mText->PlainText());
        mCorrectedAny = true;
    }
    // Continues behind the correction: seven letters put in at 10 lead to a search from 17.
    GoOnFrom(word.start + int(correction.size()));
}
