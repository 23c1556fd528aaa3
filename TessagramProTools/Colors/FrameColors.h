#pragma once

#include "Kitextras/RGBColor.h"

#include <QString>

#include <vector>

struct NamedColor
{
    QString name;
    RGBColor color = kWhiteRGB;
};
using NamedColors = std::vector<NamedColor>;

/// A picture to try frames on, from "PictureFrameData.plist". `name` is the name of a resource.
struct SamplePhoto
{
    QString name;
    QString caption;
};

// From the same file: tones for mats and grays, tones for woods, and artist's colors.

const NamedColors& GetFrameColorList1();
const NamedColors& GetFrameColorList2();
const NamedColors& GetPrismaColorList();
const std::vector<SamplePhoto>& GetSamplePhotos();

/// For an index beyond the list, the name is empty and the color white.
QString ColorNameFromList(const NamedColors& list, size_t index);
RGBColor GetRGBColorFromList(const NamedColors& list, size_t index);
