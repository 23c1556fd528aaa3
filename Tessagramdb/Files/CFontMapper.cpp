/*
 * Keeps the font map that was in use before and puts it back in the destructor, so mappers that
 * overlap must be destroyed in reverse order of creation. Reading fills the table and installs it.
 * GetFontIdentity then collects missing fonts until ReportUnmappedFonts logs and forgets them.
 */
#include "Tessagramdb/Files/CFontMapper.h"

#include "BMUtilities/TGStreamBase.h"
#include "Kitextras/Strings.h"
#include "Platform/Text/Font.h"
#include "QuorCommon/TGLog.h"

namespace {

// Up to stream version 69 names are Mac Roman bytes, from 70 on they are Unicode. GetName and
// PutName must switch at the same version.
constexpr qint64 kFirstVersionWithUnicodeNames = 70;
constexpr quint32 kMostEntries = 200;
constexpr qint64 kSmallestEntry = 4;

QString GetName(TGStreamBase& stream)
{
    if (stream.streamVersion >= kFirstVersionWithUnicodeNames)
        return stream.GetQString();
    return StringWithMacRoman(QByteArray::fromStdString(stream.GetString()));
}

void PutName(const QString& name, TGStreamBase& stream)
{
    if (stream.streamVersion >= kFirstVersionWithUnicodeNames) {
        stream.PutQString(name);
        return;
    }
    stream.PutString(MacRomanBytes(name).toStdString());
}

} // namespace

CFontMapper::CFontMapper() : mSavedFontMap(QD::GetFontMap()) {}

CFontMapper::CFontMapper(TGStreamBase& stream) : CFontMapper()
{
    ReadFontTable(stream);
}

CFontMapper::~CFontMapper()
{
    QD::SetFontMap(mSavedFontMap);
}

void CFontMapper::ReadFontTable(TGStreamBase& stream)
{
    const quint32 count = stream.GetUInt32();
    // With 201 entries or more, reading stops right behind the count, and the font map stays as it
    // is.
    if (count > kMostEntries) {
        TGLogError("ReadFontTable numEntries: %u", count);
        TGLogError("Skipping font mapping.");
        return;
    }
    if (!stream.CheckCount(count, kSmallestEntry))
        return;
    for (quint32 i = 0; i < count; ++i) {
        const qint16 number = stream.GetSInt16();
        mFontTable[number] = GetName(stream);
    }
    // An empty table is not installed, because it would hide the previous map without offering a
    // single name.
    if (!mFontTable.empty())
        QD::SetFontMap(mFontTable);
}

void CFontMapper::WriteFontTable(TGStreamBase& stream) const
{
    stream.PutUInt32(quint32(mFontTable.size()));
    for (const auto& [number, name] : mFontTable) {
        stream.PutSInt16(number);
        PutName(name, stream);
    }
}

qint16 CFontMapper::GetFontIdentity(qint16 number)
{
    const auto entry = mFontTable.find(number);
    if (entry != mFontTable.end() && !mUnmappedFonts.contains(entry->second) &&
        !Platform::Font(entry->second, 12).IsInstalled())
        mUnmappedFonts.append(entry->second);
    return number;
}

void CFontMapper::ReportUnmappedFonts()
{
    if (!mUnmappedFonts.isEmpty())
        TGLogInfo("Fonts that are not installed: %s", qUtf8Printable(mUnmappedFonts.join(u", "_qs)));
    mUnmappedFonts.clear();
}
