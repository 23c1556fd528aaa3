#pragma once

#include "Tessagramdb/Edit/EditHandler.h"
#include "Tessagramdb/Edit/EditKinds.h"
#include "Tessagramdb/Edit/EditRecords.h"

#include <optional>

class TGUnitRecord;

/// Shows the one selected object in the edit bar, and changes it as values are typed. Every drawing has one.
///
/// Reset takes the object's values into a record, Flush shows them, Recalc takes what was typed into the
/// record, and EditToObject writes the record into an object. The caller opens the undo step.
class TGEditHandler : public EditHandler
{
public:
    using EditHandler::EditHandler;

    const EditRecords& Records() const { return mRecords; }

    // From the object (TGEditHandler.cpp)

    using EditHandler::Reset;
    void Reset(const TGObject& object, std::shared_ptr<TGLayer> layer) override;
    void Reset(const TGObjectSpec& object, std::shared_ptr<TGLayer> layer) override;
    /// Edits a line that is no object yet.
    void SetPLine(TGPoint first, TGPoint second);

    // To the fields (TGEditHandlerDisplay.cpp)

    void SetLabels() override;
    void SetTitleAndLabels(const QString& title, unsigned long labelSet);
    void SetFieldLabels(unsigned long labelSet);
    void ValuesToDialog() override;

    // From the fields (TGEditHandlerRecalc.cpp). Those that were not typed in leave their values as they are.

    void ValuesFromDialog() override {}
    void Recalc(unsigned long field) override;

    // Locks (TGEditHandlerLocks.cpp)

    bool CanEditField(unsigned long field) override;
    void SetLockSelf(unsigned long field) override;
    bool EditFull() override;
    unsigned long PreferredField() override;
    void EditLockPos(TGPoint& first, TGPoint& second) override;

    // To the object (TGEditHandlerApply.cpp). Values that give no finite object are dropped.

    /// Whether there is something to write into the target, and so a reason for an undo step.
    bool ChangesTarget();
    /// Back to the values that the object has.
    void DropTypedValues() { mRecords = mObjectValues; }
    /// The same for what gives no object, unless the field only waits for another one: a new top may be where
    /// the old bottom is, and a level line that is to stand upright gets its ΔX of 0 first.
    void DropUnusableValue(unsigned long field);
    void EditToObject(TGObject& object) override;
    void EditToObject(TGObjectSpec object) override;
    /// Whether exactly one object is selected. Tells the user otherwise.
    bool CanEditExistingObject();
    virtual void DrawingObjectEdit() {}
    virtual void ExistingObjectEdit();

private:
    TGEditRecord Record() const { return InfoOf(mEditKind).record; }

    TGEditKind ObjectToEditRec(const TGObject& object);
    TGEditKind LineToEditRec(const TGObject& object, TGEditKind kind);
    TGEditKind RectToEditRec(const TGObject& object, const TGRect& rect, TGEditKind kind);
    TGEditKind ImageToEditRec(const TGObject& object);
    TGEditKind OvalToEditRec(const TGObject& object, const TGRect& rect, TGEditKind circle,
                             TGEditKind ellipse);
    TGEditKind UserToEditRec(const TGObject& object);
    TGEditKind GrpToEditRec(const TGObject& object);
    TGEditKind RefToEditRec(const TGObject& object);
    void CalcLineFields();
    void CalcRectFields();

    /// Of a way down the sheet, and back.
    double AsRulersCount(double dy) const;
    TGUnitRecord ShownUnits() const;
    void RecordToFields(const TGUnitRecord& units);
    void InformationToFields(const TGUnitRecord& units);

    bool ReadField(unsigned long field, double& value) const;
    bool FieldsToCoordinate(unsigned long xField, unsigned long yField, TGPoint& point) const;
    void RecalCircleEdit();
    void RecalOvalEdit();
    void RecalArcEdit(double& start, double& arc);
    void RecalRectEdit();
    void RecalcRtRectEdit();
    void SayWhyTextKeepsHeight(unsigned long heightField) const;
    void RecalLineEdit();
    void RecalGroupEditRec(GroupEditRec& record);
    void RecalRefEditRec();
    void RecalContextEdit();

    void LockPoint(unsigned long xField, unsigned long yField, TGPoint locked, TGPoint& point) const;
    void LockRect(TGPoint& first, TGPoint& second);
    void LockLine(TGPoint& first, TGPoint& second);
    void LockCircle(TGPoint& first, TGPoint& second);
    void LockOval(TGPoint& first, TGPoint& second);
    void LockEllipticalArc(TGPoint first, TGPoint second);

    /// A copy of the object that has the record's values; none when they give no object.
    std::optional<TGObject> Edited(const TGObject& object) const;
    bool RecordToObject(TGObject& object) const;
    void NoteWritten(const TGObject& object);

    EditRecords mRecords;
    EditRecords mObjectValues; ///< as they were taken from the object, or last written into it
    std::weak_ptr<TGLayer> mLayer;
};

/// Whether both hold the same values in the record of the first one's kind.
bool EditSameObject(std::shared_ptr<TGEditHandler> first, std::shared_ptr<TGEditHandler> second);
/// What follows the title of something placed.
QString ExtraEditTitleInfo(const EditHandler& handler);
/// When a reference was last loaded.
QString RefDateToStr(const TGObject& reference);

/// Each moves the second point, and keeps the direction or the distance from the first.
void RestrictLineLen(const TGPoint& first, TGPoint& second, double length);
void RestrictLineAng(const TGPoint& first, TGPoint& second, double angle);

/// True while ExistingObjectEdit writes.
extern bool gEditing;
