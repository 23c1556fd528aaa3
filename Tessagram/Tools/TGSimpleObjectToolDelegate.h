#pragma once

#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Edit/TGToolDelegateEditHandler.h"
#include "Tessagramdb/Object/TGObject.h"

#include <functional>

class TGSimpleObjectToolDelegate;

/// A tool whose one object is fixed by a few points.
struct SimpleTool
{
    using EditHandlerMaker =
        std::function<std::shared_ptr<TGToolDelegateEditHandler>(TGSimpleObjectToolDelegate&)>;

    size_t points;
    /// From the points so far, with the pointer for those that are missing; empty while they give nothing.
    TGObject (*build)(TGSimpleObjectToolDelegate& entry) = nullptr;
    EditHandlerMaker editHandler;
    std::unique_ptr<QWidget> (*options)() = nullptr;

    /// It is its own factory for a BuiltInTool.
    std::shared_ptr<TGDrawingToolBase> operator()() const;
};

/// Runs a SimpleTool, and gives its object the tool's attributes. A tool that has to remember something, or
/// that picks, derives from it.
class TGSimpleObjectToolDelegate : public TGBuiltInToolDelegate
{
public:
    explicit TGSimpleObjectToolDelegate(SimpleTool description) : mDescription(std::move(description)) {}

    TGObjectList createObjects(TGDrawingPhase phase) override;
    bool isDone() override { return placed() >= mDescription.points; }
    std::shared_ptr<TGToolDelegateEditHandler> createEditHandler() override;
    std::unique_ptr<QWidget> toolSettingsViewController() override;

protected:
    virtual TGObject createObject() { return mDescription.build(*this); }
    /// Shows what a click would take.
    virtual void showPreEdit() {}

private:
    const SimpleTool mDescription;
};

/// The fields of the edit bar: `TypedAs<TGRadiusEditHandler>("Edit - Circle", TGCircleToolMode::radius)`.
template <typename Handler, typename... Arguments>
SimpleTool::EditHandlerMaker TypedAs(const char* title, Arguments... arguments)
{
    return [=](TGSimpleObjectToolDelegate& entry) {
        return std::make_shared<Handler>(EditBarText(QString::fromUtf8(title)), entry.db(), &entry,
                                         arguments...);
    };
}
