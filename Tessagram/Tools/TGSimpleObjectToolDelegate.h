#pragma once

#include "Tessagram/Tools/BuiltInTools.h"
#include "Tessagram/Tools/TGDrawingTool.h"
#include "Tessagramdb/Edit/TGToolDelegateEditHandler.h"
#include "Tessagramdb/Object/TGObject.h"

#include <functional>

class TGSimpleObjectToolDelegate;

/// What Shift does while a SimpleTool draws.
enum class ShiftKind {
    angle,          ///< constrains the angle from the previous point
    angleFromFirst, ///< constrains the angle from the first point
    square,         ///< with the last point, makes the object as high as it is wide
};

/// A tool that makes a single object from a few points.
struct SimpleTool
{
    using EditHandlerMaker =
        std::function<std::shared_ptr<TGToolDelegateEditHandler>(TGSimpleObjectToolDelegate&)>;

    size_t points;
    /// Builds the object from the points so far. The pointer's position is used for missing points. Returns
    /// an empty object if they define none.
    TGObject (*build)(TGSimpleObjectToolDelegate& entry) = nullptr;
    EditHandlerMaker editHandler;
    ShiftKind shift = ShiftKind::angle;
    std::unique_ptr<QWidget> (*options)() = nullptr;

    /// Creates the tool. This lets a SimpleTool serve as the factory of a BuiltInTool.
    std::shared_ptr<TGDrawingToolBase> operator()() const;
};

/// Runs a SimpleTool, and applies the tool's attributes to its object. Derive from this class for a tool that
/// has its own state, or picks objects.
class TGSimpleObjectToolDelegate : public TGBuiltInToolDelegate
{
public:
    explicit TGSimpleObjectToolDelegate(SimpleTool description) : mDescription(std::move(description)) {}

    TGObjectList createObjects(TGDrawingPhase phase) override;
    bool isDone() override { return placed() >= mDescription.points; }
    TGPoint constrainPoint(TGPoint wanted) override;
    std::shared_ptr<TGToolDelegateEditHandler> createEditHandler() override;
    std::unique_ptr<QWidget> toolSettingsViewController() override;

protected:
    virtual TGObject createObject() { return mDescription.build(*this); }
    /// Highlights what a click would pick.
    virtual void showPreEdit() {}

private:
    const SimpleTool mDescription;
};

/// Makes the fields of the edit bar: `TypedAs<TGRadiusEditHandler>("Edit - Circle",
/// TGCircleToolMode::radius)`.
template <typename Handler, typename... Arguments>
SimpleTool::EditHandlerMaker TypedAs(const char* title, Arguments... arguments)
{
    return [=](TGSimpleObjectToolDelegate& entry) {
        return std::make_shared<Handler>(EditBarText(QString::fromUtf8(title)), entry.db(), &entry,
                                         arguments...);
    };
}
