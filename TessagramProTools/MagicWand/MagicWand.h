#pragma once

#include "TessagramPro/Settings/SettingsRecord.h"
#include "TessagramPro/Tools/Strokes/SelectCaught.h"
#include "Tessagramdb/Attributes/TGAttributeRec.h"
#include "Tessagramdb/Object/TGObjectType.h"

#include <optional>

/// What must be the same for two objects to look alike.
struct aMagicWandSet : SettingsRecord<aMagicWandSet>
{
    bool MatchObj = true; ///< the type of the object; for objects of plug-ins, the plug-in's own type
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
    bool YellowHilite = true; ///< highlights in yellow what a click would select

    void Keys(SettingKeys& key);
    bool CanMatchSomething() const;
};

/// Finds all objects that look like a model. Only attributes that are visible on the model are compared.
class MagicWand
{
public:
    explicit MagicWand(const aMagicWandSet& settings) : mSettings(settings) {}

    /// Sets the model. Returns false for objects that have no look of their own: plain groups, symbols,
    /// references.
    bool GoodWandObj(const TGObject& model);
    bool Matches(const TGObject& candidate) const;
    /// Calls `work` for all matching objects that can be changed. With `within`, only for those near this
    /// rectangle.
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

/// What a click on the model selects: all similar objects and nothing else. With `toggles`, the click adds
/// them to the selection, or removes them if the model is selected.
struct WandSelection
{
    CaughtObjects objects;
    SelectBy how = SelectBy::replacing;
};
/// Returns none if the object can't be a model.
std::optional<WandSelection> WillSelectByWand(TGPtr<TGDB> db, const aMagicWandSet& settings,
                                              const TGObject& model, bool toggles,
                                              const std::optional<TGRect>& within = {});
bool SelectByWand(TGPtr<TGDB> db, const aMagicWandSet& settings, const TGObject& model, bool toggles);
