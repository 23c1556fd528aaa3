/*
 * Implements the preferences that have hand-written accessors and full keys of their own, next to
 * those generated from the preference table. Simple values go straight to CPreferenceManager,
 * while text styles, tool settings and the gradient pass through the stream format of
 * StoredRecord.h. Window frames and tool records append a name or UUID to a key prefix. Of these
 * values, the greek size alone is cached here, so its cache and its stored value have to change
 * together. InitDefaults() writes the starting values and expects the old ones to have been
 * removed.
 */
#include "BMUtilities/PreferenceManager.h"
#include "Platform/Text/Font.h"
#include "Platform/Values.h"
#include "Strokeworks/TGStrokeworks.h"
#include "Tessagramdb/Attributes/Changes/TGToolAttr.h"
#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"
#include "Tessagramdb/DB/TGRedraw.h"
#include "Tessagramdb/DB/TGUUID.h"
#include "Tessagramdb/Preferences/StoredRecord.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QGuiApplication>
#include <QScreen>

#include <iterator>
#include <optional>

namespace {

// The keys identify values that are already stored, so changing one makes its old value
// unreachable.
const QString kIgnoreSavedState = u"TX10.ApplePersistenceIgnoreState"_qs;
const QString kGreekSize = u"GreekTextSize"_qs;
const QString kGradientMinSize = u"TX10.MinGradientSize"_qs;
const QString kLiveAreaFont = u"TX10.LiveTextFont"_qs;
const QString kEyeDropperFilters = u"TX10.EyeDropperFilter"_qs;
const QString kParOffsets = u"TX10.ParOffsetArrayValues"_qs;
const QString kLineOffsets = u"TX10.LineOffsetArrayValues"_qs;
const QString kNotationTextStyle = u"TX10.NotationTextStyle_"_qs; // followed by the tool, also below
const QString kToolSettings = u"TX10.TGToolAttr_"_qs;
const QString kWindowRect = u"TX10.WindowRect."_qs; // followed by the window's name
const QString kDefaultGradient = u"TX10.DefaultGradient"_qs;

constexpr double kSmallestText = 2;
constexpr double kSmallestGradient = 2;
constexpr double kLiveAreaFontSize = 12;
// The position in this array is the index that EyeDropperFilters() takes, so inserting an entry
// shifts the meaning of those after it.
constexpr bool kEyeDropperDefaults[] = {true, true,  false, true,  true,  false, true, true,
                                        true, false, true,  false, false, true,  true, false};

/// Distinguishes a laptop alone from a laptop with a large screen.
QString SizeOfDesktop()
{
    // The virtual size spans the screens of the desktop together: two of 1920 by 1080 side by side
    // give ".3840x1080". This needs a running QGuiApplication with a screen.
    const QSize size = QGuiApplication::primaryScreen()->virtualSize();
    return u".%1x%2"_qs.arg(size.width()).arg(size.height());
}

/// Cached, since it is needed for every text that is drawn.
std::optional<double> gGreekSize;

} // namespace

void TGUserDefaults::InitDefaults()
{
    // InitPreference() compares this number at the next start; without it, the preferences would
    // be removed again.
    CPreferenceManager::Set(preferencesVersionKey, kPreferencesVersion);
    gGreekSize.reset(); // the stored values may have been removed
    // With 2 still cached, this call would return early and store nothing, hence the reset before
    // it. It is quiet because a redraw isn't wanted for each default.
    SetGreekSize(kSmallestText, true);
    SetLiveAreaFont(Platform::Font(u"Helvetica"_qs, kLiveAreaFontSize));
    SetGradientMinSize(kSmallestGradient, true);
    for (const auto set : {SetMirPt1, SetMirPt2, SetDupFPt, SetMovePt1, SetMovePt2, SetAlignPt})
        set({});
    for (size_t i = 0; i < std::size(kEyeDropperDefaults); ++i)
        SetEyeDropperFilters(i, kEyeDropperDefaults[i]);
    SetTEDlogRect({100, 100, 600, 600});
    SetParOffsetArray({});
    SetLineOffsetArray({});
}

TGPoint TGUserDefaults::GetPoint(const QString& key)
{
    return TGPoint(CPreferenceManager::GetDictionary(key));
}

void TGUserDefaults::SetPoint(const QString& key, const TGPoint& point)
{
    CPreferenceManager::Set(key, point);
}

TGRect TGUserDefaults::GetRect(const QString& key)
{
    return TGRect(CPreferenceManager::GetDictionary(key));
}

void TGUserDefaults::SetRect(const QString& key, const TGRect& rect)
{
    CPreferenceManager::Set(key, rect.Dictionary());
}

TGRect TGUserDefaults::GetWindowRect(const QString& name)
{
    const TGRect frame = GetRect(kWindowRect + name + SizeOfDesktop());
    // A desktop size without a frame of its own falls back to the frame saved last on whatever
    // desktop.
    return frame.Null() ? GetRect(kWindowRect + name) : frame;
}

void TGUserDefaults::SetWindowRect(const QString& name, const TGRect& frame)
{
    // The key without a size receives each new frame too, which makes it the latest one and the
    // fallback for desktops not used before.
    SetRect(kWindowRect + name, frame);
    SetRect(kWindowRect + name + SizeOfDesktop(), frame);
}

TGPoint TGUserDefaults::OffsetSnap()
{
    TGPoint stored;
    const bool isStored = CPreferenceManager::Get(u"TX10.OffsetSnap"_qs, stored);
    // Until a value is stored, the default is computed at each call and so follows the active
    // drawing: 36 points with inches, otherwise 10 mm, about 28.35 points.
    return isStored ? stored : TGPoint(1, 1) * FirstLength(36, 10);
}

bool TGUserDefaults::ApplePersistenceIgnoreState()
{
    return CPreferenceManager::GetBoolean(kIgnoreSavedState);
}

void TGUserDefaults::SetApplePersistenceIgnoreState(bool ignore)
{
    CPreferenceManager::Set(kIgnoreSavedState, ignore);
}

double TGUserDefaults::GreekSize()
{
    // Read once, then answered from the cache. A change of the stored value that bypasses
    // SetGreekSize() goes unnoticed until InitDefaults() clears the cache.
    if (!gGreekSize)
        gGreekSize = CPreferenceManager::GetDouble(kGreekSize);
    return *gGreekSize;
}

void TGUserDefaults::SetGreekSize(double size, bool quietly)
{
    // An unchanged size returns before TGStrokeworks is told, which is why InitPreference() passes
    // the size on itself.
    if (GreekSize() == size)
        return;
    CPreferenceManager::Set(kGreekSize, size);
    gGreekSize = size;
    TGStrokeworks::SetGreekingSize(size);
    if (!quietly)
        PostInvalDrawingWindowsNotification();
}

double TGUserDefaults::GradientMinSize()
{
    return CPreferenceManager::GetDouble(kGradientMinSize);
}

void TGUserDefaults::SetGradientMinSize(double size, bool quietly)
{
    // Unlike the greek size, this is neither compared nor cached: setting the same size again
    // still writes it and, unless quiet, redraws the windows.
    CPreferenceManager::Set(kGradientMinSize, size);
    if (!quietly)
        PostInvalDrawingWindowsNotification();
}

bool TGUserDefaults::IsoShear()
{
    return CPreferenceManager::GetBoolean(u"TX10.IsoShear"_qs);
}

double TGUserDefaults::ShearX()
{
    return CPreferenceManager::GetDouble(u"TX10.ShearX"_qs);
}

double TGUserDefaults::ShearY()
{
    return CPreferenceManager::GetDouble(u"TX10.ShearY"_qs);
}

Platform::Font TGUserDefaults::LiveAreaFont()
{
    const QString name = CPreferenceManager::GetString(kLiveAreaFont);
    return {name.isEmpty() ? u"Helvetica"_qs : name, kLiveAreaFontSize}; // replaced if missing, as in texts
}

void TGUserDefaults::SetLiveAreaFont(const Platform::Font& font)
{
    // The name alone is stored; a font set with another size comes back from LiveAreaFont() at 12.
    CPreferenceManager::Set(kLiveAreaFont, font.Name());
}

QString TGUserDefaults::IndexedDimString(short kind)
{
    // Kind 0 and unknown kinds mean the text of linear dimensions. SetIndexedDimString() must keep
    // the same mapping, or a text would be read back for another kind.
    switch (kind) {
    case 1:
        return AngDimString();
    case 2:
        return DimRadString();
    case 3:
        return DimDiamString();
    default:
        return DimLineString();
    }
}

void TGUserDefaults::SetIndexedDimString(short kind, const QString& text)
{
    switch (kind) {
    case 1:
        SetAngDimString(text);
        break;
    case 2:
        SetDimRadString(text);
        break;
    case 3:
        SetDimDiamString(text);
        break;
    default:
        SetDimLineString(text);
    }
}

bool TGUserDefaults::EyeDropperFilters(unsigned long index)
{
    // Dictionary keys are strings, so index 3 is looked up as "3", and the switch is stored as the
    // number 1 or 0.
    return Platform::ToReal(
               CPreferenceManager::GetDictionary(kEyeDropperFilters).value(QString::number(index))) != 0;
}

void TGUserDefaults::SetEyeDropperFilters(unsigned long index, bool on)
{
    // The filters share one dictionary, so it is read, changed in one entry and written back
    // whole; the other filters keep their values.
    QVariantMap filters = CPreferenceManager::GetDictionary(kEyeDropperFilters);
    filters.insert(QString::number(index), on ? 1.0 : 0.0);
    CPreferenceManager::Set(kEyeDropperFilters, filters);
}

QVariantList TGUserDefaults::ParOffsetArray()
{
    return CPreferenceManager::GetArray(kParOffsets);
}

void TGUserDefaults::SetParOffsetArray(const QVariantList& offsets)
{
    CPreferenceManager::Set(kParOffsets, offsets);
}

QVariantList TGUserDefaults::LineOffsetArray()
{
    return CPreferenceManager::GetArray(kLineOffsets);
}

void TGUserDefaults::SetLineOffsetArray(const QVariantList& offsets)
{
    CPreferenceManager::Set(kLineOffsets, offsets);
}

TGTextStyleRecord TGUserDefaults::NotationToolTextStyle(const TGUUID& tool)
{
    TGTextStyleRecord style;
    // The result can be ignored: if nothing usable is stored, `style` is still the default record.
    GetStoredRecord(kNotationTextStyle + tool.UUIDString(), style);
    return style;
}

void TGUserDefaults::SetNotationToolTextStyle(const TGUUID& tool, const TGTextStyleRecord& style)
{
    SetStoredRecord(kNotationTextStyle + tool.UUIDString(), style);
}

bool TGUserDefaults::GetToolSettings(const TGUUID& tool, TGToolAttr& attributes)
{
    // On false, `attributes` is unchanged, so a caller can fill in its own defaults beforehand.
    return GetStoredRecord(kToolSettings + tool.UUIDString(), attributes);
}

void TGUserDefaults::SetToolSettings(const TGUUID& tool, const TGToolAttr& attributes)
{
    SetStoredRecord(kToolSettings + tool.UUIDString(), attributes);
}

TGSharedResource<TGGradient> TGUserDefaults::DefaultGradient()
{
    TGGradient gradient;
    // An empty resource tells the caller that no usable gradient is stored, which differs from a
    // stored gradient with default values.
    return GetStoredRecord(kDefaultGradient, gradient) ? TGSharedResource<TGGradient>(gradient)
                                                       : TGSharedResource<TGGradient>();
}

void TGUserDefaults::SetDefaultGradient(const TGSharedResource<TGGradient>& gradient)
{
    // An empty resource is ignored and doesn't remove the gradient stored earlier.
    if (gradient)
        SetStoredRecord(kDefaultGradient, *gradient);
}
