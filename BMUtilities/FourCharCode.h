#pragma once

#include <QString>

/// Converts a four-character code to a number, with the first character in the highest byte:
/// FourCharCode("TGDB").
consteval quint32 FourCharCode(const char (&text)[5])
{
    quint32 code = 0;
    for (int i = 0; i < 4; ++i)
        code = code << 8 | quint8(text[i]);
    return code;
}

/// The characters of a code, for logs and keys.
inline QString FourCharCodeText(quint32 code)
{
    const char characters[] = {char(code >> 24), char(code >> 16), char(code >> 8), char(code)};
    return QString::fromLatin1(characters, 4);
}
