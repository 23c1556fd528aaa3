#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Tools/Strokes/SelectCaught.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Object/TGObjectType.h"

#include <optional>

/// What has to be the same for two objects to look alike.
struct aMagicWandSet : SettingsRecord<aMagicWandSet>
{
    bool MatchObj = true; ///< the kind; of plug-ins' objects their own kind
    bool MatchPenColor = true;
    bool MatchPenAlpha = false;
    bool MatchPenPattern = false;
    bool MatchLineSize = false;
    bool MatchFillColor = false;
    bool MatchFillAlpha = false;
    bool MatchFillPattern = false;
    bool MatchHatch = false;
    bool MatchArrows = false;
    bool MatchDashPattern = false;
    bool YellowHilite = true; ///< what a click would select is shown in yellow

    void Keys(SettingKeys& key);
    bool CanMatchSomething() const;
};

/// Finds all that looks like one object, its model. Only attributes that can be seen on the model count.
class MagicWand
{
public:
    explicit MagicWand(const aMagicWandSet& settings) : mSettings(settings) {}

    /// False for what has no look of its own: plain groups, symbols, references.
    bool GoodWandObj(const TGObject& model);
    bool Matches(const TGObject& candidate) const;
    /// Of those that can be changed; only near the rectangle if there is one.
    void ForAllAlike(TGPtr<TGDB> db, const std::optional<TGRect>& within,
                     const std::function<void(const TGObjectIterator&)>& work) const;

private:
    using SameAttribute = bool (*)(const TGAttributeRec&, const TGAttributeRec&);
    enum class Kind { object, dimension, leader, external };

    void AddVotes(bool penOnly);

    const aMagicWandSet mSettings;
    Kind mKind = Kind::object;
    TGObjectType mType = TGObjectType::empty;
    TGUUID mExternalKind;
    TGSharedResource<TGAttributeRec> mAttributes;
    std::vector<SameAttribute> mVotes;
};

/// What a click on the model selects: all alike and nothing else. With `toggles` it adds them to the
/// selection, or takes them out of it when the model is selected.
struct WandSelection
{
    CaughtObjects objects;
    SelectBy how = SelectBy::replacing;
};
/// None when it cannot be a model.
std::optional<WandSelection> WillSelectByWand(TGPtr<TGDB> db, const aMagicWandSet& settings,
                                              const TGObject& model, bool toggles,
                                              const std::optional<TGRect>& within = {});
bool SelectByWand(TGPtr<TGDB> db, const aMagicWandSet& settings, const TGObject& model, bool toggles);
