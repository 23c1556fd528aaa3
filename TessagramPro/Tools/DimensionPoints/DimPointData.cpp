/*
 * Converts the data of a dimension point to a fixed record in an object's collection data, and
 * back. The flags become bits, and the five texts are joined into one field with a separator after
 * each. What the record has no room for is kept as separate marks, whose presence alone means
 * true. Reading checks the version and brings units and decimals into the range that the program
 * offers. DimPointUnits then turns the data into units for one value or for two.
 */
#include "TessagramPro/Tools/DimensionPoints/DimPointData.h"

#include "BMUtilities/FourCharCode.h"
#include "Kitextras/Strings.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QtEndian>

namespace {

// The tag and the IDs are how stored data is found again, so they must keep their values.
constexpr quint32 kTag = FourCharCode("*JuX");
constexpr int kID = int(FourCharCode("Topo"));
constexpr int kUpwardsID = int(FourCharCode("Rise"));
constexpr int kUtf8ID = int(FourCharCode("Utf8"));

constexpr qint16 kVersion = 1;
// This byte can't occur in UTF-8. In Mac Roman it is a letter, which JoinedTexts therefore
// removes.
constexpr char kSeparator = '\xff';
// The most that the single byte of textLength can count.
constexpr int kMostTextBytes = 255;
constexpr int kSpareSeparators = 4;

// Written and read as raw memory, so the order and the sizes of the fields are the stored format.
// Numbers of two bytes are big-endian.
struct StoredForm
{
    qint16 version;
    quint16 flags;
    quint8 englishUnits, metricUnits, englishAccuracy, metricAccuracy;
    quint8 textLength;
    char text[kMostTextBytes];
};
// 2 + 2 + 4 + 1 + 255 bytes, without padding.
static_assert(sizeof(StoredForm) == 264);

// In the order of their bits, lowest first.
constexpr bool DimPointData::*kFlags[] = {
    &DimPointData::LeaderRight,
    &DimPointData::DualDimensioning,
    &DimPointData::EnglishDimensionOnTop,
    &DimPointData::ShowX,
    &DimPointData::ShowY,
    &DimPointData::ShowZ,
    &DimPointData::UseXYBaselines,
    &DimPointData::NewLineForY,
    &DimPointData::NewLineForZ,
    &DimPointData::StretchBaselines,
    &DimPointData::IsEnglishMeasure,
    &DimPointData::ShowUnit,
    &DimPointData::IsTopoPointObj,
    &DimPointData::HideTextObj,
};
// This is the order in the stored field. SplitTexts finds each text by its position, so a change
// of order would mix up the texts of existing objects.
constexpr QString DimPointData::*kTexts[] = {
    &DimPointData::Number,  &DimPointData::Description, &DimPointData::XPrefix,
    &DimPointData::YPrefix, &DimPointData::ZPrefix,
};

// One letter outside Mac Roman is enough to store all five texts in UTF-8.
bool HasOtherLetters(const DimPointData& data)
{
    return !std::ranges::all_of(kTexts, [&](const auto text) { return FitsMacRoman(data.*text); });
}

/// Cuts off texts that don't fit. The separators must stay, or each text would be read as the previous one.
QByteArray JoinedTexts(const DimPointData& data, bool inUtf8)
{
    // Of 255 bytes, 5 + 4 are for separators, which leaves 246 for the texts. They share this room
    // in order: if the first takes 240, the others have 6 together, and once it is used up the
    // rest are stored empty.
    qsizetype room = kMostTextBytes - qsizetype(std::size(kTexts)) - kSpareSeparators;
    QByteArray joined;
    for (const auto text : kTexts) {
        QByteArray bytes = inUtf8 ? (data.*text).toUtf8() : MacRomanBytes(data.*text);
        bytes = bytes.replace(kSeparator, "").left(room);
        room -= bytes.size();
        joined += bytes + kSeparator;
    }
    return joined + QByteArray(kSpareSeparators, kSeparator);
}

void SplitTexts(const QByteArray& joined, bool inUtf8, DimPointData& data)
{
    const QByteArrayList parts = joined.split(kSeparator);
    for (size_t index = 0; index < std::size(kTexts); ++index) {
        // A position beyond the last part gives an empty text, so a field with too few separators
        // can be read as well. Parts from the spare separators are ignored.
        const QByteArray bytes = parts.value(qsizetype(index));
        data.*kTexts[index] = inUtf8 ? QString::fromUtf8(bytes) : StringWithMacRoman(bytes);
    }
}

void SetMark(int id, TGObject& object)
{
    constexpr quint8 kMark = 1;
    object.SetCollectionData(kTag, id, sizeof kMark, &kMark);
}

bool HasMark(int id, const TGObject& object)
{
    // The value of a mark doesn't matter. A result of 0 means that the item exists.
    return object.ObjectData()->GetItemInfo(kTag, id, nullptr, nullptr, nullptr) == 0;
}

TGUnitRecord WithUnits(TGUnitRecord units, const DimPointData& data, bool english)
{
    units.SetUnits(english ? data.EnglishUnits : data.MetricUnits);
    units.SetAccuracy(english ? data.EnglishAccuracy : data.MetricAccuracy);
    // Of dual values, the English one shows its unit even if ShowUnit is off, so that the two can
    // be told apart.
    units.SetShowUnits(data.ShowUnit || (english && data.DualDimensioning));
    return units;
}

} // namespace

void SetDimensionPtObjData(const DimPointData& data, TGObject& object)
{
    // Zeroed, so that the bytes after the texts are defined when the whole record is stored.
    StoredForm stored{};
    stored.version = qToBigEndian(kVersion);
    quint16 flags = 0;
    // The position in kFlags is the number of the bit. The default values of DimPointData set bits
    // 0, 2, 5, 7, 8 and 10, which makes 1445.
    for (size_t bit = 0; bit < std::size(kFlags); ++bit)
        flags |= quint16(data.*kFlags[bit]) << bit;
    stored.flags = qToBigEndian(flags);
    stored.englishUnits = quint8(data.EnglishUnits);
    stored.metricUnits = quint8(data.MetricUnits);
    stored.englishAccuracy = data.EnglishAccuracy;
    stored.metricAccuracy = data.MetricAccuracy;
    const bool inUtf8 = HasOtherLetters(data);
    const QByteArray texts = JoinedTexts(data, inUtf8);
    stored.textLength = quint8(texts.size());
    std::ranges::copy(texts, stored.text);
    object.SetCollectionData(kTag, kID, sizeof stored, &stored);
    if (inUtf8)
        SetMark(kUtf8ID, object);
    if (data.CountsUpwards)
        SetMark(kUpwardsID, object);
}

std::optional<DimPointData> GetDimensionPtObjData(const TGObject& object)
{
    StoredForm stored;
    if (object.GetCollectionData(kTag, kID, sizeof stored, &stored) != 0 ||
        qFromBigEndian(stored.version) != kVersion)
        return {};
    DimPointData data;
    const quint16 flags = qFromBigEndian(stored.flags);
    for (size_t bit = 0; bit < std::size(kFlags); ++bit)
        data.*kFlags[bit] = flags >> bit & 1;
    // Going through the choice numbers means that the result is a unit which ChoiceToEUnits can
    // return, whatever byte was stored.
    data.EnglishUnits = ChoiceToEUnits(EUnitsToEngChoice(EUnits(stored.englishUnits)));
    data.MetricUnits = ChoiceToEUnits(EUnitsToMetChoice(EUnits(stored.metricUnits)));
    data.EnglishAccuracy = std::min<quint8>(stored.englishAccuracy, kMostDimensionDecimals);
    data.MetricAccuracy = std::min<quint8>(stored.metricAccuracy, kMostDimensionDecimals);
    // The length is at most 255, the size of the field, so this can't read past its end.
    SplitTexts({stored.text, stored.textLength}, HasMark(kUtf8ID, object), data);
    data.CountsUpwards = HasMark(kUpwardsID, object);
    return data;
}

DimPointUnits::DimPointUnits(TGPtr<TGDB> db, const DimPointData& data, double scale) : main(GetUnitsSafe(db))
{
    // The scale comes first because `top` and `bottom` are copies of `main`. `main` gets its own
    // unit last, when nothing is copied from it any more.
    main.SetScale(scale);
    top = WithUnits(main, data, data.EnglishDimensionOnTop);
    bottom = WithUnits(main, data, !data.EnglishDimensionOnTop);
    main = WithUnits(main, data, data.IsEnglishMeasure);
}
