/*
 * Turns typed text into the address of a web page, mailbox or file, or into an empty URL.
 */
#include "Platform/Text/TextLink.h"

#include <QRegularExpression>

namespace Platform {

QUrl LinkAddress(const QString& typed)
{
    // Excludes slashes and colons, so that text with its own scheme isn't taken for a mailbox.
    static const QRegularExpression mailbox(u"^[^\\s/:@]+@[^\\s/:@]+$"_qs);
    const QString trimmed = typed.trimmed();
    const QUrl url =
        mailbox.match(trimmed).hasMatch() ? QUrl(u"mailto:"_qs + trimmed) : QUrl::fromUserInput(trimmed);
    const bool isPage = url.scheme() == u"http" || url.scheme() == u"https";
    const bool isOther = url.scheme() == u"mailto" || url.scheme() == u"file";
    return (isPage && !url.host().isEmpty()) || (isOther && !url.path().isEmpty()) ? url : QUrl();
}

} // namespace Platform
