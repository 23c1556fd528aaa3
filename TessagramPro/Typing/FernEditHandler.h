#pragma once

#include "Tessagramdb/Edit/EditHandler.h"

#include <array>
#include <bitset>
#include <functional>
#include <optional>

class QEventLoop;

/// What a field of a procedural tool stands for. Lengths and coordinates are the drawing's, angles degrees.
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

/// What an angle counts as where the drawing's angles are azimuths or bearings.
enum class FernAngle {
    direction,
    turn,    ///< from one direction to another, as in Object ▸ Rotate
    opening, ///< of an arc, or between two lines: a right angle is 90°
};

constexpr size_t kFernValueCount = size_t(FernValue::text4) + 1;

/// One of each, whether or not a field shows it.
class FernValues
{
public:
    double& operator[](FernValue value) { return mNumbers[size_t(value)]; }
    QString& Text(FernValue value) { return mTexts[size_t(value)]; }

private:
    std::array<double, kFernValueCount> mNumbers{};
    std::array<QString, kFernValueCount> mTexts;
};

/// The edit bar's model behind a FernEdit and its copies.
class FernEditHandler : public EditHandler
{
public:
    struct Row
    {
        FernValue value;
        QString label;
        FernAngle angle = FernAngle::direction;
    };
    /// Makes the other values follow the one that was typed.
    using Coupling = std::function<void(FernValues&, FernValue typed)>;

    using EditHandler::EditHandler;

    void SetUp(const QString& title, std::vector<Row> rows, Coupling coupling);
    void SetTitle(const QString& title);
    /// Waits until the user has accepted or cancelled. After a cancel the values are as they were. Calls
    /// `typed` whenever one has been typed.
    bool WaitForUser(const std::function<void()>& typed);

    /// Whether this was typed in the last wait, and says where it leads, too.
    bool WasTypedWithSide(FernValue value) const { return mTypedWithSide[size_t(value)]; }

    using EditHandler::Reset;
    /// The selection may change under a tool; the bar stays the tool's.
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
    /// Of the list in which the tool's result will lie, where that is not the current one.
    std::optional<double> scale;
    /// The way to the pointer, where it chooses the side of what is typed without one.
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
    std::bitset<kFernValueCount> mTypedWithSide;
    QEventLoop* mWait = nullptr;
    std::function<void()> mTyped;
    bool mWasAccepted = false;
};
