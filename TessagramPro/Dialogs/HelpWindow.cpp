/*
 * Builds a tool's help window from constant texts: the purpose, then the picture, then the
 * numbered steps with the list of keys below them. Texts are translated and escaped before they
 * are put into HTML. A missing purpose or picture adds no row.
 */
#include "TessagramPro/Dialogs/HelpWindow.h"

#include <QLabel>

namespace {

QLabel* Paragraphs(const QString& html)
{
    auto* const label = new QLabel(html);
    label->setTextFormat(Qt::RichText);
    label->setWordWrap(true);
    // Limits the number of letters in a line for any font, or the window would become larger than the screen.
    constexpr int kLettersInALine = 66;
    const int width =
        std::max(HelpPicture::kSize.width(), kLettersInALine * label->fontMetrics().averageCharWidth());
    // The height of a wrapped label follows from its width, so the width is settled first.
    label->setMinimumSize(width, label->heightForWidth(width));
    return label;
}

} // namespace

HelpWindow::HelpWindow(TGPtr<TGDB> db, const QString& title, const ToolHelp& help) : FWDialog(db, title)
{
    const auto translated = [this](const char* text) {
        return Text(QString::fromUtf8(text)).toHtmlEscaped();
    };
    // Skips null entries, such as the unused ends of the arrays. Without items the result is
    // empty, so that no empty list tag remains.
    const auto list = [&](const QString& tag, std::span<const char* const> items) {
        QString rows;
        for (const char* const item : items)
            if (item)
                rows += u"<li style='margin-bottom:3px'>%1</li>"_qs.arg(translated(item));
        return rows.isEmpty() ? rows
                              : u"<%1 style='-qt-list-indent:0; margin-left:22px'>%2</%1>"_qs.arg(tag, rows);
    };
    setObjectName(u"ToolHelpWindow"_qs);
    if (help.purpose)
        custom("purpose", Paragraphs(translated(help.purpose)));
    if (help.picture)
        Sample(new BaseHelpView(help.picture));
    custom("steps", Paragraphs(list(u"ol"_qs, help.steps) + list(u"ul"_qs, help.keys)));
    WithoutCancel();
}
