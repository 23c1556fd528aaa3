#pragma once

#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"

#include <QTimer>
#include <QWidget>

#include <memory>
#include <vector>

class EditHandler;
class QLabel;
class TGDB;
class TGEditHandler;
class TGUnitTextField;

/// The numeric edit bar: eleven labelled fields. It holds no values. The drawing's current edit handler
/// writes into it once its controls are given to the drawing, and the bar tells that handler what the user
/// does: typing locks a field, leaving it takes the value, Return accepts, Escape drops what is being typed,
/// and L and U lock and unlock. An edit lasts for as long as the keyboard stays in the bar, and is one undo
/// step.
class TGEditViewController : public QWidget, public TGObjectInspectorView
{
    Q_OBJECT

public:
    explicit TGEditViewController(TGPtr<TGDB> db = nullptr);

    /// The one that the active drawing's handlers write into: the floating bar, else its window's. May be
    /// null.
    static TGEditViewController* current();

    TGPtr<TGDB> db() const { return mDB; }
    void setDb(TGPtr<TGDB> db) override;
    /// While it floats the handlers of all drawings write into it, else those of its own.
    void setFloating(bool floating) override;
    void didDock(QLabel& title) override;

    const std::vector<QWidget*>& labels() const { return mLabels; }
    const std::vector<QWidget*>& editFields() const { return mEditFields; }
    /// Above the fields while it floats.
    QLabel* editTitle() const { return mEditTitle; }
    TGUnitTextField* field(unsigned long index) const;
    /// -1 for anything else.
    long editFieldNumber(const void* field) const;

    bool editInitiated() const { return mEditInitiated; }
    bool editWindowHasEditableFields() const;
    /// Puts the keyboard into the field that the handler prefers. False when there is nothing to type.
    bool activateEdit();
    /// Ends the edit, if there is one, as Return or as Escape does.
    void finalizeEdit(bool accept);
    void returnControlToCanvas();
    void clearEditValues();
    void initializeWithEditHandler(EditHandler& handler);

protected:
    /// Says what brings values here while there are none.
    void paintEvent(QPaintEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    bool focusNextPrevChild(bool next) override;

private:
    void buildFields();
    void observeField(TGUnitTextField* field);
    std::shared_ptr<EditHandler> handler() const;

    void controlTextDidChange(TGUnitTextField* field);
    void controlTextDidEndEditing(TGUnitTextField* field);
    void applyToObject(TGEditHandler& editor, unsigned long field);
    void setLock(unsigned long index, bool locked);
    QString tipOf(const QWidget& control) const;
    void keepRefused(TGUnitTextField* field, const QString& text);
    bool returnToRefusedText();
    bool keepFromSheet(const QEvent& event);
    /// False when a refused text keeps the edit open.
    bool enter();
    void escape();
    void endEdit();
    void showValuesAgain();
    void takeOverFrom(const TGEditViewController& other);

    TGPtr<TGDB> mDB;
    QLabel* const mEditTitle;
    std::vector<QWidget*> mLabels;
    std::vector<QWidget*> mEditFields;

    bool mEditInitiated = false;
    bool mObjectHasBeenEdited = false;    ///< this edit has opened its undo step
    bool mIsApplying = false;             ///< a question to the user may be open
    std::weak_ptr<EditHandler> mTypedFor; ///< empty unless something was typed into the present field

    /// What was typed for a point and could not be read. The pointer's value must not take its place.
    struct RefusedText
    {
        std::weak_ptr<EditHandler> handler;
        TGUnitTextField* field = nullptr;
        QString text;
    };
    RefusedText mRefused;
    bool mKeepsPress = false;

    QTimer mShowAgainTimer;
    std::vector<Platform::NotificationObserver> mFieldObservers;
    std::vector<Platform::NotificationObserver> mDrawingObservers;
};

/// Whether the user is typing in the current edit bar.
bool EditWindowActive();
/// For plug-ins that call it; it draws nothing.
bool DoEditDraw();
