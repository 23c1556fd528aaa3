#pragma once

#include "QuorCommon/TGPoint.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Lists/TGObjectSpec.h"
#include "Tessagramdb/Object/TGObject.h"

#include <QString>

#include <bitset>
#include <memory>
#include <vector>

class QLabel;
class TGDB;
class TGLayer;
class TGUnitTextField;
enum class TGEditKind : short;

/// The model of the numeric edit bar. It defines the title and the labels, shows the values of what is drawn
/// or selected, and changes the geometry when values are typed. Label i belongs to field i. The controls
/// belong to the bar, and are found through the drawing; without controls, nothing is shown.
///
/// The drawing, the tools and the bar share a handler. A call may end the entry that owns the handler, so
/// keep a shared pointer to it during the call.
class EditHandler
{
public:
    static constexpr unsigned long kLockCount = 20;
    static constexpr unsigned long kNoField = 0xffff;
    // Read-only fields. The fields before them take values.
    static constexpr unsigned long kLayerField = 8;
    static constexpr unsigned long kAreaField = 9;
    static constexpr unsigned long kPerimeterField = 10;
    static constexpr unsigned long kFieldCount = 11;

    explicit EditHandler(TGPtr<TGDB> db) : mDB(db) {}
    virtual ~EditHandler() = default;

    // What is edited

    /// Returns to the idle state, without a target and locks.
    virtual void Reset();
    virtual void Reset(const TGObject& object, std::shared_ptr<TGLayer> layer);
    /// An invalid spec hides all fields.
    virtual void Reset(const TGObjectSpec& object, std::shared_ptr<TGLayer> layer);
    const TGObjectSpec& Target() const { return mTarget; }
    const TGObject& WorkingCopy() const { return mObject; }
    TGEditKind EditKind() const { return mEditKind; }
    double GetScale() const { return mScale; }
    void SetScale(double scale) { mScale = scale; }
    /// Set by a tool during its entry. The locks then stay when the handler is reset to another object.
    bool ToolHeld() const { return mToolHeld; }
    void SetToolHeld(bool held) { mToolHeld = held; }

    // Actions of the user

    virtual void CommenceEditing();
    /// Called when the field has been changed.
    virtual void Recalc(unsigned long /*field*/) { ValuesFromDialog(); }
    virtual void Enter() {}
    virtual void Escape() {}
    virtual void AcquiredPointNotification() {}

    // Values

    virtual void ValuesToDialog() = 0;
    virtual void ValuesFromDialog() = 0;
    void _ValuesToDialog() { ValuesToDialog(); }
    void _ValuesFromDialog() { ValuesFromDialog(); }
    void Flush() { ValuesToDialog(); }
    /// Moves the two points that define a new object so that they match the locked fields.
    virtual void EditLockPos(TGPoint& /*first*/, TGPoint& /*second*/) {}
    /// Writes the values to the object. The base class has no values, and only copies the object.
    virtual void EditToObject(TGObject& object) { mObject = object; }
    virtual void EditToObject(TGObjectSpec object);

    // Locks. A locked field keeps the typed value while the others change.

    bool Locked(unsigned long field) const { return field < kLockCount && mLocks[field]; }
    virtual bool IsEditLocked() { return mLocks.any(); }
    /// Whether the locks determine the whole geometry.
    virtual bool EditFull() { return false; }
    /// These also release contradicting locks, and show the result.
    void SetLock(unsigned long field, bool locked = true);
    void ClearLock(unsigned long field) { SetLock(field, false); }
    /// These change only the given lock.
    void Lock(unsigned long field) { StoreLock(field, true); }
    void Unlock(unsigned long field) { StoreLock(field, false); }
    void ClearLocks() { mLocks.reset(); }
    virtual void SetLockSelf(unsigned long /*field*/) {}
    /// The labels of locked fields are bold.
    virtual void UpdateLocks();

    // Controls

    std::vector<QLabel*> Labels() const;
    std::vector<TGUnitTextField*> EditFields() const;
    QLabel* EditTitleField() const;
    void SetEditTitle(const QString& title);
    virtual void SetLabels();
    /// Clears the field. An empty text hides the label and the field.
    void SetFieldLabel(unsigned long field, const QString& text);
    virtual bool Condensed() { return false; }

    // The keyboard

    /// Returns the number of empty fields.
    virtual unsigned long NumEditFields();
    virtual bool CanEditField(unsigned long field) { return field <= NumEditFields(); }
    virtual unsigned long PreferredField() { return mPreferredField; }
    virtual void SetPreferredField(unsigned long field) { mPreferredField = field; }
    virtual unsigned long ClickedField() { return mClickedField; }
    virtual void SetClickedField(unsigned long field) { mClickedField = field; }
    virtual void SelectField(unsigned long field);
    virtual void SelectPreferredField();

protected:
    /// Returns null if the bar has no such field.
    TGUnitTextField* Field(unsigned long field) const;
    /// The same, but also returns null while the user is typing in the field, since that text must not be
    /// changed.
    TGUnitTextField* WritableField(unsigned long field) const;
    /// Like SetFieldLabel, but does not change a field that already has this label, so that its text and the
    /// keyboard focus stay. For showing values whenever the pointer moves.
    void KeepFieldLabel(unsigned long field, const QString& text);
    /// Makes the label of a dimension red if its text was typed over, and underlines it, for people who can't
    /// tell red from black.
    static void MarkTypedOver(QLabel& label, bool isTypedOver);
    /// Whether the typed text also determines the direction. Without a sign, the pointer chooses among the
    /// mirror images of a size and of an angle up to 90°, unless the entry started with typed coordinates.
    bool SaysItsSide(const TGUnitTextField& field) const;

    TGPtr<TGDB> mDB;
    TGObjectSpec mTarget;
    TGObject mObject; ///< the working copy
    TGEditKind mEditKind{};
    double mScale = 1;

private:
    void StoreLock(unsigned long field, bool locked);
    QLabel* Label(unsigned long field) const;

    bool mToolHeld = false;
    std::bitset<kLockCount> mLocks;
    unsigned long mClickedField = kNoField;
    unsigned long mPreferredField = 0;
};

/// Returns a title, a label or a message of the edit bar in the user's language.
QString EditBarText(const QString& key);

/// Creates the handler that edits the selected object of a drawing.
std::shared_ptr<EditHandler> MakeDefaultEditHandler(TGPtr<TGDB> db);

/// Shows the object in the edit bar, and makes its attributes the current ones. The layer can be null.
void SetEditObj(TGPtr<TGDB> db, const TGObjectSpec& object, std::shared_ptr<TGLayer> layer);
/// Shows the selected object, or nothing unless exactly one object is selected. FindAndSetEditObj also posts
/// a notification of the selection.
void ShowSelectionInEditBar(TGPtr<TGDB> db);
void FindAndSetEditObj(TGPtr<TGDB> db);

inline void SetEditPadLock(bool) {}
inline bool InEditProcess()
{
    return false;
}
