#pragma once

#include <QDialog>
#include <QString>

/// The base of dialogs that stop the program until the user answers. A dialog makes its controls in its
/// constructor, and moves its values to and from them in the three functions below, which it extends.
class BMDialogBase : public QDialog
{
public:
    /// What runModal answers.
    enum Response { kCancelled = 0, kAccepted = 1 };

    /// The window's place on the screen is remembered by its name.
    explicit BMDialogBase(const QString& windowName);

    /// Runs the dialog, with the keyboard on the control.
    int runModal(QWidget* control = nullptr);

    void okAction();
    void cancelAction();

protected:
    /// False keeps the dialog open.
    virtual bool ValidateValues() { return true; }
    virtual void valuesToDialog() { mValuesAreInDialog = true; }
    virtual void valuesFromDialog() { mValuesAreInDialog = false; }

    // The keys and buttons of the window itself.
    void accept() override { okAction(); }
    void reject() override { cancelAction(); }

private:
    QString mName;
    bool mValuesAreInDialog = false;
};
