/*
 * Holds the settings of the two parallel-copy tools as sets of getters and setters, and builds two
 * editors on them: a strip and a modal dialog. The strip is wired to the preferences directly,
 * while the dialog's controls work on copies obtained from the dialog. Before the dialog is laid
 * out, the recent distances are converted to the current scale, joined by the current distance and
 * stored again, so that the menu can find that distance by its value.
 */
#include "Tessagram/Tools/Construct/OffsetOptions.h"

#include "Platform/Defaults.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Dimensions/LengthText.h"
#include "Tessagramdb/Forms/BMDialogBase.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <cmath>

namespace {

constexpr int kMostCopies = 999;
constexpr qsizetype kRecentOffsets = 8;

bool IsDistance(double length)
{
    return length > 0;
}

/// Most recent first, as in the menu. The offsets keep the real-world length that was typed on every layer.
QVariantList Remember(const OffsetOptions& options, TGPtr<TGDB> db)
{
    constexpr double kRounding = 1e-6;
    // Each tool keeps its own scale next to its own list, since opening the dialog for one tool
    // converts only that tool's list.
    const QString scale = QString::fromLatin1(options.table) + u"RecentScale"_qs;
    auto& stored = Platform::Defaults::Standard();
    const double offset = options.offset.On(db);
    QVariantList recent = options.recentOffsets.get();
    for (QVariant& each : recent) {
        const double length = LengthTypedAt(stored.Real(scale), each.toDouble(), db);
        // Conversion can leave a tiny difference. A length within 1e-6 of the current offset
        // becomes exactly that offset, so contains() below adds no near-duplicate and indexOf() in
        // the dialog finds it.
        each = std::abs(length - offset) < kRounding ? offset : length;
    }
    if (!recent.contains(offset))
        recent.append(offset);
    // The list is stored oldest first. With eight entries and a new one, nine are cut to the last
    // eight and the oldest drops out. A distance that was already listed keeps its place. The
    // min() is needed because last() must not ask for more than there is.
    recent = recent.last(std::min(recent.size(), kRecentOffsets));
    options.recentOffsets.set(recent);
    // Has to come after the loop, which still reads the old scale to convert the lengths.
    stored.Set(scale, db->EffectiveScale());
    return {recent.rbegin(), recent.rend()};
}

} // namespace

// The entries are matched to the fields of OffsetOptions by position. Two swapped bool preferences
// would still compile and exchange their settings.
const OffsetOptions kParallelOffsetOptions = {
    "TGParallelOffsetToolOptionsController", "Parallel Offset Options",   {PREFERRED(ParObjInteractive)},
    {PREFERRED(ParSingleGridAmt)},           {PREFERRED(ParObjNum)},      PREFERRED_LENGTH(ParOffsetAmt),
    {PREFERRED(ParOffsetGetObjAttr)},        {PREFERRED(ParOffsetArray)},
};

const OffsetOptions kOffsetLineOptions = {
    "TGOffsetLineToolOptionsController", "Offset Line Options",        {PREFERRED(LineObjInteractive)},
    {PREFERRED(LineSingleGridAmt)},      {PREFERRED(LineObjNum)},      PREFERRED_LENGTH(LineOffsetAmt),
    {PREFERRED(LineOffsetGetObjAttr)},   {PREFERRED(LineOffsetArray)},
};

// The conditions capture `this`, so the options must outlive the strip. Both global instances do.
std::unique_ptr<QWidget> OffsetOptions::Strip() const
{
    auto strip = std::make_unique<FormPane>(QString::fromLatin1(table), Form::Strip);
    strip->segments("modeControl", {{"Pointer", true}, {"Fixed", false}}, interactive.get, interactive.set);
    strip->length({"offsetField", "Distance:"}, offset)
        .Accepts(IsDistance)
        .Picture(u":/Tessagram/Options/OffsetDistance.svg"_qs)
        .EnabledWhen([this] { return !interactive.get(); });
    strip->integer({"numberField", "Copies:"}, count.get, count.set).Range(1, kMostCopies).Step(1).Width(3);
    strip->check({"singleIncrement", "No multiples"}, singleIncrement.get, singleIncrement.set)
        .EnabledWhen([this] { return !interactive.get(); })
        .Tip(u"Uses exactly this distance, even if the pointer is farther away"_qs);
    strip->check({"useObjectAttributes", "Use the object's look"}, useObjectAttributes.get,
                 useObjectAttributes.set);
    return strip;
}

void DoRunParallelOffsetDialog(bool ofParallelOffsets)
{
    const OffsetOptions& options = ofParallelOffsets ? kParallelOffsetOptions : kOffsetLineOptions;
    BMDialogBase dialog(u"ParallelOffsetDialog"_qs, QString::fromLatin1(options.title));
    const QVariantList recent = Remember(options, dialog.db());
    // Passes on the reference from dialog.Copy, so that all controls and conditions below share
    // one variable per setting.
    const auto copy = [&](const auto& preference) -> auto&
    {
        return dialog.Copy(preference.get, preference.set);
    };
    bool& interactive = copy(options.interactive);
    bool& single = copy(options.singleIncrement);
    double& offset = dialog.Copy(options.offset);

    enum Increment { kSingle, kMultiples, kPointer };
    // Two bools give three choices: interactive wins whatever single says, and with both false the
    // copies use multiples. Choosing the pointer therefore also clears single.
    dialog.radio(
        {"mIncrementRadios", "Distance:"},
        {"Fixed", "Multiples of the fixed distance", "Follows the pointer"},
        [&] { return interactive ? kPointer
                     : single    ? kSingle
                                 : kMultiples; },
        [&](Increment increment) {
            interactive = increment == kPointer;
            single = increment == kSingle;
        });
    FormChoices choices;
    for (const QVariant& length : recent)
        choices.emplace_back(UnitsToString(dialog.db()->EffectiveUnits(), length.toDouble()));
    dialog
        .line({"step", "Fixed distance:"},
              [&] {
                  dialog.length("mOffsetText", offset).Accepts(IsDistance);
                  // The menu and the text field edit the same offset. A typed distance that is not
                  // in the list gives index -1.
                  dialog
                      .choice(
                          "mOffsetAmt", choices, [&] { return int(recent.indexOf(offset)); },
                          [&](int place) { offset = recent[place].toDouble(); })
                      .Tip(u"Recent distances"_qs);
              })
        .EnabledWhen([&] { return !interactive; });
    dialog.integer({"mNumber", "Copies:"}, copy(options.count)).Range(1, kMostCopies).Step(1);
    dialog.check({"mGetObjAttrs", "Use the object's look"}, copy(options.useObjectAttributes));
    dialog.runModal();
}
