/*
 * Gives words in an edited text a link through the link window, and opens links from the context
 * menu. The first test queues its steps and plays them together, following one text through undo,
 * redo, copy, paste, removal, saving and reopening. The second sets links directly, while a
 * registered URL handler records each address that would be opened.
 */
#include "Harness/Controls.h"
#include "Harness/SavedDrawing.h"
#include "Platform/Text/TextLink.h"
#include "Tessagram/Application/Commands.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "scenarios/WritingScenario.h"

#include <QContextMenuEvent>
#include <QDesktopServices>
#include <QLineEdit>
#include <QMenu>
#include <QPushButton>
#include <QTextBrowser>

namespace {

using Writing = WritingScenario;

/// Replaces the programs with which the desktop opens links.
class Browser : public QTextBrowser
{
public:
    Browser()
    {
        // Qt calls setSource for these schemes, and QTextBrowser passes the address on to
        // doSetSource below, which notes it and loads nothing. With ssh registered too, a link
        // that should not open would be recorded.
        for (const QString& scheme : kSchemes)
            QDesktopServices::setUrlHandler(scheme, this, "setSource");
    }
    ~Browser() override
    {
        for (const QString& scheme : kSchemes)
            QDesktopServices::unsetUrlHandler(scheme);
    }

    QStringList opened;

private:
    void doSetSource(const QUrl& url, QTextDocument::ResourceType) override { opened << url.toString(); }

    const QStringList kSchemes{u"http"_qs, u"ssh"_qs};
};

/// The text with each link in brackets, followed by its address: "see [plan](http://…)".
QString WithLinks(const Platform::RichText& text)
{
    QString result;
    for (const auto& [range, link] : text.Runs(Platform::TextAttribute::kLink, text.All())) {
        const QString words = text.PlainText().mid(range.start, range.length);
        // Both values go into one arg() call, so a percent sign with digits in the words or the
        // address, such as %20, is not taken for a place marker.
        result += link.isValid() ? u"[%1](%2)"_qs.arg(words, link.toString()) : words;
    }
    return result;
}

EditedText& Edited()
{
    return EditTextWindow::runningController()->text();
}

BMDialogBase& LinkWindow()
{
    return OpenDialog<BMDialogBase>();
}

/// Opens the context menu at this place, and chooses Open Link if it is enabled.
bool OpenLinkAt(const QPointF& place)
{
    QWidget* const editor = QApplication::focusWidget();
    QContextMenuEvent event(QContextMenuEvent::Mouse, place.toPoint(), editor->mapToGlobal(place.toPoint()));
    QApplication::sendEvent(editor, &event);
    auto* const menu = dynamic_cast<QMenu*>(QApplication::activePopupWidget());
    QAction* const row = menu->actions().front();
    const bool canOpen = row->text() == u"Open Link" && row->isEnabled();
    if (canOpen)
        row->trigger();
    menu->close();
    return canOpen;
}

TEST_F(Writing, WordsLeadToAnAddressAndAreKeptWithIt)
{
    GivenText("see plan");
    const QString linked = u"see [plan](http://example.com)"_qs;
    // The string is copied into the step, which runs only in Play(), after this call has returned.
    const auto expect = [this](const QString& links) {
        player->Do([links] { EXPECT_EQ(WithLinks(Edited().Text()), links); });
    };
    const auto openWindow = [] { PerformCommand(cmdFontShowLinkPanel); };
    const auto answer = [this](const QString& address) {
        player->Do([address] {
            auto* const field = LinkWindow().findChild<QLineEdit*>();
            field->selectAll();
            field->insert(address);
            LinkWindow().okAction();
        });
    };

    Open({130, 95}).Do([] { Edited().Select(4, 8); }).Do(openWindow);
    // The window refuses this scheme and stays open, so the next step has to cancel it.
    answer(u"ssh://example.com"_qs);
    player->Do([] { LinkWindow().cancelAction(); }); // the address was rejected
    expect(u"see plan"_qs);
    player->Do(openWindow);
    answer(u"example.com"_qs);
    expect(linked);
    player->Do([] { PerformCommand(cmdUndo); });
    expect(u"see plan"_qs);
    player->Do([] { PerformCommand(cmdRedo); }).Do([] { PerformCommand(cmdCopy); });
    // The copy took the selected word. Ctrl+End drops the selection, so typing and pasting add to
    // the text, giving "see plan or plan".
    With(Qt::Key_Control, Qt::Key_End).Type(" or ").Do([] { PerformCommand(cmdPaste); });
    expect(linked + u" or [plan](http://example.com)"_qs);
    player->Do(openWindow).Do([] { LinkWindow().findChild<QPushButton*>(u"removeButton"_qs)->click(); });
    expect(linked + u" or plan"_qs);
    Play();

    const Platform::RichText& text = Only().GetWorkingView();
    EXPECT_EQ(WithLinks(text), linked + u" or plan"_qs);
    // Glyph 5 is the "l" of the linked "plan", glyph 0 the "s" of "see".
    EXPECT_NE(text.Glyphs()[5].color, text.Glyphs()[0].color);
    const std::unique_ptr<TGDB> opened = SavedAndOpened(*db);
    const std::vector<TGObject> objects = LiveObjects(opened->CurrentList());
    EXPECT_EQ(WithLinks(TextOf(objects.at(0)).GetWorkingView()), linked + u" or plan"_qs);
}

TEST_F(Writing, ALinkOpensFromItsContextMenuOnly)
{
    GivenText("see plan, key");
    Browser browser;
    Open({130, 95}).Do([&] {
        EditedText& text = Edited();
        const auto link = [&](int start, const QString& address) {
            text.Change([&] {
                // The range is a start and a length: 4 covers "pla" and 10 covers "key", so
                // characters 5 and 11 are in links and character 1 is not.
                text.Text().SetAttribute(Platform::TextAttribute::kLink, address, {start, 3});
            });
        };
        const auto place = [&](int character) {
            return At(text.Bounds().TopLeft() + TGPoint(text.Text().CharacterRect(character).center()));
        };
        link(4, u"http://example.com"_qs);
        link(10, u"ssh://example.com"_qs);
        EXPECT_FALSE(OpenLinkAt(place(1)));
        // There is a link here, but its ssh address must not be offered for opening.
        EXPECT_FALSE(OpenLinkAt(place(11)));
        EXPECT_EQ(browser.opened, QStringList());
        EXPECT_TRUE(OpenLinkAt(place(5)));
        EXPECT_EQ(browser.opened, QStringList(u"http://example.com"_qs));
    });
    Play();
}

} // namespace
