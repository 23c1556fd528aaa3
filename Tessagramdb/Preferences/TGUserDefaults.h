#pragma once

#include "Platform/Color.h"
#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGRect.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"
#include "Tessagramdb/Preferences/Preference.h"

#include <QLatin1String>
#include <QString>
#include <QVariant>

class TGGradient;
class TGTextStyleRecord;
class TGToolAttr;
class TGUUID;

namespace Platform {
class Font;
}

/// The user's preferences for the whole program. They are kept when the program ends.
///
/// Each row of PreferenceTable.inc, for example AllLayers, defines the getter AllLayers(), the setter
/// SetAllLayers(value), which returns the previous value, ResetAllLayers(), which restores the default, and
/// _AllLayers_ChangeNotification, the name of the notification that is posted for every change. Getters can
/// be called while painting.
class TGUserDefaults
{
public:
#define PREFERENCE(TYPE, NAME, DEFAULT)                                                                      \
    static constexpr QLatin1String _##NAME##_ChangeNotification{"_" #NAME "_ChangeNotification"};            \
    static TYPE NAME()                                                                                       \
    {                                                                                                        \
        return s##NAME.Value();                                                                              \
    }                                                                                                        \
    static TYPE Set##NAME(const TYPE& value)                                                                 \
    {                                                                                                        \
        return s##NAME.Set(value);                                                                           \
    }                                                                                                        \
    static void Reset##NAME()                                                                                \
    {                                                                                                        \
        s##NAME.Reset();                                                                                     \
    }
#include "Tessagramdb/Preferences/PreferenceTable.inc"
#undef PREFERENCE

    static constexpr QLatin1String preferencesVersionKey{"Tessagram Preferences Version"};
    static constexpr int kPreferencesVersion = 1027;

    /// Call this at the start, before anything is read. Removes the preferences of another version, and loads
    /// the user's own attribute tables.
    static void InitPreference();
    /// Call this at the end. Writes the attribute tables, which have a file of their own.
    static void WritePreferences();
    /// Stores those defaults that are not defined elsewhere.
    static void InitDefaults();
    /// Restores all defaults.
    static void Reset();

    // Preferences without a notification.

    static bool ApplePersistenceIgnoreState();
    static void SetApplePersistenceIgnoreState(bool ignore);
    /// Text smaller than this on the screen is drawn as gray bars. Repaints the drawing windows unless
    /// `quietly` is set.
    static double GreekSize();
    static void SetGreekSize(double size, bool quietly);
    static double GradientMinSize();
    static void SetGradientMinSize(double size, bool quietly);
    static bool IsoShear();
    static double ShearX();
    static double ShearY();

    /// Null if the font is not installed.
    static Platform::Font LiveAreaFont();
    static void SetLiveAreaFont(const Platform::Font& font);

    /// The text of new dimensions: 0 linear, 1 angular, 2 radial, 3 diameter.
    static QString IndexedDimString(short kind);
    static void SetIndexedDimString(short kind, const QString& text);

    static TGPoint MirPt1()
    {
        return GetPoint(u"TX10.MirPt1"_qs);
    }
    static void SetMirPt1(const TGPoint& point)
    {
        SetPoint(u"TX10.MirPt1"_qs, point);
    }
    static TGPoint MirPt2()
    {
        return GetPoint(u"TX10.MirPt2"_qs);
    }
    static void SetMirPt2(const TGPoint& point)
    {
        SetPoint(u"TX10.MirPt2"_qs, point);
    }
    static TGPoint DupFPt()
    {
        return GetPoint(u"TX10.DupFPt"_qs);
    }
    static void SetDupFPt(const TGPoint& point)
    {
        SetPoint(u"TX10.DupFPt"_qs, point);
    }
    static TGPoint MovePt1()
    {
        return GetPoint(u"TX10.MovePt1"_qs);
    }
    static void SetMovePt1(const TGPoint& point)
    {
        SetPoint(u"TX10.MovePt1"_qs, point);
    }
    static TGPoint MovePt2()
    {
        return GetPoint(u"TX10.MovePt2"_qs);
    }
    static void SetMovePt2(const TGPoint& point)
    {
        SetPoint(u"TX10.MovePt2"_qs, point);
    }
    static TGPoint AlignPt()
    {
        return GetPoint(u"TX10.AlignPt"_qs);
    }
    static void SetAlignPt(const TGPoint& point)
    {
        SetPoint(u"TX10.AlignPt"_qs, point);
    }
    /// The distances of offset snapping.
    static TGPoint OffsetSnap();
    static void SetOffsetSnap(const TGPoint& point)
    {
        SetPoint(u"TX10.OffsetSnap"_qs, point);
    }

    static TGRect TEDlogRect()
    {
        return GetRect(u"TX10.TEDlogRect"_qs);
    }
    static void SetTEDlogRect(const TGRect& rect)
    {
        SetRect(u"TX10.TEDlogRect"_qs, rect);
    }
    /// The position of a window on the connected screens, or on others if it was never placed on these. Null
    /// for a window that has never been placed.
    static TGRect GetWindowRect(const QString& name);
    static void SetWindowRect(const QString& name, const TGRect& frame);
    static TGPoint GetWindowLocation(const QString& name)
    {
        return GetPoint(u"TX10.WindowLocation."_qs + name);
    }
    static void SetWindowLocation(const QString& name, const TGPoint& location)
    {
        SetPoint(u"TX10.WindowLocation."_qs + name, location);
    }

    /// What the eyedropper copies: 0 to 6 for the pen, 7 to 12 for the fill, 13 to 15 for the text.
    static bool EyeDropperFilters(unsigned long index);
    static void SetEyeDropperFilters(unsigned long index, bool on);

    /// The last offsets that were used, with the newest at the end.
    static QVariantList ParOffsetArray();
    static void SetParOffsetArray(const QVariantList& offsets);
    static QVariantList LineOffsetArray();
    static void SetLineOffsetArray(const QVariantList& offsets);

    /// The text style of a notation tool; initially the default style.
    static TGTextStyleRecord NotationToolTextStyle(const TGUUID& tool);
    static void SetNotationToolTextStyle(const TGUUID& tool, const TGTextStyleRecord& style);
    /// Returns false, and leaves the attributes unchanged, if none are stored for the tool.
    static bool GetToolSettings(const TGUUID& tool, TGToolAttr& attributes);
    static void SetToolSettings(const TGUUID& tool, const TGToolAttr& attributes);
    /// The initial gradient of the gradient tool; null if there is none. Setting null has no effect.
    static TGSharedResource<TGGradient> DefaultGradient();
    static void SetDefaultGradient(const TGSharedResource<TGGradient>& gradient);

private:
    friend class PreferenceBase;

    static TGPoint GetPoint(const QString& key);
    static void SetPoint(const QString& key, const TGPoint& point);
    static TGRect GetRect(const QString& key);
    static void SetRect(const QString& key, const TGRect& rect);
    static void RemoveEverything();
    /// For defaults: returns a length on paper that is a round number in the units of the active drawing, or
    /// of new drawings if there is none.
    static double FirstLength(double points, double millimetres);

#define PREFERENCE(TYPE, NAME, DEFAULT) static Preference<TYPE> s##NAME;
#include "Tessagramdb/Preferences/PreferenceTable.inc"
#undef PREFERENCE

    static PreferenceBase* const sAll[];
};
