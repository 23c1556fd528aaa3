/*
 * Tries UTF-8 first, because its errors can be detected, while any bytes can be read as Mac OS
 * Roman.
 */
#include "Tessagramdb/Attributes/LegacyText.h"

#include "Kitextras/Strings.h"

#include <QStringDecoder>

QString TextWithLegacyBytes(const QByteArray& bytes)
{
    QStringDecoder decoder(QStringDecoder::Utf8, QStringDecoder::Flag::Stateless);
    const QString text = decoder(bytes);
    return decoder.hasError() ? StringWithMacRoman(bytes) : text;
}
