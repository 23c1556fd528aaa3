/*
 * Computes the 64-bit hashes of the edit records: each Hash passes its own record to one template,
 * which runs crc64 over the raw bytes, so a field added to a record is included without further
 * code.
 */
#include "Tessagramdb/Edit/EditRecords.h"

namespace {

/// Records contain only doubles, so there is no padding between the fields.
template <typename Record>
std::uint64_t HashOfFields(const Record& record)
{
    return crc64(0, &record, sizeof record);
}

} // namespace

std::uint64_t CircleEditRec::Hash() const
{
    return HashOfFields(*this);
}

std::uint64_t LineEditRec::Hash() const
{
    return HashOfFields(*this);
}

std::uint64_t RectEditRec::Hash() const
{
    return HashOfFields(*this);
}

std::uint64_t EllipseEditRec::Hash() const
{
    return HashOfFields(*this);
}

std::uint64_t GroupEditRec::Hash() const
{
    return HashOfFields(*this);
}

std::uint64_t ContextRec::Hash() const
{
    return HashOfFields(*this);
}
