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
/// A tool gives the rows on its card, and its adapter does the rest.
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

        /// Else it is dimmed. A press still counts.
        Row EnabledWhen(std::function<bool()> isEnabled) const;
        /// After the press has done its work.
        Row Then(Action action) const;
    };

    static Row Segments(const ButtonFace& face, SegmentBinding setting);
    /// Shows the setting, and the gear while the pointer is over it. It opens the options of the current
    /// tool.
    template <std::integral Count>
    static Row Number(const Count& setting)
    {
        return Number([&setting] { return long(setting); });
    }
    static Row Number(std::function<long()> number);
    /// The same without a number, and there while the tool has options.
    static Row Gear();
    static Row Help(Action help);
    /// A button with a look of its own, such as a favourite.
    static Row Painted(double width, FernButton::Painter painter, Action action);

    explicit ToolDock(const std::vector<Row>& rows);
    /// For a dock whose favourites have changed. A row's own press may call it.
    void SetRows(const std::vector<Row>& rows);

    /// Does what the button under the unsnapped pointer stands for. False when there is none: the press is
    /// the tool's. The adapter hovers anew after every press, so the new state shows at once.
    bool Press(TGPtr<TGDB> db);
    /// The same buttons for the keyboard and for screen readers: a menu that says in words what they stand
    /// for. Returns when it has closed.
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
