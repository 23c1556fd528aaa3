#pragma once

#include "Platform/Text/RichText.h"
#include "Tessagramdb/Forms/BMDialogBase.h"

class QLineEdit;
class QListWidget;
class QPlainTextEdit;

/// Goes through the misspelled words of a text. Shows the text without its attributes, in a readable size. A
/// correction takes the attributes of the word that it replaces, and the rest of the text is unchanged.
/// Ignored words stay ignored during the lifetime of the dialog.
class SpellCheckerDialog : public BMDialogBase
{
public:
    SpellCheckerDialog();

    /// Returns true if a word was corrected. The dialog is not shown if no word is misspelled. `show` is
    /// called for each word that the user is asked about.
    bool DoRunSpellCheckerNewText(Platform::RichText& text,
                                  const std::function<void(Platform::TextRange word)>& show);
    /// Whether the user closed the dialog before the end of the text. Corrections made until then are kept.
    bool Aborted() const { return mAborted; }

protected:
    void showEvent(QShowEvent* event) override;

private:
    void AddActions();
    FormChoices BuildLanguageMenu() const;

    Platform::TextRange Selection() const;
    QString SelectedWord() const;
    /// Continues at the start of the text after its end. Returns false if no misspelled word is left.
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
    Platform::RichText* mText = nullptr; ///< only set during a run
    std::function<void(Platform::TextRange)> mShow;
    bool mAborted = false;
    bool mCorrectedAny = false;
};
