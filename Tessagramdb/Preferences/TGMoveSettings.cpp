/*
 * Converts moves to and from dictionaries for storage, with the recent moves packed into one block
 * of property list data inside the outer dictionary.
 */
#include "Tessagramdb/Preferences/TGMoveSettings.h"

#include "Platform/PropertyList.h"
#include "Platform/Values.h"

namespace {

const QString kMode = u"mode"_qs;
const QString kPoint = u"point"_qs;
const QString kCurrent = u"current"_qs;
const QString kRecents = u"recents"_qs;

} // namespace

TGMoveData::TGMoveData(const QVariantMap& dictionary)
    : mPoint(dictionary.value(kPoint).toMap()),
      mMode(TGMoveMode(Platform::ToInteger(dictionary.value(kMode))))
{
}

TGMoveData::operator QVariantMap() const
{
    return {{kMode, quint32(mMode)}, {kPoint, mPoint.Dictionary()}};
}

TGMoveSettings::TGMoveSettings(const QVariantMap& dictionary)
{
    // Without this entry, mCurrent keeps its initial relative mode instead of taking a mode from
    // an empty dictionary.
    if (dictionary.contains(kCurrent))
        mCurrent = TGMoveData(dictionary.value(kCurrent).toMap());
    // The list is read in its stored order, so the newest move stays first.
    for (const QVariant& recent :
         Platform::PropertyList::Read(dictionary.value(kRecents).toByteArray()).toList())
        mRecents.emplace_back(recent.toMap());
}

TGMoveSettings::operator QVariantMap() const
{
    QVariantList recents;
    for (const TGMoveData& recent : mRecents)
        recents.append(QVariantMap(recent));
    return {{kCurrent, QVariantMap(mCurrent)}, {kRecents, Platform::PropertyList::Write(recents)}};
}
