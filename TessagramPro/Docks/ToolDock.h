#pragma once

#include "TessagramPro/Docks/BaseButtonDock.h"
#include "TessagramPro/Docks/SegmentBinding.h"

#include <memory>

class QMenu;

/// A dock as a table: each row is a button, what it shows, and what a press on it does.
///
///     ToolDock({ToolDock::Segments(kInteractiveFixed, ToolMode(gRegPolyTMode)),
///               ToolDock::Number(gRgPlyChoices.NbrSides),
///               ToolDock::Segments(kByFlats, gRgPlyChoices.PolyByDia)})
///
/// The card of a tool returns these rows (ToolCard::dock), and the tool's adapter shows the dock.
class ToolDock : public BaseButtonDock
{
public:
    using Action = std::function<void(TGPtr<TGDB>)>;

    struct Row
    {
        FernButton button;
        std::function<void(FernButton&)> update;
        std::function<void(TGPtr<TGDB>, ButtonPick)> press;
        bool opensOptions = false;

        /// Dims the button if `isEnabled` returns false. A press on it then changes nothing.
        Row EnabledWhen(std::function<bool()> isEnabled) const;
        /// Calls the action after a press was handled.
        Row Then(Action action) const;
    };

    static Row Segments(const ButtonFace& face, SegmentBinding setting);
    /// Shows the number or, while the pointer is over the button, a gear. A press opens the options of the
    /// current tool.
    template <std::integral Count>
    static Row Number(const Count& setting)
    {
        return Number([&setting] { return long(setting); });
    }
    static Row Number(std::function<long()> number);
    /// The same without a number. Only shown while the tool has options.
    static Row Gear();
    static Row Help(Action help);
    /// A button with its own painter, such as a favorite.
    static Row Painted(double width, FernButton::Painter painter, Action action);

    explicit ToolDock(const std::vector<Row>& rows);
    /// To be called when the favorites in the dock have changed. A row may call it while its own press is
    /// handled.
    void SetRows(const std::vector<Row>& rows);

    /// Handles a press on the button under the unsnapped pointer. Returns false if there is none, so that the
    /// tool gets the press. The adapter updates the hover feedback after every press, so the new state is
    /// visible at once.
    bool Press(TGPtr<TGDB> db);
    /// Shows the same buttons as a menu with text, for the keyboard and for screen readers. Returns when the
    /// menu is closed.
    void ChooseInMenu(TGPtr<TGDB> db);

    void SetButton(short index) override;

private:
    bool Press(TGPtr<TGDB> db, ButtonPick pick);
    void AddToMenu(QMenu& menu, short index);

    std::vector<Row> mRows;
};

template <typename Dock>
std::unique_ptr<ToolDock> MakeDock()
{
    return std::make_unique<Dock>();
}
