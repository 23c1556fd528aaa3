/*
 * Stores a text style, a small number and a flag as one item in an object's collection, and reads
 * them back. The item has two layouts: the old one starts with a mark and a font description, the
 * present one with a stream header and a style. Both end with the number and the flag, so
 * GetDateInfo reads these the same way after either beginning. SetDateInfo writes only the present
 * layout.
 */
#include "Tessagramdb/Text/DateInfo.h"

#include "BMUtilities/FourCharCode.h"
#include "Shimlayer/QDFonts.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Files/TGCollection.h"
#include "Tessagramdb/Files/TGSimpleStream.h"
#include "Tessagramdb/Object/TGObject.h"

#include <stdexcept>

namespace {

constexpr unsigned kTag = FourCharCode("*Tgm");
constexpr int kID = int(FourCharCode("DATE"));
/// Old settings start with this number instead of a stream header.
constexpr qint32 kLegacyMark = 1;
constexpr qint64 kFirstVersionWithStyle = 70;

bool IsLegacy(const QByteArray& item)
{
    // Looks at the mark through a stream of its own, so the one in GetDateInfo still stands at the
    // beginning and GetLegacyFont has to skip the mark again.
    return TGSimpleStream(item, TGStreamBase::kNoHeader).GetSInt32() == kLegacyMark;
}

void GetLegacyFont(TGStreamBase& stream, TGTextStyleRecord& style)
{
    // The fields have no names in the stream, so unused ones must still be read, in this order and
    // with these widths, to reach the next.
    stream.GetSInt32(); // the mark
    const qint16 font = stream.GetSInt16();
    stream.GetSInt16();
    const double size = stream.GetDouble();
    const quint8 face = stream.GetUInt8();
    stream.GetSInt16();
    stream.GetSInt16();
    style.SetFont(QD::LegacyFontIDToFont(font, size, face));
}

bool GetStyle(TGStreamBase& stream, TGTextStyleRecord& style)
{
    if (stream.streamVersion < kFirstVersionWithStyle)
        return false;
    // An unreadable style counts as missing settings; other kinds of exception reach the caller.
    try {
        style.Get(stream);
        return true;
    } catch (const std::runtime_error&) {
        return false;
    }
}

} // namespace

bool GetDateInfo(const TGObject& object, TGTextStyleRecord& style, signed char& setting, bool& flag)
{
    const QByteArray item = object.ObjectData() ? object.ObjectData()->GetItem(kTag, kID) : QByteArray();
    if (item.isEmpty())
        return false;

    const bool legacy = IsLegacy(item);
    TGSimpleStream stream(item, legacy ? TGStreamBase::kNoHeader : TGStreamBase::kWithHeader);
    // Everything is read into local copies, and the caller's variables change only once the whole
    // item has proved readable. The copy starts from the caller's style, because old settings
    // replace only its font.
    TGTextStyleRecord readStyle = style;
    if (legacy)
        GetLegacyFont(stream, readStyle);
    else if (!GetStyle(stream, readStyle))
        return false;
    const signed char readSetting = stream.GetSInt8();
    const bool readFlag = stream.GetBool();
    if (!stream.Good())
        return false;

    style = readStyle;
    setting = readSetting;
    flag = readFlag;
    return true;
}

void SetDateInfo(const TGTextStyleRecord& style, signed char setting, bool flag, TGObject& object)
{
    TGSimpleStream stream(TGStreamBase::kWithHeader);
    // This order must match the reads in GetDateInfo.
    style.Put(stream);
    stream.PutSInt8(setting);
    stream.PutBool(flag);
    const QByteArray item = stream.StreamData();
    object.SetCollectionData(kTag, kID, unsigned(item.size()), item.constData());
}
