/*
 * Reads color patterns from a stream and compares them. GetPixPat() goes through the fields in
 * their stored order and hands the nested parts to GetPixMap() and GetColorTable(). Values that
 * are not kept are still read, since each read moves the stream on to the next field.
 */
#include "Tessagramdb/Attributes/PixPat.h"

#include "Tessagramdb/Attributes/TGPattern.h"
#include "Tessagramdb/Files/TGSimpleStream.h"

namespace {

std::vector<RGBColor> GetColorTable(TGStreamBase& stream)
{
    constexpr quint32 kHeaderBytes = 8, kEntryBytes = 8;
    std::vector<RGBColor> colors;
    const quint32 size = stream.GetUInt32();
    if (size == 0)
        return colors;
    stream.GetSInt32(); // seed
    stream.GetSInt16(); // flags
    stream.GetSInt16(); // size
    // A size below the header gives 0 entries instead of wrapping around in the unsigned
    // subtraction. With size 2056, (2056 - 8) / 8 gives 256 entries.
    const quint32 count = size < kHeaderBytes ? 0 : (size - kHeaderBytes) / kEntryBytes;
    // Checked before the vector grows, so that a number from a damaged file does not decide how
    // much memory is allocated.
    if (!stream.CheckCount(count, kEntryBytes))
        return colors;
    colors.resize(count);
    for (RGBColor& color : colors) {
        stream.GetSInt16(); // the entry's own number
        color = stream.GetRGBColor();
    }
    return colors;
}

PixMap GetPixMap(TGStreamBase& stream)
{
    PixMap map;
    stream.GetUInt32(); // an address
    map.rowBytes = stream.GetUInt16();
    map.bounds.top = stream.GetSInt16();
    map.bounds.left = stream.GetSInt16();
    map.bounds.bottom = stream.GetSInt16();
    map.bounds.right = stream.GetSInt16();
    stream.GetSInt16(); // version
    stream.GetSInt16(); // pack type
    stream.GetUInt32(); // pack size
    stream.GetSInt32(); // resolutions
    stream.GetSInt32();
    stream.GetSInt16(); // pixel type
    map.pixelSize = stream.GetSInt16();
    stream.GetSInt16(); // number of components
    map.componentSize = stream.GetSInt16();
    stream.GetUInt32(); // plane bytes
    stream.GetUInt32(); // an address
    stream.GetUInt32(); // reserved
    map.colorTable = GetColorTable(stream);
    return map;
}

} // namespace

bool EqualPixPattern(const PixPat& a, const PixPat& b)
{
    const PixMap &first = a.pixMap, &second = b.pixMap;
    // The color tables and pixels come last, so a difference in the small fields ends the
    // comparison early.
    return a.type == b.type && first.rowBytes == second.rowBytes && first.pixelSize == second.pixelSize &&
           first.bounds == second.bounds && EqualPattern(a.pattern, b.pattern) &&
           first.colorTable == second.colorTable && first.pixels == second.pixels;
}

PixPat GetPixPat(TGStreamBase& stream)
{
    PixPat pixPat;
    // The stored end of the record; the final seek goes there, past anything that was not read.
    const TGStreamBase::Position end = stream.GetSInt32();
    stream.GetMarker();
    pixPat.type = stream.GetSInt16();
    if (stream.GetUInt32())
        pixPat.pixMap = GetPixMap(stream);
    // The pixels follow the whole map in the stream and are read even if there is no map.
    pixPat.pixMap.pixels = stream.GetData();
    stream.GetData(); // extra data
    stream.GetSInt16();
    stream.GetData(); // an extra map
    GetPattern(pixPat.pattern, stream);
    if (end >= stream.CurPos())
        stream.SeekPos(end);
    else
        stream.SetFailed(); // seeking back could loop forever
    return pixPat;
}

PixPat UnflattenPixPat(const QByteArray& data)
{
    TGSimpleStream stream(data, TGStreamBase::kWithHeader);
    return GetPixPat(stream);
}
