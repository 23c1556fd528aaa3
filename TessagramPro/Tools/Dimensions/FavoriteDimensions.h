#pragma once

#include "TessagramPro/Docks/ToolDock.h"
#include "TessagramPro/Settings/FavoriteList.h"
#include "TessagramPro/Tools/Dimensions/DimLineSettings.h"

#include <memory>

/// The settings that a favorite stores: units, accuracy and tolerances.
struct BaseDimension : SettingsRecord<BaseDimension>
{
    BaseDimension();
    explicit BaseDimension(const aDimLineRec& settings) : measure(settings) {}

    /// Copies the favorite's values, and leaves the other settings unchanged.
    void SetDimLineRec(aDimLineRec& settings) const;
    /// Ignores the size of the tolerances.
    bool SameDimension(const BaseDimension& other) const;
    /// Shows the format of the values: 0.0 mm [0.00"] ±0.1.
    QString Description() const;
    QString TolerancesText() const;

    void Keys(SettingKeys& key);

    aDimLineRec measure; ///< only the parts above are stored
};

class FavoriteDimensions : public FavoriteList<BaseDimension>
{
public:
    FavoriteDimensions();

    /// Returns the index of the matching favorite, or kNone.
    long MatchingDims(const BaseDimension& dimension) const;
    /// Returns a button for each favorite, which chooses it. The button is on while the settings match.
    std::vector<ToolDock::Row> Buttons() const;
};

/// The favorites of the active dimension tool; null while none is active.
extern std::unique_ptr<FavoriteDimensions> gTheDimSetup;
void SetUpFavoritDimensions();
void ShutDownFavoriteDimensions();

/// Copies the favorite to the settings, and plays a sound.
void ChooseFavoriteDimension(const BaseDimension& favorite);
