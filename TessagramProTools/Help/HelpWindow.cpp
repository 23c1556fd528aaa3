/*
 * Builds a help dialog from the entry that ContentOf returns for a page: purpose, picture,
 * numbered steps, then a bulleted list of keys. The texts are translated first and escaped after
 * that, so a translation cannot bring in markup. HelpWindow only assembles the dialog; ShowHelp
 * runs it.
 */
#include "TessagramProTools/Help/HelpWindow.h"

#include "TessagramProTools/Help/HelpPages.h"
#include "TessagramProTools/PlugIn.h"

#include <QLabel>

namespace {

QString Translated(const char* text)
{
    return GetLocalizedNSString(QString::fromUtf8(text));
}

QString List(const QString& tag, const std::vector<const char*>& items)
{
    QString list;
    for (const char* item : items)
        list += u"<li style='margin-bottom:3px'>%1</li>"_qs.arg(Translated(item).toHtmlEscaped());
    // One arg call fills both places in a single pass, so a "%1" inside an item's text stays as it
    // is.
    return u"<%1 style='-qt-list-indent:0; margin-left:22px'>%2</%1>"_qs.arg(tag, list);
}

QLabel* Paragraphs(const QString& html)
{
    auto* const label = new QLabel(html);
    label->setTextFormat(Qt::RichText);
    label->setWordWrap(true);
    const int width = HelpPicture::kSize.width();
    // A wrapped label's height depends on its width, so it is measured at the picture's width.
    label->setMinimumSize(width, label->heightForWidth(width));
    return label;
}

} // namespace

HelpWindow::HelpWindow(TGPtr<TGDB> db, HelpPage page) : FWDialog(db, Translated(ContentOf(page).title))
{
    const HelpContent& content = ContentOf(page);
    setObjectName(QLatin1String(content.windowName));
    custom("purpose", Paragraphs(Translated(content.purpose).toHtmlEscaped()));
    Sample(new BaseHelpView(content.picture));
    custom("steps", Paragraphs(List(u"ol"_qs, content.steps) + List(u"ul"_qs, content.keys)));
    WithoutCancel();
}
