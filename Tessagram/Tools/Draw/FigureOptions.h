/*
 * Builds the settings strip of a figure tool and keeps its first button in step with the figure.
 * The strip follows the tool's change notification, and a refresh picks the button's title from
 * whether the figure is closed. Both buttons are enabled only during an editing session and enter
 * a confirmed point before they act.
 */
#pragma once

#include "Tessagram/Tools/Draw/FigureTool.h"
#include "Tessagramdb/Forms/FormPane.h"

#include <QPushButton>

/// The Tool Settings of a FigureTool. They start with a button that closes or opens the figure, and one that
/// finishes it.
template <typename Figure>
class FigureOptions : public FormPane
{
public:
    struct CloseButton
    {
        QString closeTitle;
        QString openTitle;
        std::function<void()> action;
    };

    FigureOptions(const QString& table, std::shared_ptr<FigureTool<Figure>> tool, CloseButton close)
        : FormPane(table, Strip), mTool(std::move(tool)), mClose(std::move(close))
    {
        Follow(mTool->changeNotification());
        const auto isEditing = [this] { return mTool->inEditingSession(); };
        const auto closeOrOpen = [this] {
            // Comes first, so that the action works on the figure with that point.
            mTool->enterConfirmedPt();
            mClose.action();
        };
        const auto finish = [this] {
            mTool->enterConfirmedPt();
            mTool->completeEditing();
        };
        // Kept because DidRefresh changes the title later.
        mCloseButton = static_cast<QPushButton*>(
            button({"closeButton", mClose.closeTitle}, closeOrOpen).EnabledWhen(isEditing).Control());
        button({"finishButton", "Finish"}, finish).EnabledWhen(isEditing);
    }

private:
    void DidRefresh() override
    {
        const bool isClosed = std::as_const(*mTool).figure().Closed();
        mCloseButton->setText(Text(isClosed ? mClose.openTitle : mClose.closeTitle));
    }

    const std::shared_ptr<FigureTool<Figure>> mTool;
    const CloseButton mClose;
    QPushButton* mCloseButton = nullptr;
};
