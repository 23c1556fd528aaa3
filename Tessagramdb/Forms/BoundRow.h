#pragma once

#include "Tessagramdb/Forms/Form.h"

#include <QPointer>

/// The base class of the kit's rows that have a value. Their controls must only report changes made by the
/// user.
template <typename T>
class BoundRow : public FormRow
{
protected:
    BoundRow(Form& form, QWidget* control, FormValue<T> value)
        : FormRow(form, control), mValue(std::move(value))
    {
    }

    /// `value` is empty for a mixed state, and if the control is not available.
    virtual void ShowValue(const std::optional<T>& value) = 0;

    bool IsAvailable() const override { return !mValue.NeedsDrawing() || mForm.db(); }

    template <typename Sender, typename Signal, typename Slot>
    void On(Sender* sender, Signal signal, Slot slot)
    {
        QObject::connect(sender, signal, mForm.mWatcher.get(), slot);
    }

    /// Stores a value chosen by a click, after ending other edits. The row may be destroyed afterwards.
    void Choose(T value, bool midGesture = false)
    {
        mForm.Act([&] { Write(value, midGesture); });
    }

    /// Stores a value that was typed. The row may be destroyed afterwards.
    void Enter(T value)
    {
        if (!mForm.mIsRefreshing && Write(value, false))
            mForm.Refresh();
    }

private:
    void Show() final { ShowValue(IsAvailable() ? mValue.Read(mForm.db().Get()) : std::nullopt); }

    /// Returns false if the form was destroyed by the change.
    bool Write(const T& value, bool midGesture)
    {
        const QPointer<QObject> isAlive = mForm.mWatcher.get();
        mForm.mIsMidGesture = midGesture;
        if (IsAvailable())
            FormValue<T>(std::as_const(mValue)).Store(mForm.db().Get(), value);
        if (isAlive)
            mForm.mIsMidGesture = false;
        return isAlive;
    }

    FormValue<T> mValue;
};
