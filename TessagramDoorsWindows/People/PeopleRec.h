#pragma once

#include "Kitextras/RGBColor.h"
#include "TessagramPro/Settings/SettingsRecord.h"

#include <array>

struct PeopleGroup
{
    const char* name;
    const char* indexKey;
    /// As in the data, which need not be read to judge stored settings.
    short figureCount;
};

inline constexpr short kPeopleGroupCount = 17;
extern const std::array<PeopleGroup, kPeopleGroupCount> kPeopleGroups;

enum class PeopleOutline : qint32 { polygon, simplePolygon, spline, simpleSpline };
/// All but the first run from white to the colour; the last two go on to a darker one.
enum class PeopleShade : qint32 { flat, light, dark, darker };

/// The settings of the people tool.
struct PeopleRec : SettingsRecord<PeopleRec>
{
    static constexpr double kSixFeet = 5184;

    /// The group.
    short TheChoice = 3;
    PeopleOutline SmoothChoice = PeopleOutline::polygon;
    PeopleShade ShadeChoice = PeopleShade::flat;
    /// The figure of each group that is placed next.
    std::array<short, kPeopleGroupCount> PersonIndexes{};
    quint8 ColorChoice = 0;
    RGBColor FillColor{0, 0, 0};
    /// Three weights of line; black; coloured without a line and with the three; three spreads of a triple
    /// figure.
    short mPeopleStyle = 0;
    /// Only kept.
    double TheSize = kSixFeet;

    void Keys(SettingKeys& key);

    short CurrentPersonIndex() const { return PersonIndexes.at(TheChoice); }
    /// The place of its x in the group's data.
    short CurrentPersonXID() const { return short(2 * CurrentPersonIndex()); }
    void SetPersonIndex(short index) { PersonIndexes.at(TheChoice) = index; }
    // The next group and the one before, in a circle.
    void AdvancePersonChoice() { TheChoice = short((TheChoice + 1) % kPeopleGroupCount); }
    void RetardPersonChoice() { TheChoice = short((TheChoice + kPeopleGroupCount - 1) % kPeopleGroupCount); }
    /// "Office Singles: 1".
    QString ChoiceName() const;

    static constexpr short NumberStyles() { return 11; }
    bool CanDoNextStyle(short step) const { return mPeopleStyle + step < NumberStyles(); }
    bool CanDoPreviousStyle(short step) const { return mPeopleStyle >= step; }
    /// Whether the style uses colour and shading.
    bool EnableColorBtns() const { return mPeopleStyle > 3; }
};

extern PeopleRec gPeople;
