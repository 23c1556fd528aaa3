/*
 * Looks up texts in one resource bundle, created at the first call.
 */
#include "Tessagramdb/LocalizedText.h"

#include "Platform/Bundle.h"

QString LocalizedText(const QString& key, const QString& table)
{
    static const Platform::Bundle bundle(QStringLiteral(":/Tessagramdb"));
    return bundle.Text(key, table);
}
