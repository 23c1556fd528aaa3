/*
 * Keeps untouched settings suited to the active drawing. A single follower hears of new tools,
 * drawings and units and passes the drawing to every registered group. Each group remembers the
 * values it last gave out; if the present ones differ, the user has changed them, and the group is
 * left alone from then on. This comparison must therefore come before anything that overwrites the
 * settings or the remembered values.
 */
#include "TessagramPro/Settings/FirstValues.h"

#include "Platform/NotificationCenter.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/Attributes/Changes/MiscPalSettings.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"

using Platform::Notification;
using Platform::NotificationCenter;

/// Observes tools and drawings before any tool does: tools are activated after this notification, and other
/// observers of the active drawing are registered later.
struct FirstValues::Follower
{
    static Follower& Default()
    {
        // Never deleted, so groups that are destroyed at the end of the program can still remove
        // themselves from it.
        static auto& follower = *new Follower;
        return follower;
    }
    void Fit(const TGPtr<TGDB>& db)
    {
        for (FirstValues* const values : all)
            values->Fit(db);
    }

    std::vector<FirstValues*> all;
    Platform::NotificationObserver toolIsTaken = NotificationCenter::Default().Observe(
        kToolDidChangeNotification, [this](const Notification&) { Fit(ActiveDrawingWindow()); });
    Platform::NotificationObserver drawingComes = NotificationCenter::Default().Observe(
        u"TGDBActiveDrawingWindowDidChangeNotification"_qs,
        [this](const Notification& heard) { Fit(heard.info["TGDB"].value<TGPtr<TGDB>>()); });
    Platform::NotificationObserver drawingMeasuresAnew = NotificationCenter::Default().Observe(
        u"TGDBUnitsChangedNotification"_qs, [this](const Notification& heard) {
            // Other drawings can be ignored: their units are taken into account when they become
            // active.
            if (const auto db = heard.info["TGDB"].value<TGPtr<TGDB>>(); db == ActiveDrawingWindow())
                Fit(db);
        });
};

FirstValue InUnits(double& length, double millimetres)
{
    // The definition's value is copied here, before any fitting, and serves as the value for
    // inches later. The setting must therefore already be initialized when this is called.
    return {length, [metric = Millimeters2Points(millimetres), inches = length](const TGPtr<TGDB>& db) {
                return DrawingIsMetric(db) ? metric : inches;
            }};
}

FirstValue OnPaper(double& length, double millimetres)
{
    return {length, [metric = Millimeters2Points(millimetres), inches = length](const TGPtr<TGDB>& db) {
                return ScaleToGlobal(db, DrawingIsMetric(db) ? metric : inches);
            }};
}

FirstValue AsNewTexts(TGTextStyleRecord& style)
{
    const auto fit = [&style](const TGPtr<TGDB>& db) {
        const MiscPalSettings& settings = db->ToolSettings(); // the text tool itself may have the style of
                                                              // another tool at the moment
        const TGTextStyleRecord& text = settings.ownTextInfo ? *settings.ownTextInfo : settings.TextInfo();
        style.SetFont(text.Font().WithSize(style.FontSize()));
    };
    // This constructor sets no mIsFirstIn, so AreFirstInMillimetres returns false for a group with
    // such a value.
    return {[&style] { return style.Font().Name(); }, fit};
}

FirstValues::FirstValues(const char* key, std::vector<FirstValue> values, ToolSet& home)
    : mValues(std::move(values)), mGiven(Present()),
      mStored(
          [this, name = QString::fromLatin1(key) + u"IsChanged"_qs](SettingKeys& keys) {
              // The setting itself has been read by now, so a value from the file that differs
              // from the definition shows up as a change.
              NoteChanges();
              // A file without this key contains first values at a scale of 1 : 1. These do not count as
              // changed.
              if (mAreChanged && keys.IsReading() && !keys.Holds(name))
                  mAreChanged = !AreFirstInMillimetres();
              keys(name, mAreChanged);
              if (!mAreChanged)
                  mGiven = Present();
          },
          home)
{
    Follower::Default().all.push_back(this);
}

FirstValues::~FirstValues()
{
    // The follower holds plain pointers and would otherwise call a destroyed group.
    std::erase(Follower::Default().all, this);
}

void FirstValues::Fit(const TGPtr<TGDB>& db)
{
    // Needed even without a drawing, and before the loop, which would overwrite the user's values.
    NoteChanges();
    if (mAreChanged || !db)
        return;
    for (const FirstValue& value : mValues)
        value.mFit(db);
    mGiven = Present();
}

void FirstValues::Let(const std::function<void()>& tool)
{
    // Changes made by the user before this call must be noted first, or they would pass for the
    // tool's own.
    NoteChanges();
    tool();
    if (!mAreChanged)
        mGiven = Present();
}

bool FirstValues::AreFirstInMillimetres() const
{
    // Only millimetres need a test, because values in inches equal those of the definition and are
    // not noted as changed.
    static TGDB& drawing = *new TGDB;
    drawing.SetDefaultUnits(TGUnitRecord(kMillimetres, 1));
    return std::ranges::all_of(
        mValues, [](const FirstValue& value) { return value.mIsFirstIn && value.mIsFirstIn(&drawing); });
}

/// Nothing else changes the settings, so any other value than the last first value was chosen by the user.
void FirstValues::NoteChanges()
{
    // Once set, this stays set until stored settings are read.
    mAreChanged = mAreChanged || Present() != mGiven;
}

QVariantList FirstValues::Present() const
{
    QVariantList present;
    for (const FirstValue& value : mValues)
        present.append(value.mGet());
    return present;
}
