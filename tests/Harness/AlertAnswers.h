#pragma once

#include <QObject>
#include <QStringList>

/// Answers the alerts that the program shows as long as this lives: one button title for each alert, in turn.
/// An alert without that button, and one more than there are answers, are closed and fail the test.
class AlertAnswers : public QObject
{
public:
    explicit AlertAnswers(const QStringList& buttons = {});
    ~AlertAnswers() override;

    /// What the alerts said, with the informative text on a line of its own, and the buttons that they had.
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
