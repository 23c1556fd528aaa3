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

/// The model of the numeric edit bar: says what its title and labels are, shows the values of what is drawn
/// or selected, and turns typed ones into geometry. Label i belongs to field i. The controls are the bar's,
/// and are found through the drawing; where there are none, nothing is shown.
///
/// Drawing, tools and bar share a handler. A call may end the entry that owns it: hold it while you call.
class EditHandler
{
public:
    static constexpr unsigned long kLockCount = 20;
    static constexpr unsigned long kNoField = 0xffff;
    // Fields that only inform. Those before them take values.
    static constexpr unsigned long kLayerField = 8;
    static constexpr unsigned long kAreaField = 9;
    static constexpr unsigned long kPerimeterField = 10;
    static constexpr unsigned long kFieldCount = 11;

    explicit EditHandler(TGPtr<TGDB> db) : mDB(db) {}
    virtual ~EditHandler() = default;

    // What is edited

    /// Back to idle: no target, no locks.
    virtual void Reset();
    virtual void Reset(const TGObject& object, std::shared_ptr<TGLayer> layer);
    /// An invalid spec hides every field.
    virtual void Reset(const TGObjectSpec& object, std::shared_ptr<TGLayer> layer);
    const TGObjectSpec& Target() const { return mTarget; }
    const TGObject& WorkingCopy() const { return mObject; }
    TGEditKind EditKind() const { return mEditKind; }
    double GetScale() const { return mScale; }
    void SetScale(double scale) { mScale = scale; }
    /// Set by a tool for the length of its entry: the locks then outlast a reset to another object.
    bool ToolHeld() const { return mToolHeld; }
    void SetToolHeld(bool held) { mToolHeld = held; }

    // What the user does

    virtual void CommenceEditing();
    /// The field has been changed.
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
    /// Moves the two points that define a new object so that they agree with the locked fields.
    virtual void EditLockPos(TGPoint& /*first*/, TGPoint& /*second*/) {}
    /// Writes the values into the object. The base has none, and only takes the object up.
    virtual void EditToObject(TGObject& object) { mObject = object; }
    virtual void EditToObject(TGObjectSpec object);

    // Locks. A locked field keeps what was typed while the others follow.

    bool Locked(unsigned long field) const { return field < kLockCount && mLocks[field]; }
    virtual bool IsEditLocked() { return mLocks.any(); }
    /// Whether the locks fix the whole geometry.
    virtual bool EditFull() { return false; }
    /// These also release the locks that contradict, and show the result.
    void SetLock(unsigned long field, bool locked = true);
    void ClearLock(unsigned long field) { SetLock(field, false); }
    /// These change nothing but the locks named.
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
    /// Empties the field; an empty text hides label and field.
    void SetFieldLabel(unsigned long field, const QString& text);
    virtual bool Condensed() { return false; }

    // The keyboard

    /// How many fields are empty.
    virtual unsigned long NumEditFields();
    virtual bool CanEditField(unsigned long field) { return field <= NumEditFields(); }
    virtual unsigned long PreferredField() { return mPreferredField; }
    virtual void SetPreferredField(unsigned long field) { mPreferredField = field; }
    virtual unsigned long ClickedField() { return mClickedField; }
    virtual void SetClickedField(unsigned long field) { mClickedField = field; }
    virtual void SelectField(unsigned long field);
    virtual void SelectPreferredField();

protected:
    /// Null where the bar has no such field.
    TGUnitTextField* Field(unsigned long field) const;
    /// The same, and null while the user is typing in it: that text is never rewritten.
    TGUnitTextField* WritableField(unsigned long field) const;
    /// As SetFieldLabel, but a field that has this label already is left alone, with its text and the
    /// keyboard. For showing values at every move of the pointer.
    void KeepFieldLabel(unsigned long field, const QString& text);
    /// Whether what is typed there also says where it leads. Without a sign the pointer chooses among the
    /// mirror images of a size and of an angle up to 90°, unless it has not begun the shape.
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

/// A title, label or message of the edit bar in the user's language.
QString EditBarText(const QString& key);

/// Makes the handler that edits a drawing's selected object.
std::shared_ptr<EditHandler> MakeDefaultEditHandler(TGPtr<TGDB> db);

/// Shows the object in the edit bar, and makes its attributes the current ones. The layer may be left out.
void SetEditObj(TGPtr<TGDB> db, const TGObjectSpec& object, std::shared_ptr<TGLayer> layer);
/// Shows the selected object, or nothing unless there is exactly one. FindAndSetEditObj also announces the
/// selection.
void ShowSelectionInEditBar(TGPtr<TGDB> db);
void FindAndSetEditObj(TGPtr<TGDB> db);

inline void SetEditPadLock(bool) {}
inline bool InEditProcess()
{
    return false;
}
