/*
 * Shows a tool's favorites in its dialog as a strip of dock buttons, with push buttons to add and
 * delete. The strip takes its rows from the caller's `buttons` function, and a click on it goes
 * through the dialog's Act to `choose`. Add and Delete are enabled in turn, depending on whether
 * `matching` finds the current settings in the list.
 */
#include "TessagramPro/Dialogs/FavoriteRows.h"

#include "Strokeworks/TGStrokeworks.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"

#include <QMouseEvent>

namespace {

class FavoriteStrip : public FernSampleView
{
public:
    explicit FavoriteStrip(std::function<void(long)> picked)
        : FernSampleView(kLeastSize), mPicked(std::move(picked))
    {
        // The base class declares the view opaque. This one does not erase, so Qt must paint the
        // background first.
        setAttribute(Qt::WA_OpaquePaintEvent, false);
    }

    void SetRows(const std::vector<ToolDock::Row>& rows)
    {
        constexpr int kMargin = 12;
        mStrip.SetRows(rows);
        // Buttons 400 wide need 424 with both margins; buttons 200 wide need 224, so the least
        // width of 300 applies.
        setMinimumWidth(std::max(kLeastSize.width(), int(mStrip.TotalButtonWidth()) + 2 * kMargin));
        update();
    }

private:
    static constexpr QSize kLeastSize{300, 50};

    /// Buttons are shown on the background of the window, not on paper.
    void drawRect() override
    {
        if (db())
            drawMyContent();
    }

    void drawMyContent() override
    {
        // Turns the y axis upward for the buttons. PickAt must flip the pointer in the same way:
        // in a strip 50 high, a y of 10 becomes 40.
        const QTransform upwards = TranslateScale(0, height(), 1, -1);
        mStrip.DrawButtons(bounds(), mHovered, Platform::GraphicsContext::Current(), &upwards);
    }

    ButtonPick PickAt(const QMouseEvent& event) const
    {
        ButtonPick pick;
        mStrip.PickButton(bounds(), {event.position().x(), height() - event.position().y()}, pick);
        return pick;
    }
    void Hover(ButtonPick pick)
    {
        // Repaints only if the pointer has moved to another button or off the buttons.
        if (std::exchange(mHovered, pick) != pick)
            update();
    }
    void mouseMoveEvent(QMouseEvent* event) override { Hover(PickAt(*event)); }
    void leaveEvent(QEvent*) override { Hover({}); }
    void mousePressEvent(QMouseEvent* event) override
    {
        if (const ButtonPick pick = PickAt(*event); !pick.NoButtonPicked())
            mPicked(pick.button);
    }

    std::function<void(long)> mPicked;
    ToolDock mStrip{std::vector<ToolDock::Row>()};
    ButtonPick mHovered;
};

} // namespace

// The functions are copied into the rows, so `actions` may be a temporary, but what they refer to
// must live as long as the dialog.
void AddFavoriteRows(FWDialog& dialog, const FavoriteActions& actions)
{
    const auto isFavorite = [matching = actions.matching] { return matching() >= 0; };
    auto* const strip = new FavoriteStrip(
        [&dialog, choose = actions.choose](long index) { dialog.Act([&] { choose(index); }); });
    strip->setDb(dialog.db());
    dialog.custom({"mSampleBox", "Favorites:"}, strip,
                  [strip, buttons = actions.buttons] { strip->SetRows(buttons()); });
    dialog.line({"favorites", " "}, [&] {
        dialog
            .button({"mAddSetupBtn", "Add"},
                    [add = actions.add, isFavorite] {
                        // Tested again at the click, so that settings already in the list are not
                        // added twice.
                        if (!isFavorite())
                            add();
                    })
            .EnabledWhen([isFavorite] { return !isFavorite(); });
        dialog
            .button({"mDeleteSetupBtn", "Delete"},
                    [remove = actions.remove, matching = actions.matching] { remove(matching()); })
            .EnabledWhen(isFavorite);
    });
}
