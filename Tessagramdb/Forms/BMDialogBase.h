#pragma once

#include "Tessagramdb/Forms/Form.h"

#include <QDialog>

class QDialogButtonBox;

/// A form that stops the program until the user answers; see Form.h. Its controls store at once, as in every
/// form, so bind them to a Copy or to what Edit has noted. OK and Cancel stand below the rows.
///
/// A dialog with controls of its own moves their values in the three virtual functions, which it extends.
class BMDialogBase : public QDialog, public Form
{
public:
    /// What runModal answers.
    enum Response { kCancelled = 0, kAccepted = 1 };

    /// The window's name is that of its string table; its place on the screen is remembered by it.
    explicit BMDialogBase(const QString& windowName, const QString& title = {},
                          Arrangement arrangement = Rows);

    /// A copy for the controls, which lives as long as the dialog. OK hands it back if it has changed.
    template <typename T>
    T& Copy(T& variable)
    {
        return Copy([&variable] { return variable; }, [&variable](const T& value) { variable = value; });
    }
    /// The same of a preference, PREFERRED(Name), or of any getter and setter.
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
    /// The same of a length for a tool in the form's drawing.
    double& Copy(const PreferredLength& length);
    /// The variable itself, for settings that others follow while the dialog runs. Cancel puts it back as it
    /// is now; OK and the window's close button keep it.
    template <typename T>
    T& Edit(T& variable)
    {
        mOnCancel.push_back([&variable, before = variable] { variable = before; });
        return variable;
    }

    /// OK and Cancel, to add to or to change; a dialog that arranges itself puts them into its layout.
    QDialogButtonBox* Buttons();

    /// Runs the dialog, with the keyboard on the control, or else in the first field.
    int runModal(QWidget* control = nullptr);
    /// By Cancel or Escape, not by the close button.
    bool Cancelled() const { return mWasCancelled; }

    void okAction();
    void cancelAction();

protected:
    /// False keeps the dialog open.
    virtual bool ValidateValues() { return true; }
    virtual void valuesToDialog() { mValuesAreInDialog = true; }
    virtual void valuesFromDialog() { mValuesAreInDialog = false; }
    /// Puts the window on the screen and waits for the answer.
    virtual int PlaceAndRun();

    // The keys and buttons of the window itself.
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
