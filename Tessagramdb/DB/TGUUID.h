#pragma once

#include <QString>

#include <array>
#include <compare>
#include <cstdint>

class TGStreamBase;

/// The 16-byte identifier of objects, lists, layers, sheets, drawings and tools. Identifiers that are created
/// later compare greater. An identifier can also contain the number that an old file used instead.
class TGUUID
{
public:
    /// Creates a new identifier.
    TGUUID();
    /// Reads the 36-character form. If the text is invalid, all bytes are zero.
    explicit TGUUID(const QString& text);
    /// All bytes zero.
    static constexpr TGUUID Zero() { return TGUUID(std::array<std::uint8_t, 16>{}); }

    /// An identifier that is written in the source code, in its 36-character form.
    static consteval TGUUID Literal(const char (&text)[37])
    {
        std::array<std::uint8_t, 16> bytes{};
        int digits = 0;
        for (const char c : text) {
            if (c == '-' || c == 0)
                continue;
            const int value = c <= '9' ? c - '0' : c - 'a' + 10;
            bytes[digits / 2] = std::uint8_t(bytes[digits / 2] << 4 | value);
            ++digits;
        }
        return TGUUID(bytes);
    }

    bool operator==(const TGUUID&) const = default;
    auto operator<=>(const TGUUID&) const = default;

    QString UUIDString() const;
    QString StringValue() const { return UUIDString(); }
    std::uint64_t Hash() const;

    void Put(TGStreamBase& stream) const;
    void Get(TGStreamBase& stream);

    void SetLegacyID(long number);
    bool HasLegacyID() const;
    /// The number from an old file. For any other identifier, a number that is always the same.
    long LegacyID() const;

private:
    constexpr explicit TGUUID(const std::array<std::uint8_t, 16>& bytes) : mBytes(bytes) {}

    std::array<std::uint8_t, 16> mBytes;
};

template <>
struct std::hash<TGUUID>
{
    std::size_t operator()(const TGUUID& id) const { return id.Hash(); }
};
