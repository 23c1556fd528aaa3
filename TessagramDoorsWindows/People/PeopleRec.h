#pragma once

#include "Kitextras/RGBColor.h"
#include "TessagramPro/Settings/SettingsRecord.h"

#include <array>

struct PeopleGroup
{
    const char* name;
    const char* indexKey;
    /// The same number as in the data. Thus stored settings can be checked without reading the data.
    short figureCount;
};

inline constexpr short kPeopleGroupCount = 17;
extern const std::array<PeopleGroup, kPeopleGroupCount> kPeopleGroups;

enum class PeopleOutline : qint32 { polygon, simplePolygon, spline, simpleSpline };
/// All but the first are gradients from white to the color. The last two continue to a darker color.
enum class PeopleShade : qint32 { flat, light, dark, darker };

/// The settings of the people tool.
struct PeopleRec : SettingsRecord<PeopleRec>
{
    static constexpr double kSixFeet = 5184;

    /// The index of the group.
    short TheChoice = 3;
    PeopleOutline SmoothChoice = PeopleOutline::polygon;
    PeopleShade ShadeChoice = PeopleShade::flat;
    /// The index of the next figure, for each group.
    std::array<short, kPeopleGroupCount> PersonIndexes{};
    quint8 ColorChoice = 0;
    RGBColor FillColor{0, 0, 0};
    /// The index of the style: three line widths; black; colored without a line, and with the three line
    /// widths; three spreads of a triple figure.
    short mPeopleStyle = 0;
    /// Stored, but not used.
    double TheSize = kSixFeet;

    void Keys(SettingKeys& key);

    short CurrentPersonIndex() const { return PersonIndexes.at(TheChoice); }
    /// The index of the figure's x coordinates in the data of the group.
    short CurrentPersonXID() const { return short(2 * CurrentPersonIndex()); }
    void SetPersonIndex(short index) { PersonIndexes.at(TheChoice) = index; }
    // The next and the previous group. After the last group comes the first.
    void AdvancePersonChoice() { TheChoice = short((TheChoice + 1) % kPeopleGroupCount); }
    void RetardPersonChoice() { TheChoice = short((TheChoice + kPeopleGroupCount - 1) % kPeopleGroupCount); }
    /// "Office Singles: 1".
    QString ChoiceName() const;

    static constexpr short NumberStyles() { return 11; }
    bool CanDoNextStyle(short step) const { return mPeopleStyle + step < NumberStyles(); }
    bool CanDoPreviousStyle(short step) const { return mPeopleStyle >= step; }
    /// Whether the style uses color and shading.
    bool EnableColorBtns() const { return mPeopleStyle > 3; }
};

extern PeopleRec gPeople;
