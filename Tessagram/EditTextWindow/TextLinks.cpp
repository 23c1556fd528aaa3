/*
 * Finds, edits and opens links in the edited text. LinkAt() and WordsToLink() turn a position or
 * the selection into a range with its link, on which the public functions build. EditLink() fills
 * the dialog with that link and writes the answer back to the same characters. An invalid QVariant
 * means "no link", both when reading and when writing.
 */
#include "Tessagram/EditTextWindow/TextLinks.h"

#include "BMUtilities/Alerts.h"
#include "Platform/Text/TextLink.h"
#include "Tessagram/Application/MainMenu.h"
#include "Tessagram/EditTextWindow/EditedText.h"
#include "Tessagramdb/Commands/TGMenuItem.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/LocalizedText.h"

#include <QDesktopServices>
#include <QDialogButtonBox>
#include <QMenu>
#include <QPushButton>

using Platform::TextRange;
using Platform::TextRun;
using Platform::TextAttribute::kLink;

namespace {

/// Finds the link at the position, including its ends. Without a link, the run has no value.
TextRun<QVariant> LinkAt(const EditedText& text, int position)
{
    const TextRange paragraph = text.Text().ParagraphsAt({position, 0});
    // Both ends count: a link at {4, 3} is found from 4 to 7, so also with the caret right behind
    // its last letter. Between two adjoining links, the first one is found.
    for (const TextRun<QVariant>& run : text.Text().Runs(kLink, paragraph)) {
        if (run.value.isValid() && run.range.start <= position && position <= run.range.End())
            return run;
    }
    return {};
}

/// The selection or, if it is empty, the link at the caret. Its value is the first link in this range.
TextRun<QVariant> WordsToLink(const EditedText& text)
{
    const TextRange selection = text.Selection();
    if (selection.length == 0)
        return LinkAt(text, text.Caret());
    // The range remains the whole selection even if only some of it is linked, so the new address
    // applies to all selected characters.
    for (const TextRange part : text.SelectedParts())
        for (const TextRun<QVariant>& run : text.Text().Runs(kLink, part))
            if (run.value.isValid())
                return {selection, run.value};
    return {selection, {}};
}

class LinkDialog : public BMDialogBase
{
public:
    explicit LinkDialog(const QString& address) : BMDialogBase(u"TextLink"_qs, u"Link"_qs), mTyped(address)
    {
        constexpr int kWidth = 40;
        text({"addressField", "Address:"}, mTyped).Width(kWidth);
        label({"adviceLabel", "A web page, an email address or the full path of a file."});
        QPushButton* const remove =
            Buttons()->addButton(Text(u"Remove Link"_qs), QDialogButtonBox::ResetRole);
        remove->setObjectName(u"removeButton"_qs);
        remove->setEnabled(!address.isEmpty());
        // Accepts the dialog with an empty address, which link() reports as no link. Pending input
        // is discarded first, so that it can't replace the cleared address.
        connect(remove, &QPushButton::clicked, this, [this] {
            DiscardEdits();
            mTyped.clear();
            Refresh();
            okAction();
        });
    }

    /// Null if the user wants no link.
    QVariant link() const
    {
        // Stores the address in its encoded form, in which a space is written as %20.
        return isEmpty() ? QVariant() : Platform::LinkAddress(mTyped).toString(QUrl::FullyEncoded);
    }

private:
    bool isEmpty() const { return mTyped.trimmed().isEmpty(); }
    // Blank input is valid because it removes the link. Other input must give an address.
    bool ValidateValues() override { return isEmpty() || !Platform::LinkAddress(mTyped).isEmpty(); }

    QString mTyped;
};

void OpenLink(const QUrl& address)
{
    if (!QDesktopServices::openUrl(address))
        Error(LocalizedText(u"The link could not be opened."_qs), address.toDisplayString());
}

} // namespace

bool CanEditLink(const EditedText& text)
{
    return WordsToLink(text).range.length > 0;
}

void EditLink(EditedText& text)
{
    const auto [words, before] = WordsToLink(text);
    LinkDialog dialog(before.toString());
    if (dialog.runModal() != BMDialogBase::kAccepted)
        return;
    // At a caret there are no selected characters, so the whole link around it changes. A
    // selection is changed part by part.
    const QList<TextRange> parts = text.Selection().length > 0 ? text.SelectedParts() : QList{words};
    text.Change([&] {
        for (const TextRange part : parts)
            text.Text().SetAttribute(kLink, dialog.link(), part);
    });
    text.Select(text.Anchor(), text.Caret()); // resets the typing attributes to those of the changed text
}

void AddLinkItem(QMenu& menu, const EditedText& text, int position)
{
    const QVariant link = LinkAt(text, position).value;
    if (!link.isValid())
        return;
    const QUrl address = Platform::LinkAddress(link.toString());
    // The address is captured by value, because the item is chosen after this function has
    // returned. If the link gives no address, the item appears but is disabled.
    AddMenuItem(menu, LocalizedText(u"Open Link"_qs), 0, [address] {
        OpenLink(address);
    })->setEnabled(!address.isEmpty());
    menu.addSeparator();
}
