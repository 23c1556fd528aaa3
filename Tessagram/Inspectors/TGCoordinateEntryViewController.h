#pragma once

#include "Platform/Input/HeldKeys.h"
#include "Tessagramdb/Edit/TGCoordinateData.h"
#include "Tessagramdb/Forms/FormPane.h"

#include <array>
#include <memory>

class QKeyEvent;
class QLabel;

/// Options for typing the coordinates of the point that a tool will place next. Typing locks a value, U
/// unlocks it, and locked values have bold labels. The tool shares the coordinate data, which constrains its
/// points.
class TGCoordinateEntryViewController : public FormPane
{
public:
    TGCoordinateEntryViewController();

    std::shared_ptr<TGCoordinateData> coordinateData() const { return mData; }
    /// Called with the point when it has been entered: by Return, or when no value is left to type. Keys
    /// pressed since then are held back until the tool has started.
    using Entered = std::function<void(const TGPoint&, std::shared_ptr<Platform::HeldKeys>)>;
    void whenEntered(Entered action) { mEntered = std::move(action); }
    /// After something was typed, a click on the canvas also enters the point, wherever it is.
    void enterAtClickOn(QWidget& canvas) { canvas.installEventFilter(this); }
    /// Shows the coordinate data: its offsets or, while they are 0, the anchor.
    void dataToFields();
    /// Moves the keyboard focus to the field that was last typed in.
    bool becomeKeyResponder();

protected:
    void DidRefresh() override { showLockSettings(); }
    void showEvent(QShowEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    struct Component
    {
        TGUnitTextField* field = nullptr;
        QLabel* label = nullptr;
    };

    FormRow& addComponent(ELock lock, const FormName& name, TGUnitType type, double& value);
    void showLockSettings();
    void holdKeys();
    void enter();
    bool unlocks(ELock lock, const QKeyEvent& key);
    TGPoint enteredPoint() const;

    const std::shared_ptr<TGCoordinateData> mData = std::make_shared<TGCoordinateData>();
    std::array<Component, 6> mComponents; ///< indexed by ELock
    ELock mActive = kLockDX;
    bool mShowsDelta = false;
    Entered mEntered;
    std::shared_ptr<Platform::HeldKeys> mHeldKeys;
};
