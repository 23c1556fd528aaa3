// MakePeople FILE: writes the outlines and colors of the People tool as a property list.

#include "Figure.h"
#include "Platform/PropertyList.h"

#include <QDebug>

#include <cmath>
#include <cstdlib>

namespace {

struct NamedColor
{
    const char* name;
    short red, green, blue;
};

// Rows are written in this order, so moving one changes its position in the output.
constexpr NamedColor kColors[] = {
    {"924 Dark Gray", 64, 65, 51},
    {"Gray80", 68, 68, 68},
    {"Gray72", 80, 80, 80},
    {"1019 Photo Grey", 93, 92, 94},
    {"935 Copley Gray", 122, 120, 99},
    {"976 Bar Harbor Gray", 133, 129, 123},
    {"3311 Granite", 146, 148, 124},
    {"964 Silver Florentine", 169, 168, 163},
    {"1024 Dusty Blue", 172, 173, 168},
    {"974 Dawn Gray", 180, 182, 169},
    {"969 Silver", 191, 186, 182},
    {"934 Pearl", 192, 184, 165},
    {"962 French Gray", 196, 194, 164},
    {"1088 Mist", 223, 216, 198},
    {"915 Fog", 219, 219, 219},
    {"Yellow", 239, 237, 141},
    {"Green", 101, 140, 114},
    {"1056 Boulder Brown", 50, 5, 2},
    {"907 Wine", 107, 63, 78},
    {"1039 Auburn", 115, 48, 32},
    {"1057 Redwood", 123, 60, 23},
    {"1032 Dark Olive", 73, 69, 58},
    {"986 Tampico Brown", 84, 54, 26},
    {"Brown", 114, 56, 21},
    {"985 Pyro Brown", 90, 67, 49},
    {"1040 Classic Brown", 103, 51, 38},
    {"1085 Rust", 126, 79, 53},
    {"984 Oak Brown", 140, 100, 65},
    {"1023 Crimson", 119, 9, 58},
    {"3214 Chinese Red", 144, 21, 49},
    {"996 Russet", 148, 57, 64},
    {"Russet", 174, 63, 59},
    {"1038 Maroon", 127, 68, 74},
    {"1087 Persimmon", 175, 58, 32},
    {"900 Red", 201, 62, 67},
    {"990 Oriental Red", 241, 54, 2},
    {"1077 Burnt Orange", 191, 107, 61},
    {"3325 Mandarin", 214, 121, 62},
    {"Dark Blue", 15, 19, 110},
    {"Yorv B02", 63, 176, 226},
    {"Yorv B03", 88, 165, 224},
    {"Light Blue", 143, 164, 204},
    {"1076 Las Cruces Purple", 123, 94, 114},
    {"Plum", 158, 109, 124},
    {"905 Violet", 187, 133, 195},
    {"1015 Grey Violet", 176, 143, 154},
    {"909 English Rose", 233, 194, 197},
    {"995 French Lilac", 222, 205, 211},
};

// Appends one value to each list, so equal indexes belong to the same point. Rounding to ten
// decimals drops floating-point noise: 0.30000000000000004 becomes 0.3.
void LoadXYData(double x, double y, QVariantList& xs, QVariantList& ys)
{
    constexpr double kTenPlaces = 1e10;
    xs << std::round(x * kTenPlaces) / kTenPlaces;
    ys << std::round(y * kTenPlaces) / kTenPlaces;
}

void LoadColorData(const NamedColor& color, QVariantList& list)
{
    // QVariantMap sorts its keys, so the entries are held as B, G, Name, R whatever order they are
    // listed in here.
    list << QVariantMap{{u"Name"_qs, QString::fromUtf8(color.name)},
                        {u"R"_qs, color.red},
                        {u"G"_qs, color.green},
                        {u"B"_qs, color.blue}};
}

/// Writes two lists for each figure: its x and its y coordinates. Logs every figure that fails.
bool WriteOutGroup(const People::FigureGroup& group, QVariantList& data)
{
    bool isWhole = true;
    QVariantList lists;
    for (const People::Figure& figure : group.figures) {
        // Declared inside the loop so that one figure's fault does not carry over to the next. It
        // may be tested only after OutlineOf has run.
        QString fault;
        QVariantList xs, ys;
        for (const QPointF point : OutlineOf(figure, fault))
            LoadXYData(point.x(), point.y(), xs, ys);
        // Wrapping in QVariant nests each list as one element; streaming a bare QVariantList would
        // append its items instead.
        lists << QVariant(xs) << QVariant(ys);
        if (!fault.isEmpty()) {
            // The pair is already in the list, so half the size is the figure's number counted
            // from 1: after the third figure, 6 / 2 = 3.
            qCritical().noquote() << group.name << lists.size() / 2 << "cannot be drawn:" << fault;
            isWhole = false;
        }
    }
    data << QVariant(lists);
    return isWhole;
}

bool WriteOutPeopleData(const QString& path)
{
    QVariantList data;
    bool isWhole = true;
    // The &= below still calls WriteOutGroup after a failure, so one run logs the faults of all
    // groups.
    for (const People::FigureGroup& group : People::FigureGroups())
        isWhole &= WriteOutGroup(group, data);
    // Returning before the write leaves a file already at the path untouched when a figure fails.
    if (!isWhole)
        return false;

    QVariantList colors, wrapper;
    for (const NamedColor& color : kColors)
        LoadColorData(color, colors);
    // The extra list gives the colors the same nesting as a group, a list of lists. They come
    // last, after all the groups.
    wrapper << QVariant(colors);
    data << QVariant(wrapper);

    Platform::Error error;
    if (Platform::PropertyList::WriteFile(path, data, &error))
        return true;
    qCritical().noquote() << "Cannot write" << path << error.text;
    return false;
}

} // namespace

int main(int count, char** arguments)
{
    // The count includes the program's own name, so 2 means exactly one path.
    if (count != 2) {
        qCritical("Usage: MakePeople FILE");
        return EXIT_FAILURE;
    }
    return WriteOutPeopleData(QString::fromLocal8Bit(arguments[1])) ? EXIT_SUCCESS : EXIT_FAILURE;
}
