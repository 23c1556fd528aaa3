#pragma once

// Some first settings of a tool depend on the drawing: a size that is round in its units, or the font of its
// text. Until the user changes such a setting, it is updated whenever a tool is chosen, another drawing is
// activated, or the units or the scale of the active drawing change. Whether the user has changed it is
// stored as well, so a FirstValues must be defined after the StoredSetting. A setting that is defined in
// another file must be constinit:
//
//     double g2DFxdCircDia = 54;
//     const StoredSetting kStored("FCCircleDia", g2DFxdCircDia);
//     FirstValues gFirst("FCCircleDia", {OnPaper(g2DFxdCircDia)});

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/ProceduralTool.h"

/// One setting, and the function that finds its first value for a drawing.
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
    /// For a part of a setting. `get` must return different results for different values.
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

// If a drawing is not metric, lengths keep the value with which they are defined, which must be round in
// inches.

/// A length that is round in the drawing's units.
FirstValue InUnits(double& length, double millimetres);
/// A real-world length that has the same round size on paper at any scale.
FirstValue OnPaper(double& length, double millimetres = 20);

/// The font of new text. The size of the style does not change.
FirstValue AsNewTexts(TGTextStyleRecord& style);

/// Settings that belong together: as soon as the user changes one of them, none of them is updated anymore.
class FirstValues
{
public:
    /// The key must be that of the stored setting.
    FirstValues(const char* key, std::vector<FirstValue> values, ToolSet& home = gOurTools);
    ~FirstValues();
    FirstValues(const FirstValues&) = delete;
    FirstValues& operator=(const FirstValues&) = delete;

    /// For changes that the tool itself makes while it is running. They do not count as changes by the user.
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
