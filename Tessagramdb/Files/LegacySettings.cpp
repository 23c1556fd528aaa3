/*
 * Takes settings out of a drawing's collection of tagged items and hands them to the drawing. The
 * readers for single settings check the size of their item and decode it through a stream over its
 * bytes; if it does not fit, the drawing keeps the value it has. The hatch item is a larger stream
 * with its own header and fonts. Removing the obsolete items destroys what the readers need, so it
 * has to come after them.
 */
#include "Tessagramdb/Files/LegacySettings.h"

#include "BMUtilities/FourCharCode.h"
#include "Kitextras/Colors.h"
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Files/TablesBlock.h"

#include <utility>

namespace {

constexpr unsigned kSnapTag = FourCharCode("Snap");
constexpr unsigned kZoomTag = FourCharCode("TX55");
constexpr unsigned kBlackBackgroundTag = FourCharCode("BLBK");
constexpr unsigned kNudgeAccuracyTag = FourCharCode("NUDG");
constexpr unsigned kHatchesTag = FourCharCode("HLst");

// Pairs of tag and number, as RemoveItem takes them. A tag with two items needs a pair for each.
constexpr std::pair<unsigned, int> kObsoleteItems[] = {
    {kHatchesTag, 0},          {kBlackBackgroundTag, 0},  {kZoomTag, 0},
    {FourCharCode("Prnt"), 0}, {FourCharCode("Prnt"), 1}, {kSnapTag, 0},
    {FourCharCode("WPR!"), 0}, {FourCharCode("WPR!"), 1}, {FourCharCode("PERF"), 0},
    {kNudgeAccuracyTag, 0},    {FourCharCode("NSTR"), 0},
};

TGSimpleStream ItemStream(const QByteArray& item)
{
    return TGSimpleStream(item, TGStreamBase::kNoHeader);
}

} // namespace

void GetSnapInformation(TGPtr<TGDB> db, const TGCollection& collection, long version)
{
    constexpr qsizetype kSize = 136;
    constexpr long kFirstVersionWithNineAngles = 32;
    constexpr int kPassedOver = 4; ///< position of an angle that earlier versions did not use

    QByteArray item = collection.GetItem(kSnapTag, 0);
    // Longer items are refused, shorter ones filled up with zeros: 100 bytes get 36 more, and the
    // fields they lack read as 0 or false.
    if (item.isNull() || item.size() > kSize)
        return;
    item.append(kSize - item.size(), '\0');
    TGSimpleStream stream = ItemStream(item);

    db->SetObjectSnap(stream.GetBool());
    db->SetGridSnap(stream.GetBool());
    db->SetSnapAllVisibleLayers(stream.GetBool());
    // The fields have fixed positions, so gaps between them are passed by seeking.
    stream.SeekPos(4);
    std::vector<double> angles(10);
    for (double& angle : angles)
        angle = stream.GetDouble();
    // Ten angles are stored, nine are used. Version 31 drops the fifth (index 4), version 32 the
    // tenth (index 9).
    angles.erase(angles.begin() + (version < kFirstVersionWithNineAngles ? kPassedOver : 9));
    db->SetConstrainAngles(angles);
    db->SetNudgeAmount(stream.GetDouble());
    stream.SeekPos(100);
    db->SetStripTrailingZeros(stream.GetBool());
    db->SetVerticalAxisFlipped(stream.GetBool());
    db->SetShowGlobalCoordinates(stream.GetBool());
    stream.SeekPos(104);
    TGUnitRecord units = db->DefaultUnits();
    units.SetScale(stream.GetDouble());
    db->SetDefaultUnits__(units); // without updating dimensions: their values are correct
    stream.SeekPos(114);
    db->SetCustomBackgroundColor(TGSharedResource<TGColor>(TGColor(ColorWithRGBColor(stream.GetRGBColor()))));
    const bool hasThinLine = stream.GetBool();
    stream.SeekPos(124);
    const double thinLine = stream.GetDouble();
    db->SetMinimumThinLine(hasThinLine ? thinLine : 0.1);
    db->SetPrintColorHandling(stream.GetSInt16());
    db->SetShowDrawingPreview(stream.GetBool());
}

void GetDeeperZoomInfo(TGPtr<TGDB> db, const TGCollection& collection)
{
    const QByteArray item = collection.GetItem(kZoomTag, 0);
    // An absent item has size 0 and gives zoom 0, which the test below rejects, as it does
    // negative values and NaN.
    const double zoom = item.size() == sizeof(double) ? ItemStream(item).GetDouble() : 0;
    if (zoom > 0)
        db->SetZoom(zoom);
}

void GetNudgeAccuracy(TGPtr<TGDB> db, const TGCollection& collection, long version)
{
    constexpr long kFirstVersion = 40;
    const QByteArray item = collection.GetItem(kNudgeAccuracyTag, 0);
    if (version >= kFirstVersion && item.size() == sizeof(qint32))
        db->SetNudgeAccuracy(ItemStream(item).GetSInt32());
}

void GetBlackBackground(TGPtr<TGDB> db, const TGCollection& collection)
{
    const QByteArray item = collection.GetItem(kBlackBackgroundTag, 0);
    if (item.size() == 1)
        db->SetUseCustomBackgroundColor(item[0] != 0);
}

void GetHatchesFromCollection(TGPtr<TGDB> db, TGCollection& collection, long version)
{
    constexpr long kFirstVersionWithFonts = 26;
    const QByteArray item = collection.GetItem(kHatchesTag, 0);
    if (item.isNull())
        return;
    TGSimpleStream stream(item, TGStreamBase::kWithHeader);
    // GetHatchTable receives nothing but the stream, so the version must be set before it reads.
    stream.SetStreamVersion(version);
    if (version >= kFirstVersionWithFonts)
        stream.BeginFontMapGet();
    db->SetHatchTable(GetHatchTable(stream));
    // Comes last, so the item stays in the collection if reading the table throws.
    collection.RemoveItem(kHatchesTag, 0);
}

void RemoveObsoleteCollections(TGCollection& collection)
{
    for (const auto& [tag, id] : kObsoleteItems)
        collection.RemoveItem(tag, id);
}
