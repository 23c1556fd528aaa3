#pragma once

#include "Tessagramdb/Edit/EditHandler.h"
#include "Tessagramdb/Edit/EditKinds.h"
#include "Tessagramdb/Edit/EditRecords.h"

#include <optional>

class TGUnitRecord;

/// Shows the single selected object in the edit bar, and changes it when values are typed. Every drawing has
/// one.
///
/// Reset copies the values of the object to a record, Flush shows them, Recalc copies typed values to the
/// record, and EditToObject writes the record to an object. The caller must open the undo step.
class TGEditHandler : public EditHandler
{
public:
    using EditHandler::EditHandler;

    const EditRecords& Records() const { return mRecords; }

    // From the object (TGEditHandler.cpp)

    using EditHandler::Reset;
    void Reset(const TGObject& object, std::shared_ptr<TGLayer> layer) override;
    void Reset(const TGObjectSpec& object, std::shared_ptr<TGLayer> layer) override;
    /// Edits a line that is not an object yet.
    void SetPLine(TGPoint first, TGPoint second);

    // To the fields (TGEditHandlerDisplay.cpp)

    void SetLabels() override;
    void SetTitleAndLabels(const QString& title, unsigned long labelSet);
    void SetFieldLabels(unsigned long labelSet);
    void ValuesToDialog() override;

    // From the fields (TGEditHandlerRecalc.cpp). The values of fields that were not edited do not change.

    void ValuesFromDialog() override {}
    void Recalc(unsigned long field) override;

    // Locks (TGEditHandlerLocks.cpp)

    bool CanEditField(unsigned long field) override;
    void SetLockSelf(unsigned long field) override;
    bool EditFull() override;
    unsigned long PreferredField() override;
    void EditLockPos(TGPoint& first, TGPoint& second) override;

    // To the object (TGEditHandlerApply.cpp). Values that do not result in a finite object are discarded.

    /// Whether the record would change the target, and an undo step is needed.
    bool ChangesTarget();
    /// Restores the values of the object.
    void DropTypedValues() { mRecords = mObjectValues; }
    /// The same for a value that does not result in an object, unless another value is still to be typed: a
    /// new top can be at the old bottom, and a horizontal line that is to become vertical gets its ΔX of 0
    /// first.
    void DropUnusableValue(unsigned long field);
    void EditToObject(TGObject& object) override;
    void EditToObject(TGObjectSpec object) override;
    /// Whether exactly one object is selected. Otherwise tells the user.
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

    /// Converts a vertical distance from the direction of the drawing to that of the rulers, or back.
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
    void LimitCornerRadius();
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

    /// Returns a copy of the object with the values of the record; nothing if they do not result in an
    /// object.
    std::optional<TGObject> Edited(const TGObject& object) const;
    bool RecordToObject(TGObject& object) const;
    void NoteWritten(const TGObject& object);

    EditRecords mRecords;
    EditRecords mObjectValues; ///< as last read from the object or written to it
    std::weak_ptr<TGLayer> mLayer;
};

/// Whether both have the same values in the record that the first one's kind uses.
bool EditSameObject(std::shared_ptr<TGEditHandler> first, std::shared_ptr<TGEditHandler> second);
/// Returns the text to append to the title of a placed object.
QString ExtraEditTitleInfo(const EditHandler& handler);
/// Returns when a reference was last loaded.
QString RefDateToStr(const TGObject& reference);

/// Both move the second point. One keeps its direction from the first point, the other its distance.
void RestrictLineLen(const TGPoint& first, TGPoint& second, double length);
void RestrictLineAng(const TGPoint& first, TGPoint& second, double angle);

/// True while ExistingObjectEdit writes to an object.
extern bool gEditing;
