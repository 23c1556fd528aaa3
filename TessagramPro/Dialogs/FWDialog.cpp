// The window of a tool's dialog, and the rows without text fields.

#include "TessagramPro/Dialogs/FWDialog.h"

#include "Platform/Input/Cursor.h"
#include "Platform/Input/InputState.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Runtime/ToolModeRec.h"
#include "Tessagramdb/DB/ApplicationState.h"
#include "Tessagramdb/Forms/FormWidgets.h"
#include "Tessagramdb/Forms/WindowPlace.h"

#include <QBoxLayout>
#include <QCloseEvent>
#include <QComboBox>
#include <QDialogButtonBox>
#include <QPushButton>
#include <QScreen>
#include <QTimer>

namespace {

/// Centers the window on the pointer, as far as the screen allows.
void MoveToPointer(QWidget& window)
{
    const QPoint pointer = Platform::InputState::MousePoint().toPoint();
    const QScreen* const screen = QGuiApplication::screenAt(pointer);
    // With the pointer on no screen, the window stays where PlaceAndRun centered it.
    if (!screen)
        return;
    const QRect room = screen->availableGeometry();
    const QPoint corner = pointer - window.rect().center();
    // The left and top limits are applied last, so they win if the window is larger than the
    // screen. Example: if the room ends at 1919, a window 400 wide with the pointer at 1900 would
    // start at 1701 but is moved to 1519.
    window.move(std::max(room.left(), std::min(corner.x(), room.right() - window.width())),
                std::max(room.top(), std::min(corner.y(), room.bottom() - window.height())));
}

} // namespace

FWDialog::FWDialog(TGPtr<TGDB> db, const QString& title, Arrangement arrangement)
    : BMDialogBase(u"Localizable"_qs, title, arrangement)
{
    setObjectName(title);
    setMouseTracking(true);
    // If another program is activated, the dialog goes to the back with its drawing, unless it must stay
    // visible.
    setWindowFlag(Qt::WindowStaysOnTopHint, !gDialogHidesOnDeactivate);
    setDb(db);
    Edit(gTypedSizes); // if the dialog is canceled, sizes that were typed in it must be forgotten
}

// The run

bool FWDialog::RunDialog(QWidget* control)
{
    runModal(control);
    return !Cancelled();
}

int FWDialog::PlaceAndRun()
{
    Platform::SetCursor(Qt::ArrowCursor);
    constexpr int kTitleBarButtons = 160;
    // The strut makes the layout at least as wide as the title and its buttons. It is added before
    // centering, because it can change the width of the window.
    OuterLayout()->addStrut(fontMetrics().horizontalAdvance(windowTitle()) + kTitleBarButtons);
    CenterWindow(*this);
    if (gLocateToolDialogAtMouse)
        MoveToPointer(*this);
    AppBeginModal();
    const int response = exec();
    AppEndModal();
    return response;
}

void FWDialog::done(int response)
{
    // Timers are stopped first, so that none fires while the result is being applied. A response
    // that is neither accepted nor canceled performs neither action, but still ends the dialog.
    for (QTimer* const timer : findChildren<QTimer*>())
        timer->stop();
    if (response == kAccepted)
        PerformOK();
    else if (Cancelled())
        PerformCancel();
    BMDialogBase::done(response);
}

void FWDialog::reject()
{
    // Qt calls this for the Escape key. Without a Cancel button, which WithoutCancel() deletes,
    // the key acts like closing the window, and closeEvent() decides whether that cancels.
    if (Buttons()->button(QDialogButtonBox::Cancel))
        cancelAction();
    else
        close();
}

void FWDialog::closeEvent(QCloseEvent* event)
{
    // The test for visibility keeps a dialog that is already hidden from being canceled again.
    if (mCloseCancels && isVisible())
        cancelAction();
    BMDialogBase::closeEvent(event);
}

void FWDialog::DidRefresh()
{
    // Runs what OKWhen, Segments and SizeUnitChoice have registered, in the order of registration.
    for (const auto& show : mAfterRefresh)
        show();
}

// Buttons

void FWDialog::Help(std::function<void()> show)
{
    QPushButton* const help = Buttons()->addButton(QDialogButtonBox::Help);
    // With this policy a click on Help does not take the focus from a text field.
    help->setFocusPolicy(Qt::TabFocus);
    connect(help, &QPushButton::clicked, this, [this, show] { Act(show); });
}

void FWDialog::OKWhen(std::function<bool()> isOfUse)
{
    // The button is looked up once, now, so it must already exist and must outlive the callback.
    // The condition itself is evaluated again after each refresh.
    mAfterRefresh.push_back(
        [ok = Buttons()->button(QDialogButtonBox::Ok), isOfUse] { ok->setEnabled(isOfUse()); });
}

void FWDialog::WithoutCancel()
{
    delete Buttons()->button(QDialogButtonBox::Cancel);
}

// Choices

FormRow& FWDialog::Checks(const FWName& name, std::initializer_list<std::pair<const char*, bool*>> checks)
{
    return line(name, [&] {
        for (const auto& [label, setting] : checks)
            check({label, label}, *setting);
    });
}

FormRow& FWDialog::Segments(const SegmentedFace& face, const SegmentBinding& setting)
{
    // The counter gives each unnamed row its own name: segments0_, segments1_ and so on.
    const QByteArray outlet = "segments" + QByteArray::number(mUnnamedSegments++) + '_';
    return Segments({outlet.constData(), {}}, face, setting);
}

FormRow& FWDialog::Segments(const FWName& name, const SegmentedFace& face, const SegmentBinding& setting)
{
    FormRow& row = AddSegmentsRow(*this, name, face, setting);
    const QList<QToolButton*> buttons = row.Control()->findChildren<QToolButton*>();
    // Without a labelColor the loop ends at once. Otherwise the buttons must be found in the order
    // of the segments, and there must be at least as many. The color is asked for again after each
    // refresh, so it can follow the settings.
    for (size_t place = 0; face.labelColor && place < face.segments.size(); ++place) {
        mAfterRefresh.push_back([button = buttons[qsizetype(place)], place, color = face.labelColor] {
            ColorText(*button, QPalette::ButtonText, color(place));
        });
    }
    return row;
}

FormRow& FWDialog::InteractiveOrFixed(ToolModeRec& mode)
{
    Edit(mode);
    // The mode is captured by reference, so it must exist as long as the dialog can call this.
    WhenALengthIsTyped([&mode] { mode.SetMode(0); });
    return Segments(kInteractiveFixed, ToolMode(mode));
}

FormRow& FWDialog::SizeUnitChoice(const FWName& name, aFWSizeUnit& unit)
{
    FormRow& row = AddSizeUnitRow(*this, name, unit);
    // The cast is unchecked and relies on AddSizeUnitRow making a combo box.
    auto* const popUp = static_cast<QComboBox*>(row.Control());
    mAfterRefresh.push_back([popUp] { ColorizeUnitBtn(popUp); });
    return row;
}

void ColorizeUnitBtn(QComboBox* popUp)
{
    // The unit serves as the item index, so the items must be in the order of the enum values.
    for (const aFWSizeUnit unit : {kSizeInMillimetres, kSizeInInches})
        popUp->setItemData(unit, ReadableColor(ColorOf(unit)), Qt::ForegroundRole);
}

void SetUpColorizedUnitBtn(QComboBox* popUp)
{
    popUp->clear();
    popUp->addItems(SizeUnitNames());
    // The items must exist before they get colors, since Qt ignores data for an index that is not
    // there.
    ColorizeUnitBtn(popUp);
}

// Samples

FormRow& FWDialog::Sample(FernSampleView* view)
{
    view->setDb(db());
    return custom("sample", view, [view] { view->update(); });
}

FormRow& FWDialog::Sample(QSize size, FernSampleView::Painter painter)
{
    // The view is created without a parent; the other overload passes it on to the row.
    return Sample(new FernSampleView(size, std::move(painter)));
}
