// Keeps the controls of a form up to date.

#include "Tessagramdb/Forms/Form.h"

#include "Platform/Defaults.h"
#include "QuorCommon/TGLog.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGDBConstants.h"
#include "Tessagramdb/External/TGExternal.h"
#include "Tessagramdb/LocalizedText.h"

#include <QApplication>
#include <QEvent>
#include <QPointer>
#include <QScopedValueRollback>

namespace {

/// Whether a drawing posts this notification very often, without any change of a setting.
bool IsAboutPainting(const QString& notification)
{
    return notification == kInvalDrawingRectNotification || notification == kInvalSelectionRectNotification ||
           notification == u"TGDBShowPositionUpdatePositionNotification" ||
           notification == u"TGDBUpdateSnapIndicatorNotification";
}

} // namespace

/// Refreshes the form before it is laid out and shown. A hidden form reads nothing.
class Form::Watcher : public QObject
{
public:
    explicit Watcher(Form& form) : mForm(form) { form.mHost.installEventFilter(this); }

protected:
    bool eventFilter(QObject*, QEvent* event) override
    {
        if (event->type() == QEvent::Polish || event->type() == QEvent::Show)
            mForm.Refresh();
        return false;
    }

private:
    Form& mForm;
};

Form::Form(QWidget& host, const QString& table, Arrangement arrangement)
    : mHost(host), mTable(table), mBundle(TGExternal::currentBundle()), mArrangement(arrangement),
      mWatcher(std::make_unique<Watcher>(*this))
{
    if (arrangement == Strip)
        host.setFixedHeight(StripHeight());
    Follow(Platform::kDefaultsChangedNotification);
    Follow(u"TGDBActiveDrawingWindowDidChangeNotification"_qs);
    for (const QString& name : TGDBNotificationList()) {
        if (!IsAboutPainting(name))
            FollowDrawing(name);
    }
    FollowDrawing(u"TGDBWillDeleteNotification"_qs);
}

Form::~Form() = default;

int Form::StripHeight()
{
    constexpr double kTight = 0.85; // of the usual line spacing
    return std::max(kStripHeight, int(2 * kTight * QFontMetricsF(QApplication::font()).lineSpacing()));
}

QString Form::Text(const QString& key) const
{
    const QString own = mBundle.Text(key, mTable);
    return own != key ? own : LocalizedText(key, mTable);
}

double Form::Value(const QString& outlet) const
{
    for (const auto& row : mRows) {
        if (row->Control()->objectName() == outlet)
            return row->ShownValue();
    }
    TGLogFault("The form %s has no control %s.", qUtf8Printable(mTable), qUtf8Printable(outlet));
    return 0;
}

// The drawing

TGPtr<TGDB> Form::db() const
{
    return mDB ? *mDB : ActiveDrawingWindow();
}

void Form::setDb(TGPtr<TGDB> drawing)
{
    // What the user has typed was meant for the previous drawing.
    if (drawing != db())
        EndEdits();
    mDB = drawing;
    Refresh();
}

// Reading and storing

void Form::Follow(const QString& notification)
{
    mObservers.push_back(Platform::NotificationCenter::Default().Observe(
        notification, [this](const auto&) { RefreshSoon(); }));
}

void Form::FollowDrawing(const QString& notification)
{
    mObservers.push_back(
        Platform::NotificationCenter::Default().Observe(notification, [this](const auto& heard) {
            if (const TGPtr<TGDB> drawing = db(); drawing && heard.sender == drawing->DBValue())
                RefreshSoon();
        }));
}

// Not immediately: notifications come in bursts, and some of them before the change is complete.
void Form::RefreshSoon()
{
    if (!mHost.isVisible() || mIsRefreshing || std::exchange(mRefreshIsDue, true))
        return;
    const auto refreshIfStillDue = [this] {
        if (!mRefreshIsDue)
            return;
        Refresh();
        // Otherwise, the next repaint could come before the new layout, and show squeezed rows. Only here,
        // since Refresh() can also be called while a window is being destroyed.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
    };
    QMetaObject::invokeMethod(mWatcher.get(), refreshIfStillDue, Qt::QueuedConnection);
}

void Form::Refresh()
{
    if (mIsRefreshing)
        return;
    const QScopedValueRollback refreshing(mIsRefreshing, true);
    mRefreshIsDue = false;
    for (const auto& row : mRows)
        row->Show();
    // Hide rows before showing others. Otherwise a window would briefly grow to hold both.
    for (const auto& row : mRows) {
        if (row->mVisible && !row->mVisible())
            row->ShowConditions();
    }
    for (const auto& row : mRows)
        row->ShowConditions();
    DidRefresh();
}

void Form::Act(const std::function<void()>& change)
{
    if (mIsRefreshing)
        return;
    // The change may close the window.
    const QPointer<QObject> isAlive = mWatcher.get();
    EndEdits();
    if (isAlive)
        change();
    if (isAlive)
        Refresh();
}

bool Form::EndEdits()
{
    const QPointer<QObject> isAlive = mWatcher.get();
    bool allTaken = true;
    for (size_t i = 0; isAlive && i < mRows.size(); ++i)
        allTaken &= mRows[i]->EndEdit();
    return allTaken;
}

bool Form::DiscardEdits()
{
    bool anyTyped = false;
    for (const auto& row : mRows)
        anyTyped |= row->DiscardEdit();
    if (anyTyped)
        Refresh();
    return anyTyped;
}
