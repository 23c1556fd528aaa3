#pragma once

#include "Platform/Text/RichText.h"
#include "Tessagramdb/Forms/BMDialogBase.h"

class QLineEdit;
class QListWidget;
class QPlainTextEdit;

/// Goes from one misspelled word of a text to the next. It shows the characters alone, in a size that can be
/// read; a correction looks like the word that it replaces, and nothing else of the text changes. Words that
/// are ignored stay so for as long as the dialog lives.
class SpellCheckerDialog : public BMDialogBase
{
public:
    SpellCheckerDialog();

    /// True when a word was corrected. A text without a misspelled word never shows the dialog. `show` is
    /// called for each word that the user is asked about.
    bool DoRunSpellCheckerNewText(Platform::RichText& text,
                                  const std::function<void(Platform::TextRange word)>& show);
    /// The user has closed the dialog before the text was through. What was corrected until then counts.
    bool Aborted() const { return mAborted; }

protected:
    void showEvent(QShowEvent* event) override;

private:
    void AddActions();
    FormChoices BuildLanguageMenu() const;

    Platform::TextRange Selection() const;
    QString SelectedWord() const;
    /// Goes round at the end of the text. False when no word is left.
    bool FindNext(int from);
    void GoOnFrom(int position);
    void GuessSpelling();

    void FindNextWord() { GoOnFrom(Selection().End()); }
    void CorrectWord();

    QPlainTextEdit* const mTextView;
    QListWidget* const mTableView;
    QLineEdit* mCorrectionField = nullptr;
    QStringList mSystemLanguages;
    QStringList mIgnored;
    QString mCorrection;
    Platform::RichText* mText = nullptr; ///< during a run
    std::function<void(Platform::TextRange)> mShow;
    bool mAborted = false;
    bool mCorrectedAny = false;
};
