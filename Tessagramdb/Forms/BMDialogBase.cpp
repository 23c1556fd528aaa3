#include "Tessagramdb/Forms/BMDialogBase.h"

#include "BMUtilities/SystemExtensions.h"
#include "Tessagramdb/Forms/FormWidgets.h"
#include "Tessagramdb/Forms/ScrollingPage.h"
#include "Tessagramdb/Forms/WindowPlace.h"
#include "Tessagramdb/Preferences/PreferredLength.h"

#include <QBoxLayout>
#include <QCloseEvent>
#include <QDialogButtonBox>
#include <QLineEdit>
#include <QPushButton>
#include <QTimer>

namespace {

/// Makes the rows scroll. They are the first item of the layout.
void LetRowsScroll(QBoxLayout& layout)
{
    if (!layout.itemAt(0)->layout())
        return; // the rows scroll already
    QLayout* const rows = layout.takeAt(0)->layout();
    rows->setContentsMargins({});
    auto* const page = new QWidget;
    page->setLayout(rows);
    layout.insertWidget(0, new ScrollingPage(page));
}

} // namespace

BMDialogBase::BMDialogBase(const QString& windowName, const QString& title, Arrangement arrangement)
    : Form(static_cast<QWidget&>(*this), windowName, arrangement), mName(windowName)
{
    setObjectName(windowName);
    setWindowTitle(Text(title));
    setModal(true);
}

double& BMDialogBase::Copy(const PreferredLength& length)
{
    return Copy([=, this] { return length.On(db()); },
                [=, this](double chosen) { length.Type(db(), chosen); });
}

QDialogButtonBox* BMDialogBase::Buttons()
{
    if (mButtons)
        return mButtons;
    mButtons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
    mButtons->setParent(this);
    // A click on a button must not end the current edit before the button is handled: Cancel discards it, and
    // OK keeps the dialog open if the edit fails.
    for (QAbstractButton* const each : mButtons->buttons())
        each->setFocusPolicy(Qt::TabFocus);
    connect(mButtons, &QDialogButtonBox::accepted, this, &BMDialogBase::okAction);
    connect(mButtons, &QDialogButtonBox::rejected, this, &BMDialogBase::cancelAction);
    return mButtons;
}

int BMDialogBase::runModal(QWidget* control)
{
    if (OuterLayout() && OuterLayout()->indexOf(Buttons()) < 0) {
        Buttons()->setParent(nullptr); // so that they are last in the tab order
        OuterLayout()->addWidget(Buttons());
        OuterLayout()->setSizeConstraint(QLayout::SetFixedSize);
    }
    mWasCancelled = false;
    if (!mValuesAreInDialog)
        valuesToDialog();
    Refresh();
    if (OuterLayout() && OuterLayout()->totalSizeHint().height() > RoomForWindow(*this).height())
        LetRowsScroll(*OuterLayout());
    if (QWidget* const first = control ? control : FirstFieldOf(*this))
        first->setFocus(Qt::TabFocusReason);
    // The first key must replace the value. A field does not select its text before the window is shown.
    QTimer::singleShot(0, this, [this] {
        if (!focusWidget())
            focusNextChild();
        if (auto* const field = qobject_cast<QLineEdit*>(focusWidget()); field && !field->isModified())
            field->selectAll();
    });
    return PlaceAndRun();
}

int BMDialogBase::PlaceAndRun()
{
    PlaceWindow(*this, mName);
    const int response = exec();
    RememberWindowPlace(*this, mName);
    return response;
}

void BMDialogBase::okAction()
{
    if (!EndEdits())
        return;
    if (!ValidateValues())
        return BMU::TGSysBeep();
    if (mValuesAreInDialog)
        valuesFromDialog();
    for (const auto& handBack : mOnOK)
        handBack();
    done(kAccepted);
}

void BMDialogBase::cancelAction()
{
    DiscardEdits();
    for (auto putBack = mOnCancel.rbegin(); putBack != mOnCancel.rend(); ++putBack)
        (*putBack)();
    mWasCancelled = true;
    done(kCancelled);
}

void BMDialogBase::closeEvent(QCloseEvent* event)
{
    event->accept();
    if (!isVisible())
        return;
    EndEdits();
    done(kCancelled);
}
