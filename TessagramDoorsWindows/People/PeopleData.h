#pragma once

#include <QVariantList>

class FernColor;
struct RGBColor;

// Access to "PeopleData.plist", which the build creates (people/). It contains the groups, and after them a
// list that contains the list of colors. A group has two lists of numbers for each figure: its x and its y
// coordinates, where 1 is six feet. y increases downward, and the figure stands on (0, 0). For an index that
// doesn't exist, these return an empty value.

/// Read at first use.
const QVariantList& GetPeopleData();

/// Returns the list at this index of any list.
QVariantList GetPeopleDataByIndex(const QVariantList& list, short index);
inline QVariantList GetPeopleGroupDataByIndex(const QVariantList& data, short group)
{
    return GetPeopleDataByIndex(data, group);
}
/// Returns -1 if there are no figures.
long LastPersonIndex(const QVariantList& data, short group);

QVariantList GetPeopleColorDataList(const QVariantList& data);
QString ColorNameFromList(const QVariantList& colors, long index);
/// Only changes the components that the entry has.
void GetPeopleColorFromList(const QVariantList& colors, short index, FernColor& color);
/// Missing components are those of white.
void GetPeopleRGBColorsFromList(const QVariantList& colors, short index, RGBColor& color);
