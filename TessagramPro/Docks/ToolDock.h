#pragma once

#include "TessagramPro/Docks/BaseButtonDock.h"
#include "TessagramPro/Docks/SegmentBinding.h"

#include <memory>

/// A dock as a table: each row is a button, what it shows, and what a press on it does.
///
///     struct RegPolyBtnDock : ToolDock
///     {
///         RegPolyBtnDock() : ToolDock({
///             Segments(kInteractiveFixed, ToolMode(gRegPolyTMode)),
///             Number(gRgPlyChoices.NbrSides, RegPolyDialog),
///             Segments(kByFlats, gRgPlyChoices.PolyByDia),
///             Gear(RegPolyDialog),
///         }) {}
///     };
///
/// The tool names it among its procedures, `.dock = MakeDock<RegPolyBtnDock>`, and its adapter does the rest.
class ToolDock : public BaseButtonDock
{
public:
    using Action = std::function<void(TGPtr<TGDB>)>;

    struct Row
    {
        FernButton button;
        std::function<void(FernButton&)> update;
        std::function<void(TGPtr<TGDB>, ButtonPick)> press;

        /// Else it is dimmed. A press still counts.
        Row EnabledWhen(std::function<bool()> isEnabled) const;
        /// After the press has done its work.
        Row Then(Action action) const;
    };

    static Row Segments(const ButtonFace& face, SegmentBinding setting);
    /// Shows the setting, and the gear while the pointer is over it.
    template <std::integral Count>
    static Row Number(const Count& setting, Action options)
    {
        return Number([&setting] { return long(setting); }, std::move(options));
    }
    static Row Number(std::function<long()> number, Action options);
    /// Without a procedure it is not there.
    static Row Gear(Action options);
    /// For the options procedure of the current tool, and there while that has one.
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

    void SetButton(short index) override;

private:
    std::vector<Row> mRows;
};

template <typename Dock>
std::unique_ptr<ToolDock> MakeDock()
{
    return std::make_unique<Dock>();
}
