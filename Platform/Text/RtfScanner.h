#pragma once

#include <QByteArray>

#include <optional>

namespace Platform {

/// Cuts RTF into its tokens. It cannot fail: what is cut off ends with End.
class RtfScanner
{
public:
    enum Kind { Open, Close, Word, Byte, Binary, End };

    /// Its words and bytes live as long as the scanner.
    struct Token
    {
        Kind kind = End;
        QByteArrayView word;       ///< Letters, or the one sign after the backslash.
        std::optional<int> number; ///< Held at the ends of its range.
        char byte = 0;             ///< Of text, in whatever code page holds.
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
