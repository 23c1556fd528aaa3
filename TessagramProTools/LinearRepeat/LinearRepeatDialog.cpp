#include "TessagramProTools/LinearRepeat/LinearRepeatDialog.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "TessagramProTools/LinearRepeat/RepeatSettings.h"
#include "TessagramProTools/PlugIn.h"
#include "Tessagramdb/DB/TGDB.h"

#include <QMouseEvent>

namespace {

/// The favourites as the tool's dock shows them.
class LinearRepeatView : public FernSampleView
{
public:
    explicit LinearRepeatView(std::function<void(long)> picked)
        : FernSampleView(kLeastSize), mPicked(std::move(picked))
    {
        setAttribute(Qt::WA_OpaquePaintEvent, false);
    }

    void setSetup(const FavoriteRepeats& favorites)
    {
        constexpr int kMargin = 12;
        mStrip.SetRows(favorites.Buttons(db()));
        setMinimumWidth(std::max(kLeastSize.width(), int(mStrip.TotalButtonWidth()) + 2 * kMargin));
        update();
    }

private:
    static constexpr QSize kLeastSize{300, 50};

    /// Buttons stand on the window, not on paper.
    void drawRect() override
    {
        if (db())
            drawMyContent();
    }

    void drawMyContent() override
    {
        const QTransform upwards = TranslateScale(0, height(), 1, -1);
        mStrip.DrawButtons(bounds(), mHovered, Platform::GraphicsContext::Current(), &upwards);
    }

    ButtonPick MouseInSetup(const QMouseEvent& event) const
    {
        ButtonPick pick;
        mStrip.PickButton(bounds(), {event.position().x(), height() - event.position().y()}, pick);
        return pick;
    }
    void Hover(ButtonPick pick)
    {
        if (std::exchange(mHovered, pick) != pick)
            update();
    }
    void mouseMoveEvent(QMouseEvent* event) override { Hover(MouseInSetup(*event)); }
    void leaveEvent(QEvent*) override { Hover({}); }
    void mousePressEvent(QMouseEvent* event) override
    {
        if (const ButtonPick pick = MouseInSetup(*event); !pick.NoButtonPicked())
            mPicked(pick.button);
    }

    std::function<void(long)> mPicked;
    ToolDock mStrip{std::vector<ToolDock::Row>()};
    ButtonPick mHovered;
};

} // namespace

LinearRepeatDialog::LinearRepeatDialog(TGPtr<TGDB> db)
    : FWDialog(db, GetLocalizedNSString(u"Linear Repeat Tool"_qs))
{
    mSetup.ReadIn();
    aRepeatSet& set = Edit(gRepeat);
    ScaledLength({"mOffsetText", "Spacing:"}, set.ToScale,
                 {[&set] { return set.Length; }, [&set, db](double typed) { set.SetLength(db, typed); }},
                 {[&set] { return set.OnPaperL; }, [&set, db](double typed) { set.SetOnPaperL(db, typed); }},
                 set.SizeUnit);
    AddPresets();
    AddFavorites();
    Help([db] { ShowToolHelp(db); });
}

void LinearRepeatDialog::AddPresets()
{
    constexpr int kPresets = 5;
    constexpr double kInches = 0.05;
    const bool metric = DrawingIsMetric(db());
    const double step = metric ? Millimeters2Points(1) : Inches2Points(kInches);
    line({"presets", "On paper:"}, [this, metric, step] {
        for (int number = 1; number <= kPresets; ++number) {
            const auto choose = [this, step, number] {
                gRepeat.SetOnPaperL(db(), step * number);
                gRepeat.ToScale = false;
                PlayClosePolySnd();
            };
            const QString title =
                metric ? u"%1 mm"_qs.arg(number) : QLocale().toString(kInches * number, 'f', 2) + u'"';
            button({u"mRepeat%1Btn"_qs.arg(number), title}, choose).Tip(u"Reset"_qs);
        }
    });
}

void LinearRepeatDialog::AddFavorites()
{
    auto* const strip = new LinearRepeatView(
        [this](long index) { Act([&] { ChooseFavoriteRepeat(mSetup.GetSetup(index)); }); });
    strip->setDb(db());
    custom({"mSampleBox", "Favorites:"}, strip, [this, strip] { strip->setSetup(mSetup); });
    line({"favorites", " "}, [this] {
        button({"mAddSetupBtn", "Add"}, [this] {
            if (MatchingSetup() == FavoriteRepeats::kNone)
                mSetup.AddSetup(gRepeat.GetBaseOffset(db()));
        }).EnabledWhen([this] { return MatchingSetup() == FavoriteRepeats::kNone; });
        button({"mDeleteSetupBtn", "Delete"}, [this] {
            mSetup.DeleteSetup(MatchingSetup());
        }).EnabledWhen([this] { return MatchingSetup() != FavoriteRepeats::kNone; });
    });
}

long LinearRepeatDialog::MatchingSetup() const
{
    return mSetup.MatchingOffset(gRepeat.GetBaseOffset(db()));
}
