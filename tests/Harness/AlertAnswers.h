#pragma once

#include <QObject>
#include <QStringList>

/// Answers the alerts that the program shows during the lifetime of this object: one button title for each
/// alert, in order, or "Return" to press that key. An alert without that button, or without an answer left,
/// is closed and fails the test.
class AlertAnswers : public QObject
{
public:
    explicit AlertAnswers(const QStringList& buttons = {});
    ~AlertAnswers() override;

    /// The text of each alert, with its informative text on a separate line, and the buttons that were
    /// offered.
    const QStringList& Texts() const { return mTexts; }
    const QStringList& Buttons() const { return mButtons; }

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void Answer(class QMessageBox& alert);

    QStringList mAnswers;
    QStringList mTexts;
    QStringList mButtons;
};
