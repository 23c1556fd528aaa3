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

/// A picture of "PictureFrameData.plist" to try frames on; its name is that of a resource.
struct SamplePhoto
{
    QString name;
    QString caption;
};

// From the same file: tones of mats and greys, tones of woods, and an artist's colours.

const NamedColors& GetFrameColorList1();
const NamedColors& GetFrameColorList2();
const NamedColors& GetPrismaColorList();
const std::vector<SamplePhoto>& GetSamplePhotos();

/// Empty beyond the list; white beyond it.
QString ColorNameFromList(const NamedColors& list, size_t index);
RGBColor GetRGBColorFromList(const NamedColors& list, size_t index);
