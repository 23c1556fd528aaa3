/*
 * Defines the groups of figures and the current settings of the people tool. The table ties each
 * group to its storage key and figure count, and Keys uses it to limit the stored indexes.
 */
#include "TessagramDoorsWindows/People/PeopleRec.h"

#include "TessagramDoorsWindows/PlugIn.h"

// The position in this table is the group's index in the data, in TheChoice and in PersonIndexes,
// so the order must match in all of them.
const std::array<PeopleGroup, kPeopleGroupCount> kPeopleGroups = {{
    {"Speakers", "SpeakersIndex", 9},
    {"Travelers", "TravelersIndex", 6},
    {"Handhelds", "HandheldIndex", 8},
    {"Office Singles", "OfficeSinglesIndex", 13},
    {"Office Groups", "OfficeGroupsIndex", 7},
    {"Walker A", "WalkerAGroupIndex", 11},
    {"Walker B", "WalkerBGroupIndex", 11},
    {"Walker C", "WalkerCGroupIndex", 12},
    {"Group Of Walkers", "GroupOfWalkersIndex", 12},
    {"Outdoors", "OutdoorsGroupIndex", 13},
    {"Recreation", "RecreationGroupIndex", 10},
    {"Active", "ActiveGroupIndex", 8},
    {"Seated", "SeatedGroupIndex", 14},
    {"Active Children", "ActiveChildrenIndex", 10},
    {"Small Children", "SmallChildrenIndex", 6},
    {"Pets", "PetGroupIndex", 7},
    {"Special", "SpecialGroupIndex", 7},
}};

PeopleRec gPeople;

void PeopleRec::Keys(SettingKeys& key)
{
    constexpr int kColorCount = 48;
    key("TheChoice", TheChoice, 0, kPeopleGroupCount - 1);
    // The limit names the last enumerator, so it has to change when one is added after it.
    key("SmoothChoice", SmoothChoice, 0, int(PeopleOutline::simpleSpline));
    key("ShadeChoice", ShadeChoice, 0, int(PeopleShade::darker));
    // Each group remembers its own figure. For Office Singles, with 13 figures, 0 to 12 are valid.
    for (size_t group = 0; group < kPeopleGroups.size(); ++group)
        key(kPeopleGroups[group].indexKey, PersonIndexes[group], 0, kPeopleGroups[group].figureCount - 1);
    key("ColorChoice", ColorChoice, 0, kColorCount - 1);
    key("FillColor", FillColor);
    key("mPeopleStyle", mPeopleStyle, 0, NumberStyles() - 1);
    key("TheSize", TheSize);
}

QString PeopleRec::ChoiceName() const
{
    return u"%1: %2"_qs.arg(GetLocalizedNSString(kPeopleGroups.at(TheChoice).name))
        .arg(CurrentPersonIndex() + 1);
}
