#pragma once

// What suits a tool at first depends on the drawing: a round size in its units, the font of its texts. Until
// somebody changes such a setting it follows: it gets what suits the drawing whenever a tool is taken,
// another drawing comes to the front, or that in front has other units or another scale. Whether somebody has
// changed it is stored with it, so this stands after the row that stores it. A setting that is defined in
// another file has to be constinit:
//
//     double g2DFxdCircDia = 54;
//     const StoredSetting kStored("FCCircleDia", g2DFxdCircDia);
//     FirstValues gFirst("FCCircleDia", {OnPaper(g2DFxdCircDia)});

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/ProceduralTool.h"

/// One setting, and what suits it.
class FirstValue
{
public:
    template <typename Value, std::invocable<TGPtr<TGDB>> Suits>
    FirstValue(Value& setting, Suits suits)
        : FirstValue([&setting] { return Setting::To(setting); },
                     [&setting, suits](const TGPtr<TGDB>& db) { setting = suits(db); })
    {
        mIsFirstIn = [&setting, suits](const TGPtr<TGDB>& db) { return setting == suits(db); };
    }
    /// For a part of a setting. The first function tells one value from another.
    FirstValue(std::function<QVariant()> get, std::function<void(TGPtr<TGDB>)> fit)
        : mGet(std::move(get)), mFit(std::move(fit))
    {
    }

private:
    friend class FirstValues;

    std::function<QVariant()> mGet;
    std::function<void(TGPtr<TGDB>)> mFit;
    std::function<bool(TGPtr<TGDB>)> mIsFirstIn;
};

// Lengths begin as they are defined, which is round in inches.

/// A round length in the drawing's units.
FirstValue InUnits(double& length, double millimetres);
/// A length of the real world that is round and, on paper, as large at any scale.
FirstValue OnPaper(double& length, double millimetres = 20);

/// The font of new texts. The style keeps its size.
FirstValue AsNewTexts(TGTextStyleRecord& style);

/// Settings that belong together: once one of them is changed, none of them follows any more.
class FirstValues
{
public:
    /// The key is that of the stored setting.
    FirstValues(const char* key, std::vector<FirstValue> values, ToolSet& home = gOurTools);
    ~FirstValues();
    FirstValues(const FirstValues&) = delete;
    FirstValues& operator=(const FirstValues&) = delete;

    /// For what the tool itself does to them while it works: nobody has changed them.
    void Let(const std::function<void()>& tool);

private:
    void Fit(const TGPtr<TGDB>& db);
    void NoteChanges();
    bool AreFirstInMillimetres() const;
    QVariantList Present() const;

    struct Follower;

    const std::vector<FirstValue> mValues;
    QVariantList mGiven;
    bool mAreChanged = false;
    const StoredSetting mStored;
};
