#pragma once

#include "Tessagramdb/Forms/Form.h"

#include <QDialog>

class QDialogButtonBox;

/// A modal form: the program waits until the user answers; see Form.h. As in every form, controls store their
/// values immediately, so bind them to a Copy or call Edit first. OK and Cancel are below the rows.
///
/// A dialog with controls of its own overrides the three virtual functions that transfer their values, and
/// calls the base class in each.
class BMDialogBase : public QDialog, public Form
{
public:
    /// The return values of runModal.
    enum Response { kCancelled = 0, kAccepted = 1 };

    /// The name of the window is also the name of its string table, and the key under which its position on
    /// the screen is stored.
    explicit BMDialogBase(const QString& windowName, const QString& title = {},
                          Arrangement arrangement = Rows);

    /// Returns a copy for the controls, which lives as long as the dialog. OK writes it back if it has
    /// changed.
    template <typename T>
    T& Copy(T& variable)
    {
        return Copy([&variable] { return variable; }, [&variable](const T& value) { variable = value; });
    }
    /// The same for a preference, PREFERRED(Name), or for any getter and setter.
    template <typename Get, typename Set>
    auto& Copy(Get get, Set set)
    {
        const auto copy = std::make_shared<std::decay_t<decltype(get())>>(get());
        mOnOK.push_back([copy, before = *copy, set] {
            if (!(*copy == before))
                set(*copy);
        });
        return *copy;
    }
    /// The same for the length of a tool in the form's drawing.
    double& Copy(const PreferredLength& length);
    /// Returns the variable itself, for settings that must take effect while the dialog is open. Cancel
    /// restores the value that it has now; OK and the window's close button keep the new value.
    template <typename T>
    T& Edit(T& variable)
    {
        mOnCancel.push_back([&variable, before = variable] { variable = before; });
        return variable;
    }

    /// OK and Cancel, to add other buttons or change them. A dialog with a layout of its own inserts them
    /// there.
    QDialogButtonBox* Buttons();

    /// Runs the dialog. The keyboard focus is on `control`, or else on the first field.
    int runModal(QWidget* control = nullptr);
    /// Whether Cancel or Escape ended the dialog. False for the close button.
    bool Cancelled() const { return mWasCancelled; }

    void okAction();
    void cancelAction();

protected:
    /// Returning false keeps the dialog open.
    virtual bool ValidateValues() { return true; }
    virtual void valuesToDialog() { mValuesAreInDialog = true; }
    virtual void valuesFromDialog() { mValuesAreInDialog = false; }
    /// Shows the window and waits for the answer.
    virtual int PlaceAndRun();

    // Overridden for the keys and buttons of the window itself.
    void accept() override { okAction(); }
    void reject() override { cancelAction(); }
    void closeEvent(QCloseEvent* event) override;

private:
    QString mName;
    QDialogButtonBox* mButtons = nullptr;
    std::vector<std::function<void()>> mOnOK;
    std::vector<std::function<void()>> mOnCancel;
    bool mValuesAreInDialog = false;
    bool mWasCancelled = false;
};
