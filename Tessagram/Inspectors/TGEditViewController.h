#pragma once

#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"

#include <QWidget>

#include <memory>
#include <optional>
#include <vector>

class EditHandler;
class QLabel;
class TGDB;
class TGEditHandler;
class TGUnitTextField;

/// The numeric edit bar with eleven labeled fields. It holds no values. Its controls are passed to the
/// drawing, whose current edit handler writes into them, and the bar tells that handler what the user does:
/// typing locks a field, leaving it applies the value, Return accepts, Escape discards what is being typed,
/// and L and U lock and unlock. An edit lasts as long as the keyboard focus is in the bar, and is one undo
/// step.
class TGEditViewController : public QWidget, public TGObjectInspectorView
{
    Q_OBJECT

public:
    explicit TGEditViewController(TGPtr<TGDB> db = nullptr);

    /// The bar that the active drawing's handlers write into: the floating one or, without it, the one in the
    /// drawing's window. May be null.
    static TGEditViewController* current();

    TGPtr<TGDB> db() const { return mDB; }
    void setDb(TGPtr<TGDB> db) override;
    /// The handlers of all drawings write into a floating bar, and those of one drawing into a docked one.
    void setFloating(bool floating) override;
    void didDock(QLabel& title) override;

    const std::vector<QWidget*>& labels() const { return mLabels; }
    const std::vector<QWidget*>& editFields() const { return mEditFields; }
    /// The title above the fields while the bar floats.
    QLabel* editTitle() const { return mEditTitle; }
    TGUnitTextField* field(unsigned long index) const;
    /// Returns -1 if it is not a field of this bar.
    long editFieldNumber(const void* field) const;

    bool editInitiated() const { return mEditInitiated; }
    bool editWindowHasEditableFields() const;
    /// Moves the keyboard focus to the field that the handler prefers. Returns false if there is nothing to
    /// type.
    bool activateEdit();
    /// Ends the edit, if there is one, like Return or Escape.
    void finalizeEdit(bool accept);
    void returnControlToCanvas();
    void clearEditValues();
    void initializeWithEditHandler(EditHandler& handler);

protected:
    /// Without values, shows a hint how to get some.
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
    /// Returns false if the text is invalid and editing continues.
    bool enter();
    void escape();
    void endEdit();
    void showValuesAgain();
    void showValuesSoon();
    void takeOverFrom(const TGEditViewController& other);

    TGPtr<TGDB> mDB;
    QLabel* const mEditTitle;
    std::vector<QWidget*> mLabels;
    std::vector<QWidget*> mEditFields;

    bool mEditInitiated = false;
    std::optional<long> mOwnStep;         ///< the undo step of this edit, until Undo or Redo
    bool mIsApplying = false;             ///< a message to the user may be open
    std::weak_ptr<EditHandler> mTypedFor; ///< empty unless the user has typed in the current field

    /// Text typed for a point that could not be read. The pointer's value must not replace it.
    struct RefusedText
    {
        std::weak_ptr<EditHandler> handler;
        TGUnitTextField* field = nullptr;
        QString text;
    };
    RefusedText mRefused;
    bool mKeepsPress = false;

    bool mShowsSoon = false; ///< whether showValuesAgain() will be called
    std::vector<Platform::NotificationObserver> mFieldObservers;
    std::vector<Platform::NotificationObserver> mDrawingObservers;
};

/// Whether the user is typing in the current edit bar.
bool EditWindowActive();
/// Does nothing. Only for plug-ins that call it.
bool DoEditDraw();
