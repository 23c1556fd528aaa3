/*
 * Walks once through the bytes of an RTF text and hands out one token per call of Next. Next
 * handles braces, line ends and plain bytes itself and passes whatever follows a backslash to
 * Control, which lets Number read the parameter of a word. They share one position that moves only
 * forward, so once the data is used up, Next keeps returning End.
 */
#include "Platform/Text/RtfScanner.h"

#include <algorithm>
#include <limits>

namespace Platform {

namespace {

bool IsLetter(char character)
{
    return (character >= 'a' && character <= 'z') || (character >= 'A' && character <= 'Z');
}

bool IsDigit(char character)
{
    return character >= '0' && character <= '9';
}

} // namespace

RtfScanner::Token RtfScanner::Next()
{
    while (!AtEnd()) {
        const char character = mData[mPosition++];
        switch (character) {
        case '{':
            return {.kind = Open, .word = {}, .number = {}, .binary = {}};
        case '}':
            return {.kind = Close, .word = {}, .number = {}, .binary = {}};
        case '\\':
            return Control();
        case '\r':
        case '\n':
            continue;
        default:
            return {.kind = Byte, .word = {}, .number = {}, .byte = character, .binary = {}};
        }
    }
    return {};
}

RtfScanner::Token RtfScanner::Control()
{
    Token token;
    if (AtEnd())
        return token;
    const qsizetype start = mPosition;
    while (!AtEnd() && IsLetter(mData[mPosition]))
        ++mPosition;

    token.kind = Word;
    if (mPosition == start) {
        const char sign = mData[mPosition++];
        if (sign == '\'') {
            token.kind = Byte;
            // \'e9 becomes the byte 0xE9. The appended zero gives front() something to return if
            // no digits are left, and the position may then pass the end, which AtEnd allows for.
            token.byte = QByteArray::fromHex(mData.mid(mPosition, 2)).append('\0').front();
            mPosition += 2;
        } else if (sign == '\\' || sign == '{' || sign == '}') {
            token.kind = Byte;
            token.byte = sign;
        } else {
            token.word = sign == '\r' || sign == '\n' ? "par" : QByteArrayView(mData).sliced(start, 1);
        }
        return token;
    }
    token.word = QByteArrayView(mData).sliced(start, mPosition - start);
    token.number = Number();
    // One space belongs to the word as its delimiter; a second one is text.
    if (!AtEnd() && mData[mPosition] == ' ')
        ++mPosition;

    if (token.word == "bin") {
        const qsizetype length = std::max(token.number.value_or(0), 0);
        // Binary data may contain braces and backslashes, so it is skipped by count and not
        // scanned. If fewer bytes are left than announced, the rest is dropped.
        if (length > mData.size() - mPosition) {
            mPosition = mData.size();
            return {};
        }
        token.kind = Binary;
        token.binary = QByteArrayView(mData).sliced(mPosition, length);
        mPosition += length;
    }
    return token;
}

std::optional<int> RtfScanner::Number()
{
    // A minus sign without a digit after it is not consumed and becomes text.
    const bool negative =
        mPosition + 1 < mData.size() && mData[mPosition] == '-' && IsDigit(mData[mPosition + 1]);
    if (negative)
        ++mPosition;
    if (AtEnd() || !IsDigit(mData[mPosition]))
        return std::nullopt;
    constexpr qint64 kLargest = std::numeric_limits<int>::max();
    qint64 number = 0;
    // Clamping after each digit keeps the product within qint64, however many digits follow.
    for (; !AtEnd() && IsDigit(mData[mPosition]); ++mPosition)
        number = std::min(number * 10 + (mData[mPosition] - '0'), kLargest);
    return int(negative ? -number : number);
}

} // namespace Platform
