/*
 * Fixes the identifiers under which inspectors and their tabs are known, as string constants that
 * can be used at compile time. The attributes and dimension panes, for example, pass
 * attributeSettingsID and dimensionSettingsID to the Inspector object that goes with them. Since
 * preferences refer to the same strings, a changed value would no longer match what was stored
 * under the old one.
 */
#pragma once

#include <QString>

/// The identifiers of inspectors and their tabs. Preferences use them too.
namespace TGAssignedUUID {

// A QLatin1String holds only a pointer and a length; the literal behind it lives as long as the
// program, so nothing is copied.
inline constexpr QLatin1String editViewID{"8FA537FC-9BCB-11EC-B4E7-787B8ABF1D03"};
inline constexpr QLatin1String attributeSettingsID{"8FA3610C-9BCB-11EC-B4E7-787B8ABF1D03"};
inline constexpr QLatin1String shadowSettingsID{"8FA3EE24-9BCB-11EC-B4E7-787B8ABF1D03"};
inline constexpr QLatin1String dimensionSettingsID{"8FA3E6A4-9BCB-11EC-B4E7-787B8ABF1D03"};
inline constexpr QLatin1String moveSettingsID{"8FA3C21B-9BCB-11EC-B4E7-787B8ABF1D03"};
inline constexpr QLatin1String layerViewID{"8FA447AC-9BCB-11EC-B4E7-787B8ABF1D03"};
inline constexpr QLatin1String referenceViewID{"8FA447BB-9BCB-11EC-B4E7-787B8ABF1D03"};
inline constexpr QLatin1String symbolViewID{"8FA4489C-9BCB-11EC-B4E7-787B8ABF1D03"};

inline constexpr QLatin1String drawingSetupUnitsID{"8FA4D2E4-9BCB-11EC-B4E7-787B8ABF1D03"};
inline constexpr QLatin1String drawingSetupDimensionsID{"8FA4D3D4-9BCB-11EC-B4E7-787B8ABF1D03"};
inline constexpr QLatin1String drawingSetupSnapID{"8FA4D4C4-9BCB-11EC-B4E7-787B8ABF1D03"};
inline constexpr QLatin1String drawingSetupShowID{"8FA4D5B4-9BCB-11EC-B4E7-787B8ABF1D03"};
inline constexpr QLatin1String drawingSetupSizeID{"8FA4D1F4-9BCB-11EC-B4E7-787B8ABF1D03"};

inline constexpr QLatin1String objectTabID{"8FA4498C-9BCB-11EC-B4E7-787B8ABF1D03"};
inline constexpr QLatin1String layerTabID{"8FA44A7C-9BCB-11EC-B4E7-787B8ABF1D03"};
inline constexpr QLatin1String referencesTabID{"8FA53928-9BCB-11EC-B4E7-787B8ABF1D03"};
inline constexpr QLatin1String symbolTabID{"8FA536BC-9BCB-11EC-B4E7-787B8ABF1D03"};
inline constexpr QLatin1String documentTabID{"8FA5398C-9BCB-11EC-B4E7-787B8ABF1D03"};

inline constexpr QLatin1String toolSettingsID{"8FA3E5B4-9BCB-11EC-B4E7-787B8ABF1D03"};

} // namespace TGAssignedUUID
