/*
 * Lengthens the end of a path, folder by folder, until no other listed file shares it.
 */
#include "Tessagram/Documents/DistinctName.h"

#include <algorithm>

QString DistinctName(const QString& path, const QStringList& files)
{
    const auto endsLikeAnother = [&](int parts) {
        const QString end = u'/' + path.section(u'/', -parts);
        return std::ranges::any_of(
            files, [&](const QString& other) { return other != path && other.endsWith(end); });
    };
    // With /a/x/f and /b/x/f the loop stops at 3, giving "f (a/x)".
    int parts = 1;
    while (endsLikeAnother(parts))
        ++parts;
    const QString name = path.section(u'/', -1);
    return parts == 1 ? name : u"%1 (%2)"_qs.arg(name, path.section(u'/', -parts, -2));
}
