/*
 * Keeps a dash pattern as alternating lengths, with dashes at even indices and gaps at odd ones,
 * and converts it to dictionaries, text and streams. In memory the list may have any length, but
 * LastIndex() limits what the text and stream forms cover to 22 entries. Members that modify the
 * pattern finish with SetChanged(). Comparison for looks is tolerant, whereas the hash that
 * decides about sharing is exact.
 */
#include "Tessagramdb/Attributes/TGDashedLine.h"

#include "BMUtilities/TGStreamBase.h"
#include "QuorCommon/Crc64.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <locale>
#include <numeric>
#include <sstream>

namespace {

constexpr size_t kMostDashes = 22;
constexpr double kDashBeyondTheLast = 10;

constexpr qint64 kFirstVersionWithDoubles = 14;
// The old format reserves this many one-byte slots, however many are in use.
constexpr size_t kDashesInBytes = 21; // below that version

constexpr const char* kOffsetKey = "offset";
constexpr const char* kCenteredKey = "centered";
constexpr const char* kDashesKey = "dashSegments";

/// Reads `inStream` lengths, of which only the first `count` are valid.
template <typename GetLength>
std::vector<double> GetDashes(size_t inStream, size_t count, GetLength getLength)
{
    // All slots are read before the list is cut, so that the stream ends up behind the unused
    // ones. With 21 slots and a count of 4, 21 values are read and 4 are kept.
    std::vector<double> dashes(inStream);
    std::ranges::generate(dashes, getLength);
    dashes.resize(std::min(inStream, count));
    return dashes;
}

} // namespace

TGDashedLine::TGDashedLine(double centered, double offset, std::vector<double> dashes)
    : mOffset(offset), mCentered(centered), mDashes(std::move(dashes))
{
}

TGDashedLine::TGDashedLine(const QVariant& dictionary)
{
    const QVariantMap entries = dictionary.toMap();
    mOffset = entries.value(kOffsetKey).toDouble();
    mCentered = entries.value(kCenteredKey).toDouble();
    for (const QVariant& length : entries.value(kDashesKey).toList())
        mDashes.push_back(length.toDouble());
}

void TGDashedLine::SetOffset(double offset)
{
    mOffset = offset;
    SetChanged();
}

void TGDashedLine::SetCentered(double centered)
{
    mCentered = centered;
    SetChanged();
}

void TGDashedLine::SetDashes(std::vector<double> dashes)
{
    mDashes = std::move(dashes);
    SetChanged();
}

double TGDashedLine::Dash(unsigned long index) const
{
    return index < mDashes.size() ? mDashes[index] : kDashBeyondTheLast;
}

void TGDashedLine::SetDash(unsigned long index, double length)
{
    if (index < mDashes.size())
        mDashes[index] = length;
    SetChanged();
}

unsigned short TGDashedLine::LastIndex() const
{
    // The lower bound of 1 keeps an empty list from wrapping below zero. Sizes 0, 5 and 30 give 0,
    // 4 and 21.
    return std::clamp<size_t>(mDashes.size(), 1, kMostDashes) - 1;
}

void TGDashedLine::SetLastIndex(unsigned short last)
{
    // Growing adds lengths of 0 and shrinking drops the rest. The list has at least one length
    // afterwards, even for a last index of 0.
    mDashes.resize(last + 1);
    SetChanged();
}

double TGDashedLine::Length() const
{
    return std::accumulate(mDashes.begin(), mDashes.end(), 0.0);
}

TGDashedLine& TGDashedLine::operator*=(double factor)
{
    // Only the lengths are scaled; offset and centering keep their values.
    for (double& length : mDashes)
        length *= factor;
    SetChanged();
    return *this;
}

double TGDashedLine::DashThreshold() const
{
    constexpr double kLeastVisibleGap = 1.875;
    double widest = 0;
    // Gaps sit at odd indices. For the lengths 6, 3, 1, 5 the widest gap is 5, so the threshold is
    // 1.875 / 5 = 0.375.
    for (size_t i = 1; i < mDashes.size(); i += 2)
        widest = std::max(widest, mDashes[i]);
    // Without a gap wider than 0 the threshold is infinite, so every finite scale lies below it.
    // This also avoids a division by zero.
    return widest > 0 ? kLeastVisibleGap / widest : std::numeric_limits<double>::infinity();
}

bool TGDashedLine::operator==(const TGDashedLine& other) const
{
    // Tolerances make this relation non-transitive: lengths 1.00 and 1.08 match, as do 1.08 and
    // 1.16, but 1.00 and 1.16 do not. It is therefore unsuitable for sorting or as a lookup key.
    const auto within = [](double tolerance) {
        return [tolerance](double a, double b) { return std::abs(a - b) < tolerance; };
    };
    return within(0.2)(mOffset, other.mOffset) && within(0.2)(mCentered, other.mCentered) &&
           std::ranges::equal(mDashes, other.mDashes, within(0.1));
}

quint64 TGDashedLine::SelfHashID() const
{
    // Hashes the exact bits, so patterns that operator== accepts as equal can still have different
    // hashes.
    quint64 hash = crc64(0, &mOffset, sizeof mOffset);
    hash = crc64(hash, &mCentered, sizeof mCentered);
    return crc64(hash, mDashes.data(), mDashes.size() * sizeof(double));
}

std::string TGDashedLine::Flatten() const
{
    std::ostringstream text;
    // The classic locale keeps the decimal point a point, whatever the user's language. Offset 0,
    // centering 0 and the lengths 6 and 3 give "Dash 0 0 1 6 3 ".
    text.imbue(std::locale::classic());
    text.precision(8);
    text << "Dash " << mOffset << ' ' << mCentered << ' ' << LastIndex() << ' ';
    // The loop runs at least once, even for an empty pattern, which is why the empty case is
    // tested before the list is indexed.
    for (size_t i = 0; i <= LastIndex(); ++i)
        text << (mDashes.empty() ? 0 : mDashes[i]) << ' ';
    return text.str();
}

void TGDashedLine::Unflatten(const std::string& text)
{
    std::istringstream in(text);
    in.imbue(std::locale::classic());
    std::string name;
    unsigned short last = 0;
    in >> name >> mOffset >> mCentered >> last;
    double length = 0;
    for (size_t i = 0; i <= last && in >> length; ++i)
        mDashes.push_back(length);
    SetChanged();
}

TGDashedLine::operator QVariantMap() const
{
    return {
        {kOffsetKey, mOffset},
        {kCenteredKey, mCentered},
        {kDashesKey, QVariantList(mDashes.begin(), mDashes.end())},
    };
}

void TGDashedLine::Put(TGStreamBase& stream) const
{
    if (stream.streamVersion < kFirstVersionWithDoubles)
        return;
    stream.PutUInt16(LastIndex());
    stream.PutDouble(mOffset);
    stream.PutDouble(mCentered);
    // The number of slots is fixed, so unused ones are filled with 0. An empty pattern is written
    // with last index 0 and is read back as a single length of 0.
    for (size_t i = 0; i < kMostDashes; ++i)
        stream.PutDouble(i < mDashes.size() ? mDashes[i] : 0);
    stream.PutBool(true);
}

void TGDashedLine::Get(TGStreamBase& stream)
{
    if (stream.streamVersion < kFirstVersionWithDoubles) {
        mOffset = stream.GetSInt8();
        mCentered = stream.GetSInt8();
        const int count = stream.GetSInt8();
        // The count is a signed byte, so a negative one is raised to 0 before it becomes a size.
        mDashes = GetDashes(kDashesInBytes, std::max(count, 0), [&] { return stream.GetSInt8(); });
    } else {
        const size_t last = stream.GetUInt16();
        mOffset = stream.GetDouble();
        mCentered = stream.GetDouble();
        // The stream holds the last index, hence the + 1. Even 65535 yields no more than 22
        // lengths, because GetDashes() limits the result to the slots it has read.
        mDashes = GetDashes(kMostDashes, last + 1, [&] { return stream.GetDouble(); });
        stream.GetBool();
    }
    SetChanged();
}
