#include "TessagramPro/Tools/DimensionPoints/DimPointData.h"

#include "BMUtilities/FourCharCode.h"
#include "Kitextras/Strings.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QtEndian>

namespace {

constexpr quint32 kTag = FourCharCode("*JuX");
constexpr int kID = int(FourCharCode("Topo"));
constexpr int kUpwardsID = int(FourCharCode("Rise"));

constexpr qint16 kVersion = 1;
constexpr char kSeparator = '\xff';
constexpr int kMostTextBytes = 255;
constexpr int kSpareSeparators = 4;

struct StoredForm
{
    qint16 version;
    quint16 flags;
    quint8 englishUnits, metricUnits, englishAccuracy, metricAccuracy;
    quint8 textLength;
    char text[kMostTextBytes];
};
static_assert(sizeof(StoredForm) == 264);

// From the lowest bit.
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
constexpr QString DimPointData::*kTexts[] = {
    &DimPointData::Number,  &DimPointData::Description, &DimPointData::XPrefix,
    &DimPointData::YPrefix, &DimPointData::ZPrefix,
};

/// What does not fit is cut off the texts; without its separators each would become the one before.
QByteArray JoinedTexts(const DimPointData& data)
{
    qsizetype room = kMostTextBytes - qsizetype(std::size(kTexts)) - kSpareSeparators;
    QByteArray joined;
    for (const auto text : kTexts) {
        const QByteArray bytes = MacRomanBytes(data.*text).replace(kSeparator, "").left(room);
        room -= bytes.size();
        joined += bytes + kSeparator;
    }
    return joined + QByteArray(kSpareSeparators, kSeparator);
}

void SplitTexts(const QByteArray& joined, DimPointData& data)
{
    const QByteArrayList parts = joined.split(kSeparator);
    for (size_t index = 0; index < std::size(kTexts); ++index)
        data.*kTexts[index] = StringWithMacRoman(parts.value(qsizetype(index)));
}

TGUnitRecord WithUnits(TGUnitRecord units, const DimPointData& data, bool english)
{
    units.SetUnits(english ? data.EnglishUnits : data.MetricUnits);
    units.SetAccuracy(english ? data.EnglishAccuracy : data.MetricAccuracy);
    units.SetShowUnits(data.ShowUnit || (english && data.DualDimensioning));
    return units;
}

} // namespace

void SetDimensionPtObjData(const DimPointData& data, TGObject& object)
{
    StoredForm stored{};
    stored.version = qToBigEndian(kVersion);
    quint16 flags = 0;
    for (size_t bit = 0; bit < std::size(kFlags); ++bit)
        flags |= quint16(data.*kFlags[bit]) << bit;
    stored.flags = qToBigEndian(flags);
    stored.englishUnits = quint8(data.EnglishUnits);
    stored.metricUnits = quint8(data.MetricUnits);
    stored.englishAccuracy = data.EnglishAccuracy;
    stored.metricAccuracy = data.MetricAccuracy;
    const QByteArray texts = JoinedTexts(data);
    stored.textLength = quint8(texts.size());
    std::ranges::copy(texts, stored.text);
    object.SetCollectionData(kTag, kID, sizeof stored, &stored);
    if (constexpr quint8 kMark = 1; data.CountsUpwards)
        object.SetCollectionData(kTag, kUpwardsID, sizeof kMark, &kMark);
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
    data.EnglishUnits = ChoiceToEUnits(EUnitsToEngChoice(EUnits(stored.englishUnits)));
    data.MetricUnits = ChoiceToEUnits(EUnitsToMetChoice(EUnits(stored.metricUnits)));
    data.EnglishAccuracy = std::min<quint8>(stored.englishAccuracy, kMostDimensionDecimals);
    data.MetricAccuracy = std::min<quint8>(stored.metricAccuracy, kMostDimensionDecimals);
    SplitTexts({stored.text, stored.textLength}, data);
    data.CountsUpwards = object.ObjectData()->GetItemInfo(kTag, kUpwardsID, nullptr, nullptr, nullptr) == 0;
    return data;
}

DimPointUnits::DimPointUnits(TGPtr<TGDB> db, const DimPointData& data, double scale) : main(GetUnitsSafe(db))
{
    main.SetScale(scale);
    top = WithUnits(main, data, data.EnglishDimensionOnTop);
    bottom = WithUnits(main, data, !data.EnglishDimensionOnTop);
    main = WithUnits(main, data, data.IsEnglishMeasure);
}
