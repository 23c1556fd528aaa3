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
///     ActiveDock<RegPolyBtnDock> gRegPolyBtnDock;
///
///     gRegPolyBtnDock.Activate(active);                    // in the activate procedure
///     gRegPolyBtnDock.Draw(db, env);                       // last in the hover picture
///     if (gRegPolyBtnDock.Press(db)) return true;          // first in the press procedure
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

/// A tool's dock, which exists while the tool is active. Without it nothing is drawn or picked.
template <typename Dock>
class ActiveDock
{
public:
    void Activate(bool active)
    {
        if (!active)
            mDock.reset();
        else if (!mDock)
            mDock = std::make_shared<Dock>();
    }

    void Draw(TGPtr<TGDB> db, TGStrokeworks* env) const
    {
        if (mDock)
            mDock->Draw(db, env);
    }
    /// Tools show no ghost then.
    bool IsUnderPointer(TGPtr<TGDB> db) const { return mDock && !mDock->Pick(db).NoButtonPicked(); }
    bool Press(TGPtr<TGDB> db) const
    {
        const std::shared_ptr<Dock> dock = mDock; // the tool may be put down while its dialog is open
        return dock && dock->Press(db);
    }

    explicit operator bool() const { return bool(mDock); }
    Dock* operator->() const { return mDock.get(); }

private:
    std::shared_ptr<Dock> mDock;
};
