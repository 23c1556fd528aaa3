/*
 * Watches all events of the application for message boxes that appear, notes their texts and
 * buttons, and answers them from a list. Each alert takes one answer from the front of the list,
 * so the answers must stand in the order of the alerts.
 */
#include "Harness/AlertAnswers.h"

#include <gtest/gtest.h>

#include <QApplication>
#include <QKeyEvent>
#include <QMessageBox>
#include <QPushButton>
#include <QTimer>

AlertAnswers::AlertAnswers(const QStringList& buttons) : mAnswers(buttons)
{
    qApp->installEventFilter(this);
}

AlertAnswers::~AlertAnswers()
{
    // An answer left over means that an expected alert never came.
    EXPECT_TRUE(mAnswers.isEmpty()) << "no alert came for " << qPrintable(mAnswers.join(", "));
}

bool AlertAnswers::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::Show) {
        // The answer waits until the event loop runs again, when the alert is completely shown. If
        // the alert is deleted before that, the timer does nothing.
        if (auto* const alert = qobject_cast<QMessageBox*>(watched))
            QTimer::singleShot(0, alert, [this, alert] { Answer(*alert); });
    }
    // The event still has to reach its receiver.
    return false;
}

void AlertAnswers::Answer(QMessageBox& alert)
{
    // Everything is noted before the answer, which may close the alert.
    const QString& details = alert.informativeText();
    mTexts.append(details.isEmpty() ? alert.text() : alert.text() + '\n' + details);
    QStringList titles;
    for (const QAbstractButton* button : alert.buttons())
        titles.append(button->text());
    mButtons.append(titles.join(", "));

    const QString answer = mAnswers.isEmpty() ? QString() : mAnswers.takeFirst();
    if (answer == "Return") {
        QKeyEvent press(QEvent::KeyPress, Qt::Key_Return, Qt::NoModifier);
        QApplication::sendEvent(&alert, &press);
        return;
    }
    for (QAbstractButton* button : alert.buttons()) {
        if (button->text() == answer) {
            button->click();
            return;
        }
    }
    ADD_FAILURE() << "no answer for the alert: " << qPrintable(mTexts.last());
    // Without this the alert would wait for a click forever, and the test with it.
    alert.done(QMessageBox::Rejected);
}
