#pragma once

#include "Tessagramdb/Edit/EditHandler.h"

#include <array>
#include <bitset>
#include <functional>
#include <optional>

class QEventLoop;

/// What a field of a procedural tool shows. Lengths and coordinates are those of the drawing, angles are in
/// degrees.
enum class FernValue {
    length,
    otherLength,
    deltaX,
    deltaY,
    x,
    y,
    angle,
    whole,
    real,
    otherReal,
    area,      ///< only shown
    perimeter, ///< only shown
    note,      ///< a text that is only shown
    text1,
    text2,
    text3,
    text4,
};

/// How an angle is shown if the drawing's angles are azimuths or bearings.
enum class FernAngle {
    direction,
    turn,    ///< a rotation from one direction to another, as in Object ▸ Rotate
    opening, ///< of an arc, or between two lines: a right angle is 90°
};

constexpr size_t kFernValueCount = size_t(FernValue::text4) + 1;

/// One value of each kind, whether or not a field shows it.
class FernValues
{
public:
    double& operator[](FernValue value) { return mNumbers[size_t(value)]; }
    QString& Text(FernValue value) { return mTexts[size_t(value)]; }

private:
    std::array<double, kFernValueCount> mNumbers{};
    std::array<QString, kFernValueCount> mTexts;
};

/// The edit bar's model, which a FernEdit shares with its copies.
class FernEditHandler : public EditHandler
{
public:
    struct Row
    {
        FernValue value;
        QString label;
        FernAngle angle = FernAngle::direction;
    };
    /// Updates the other values after one was typed.
    using Coupling = std::function<void(FernValues&, FernValue typed)>;

    using EditHandler::EditHandler;

    void SetUp(const QString& title, std::vector<Row> rows, Coupling coupling);
    void SetTitle(const QString& title);
    /// Waits until the user has accepted or canceled. If the user cancels, the values are as before. Calls
    /// `typed` after each typed value.
    bool WaitForUser(const std::function<void()>& typed);

    /// See FernEdit::WasTypedWithSide().
    bool WasTypedWithSide(FernValue value) const { return mTypedWithSide[size_t(value)]; }
    /// See FernEdit::LeavesRestToShift().
    bool LeavesRestToShift(FernValue typed) const
    {
        return mIsShiftClick && mTypedValues.count() == 1 && mTypedValues[size_t(typed)];
    }

    using EditHandler::Reset;
    /// Does nothing: the selection may change while a tool is running, but the bar still belongs to the tool.
    void Reset(const TGObjectSpec&, std::shared_ptr<TGLayer>) override {}
    void Reset() override;
    void SetLabels() override;
    void ValuesToDialog() override;
    void ValuesFromDialog() override {}
    void Recalc(unsigned long field) override;
    void Enter() override { EndWait(true); }
    void Escape() override { EndWait(false); }

    FernValues values;
    bool isAccurate = false; ///< lengths show all their decimals
    /// The scale of the list in which the tool's result will be, if that is not the current one.
    std::optional<double> scale;
    /// The direction to the pointer, if it determines the side of values that are typed without one.
    std::optional<TGPoint> wayToPointer;
    TGUnitRecord Units() const;

private:
    unsigned long FieldOf(size_t row) const;
    void Show(const Row& row, TGUnitTextField& field);
    void Read(const Row& row, const TGUnitTextField& field);
    void TurnToPointer(FernValue typed);
    void EndWait(bool accepted);

    QString mTitle;
    std::vector<Row> mRows;
    Coupling mCoupling;
    std::bitset<kFernValueCount> mTypedValues, mTypedWithSide;
    QEventLoop* mWait = nullptr;
    std::function<void()> mTyped;
    bool mWasAccepted = false;
    bool mIsShiftClick = false; ///< whether a Shift-click has accepted the values
};
