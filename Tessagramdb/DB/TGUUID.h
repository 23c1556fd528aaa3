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
