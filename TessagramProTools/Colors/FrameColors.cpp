/*
 * Reads the color lists and sample photos from a property list and hands out references to them.
 * The file is an array whose positions have fixed meanings: three color lists, then the photo
 * names, then their captions. It is read once, at the first call of a getter, and the data then
 * stays in place for later calls.
 */
#include "TessagramProTools/Colors/FrameColors.h"

#include "Platform/PropertyList.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramProTools/PlugIn.h"

namespace {

struct FrameData
{
    FrameData();

    NamedColors lists[3];
    std::vector<SamplePhoto> photos;
};

FrameData::FrameData()
{
    const QVariantList file =
        Platform::PropertyList::Read(OurBundle().Data(u"PictureFrameData.plist"_qs)).toList();
    for (int list = 0; list < 3; ++list) {
        for (const QVariant& each : file.value(list).toList()) {
            const QVariantMap entry = each.toMap();
            const auto part = [&entry](const char* key) {
                // Returned unchanged if From stores nothing, so 255 is the default for a color
                // part.
                int value = 255;
                Setting::From(entry[key], value);
                return value;
            };
            lists[list].push_back(
                {entry["Name"].toString(), FernColor(part("R"), part("G"), part("B")).RGB()});
        }
    }
    const QStringList names = file.value(3).toStringList(), captions = file.value(4).toStringList();
    // The names decide how many photos there are. A missing caption becomes an empty string.
    for (int photo = 0; photo < names.size(); ++photo)
        photos.push_back({names[photo], captions.value(photo)});
}

const FrameData& GetFrameData()
{
    // A local static is initialized on first use, even if several threads arrive together, so the
    // references from the getters stay valid while the program runs.
    static const FrameData data;
    return data;
}

} // namespace

const NamedColors& GetFrameColorList1()
{
    return GetFrameData().lists[0];
}

const NamedColors& GetFrameColorList2()
{
    return GetFrameData().lists[1];
}

const NamedColors& GetPrismaColorList()
{
    return GetFrameData().lists[2];
}

const std::vector<SamplePhoto>& GetSamplePhotos()
{
    return GetFrameData().photos;
}

QString ColorNameFromList(const NamedColors& list, size_t index)
{
    // A negative number passed as index turns into a huge size_t and fails this test too.
    return index < list.size() ? list[index].name : QString();
}

RGBColor GetRGBColorFromList(const NamedColors& list, size_t index)
{
    return index < list.size() ? list[index].color : kWhiteRGB;
}
