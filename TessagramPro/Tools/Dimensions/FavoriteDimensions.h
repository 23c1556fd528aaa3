#pragma once

#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Settings/FavoriteList.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"

#include <memory>

/// Units, accuracy and tolerances of a dimension: what a favourite keeps of the settings.
struct BaseDimension : SettingsRecord<BaseDimension>
{
    BaseDimension();
    explicit BaseDimension(const aDimLineRec& settings) : measure(settings) {}

    /// The other settings stay.
    void SetDimLineRec(aDimLineRec& settings) const;
    /// Whatever the size of the tolerances.
    bool SameDimension(const BaseDimension& other) const;
    /// How it writes values: 0.0 mm [0.00"] ±0.1.
    QString Description() const;
    QString TolerancesText() const;

    void Keys(SettingKeys& key);

    aDimLineRec measure; ///< of which the favourite keeps those parts alone
};

class FavoriteDimensions : public FavoriteList<BaseDimension>
{
public:
    FavoriteDimensions();

    /// Or kNone.
    long MatchingDims(const BaseDimension& dimension) const;
    /// A button for each, lit while the settings are like it. A press chooses it.
    std::vector<ToolDock::Row> Buttons() const;
};

/// The favourites of the active dimension tool; null while none is active.
extern std::unique_ptr<FavoriteDimensions> gTheDimSetup;
void SetUpFavoritDimensions();
void ShutDownFavoriteDimensions();

/// Makes it part of the settings, with a sound.
void ChooseFavoriteDimension(const BaseDimension& favorite);
