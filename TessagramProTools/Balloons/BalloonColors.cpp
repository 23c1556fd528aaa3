/*
 * Reads the fill colors that the options offer from a property list, and serves them as entries,
 * names and RGB values. The data is a list of lists: index 0 holds the fills for black text, index
 * 1 those for white text.
 */
#include "TessagramProTools/Balloons/BalloonColors.h"

#include "Platform/PropertyList.h"
#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramProTools/PlugIn.h"

const QVariantList& GetBalloonData()
{
    // Static, so the file is read on the first call only, and the returned reference stays valid
    // afterwards.
    static const QVariantList data =
        Platform::PropertyList::ReadFile(OurResourcePath() + u"/BalloonData.plist"_qs).toList();
    return data;
}

QVariantList GetBalloonDataByIndex(const QVariantList& data, short index)
{
    return data.value(index).toList();
}

QVariantList GetBalloonBlackTextColorList(const QVariantList& data)
{
    return GetBalloonDataByIndex(data, 0);
}

QVariantList GetBalloonWhiteTextColorList(const QVariantList& data)
{
    return GetBalloonDataByIndex(data, 1);
}

QString FillColorNameFromList(const QVariantList& list, long index)
{
    // An index out of range gives an invalid variant, which turns into an empty map and then into
    // an empty name.
    return list.value(index).toMap().value("FillName").toString();
}

void GetBalloonColorsFromList(const QVariantList& list, short index, FernColor& color)
{
    const QVariantMap entry = list.value(index).toMap();
    RGBColor rgb = color.RGB();
    Setting::From(entry["FR"], rgb.red);
    Setting::From(entry["FG"], rgb.green);
    Setting::From(entry["FB"], rgb.blue);
    color = rgb;
}

void GetBalloonRGBColorsFromList(const QVariantList& list, short index, RGBColor& color)
{
    FernColor found = KFernWhite();
    GetBalloonColorsFromList(list, index, found);
    color = found.RGB();
}

std::vector<RGBColor> BalloonRGBColors(const QVariantList& list)
{
    std::vector<RGBColor> colors(size_t(list.size()));
    for (short index = 0; index < list.size(); ++index)
        GetBalloonRGBColorsFromList(list, index, colors[size_t(index)]);
    return colors;
}
