#include "Platform/Text/RtfPackage.h"

#include <QStringList>
#include <QtEndian>

#include <algorithm>

namespace Platform {

namespace {

/// Reads little-endian numbers and blocks of bytes. Beyond the end, everything is 0 or empty.
class Bytes
{
public:
    explicit Bytes(const QByteArray& data) : mLeft(data) {}

    bool AtEnd() const { return mLeft.isEmpty(); }
    quint32 Number()
    {
        const QByteArray bytes = Take(sizeof(quint32));
        return bytes.size() == sizeof(quint32) ? qFromLittleEndian<quint32>(bytes.constData()) : 0;
    }
    QByteArray Take(qsizetype length)
    {
        const QByteArray taken = mLeft.first(std::min(length, mLeft.size())).toByteArray();
        mLeft = mLeft.sliced(taken.size());
        return taken;
    }

private:
    QByteArrayView mLeft;
};

} // namespace

RtfPackage RtfPackage::Unpack(const QByteArray& data)
{
    if (!data.startsWith("rtfd"))
        return {data, {}};

    // Format: a mark, 0, a version, the number of files, their names, the sizes of their records, and the
    // records.
    constexpr int kBeforeCount = 12, kRecordHeader = 8;
    Bytes bytes(data);
    bytes.Take(kBeforeCount);
    const quint32 count = bytes.Number();
    QStringList names;
    while (names.size() < count && !bytes.AtEnd())
        names.append(QString::fromUtf8(bytes.Take(bytes.Number())));
    QList<quint32> sizes;
    while (sizes.size() < names.size() && !bytes.AtEnd())
        sizes.append(bytes.Number());
    RtfPackage package;
    for (qsizetype i = 0; i < sizes.size() && !bytes.AtEnd(); ++i)
        package.files.insert(names[i], bytes.Take(sizes[i]).mid(kRecordHeader));
    // Searches for the text instead of using its name, so that it is found even in a damaged package.
    package.text = data.mid(std::max<qsizetype>(data.indexOf("{\\rtf"), 0));
    return package;
}

} // namespace Platform
