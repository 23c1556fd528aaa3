#pragma once

#include <QString>

#include <array>
#include <compare>
#include <cstdint>

class TGStreamBase;

/// The 16-byte identifier of objects, lists, layers, sheets, drawings and tools. Identifiers made later
/// compare greater. One can carry the number that an old file held in place of an identifier.
class TGUUID
{
public:
    /// A new identifier.
    TGUUID();
    /// Reads the 36-character text; all bytes are zero when it cannot be read.
    explicit TGUUID(const QString& text);
    /// All bytes zero.
    static constexpr TGUUID Zero() { return TGUUID(std::array<std::uint8_t, 16>{}); }

    /// An identifier that stands in the code, in the 36-character form.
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
    /// The number carried; for any other identifier a number that always stands for it.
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
