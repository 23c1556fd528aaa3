/*
 * Writes and reads the binary record of a layer. After the marker, the fields have no tags or
 * lengths, so Get must read the same types in the same order as Put writes them. Only the form of
 * the ID depends on the stream version. For the older forms, Get also notes in the owner's
 * LayerIDMap which UUID replaces the number.
 */
#include "Tessagramdb/Attributes/TGColor.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Files/ObjectStreams.h"
#include "Tessagramdb/Files/SharedResourceStreams.h"

#include <algorithm>
#include <stdexcept>

namespace {

constexpr quint32 kLayerMarker = FourCharCode("LYR_");
/// Old versions identify layers by numbers, which became longer once.
constexpr qint64 kFirstVersionWithUUID = 71;
constexpr qint64 kFirstVersionWithLongNumber = 70;

// Used in both directions, so that a null string never reaches the file from here, nor a layer
// when it is read.
QString NotNull(const QString& text)
{
    return text.isNull() ? QStringLiteral("") : text;
}

} // namespace

void TGLayer::Put(TGObjectTest test, TGStreamBase& stream) const
{
    stream.PutMarker(kLayerMarker);
    // Version 71 and later store the whole UUID, version 70 a 64-bit number, and earlier versions
    // a 32-bit one.
    if (stream.streamVersion >= kFirstVersionWithUUID)
        mID.Put(stream);
    else if (stream.streamVersion >= kFirstVersionWithLongNumber)
        stream.PutUInt64(quint64(mID.LegacyID()));
    else
        stream.PutSInt32(qint32(mID.LegacyID()));
    stream.PutQString(NotNull(mName));
    stream.PutBool(mVisible);
    stream.PutBool(mGray);
    stream.PutBool(mTransparent);
    stream.PutBool(mHasColor);
    PutRCP(stream, mColor);
    stream.PutBool(mPrintable);
    stream.PutBool(mSnapable);
    stream.PutDouble(mAlpha);
    stream.PutBool(mLocked);
    stream.PutBool(mHasScale);
    stream.PutDouble(mScale);
    stream.PutQString(NotNull(mScaleString));
    PutList(mList, stream, test);
}

void TGLayer::Get(TGStreamBase& stream)
{
    // Checked before any field is changed, since a wrong position would turn all that follows into
    // nonsense.
    if (stream.GetMarker() != kLayerMarker)
        throw std::runtime_error("corrupt layer");
    if (stream.streamVersion >= kFirstVersionWithUUID) {
        mID.Get(stream);
    } else {
        // Sheets identify their layers by these numbers, too.
        TGUUID number = TGUUID::Zero();
        // The rest of this UUID is zero, so its text depends on the number alone and can serve as
        // the key of the map.
        number.SetLegacyID(stream.streamVersion >= kFirstVersionWithLongNumber ? long(stream.GetUInt64())
                                                                               : stream.GetSInt32());
        mID = TGUUID();
        mOwner->LayerIDMap().insert(number.UUIDString(), mID.UUIDString());
    }
    mName = NotNull(stream.GetQString());
    mVisible = stream.GetBool();
    mGray = stream.GetBool();
    mTransparent = stream.GetBool();
    mHasColor = stream.GetBool();
    GetRCP(stream, mColor);
    mPrintable = stream.GetBool();
    mSnapable = stream.GetBool();
    // Limits a stored 1.5 to 1, and -0.2 to 0.
    mAlpha = std::clamp(stream.GetDouble(), 0.0, 1.0);
    mLocked = stream.GetBool();
    mHasScale = stream.GetBool();
    mScale = stream.GetDouble();
    mScaleString = NotNull(stream.GetQString());
    GetList(mList, stream);
}
