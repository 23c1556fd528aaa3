#pragma once

#include <QVariantList>

class FernColor;
struct RGBColor;

// "PeopleData.plist", which the build computes (people/). It lists the groups, and after them a list that
// holds the list of colours. A group has two lists of numbers for each figure: its x and its y, of which 1 is
// six feet. y runs downwards, and the figure stands on (0, 0). What an index does not name is empty.

/// Read at first use.
const QVariantList& GetPeopleData();

/// The list at that place of any list.
QVariantList GetPeopleDataByIndex(const QVariantList& list, short index);
inline QVariantList GetPeopleGroupDataByIndex(const QVariantList& data, short group)
{
    return GetPeopleDataByIndex(data, group);
}
/// -1 without figures.
long LastPersonIndex(const QVariantList& data, short group);

QVariantList GetPeopleColorDataList(const QVariantList& data);
QString ColorNameFromList(const QVariantList& colors, long index);
/// Changes the components that the entry has.
void GetPeopleColorFromList(const QVariantList& colors, short index, FernColor& color);
/// The others are those of white.
void GetPeopleRGBColorsFromList(const QVariantList& colors, short index, RGBColor& color);
