#pragma once

#include "Platform/Input/HeldKeys.h"
#include "Tessagramdb/Edit/TGCoordinateData.h"
#include "Tessagramdb/Forms/FormPane.h"

#include <array>
#include <memory>

class QKeyEvent;
class QLabel;

/// A strip of options in which the user fixes the point that a tool is about to place. Typing locks a value,
/// U unlocks it, and locked values have bold labels. The tool shares the record and constrains its points by
/// it.
class TGCoordinateEntryViewController : public FormPane
{
public:
    TGCoordinateEntryViewController();

    std::shared_ptr<TGCoordinateData> coordinateData() const { return mData; }
    /// Called with the point once it is entered: by Return, or by the value that leaves nothing open. The
    /// keys that were pressed since wait for the tool to begin.
    using Entered = std::function<void(const TGPoint&, std::shared_ptr<Platform::HeldKeys>)>;
    void whenEntered(Entered action) { mEntered = std::move(action); }
    /// After something was typed, a click there enters the point too, wherever it falls.
    void enterAtClickOn(QWidget& canvas) { canvas.installEventFilter(this); }
    /// Shows the record: its offsets, or the anchor while they are 0.
    void dataToFields();
    /// Puts the keyboard into the field that was typed in last.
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
    std::array<Component, 6> mComponents; ///< by ELock
    ELock mActive = kLockDX;
    bool mShowsDelta = false;
    Entered mEntered;
    std::shared_ptr<Platform::HeldKeys> mHeldKeys;
};
