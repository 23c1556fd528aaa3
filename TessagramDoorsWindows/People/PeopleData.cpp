/*
 * Reads the figures and colors from the property list and picks entries out of its nested lists.
 * The lookups go through QList::value and QVariant conversions, so a wrong index yields an empty
 * list or text instead of a failure.
 */
#include "TessagramDoorsWindows/People/PeopleData.h"

#include "Platform/PropertyList.h"
#include "TessagramDoorsWindows/People/PeopleRec.h"
#include "TessagramDoorsWindows/PlugIn.h"
#include "TessagramPro/Feedback/ToolColors.h"

const QVariantList& GetPeopleData()
{
    // Kept after the first successful read. While the list is empty, each call tries to read
    // again.
    static QVariantList data;
    if (data.isEmpty())
        data = Platform::PropertyList::Read(OurBundle().Data(u"PeopleData.plist"_qs)).toList();
    return data;
}

QVariantList GetPeopleDataByIndex(const QVariantList& list, short index)
{
    return list.value(index).toList();
}

long LastPersonIndex(const QVariantList& data, short group)
{
    // Two lists make one figure: 26 lists give 13 figures and the last index 12.
    return GetPeopleGroupDataByIndex(data, group).size() / 2 - 1;
}

QVariantList GetPeopleColorDataList(const QVariantList& data)
{
    // The groups have the indexes 0 to 16, so the count, 17, is the index of the entry after them.
    return GetPeopleDataByIndex(GetPeopleDataByIndex(data, kPeopleGroupCount), 0);
}

QString ColorNameFromList(const QVariantList& colors, long index)
{
    return colors.value(index).toMap().value(u"Name"_qs).toString();
}

void GetPeopleColorFromList(const QVariantList& colors, short index, FernColor& color)
{
    // The test for validity tells a missing component from one that is 0.
    const QVariantMap entry = colors.value(index).toMap();
    if (const QVariant red = entry.value(u"R"_qs); red.isValid())
        color.SetRed(red.toInt());
    if (const QVariant green = entry.value(u"G"_qs); green.isValid())
        color.SetGreen(green.toInt());
    if (const QVariant blue = entry.value(u"B"_qs); blue.isValid())
        color.SetBlue(blue.toInt());
}

void GetPeopleRGBColorsFromList(const QVariantList& colors, short index, RGBColor& color)
{
    FernColor listed;
    GetPeopleColorFromList(colors, index, listed);
    color = listed.RGB();
}
