#pragma once

#include <QByteArray>

#include <optional>

namespace Platform {

/// Splits RTF into tokens. Can't fail: truncated data just returns End.
class RtfScanner
{
public:
    enum Kind { Open, Close, Word, Byte, Binary, End };

    /// `word` and `binary` are valid as long as the scanner exists.
    struct Token
    {
        Kind kind = End;
        QByteArrayView word;       ///< Letters, or the single character after the backslash.
        std::optional<int> number; ///< Clamped to the range of int.
        char byte = 0;             ///< A byte of text in the current code page.
        QByteArrayView binary;
    };

    explicit RtfScanner(const QByteArray& data) : mData(data) {}

    Token Next();

private:
    Token Control();
    std::optional<int> Number();
    bool AtEnd() const { return mPosition >= mData.size(); }

    const QByteArray mData;
    qsizetype mPosition = 0;
};

} // namespace Platform
