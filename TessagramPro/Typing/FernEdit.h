#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "TessagramPro/Typing/FernEditHandler.h"

/// The edit bar while a procedural tool is running. The tool creates this object on the stack, sets it up,
/// shows values at each step, and calls an edit function when ToolLoop::TabForEditWindow returns true. Copies
/// share their state. When the last copy is destroyed, the bar shows the selection again.
///
/// An edit function waits until the user accepts (with Return, a press on the canvas or the end of a drag) or
/// cancels. If the user cancels, it returns false, and all values stay exactly as they were. Values that the
/// user did not type never change. A value without a field in the set-up is not shown. Titles and labels are
/// shown as given.
class FernEdit
{
public:
    explicit FernEdit(TGPtr<TGDB> db);

    TGPtr<TGDB> DB() const;
    TGUnitRecord GetUnits() const;
    /// Sets the list in which the result will be, if that is not the current one. Lengths then use the scale
    /// of its layer.
    void SetList(const TGObjectList& list);
    /// Returns the angle from a to b. Before the pointer has moved, both are the same point. The direction
    /// for typed values is then to the right, or the one that the tool has set with SetDirectionAtRest.
    double DirectionOf(const TGPoint& a, const TGPoint& b) const;
    void SetDirectionAtRest(double angle);
    void ResetTitle(const QString& title);
    /// Whether the user has canceled the last edit. The tool must then place nothing.
    bool Cancelled() const;
    /// Whether this value was typed in the last edit and also determines the direction, because it has a sign
    /// or the entry began at typed coordinates.
    bool WasTypedWithSide(FernValue value) const;
    /// Whether the last edit was accepted by a Shift-click, and only this value was typed. Shift then
    /// constrains the others. With Return it doesn't: on some keyboards, digits are typed with Shift.
    bool LeavesRestToShift(FernValue typed) const { return Handler().LeavesRestToShift(typed); }

    /// For the next edit: if an offset or a direction is typed without a side, it leads to the side of the
    /// pointer, which is in the direction `way`. Without this call, typed values are used as they are.
    void LetPointerChoose(const TGPoint& way);
    /// For the next edit: calls `show` after each typed value. The edited variable already has the new value
    /// then, so the tool can show the result.
    void FollowNextEdit(std::function<void()> show);

    void SetUpPoint();
    void ShowPoint(const TGPoint& point);
    bool EditPoint(TGPoint& point);

    void SetUpLength(const QString& title, const QString& label);
    void SetUpLengthPlusAreaPerimeter(const QString& title, const QString& label);
    void ShowLength(double length, bool accurate = false);
    void ShowDiameterPlusAreaPerimeter(double diameter, bool accurate = false);
    bool EditLength(double& length, bool accurate = false);

    void SetUpAngle(const QString& title, FernAngle angle = FernAngle::direction,
                    const char* label = "Angle:");
    void ShowAngle(double angle);
    bool EditAngle(double& angle);

    void SetUpLengthAngle(const QString& title, FernAngle angle = FernAngle::direction);
    void ShowLengthAngle(double length, double angle);
    bool EditLengthAngle(double& length, double& angle);

    void SetUpLengthStrAngle(const QString& title);
    void ShowLengthStrAngle(double length, const QString& note, double angle);
    bool EditLengthStrAngle(double& length, const QString& note, double& angle);

    /// Ignores typed numbers outside 1 … 32767.
    void SetUpLengthInt(const QString& title);
    void ShowLengthInt(double length, short number, bool accurate = false);
    bool EditLengthInt(double& length, short& number, bool accurate = false);

    void SetUpTwoLengths(const QString& title);
    void SetUpTwoLengthsPlusAreaPerimeter(const QString& title);
    void ShowTwoLengths(double width, double height);
    void ShowAreaPerimeter(double area, double perimeter);
    bool EditTwoLengths(double& width, double& height);
    bool EditTwoLengthsPlusAreaPerimeter(double& width, double& height, double area, double perimeter);

    void SetUpOneReal(const QString& title, const QString& label);
    void ShowOneReal(double value);
    bool EditOneReal(double& value);
    void SetUpTwoReals(const QString& title, const QString& firstLabel, const QString& secondLabel);
    void ShowTwoReals(double first, double second);
    bool EditTwoReals(double& first, double& second);

    // Fields without a label of their own are numbered.
    void SetUpOneStr(const QString& title, const QString& label) { SetUpStrs(title, {label}); }
    void SetUpTwoStrs(const QString& title, const QString& a = {}, const QString& b = {})
    {
        SetUpStrs(title, {a, b});
    }
    void SetUpThreeStrs(const QString& title, const QString& a, const QString& b, const QString& c)
    {
        SetUpStrs(title, {a, b, c});
    }
    void SetUpFourStrs(const QString& title) { SetUpStrs(title, QStringList(4)); }
    void ShowOneStr(const QString& a) { ShowStrs({a}); }
    void ShowTwoStrs(const QString& a, const QString& b) { ShowStrs({a, b}); }
    void ShowThreeStrs(const QString& a, const QString& b, const QString& c) { ShowStrs({a, b, c}); }
    void ShowFourStrs(const QString& a, const QString& b, const QString& c, const QString& d)
    {
        ShowStrs({a, b, c, d});
    }
    bool EditOneStr(QString& a) { return EditStrs({&a}); }
    bool EditTwoStrs(QString& a, QString& b) { return EditStrs({&a, &b}); }
    bool EditThreeStrs(QString& a, QString& b, QString& c) { return EditStrs({&a, &b, &c}); }
    bool EditFourStrs(QString& a, QString& b, QString& c, QString& d) { return EditStrs({&a, &b, &c, &d}); }

protected:
    using Row = FernEditHandler::Row;

    /// Returns a row whose label is looked up in the library's string table.
    static Row Labelled(FernValue value, const char* key, FernAngle angle = FernAngle::direction);
    void SetUp(const QString& title, std::vector<Row> rows, FernEditHandler::Coupling coupling = {});
    void Show(std::initializer_list<std::pair<FernValue, double>> values);
    /// `finish` computes the result from the values.
    bool Edit(
        std::initializer_list<std::pair<FernValue, double*>> values,
        const std::function<void()>& finish = [] {});

private:
    struct Shared;

    void SetUpStrs(const QString& title, const QStringList& labels);
    void ShowStrs(const QStringList& texts);
    bool EditStrs(const std::vector<QString*>& texts);
    FernEditHandler& Handler() const;

    std::shared_ptr<Shared> mShared;
};
