/*
 * Builds the favorites part of a dialog: a strip of buttons drawn by a ToolDock, above an Add and
 * a Delete button. The strip turns a press into a button index and hands it to the choose action
 * within dialog.Act. The row's callback fetches the buttons again through the actions, so the
 * strip itself knows nothing of the list behind them.
 */
#include "TessagramProTools/Favorites/FavoriteRows.h"

#include "Tessagramdb/DB/TGDB.h"

#include <QMouseEvent>

namespace {

/// The favourites as the tool's dock shows them.
class FavoriteStrip : public FernSampleView
{
public:
    explicit FavoriteStrip(std::function<void(long)> picked)
        : FernSampleView(kLeastSize), mPicked(std::move(picked))
    {
        // drawRect fills no background, so Qt must not assume that the strip covers all its
        // pixels.
        setAttribute(Qt::WA_OpaquePaintEvent, false);
    }

    void Show(const std::vector<ToolDock::Row>& buttons)
    {
        constexpr int kMargin = 12;
        mStrip.SetRows(buttons);
        // Buttons 400 wide give a minimum of 424; a few narrow ones leave it at 300.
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
        // The dock's v axis points up here: in a strip 50 high, 10 becomes 40. MouseInSetup flips
        // the pointer in the same way, and the two must agree.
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
        // Repaints only when the pick differs from the previous one, not at every mouse move.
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

void AddFavoriteRows(FWDialog& dialog, const FavoriteActions& actions)
{
    // The callbacks run after this function has returned, so they copy the actions. The dialog is
    // held by reference and must outlive them.
    auto* const strip =
        new FavoriteStrip([&dialog, actions](long index) { dialog.Act([&] { actions.choose(index); }); });
    strip->setDb(dialog.db());
    dialog.custom({"mSampleBox", "Favorites:"}, strip, [strip, actions] { strip->Show(actions.buttons()); });
    dialog.line({"favorites", " "}, [&] {
        dialog
            .button({"mAddSetupBtn", "Add"},
                    [actions] {
                        // Asked again at the click, so that an equal favorite isn't added twice.
                        if (actions.matching() < 0)
                            actions.add();
                    })
            .EnabledWhen([actions] { return actions.matching() < 0; });
        dialog.button({"mDeleteSetupBtn", "Delete"}, [actions] { actions.remove(actions.matching()); })
            .EnabledWhen([actions] { return actions.matching() >= 0; });
    });
}
