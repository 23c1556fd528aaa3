#pragma once

#include "BMUtilities/TGUnitRecord.h"
#include "TessagramPro/Typing/FernEditHandler.h"

/// The edit bar while a procedural tool draws. The tool makes one on its stack, sets it up, shows values at
/// each step, and calls an edit when ToolLoop::TabForEditWindow says so. Copies are one and the same; when
/// the last has ended, the bar shows the selection again.
///
/// An edit waits until the user accepts, with Return, a press on the canvas or the end of a drag, or cancels.
/// It answers false after a cancel, and the values are then exactly as they were; so is each one that was not
/// typed. A value for which the set-up has no field is not shown. Titles and labels are shown as they are
/// given.
class FernEdit
{
public:
    explicit FernEdit(TGPtr<TGDB> db);

    TGPtr<TGDB> DB() const;
    TGUnitRecord GetUnits() const;
    /// Where the result will lie, if not in the current list: lengths have the scale of its layer.
    void SetList(const TGObjectList& list);
    /// The angle from a to b. Before the pointer has moved, both are one point; what is typed then runs to
    /// the right, or where the tool has said.
    double DirectionOf(const TGPoint& a, const TGPoint& b) const;
    void SetDirectionAtRest(double angle);
    void ResetTitle(const QString& title);
    /// Whether the user has cancelled the last edit. The tool then places nothing.
    bool Cancelled() const;
    /// Whether this was typed in the last edit, and says where it leads, too: it had a sign, or the entry
    /// began at typed coordinates.
    bool WasTypedWithSide(FernValue value) const;

    /// During the next edit the pointer, which lies this way, chooses the side of an offset or a direction
    /// that is typed without one. Otherwise they run as typed.
    void LetPointerChoose(const TGPoint& way);
    /// During the next edit, after each value that is typed: what is edited has it by then, and can be shown.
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

    /// A typed number outside 1 to 32767 is not taken.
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

    /// A row with a label of the library's string table.
    static Row Labelled(FernValue value, const char* key, FernAngle angle = FernAngle::direction);
    void SetUp(const QString& title, std::vector<Row> rows, FernEditHandler::Coupling coupling = {});
    void Show(std::initializer_list<std::pair<FernValue, double>> values);
    /// `finish` makes the result from the values.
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
