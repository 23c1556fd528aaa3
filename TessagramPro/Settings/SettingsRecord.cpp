// The stored forms of all types that are not simple numbers.

#include "TessagramPro/Settings/SettingsRecord.h"

#include "BMUtilities/TGUnitRecord.h"
#include "Strokeworks/Gradient.h"
#include "TessagramPro/Feedback/ToolColors.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/Preferences/StoredRecord.h"

namespace {

// Gives a point the Keys method that the record templates of Setting ask for. The wrapper holds a
// copy and has exactly one member, which ReadBy relies on. The wrappers below work the same way.
struct PointKeys
{
    TGPoint point;

    void Keys(SettingKeys& key)
    {
        key("x", point.h);
        key("y", point.v);
    }
};

struct ColorKeys
{
    RGBColor color;

    void Keys(SettingKeys& key)
    {
        key("r", color.red);
        key("g", color.green);
        key("b", color.blue);
    }
};

struct UnitKeys
{
    TGUnitRecord units;

    void Keys(SettingKeys& key)
    {
        constexpr int kMostDecimals = 15;
        // The values pass through locals because a row needs a variable to refer to. A row that
        // refuses its value leaves the local as it was, so the setter puts the old value back.
        double scale = units.Scale();
        EUnits code = units.Units();
        EAccuracy accuracy = units.Accuracy();
        key.AboveZero("Scale", scale);
        key("Units", code, kFractionalInches, kPixels);
        key("Accuracy", accuracy, 0, kMostDecimals);
        units.SetScale(scale);
        units.SetUnits(code);
        units.SetAccuracy(accuracy);
    }
};

struct StopKeys
{
    TGGradientColor stop;

    void Keys(SettingKeys& key)
    {
        double red = stop.Red(), green = stop.Green(), blue = stop.Blue(), position = stop.Percent();
        key("r", red, 0, 1);
        key("g", green, 0, 1);
        key("b", blue, 0, 1);
        key("percent", position, 0, 1);
        stop = {FernColor(red, green, blue).GetNSColor(), position};
    }
};

struct GradientKeys
{
    TGGradientData gradient;

    // One row for a property that is reached through a getter and a setter. With an empty range
    // the two-argument row of SettingKeys is called; one number is the least value, two are the
    // least and the most.
    template <typename Get, typename Set, typename... Range>
    void Through(SettingKeys& key, const char* name, Get get, Set set, Range... range)
    {
        auto value = (gradient.*get)();
        key(name, value, range...);
        (gradient.*set)(value);
    }

    void Keys(SettingKeys& key)
    {
        using G = TGGradientData;
        Through(key, "Type", &G::Type, &G::SetType, kLinearGradient, kRadialGradient);
        Through(key, "Angle", &G::Angle, &G::SetAngle);
        Through(key, "Start", &G::Start, &G::SetStart);
        Through(key, "End", &G::End, &G::SetEnd);
        Through(key, "StartRadius", &G::StartRadius, &G::SetStartRadius, 0);
        Through(key, "EndRadius", &G::EndRadius, &G::SetEndRadius, 0);
        Through(key, "ExtendStart", &G::ExtendStart, &G::SetExtendStart);
        Through(key, "ExtendEnd", &G::ExtendEnd, &G::SetExtendEnd);
        // Setting::From empties a list only once it has found a stored list. Because of this
        // clearing, a missing or wrongly typed ColorList gives a gradient without stops, not one
        // with the previous stops.
        if (key.IsReading())
            gradient.Colors().clear();
        key("ColorList", gradient.Colors());
    }
};

// Starts from a copy of the current value, so that rows without a valid entry keep what was there:
// reading only x = 3 into the point (1, 2) gives (3, 2). False means that the stored value is no
// dictionary; value is then untouched.
template <typename Keys, typename T>
bool ReadBy(const QVariant& stored, T& value)
{
    Keys keys{value};
    if (!Setting::From(stored, keys))
        return false;
    // Binds to the single member whatever its name is. A wrapper with a second member would not
    // compile here.
    auto& [read] = keys;
    value = std::move(read);
    return true;
}

} // namespace

namespace Setting {

QVariant To(const QString& text)
{
    return text;
}

bool From(const QVariant& stored, QString& text)
{
    // A longer text is shortened, not refused: of 300 characters the first 255 remain.
    constexpr qsizetype kLongestText = 255;
    // Checked first because QVariant would also convert a number to text.
    if (stored.typeId() != QMetaType::QString)
        return false;
    text = stored.toString().left(kLongestText);
    return true;
}

QVariant To(const QByteArray& data)
{
    return data;
}

bool From(const QVariant& stored, QByteArray& data)
{
    if (stored.typeId() != QMetaType::QByteArray)
        return false;
    data = stored.toByteArray();
    return true;
}

QVariant To(const TGTextStyleRecord& style)
{
    TGSimpleStream stream(TGStreamBase::kWithHeader);
    style.Put(stream);
    return stream.StreamData();
}

bool From(const QVariant& stored, TGTextStyleRecord& style)
{
    QByteArray data;
    if (!From(stored, data))
        return false;
    const auto read = RecordFromData(data, style);
    // Without a result this assigns the style to itself, so a failed read changes nothing.
    style = read.value_or(style);
    return read.has_value();
}

QVariant To(const TGPoint& point)
{
    return To(PointKeys{point});
}

bool From(const QVariant& stored, TGPoint& point)
{
    return ReadBy<PointKeys>(stored, point);
}

QVariant To(const RGBColor& color)
{
    return To(ColorKeys{color});
}

bool From(const QVariant& stored, RGBColor& color)
{
    return ReadBy<ColorKeys>(stored, color);
}

QVariant To(const TGUnitRecord& units)
{
    return To(UnitKeys{units});
}

bool From(const QVariant& stored, TGUnitRecord& units)
{
    return ReadBy<UnitKeys>(stored, units);
}

QVariant To(const TGGradientColor& stop)
{
    return To(StopKeys{stop});
}

bool From(const QVariant& stored, TGGradientColor& stop)
{
    return ReadBy<StopKeys>(stored, stop);
}

QVariant To(const TGGradientData& gradient)
{
    return To(GradientKeys{gradient});
}

bool From(const QVariant& stored, TGGradientData& gradient)
{
    return ReadBy<GradientKeys>(stored, gradient);
}

} // namespace Setting
