/*
 * Lets a tool offer its current numbers and texts in the edit bar and wait for the user to type
 * over them. A set-up function defines the rows, the Show functions write values into the shared
 * handler and redraw the bar, and the Edit functions load the caller's variables, block until the
 * wait ends and copy the results back. Copies of a FernEdit work on one Shared object, which owns
 * the handler and installs it in the drawing. The set-up has to come first, because it clears the
 * values and decides which of them appear.
 */
#include "TessagramPro/Typing/FernEdit.h"

#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Geometry/PlanePoints.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGDB.h"

#include <numbers>

using Value = FernValue;

// State common to the copies of one FernEdit. It can exist without a drawing: `HasBar` is then
// false, and the destructor leaves everything alone.
struct FernEdit::Shared
{
    explicit Shared(TGPtr<TGDB> drawing) : db(drawing), handler(std::make_shared<FernEditHandler>(drawing)) {}
    ~Shared()
    {
        // If another handler was installed in the meantime, the bar belongs to that one and must
        // not be reset here.
        if (!HasBar())
            return;
        // A `note` row makes its field read-only. This has to be undone before the default handler
        // uses the fields.
        handler->Reset();
        db->RestoreDefaultEditHandler();
        FindAndSetEditObj(db);
    }

    bool HasBar() const { return db && db->EditHandler() == handler; }
    // Also called when the handler is installed already, since `SetLabels` has to replace the
    // labels of the previous set-up.
    void TakeBar()
    {
        db->SetEditHandler(handler);
        handler->SetLabels();
    }

    TGPtr<TGDB> db;
    std::shared_ptr<FernEditHandler> handler;
    // Belongs to the next edit only: `Edit` moves it out before it waits. Empty if the tool
    // doesn't follow the typing.
    std::function<void()> follower;
    bool wasCancelled = false;
    // In degrees, like the angles in FernValues.
    double directionAtRest = 0;
};

namespace {

// Maps 0 … 3 to `text1` … `text4`. An index of 4 would lie outside the arrays of FernValues; the
// public functions for texts pass at most four.
FernValue TextNumber(qsizetype index)
{
    return FernValue(qsizetype(Value::text1) + index);
}

} // namespace

FernEdit::FernEdit(TGPtr<TGDB> db) : mShared(std::make_shared<Shared>(db)) {}

TGPtr<TGDB> FernEdit::DB() const
{
    return mShared->db;
}

FernEditHandler& FernEdit::Handler() const
{
    return *mShared->handler;
}

TGUnitRecord FernEdit::GetUnits() const
{
    return Handler().Units();
}

// The scale outlasts later set-ups, which don't clear it. DB() must not be null here, whereas
// `SetUp` and `Show` allow that.
void FernEdit::SetList(const TGObjectList& list)
{
    Handler().scale = DB()->EffectiveScaleForList(list);
}

// Points that almost coincide give no usable angle, hence the substitute. From (5, 5) to (5, 5),
// the result is 0 unless the tool has set another direction.
double FernEdit::DirectionOf(const TGPoint& a, const TGPoint& b) const
{
    return AlmostEqualPt(a, b) ? mShared->directionAtRest : GetAngle(a, b);
}

void FernEdit::SetDirectionAtRest(double angle)
{
    mShared->directionAtRest = angle;
}

void FernEdit::ResetTitle(const QString& title)
{
    Handler().SetTitle(title);
}

// Also true if the last wait could not begin at all, because `WaitForUser` returns false then too.
bool FernEdit::Cancelled() const
{
    return mShared->wasCancelled;
}

bool FernEdit::WasTypedWithSide(FernValue value) const
{
    return Handler().WasTypedWithSide(value);
}

FernEdit::Row FernEdit::Labelled(FernValue value, const char* key, FernAngle angle)
{
    return {value, GetTessagramProLocalizedCStr255(QString::fromUtf8(key)), angle};
}

// The handler gets its rows before it takes the bar, because `SetLabels` reads the title and
// labels from it. Values of an earlier set-up are lost.
void FernEdit::SetUp(const QString& title, std::vector<Row> rows, FernEditHandler::Coupling coupling)
{
    Handler().SetUp(title, std::move(rows), std::move(coupling));
    if (DB())
        mShared->TakeBar();
}

// Changes only the values listed, but redraws every row, so an empty list shows what is already
// stored. Without a drawing, the values are kept and nothing is drawn.
void FernEdit::Show(std::initializer_list<std::pair<FernValue, double>> values)
{
    for (const auto& [value, number] : values)
        Handler().values[value] = number;
    if (!DB())
        return;
    // Another handler may have replaced this one since the set-up. Taking the bar again also
    // restores the labels, which must match the values written next.
    if (!mShared->HasBar())
        mShared->TakeBar();
    Handler().ValuesToDialog();
}

void FernEdit::LetPointerChoose(const TGPoint& way)
{
    Handler().wayToPointer = way;
}

void FernEdit::FollowNextEdit(std::function<void()> show)
{
    mShared->follower = std::move(show);
}

// Runs synchronously, so the pointers in `values` and the captured references need to last only
// for this call. The handler holds the working copies; the caller's variables change only through
// `take`.
bool FernEdit::Edit(std::initializer_list<std::pair<FernValue, double*>> values,
                    const std::function<void()>& finish)
{
    // Taken out first, so that it serves this edit only and an edit started from within the
    // follower doesn't inherit it.
    const std::function<void()> follower = std::exchange(mShared->follower, {});
    const auto take = [&] {
        for (const auto& [value, number] : values)
            *number = Handler().values[value];
        finish();
    };
    for (const auto& [value, number] : values)
        Handler().values[value] = *number;
    Show({});
    // Without a follower, the caller's variables keep their old values during the wait. With one,
    // they are updated before it runs, so that it can draw the result.
    mShared->wasCancelled = !Handler().WaitForUser([&] {
        if (!follower)
            return;
        take();
        follower();
    });
    Handler().wayToPointer.reset();
    // Needed after a cancel too: `WaitForUser` has then put back the offered values, and this
    // undoes what a follower's `take` has written. If a length of 10 was typed over with 25 and
    // then canceled, the variable returns to 10.
    take();
    return !Cancelled();
}

// A point

void FernEdit::SetUpPoint()
{
    SetUp(GetTessagramProLocalizedCStr255(u"Edit - Point"_qs),
          {Labelled(Value::x, "X:"), Labelled(Value::y, "Y:")});
}

void FernEdit::ShowPoint(const TGPoint& point)
{
    Show({{Value::x, point.h}, {Value::y, point.v}});
}

bool FernEdit::EditPoint(TGPoint& point)
{
    return Edit({{Value::x, &point.h}, {Value::y, &point.v}});
}

// Lengths and angles

void FernEdit::SetUpLength(const QString& title, const QString& label)
{
    SetUp(title, {{Value::length, label}});
}

void FernEdit::SetUpLengthPlusAreaPerimeter(const QString& title, const QString& label)
{
    SetUp(title,
          {{Value::length, label}, Labelled(Value::area, "Area:"), Labelled(Value::perimeter, "Perimeter:")});
}

// `accurate` stays in force for later redraws until another call or a set-up changes it.
void FernEdit::ShowLength(double length, bool accurate)
{
    Handler().isAccurate = accurate;
    Show({{Value::length, length}});
}

// A diameter of 10 gives an area of about 78.54 and a perimeter of about 31.42. The perimeter
// follows `accurate` as well.
void FernEdit::ShowDiameterPlusAreaPerimeter(double diameter, bool accurate)
{
    ShowLength(diameter, accurate);
    ShowAreaPerimeter(std::numbers::pi * diameter * diameter / 4, std::numbers::pi * diameter);
}

bool FernEdit::EditLength(double& length, bool accurate)
{
    Handler().isAccurate = accurate;
    return Edit({{Value::length, &length}});
}

void FernEdit::SetUpAngle(const QString& title, FernAngle angle, const char* label)
{
    SetUp(title, {Labelled(Value::angle, label, angle)});
}

void FernEdit::ShowAngle(double angle)
{
    Show({{Value::angle, angle}});
}

bool FernEdit::EditAngle(double& angle)
{
    return Edit({{Value::angle, &angle}});
}

void FernEdit::SetUpLengthAngle(const QString& title, FernAngle angle)
{
    SetUp(title, {Labelled(Value::length, "Length:"), Labelled(Value::angle, "Angle:", angle)});
}

void FernEdit::ShowLengthAngle(double length, double angle)
{
    Show({{Value::length, length}, {Value::angle, angle}});
}

bool FernEdit::EditLengthAngle(double& length, double& angle)
{
    return Edit({{Value::length, &length}, {Value::angle, &angle}});
}

void FernEdit::SetUpLengthStrAngle(const QString& title)
{
    SetUp(title, {Labelled(Value::length, "Length:"), Labelled(Value::note, "Text:"),
                  Labelled(Value::angle, "Angle:")});
}

void FernEdit::ShowLengthStrAngle(double length, const QString& note, double angle)
{
    // Stored before the numbers are shown, because that call draws all rows, including this one.
    Handler().values.Text(Value::note) = note;
    ShowLengthAngle(length, angle);
}

bool FernEdit::EditLengthStrAngle(double& length, const QString& note, double& angle)
{
    Handler().values.Text(Value::note) = note;
    return EditLengthAngle(length, angle);
}

void FernEdit::SetUpLengthInt(const QString& title)
{
    SetUp(title, {Labelled(Value::length, "Offset:"), Labelled(Value::whole, "Number:")});
}

void FernEdit::ShowLengthInt(double length, short number, bool accurate)
{
    Handler().isAccurate = accurate;
    Show({{Value::length, length}, {Value::whole, number}});
}

bool FernEdit::EditLengthInt(double& length, short& number, bool accurate)
{
    Handler().isAccurate = accurate;
    // `Edit` writes through pointers to double, so the number takes a detour. The handler accepts
    // only typed numbers from 1 to 32767 and cuts off decimals, so what was typed fits into a
    // short.
    double whole = number;
    const bool accepted = Edit({{Value::length, &length}, {Value::whole, &whole}});
    number = short(whole);
    return accepted;
}

// Rectangles

void FernEdit::SetUpTwoLengths(const QString& title)
{
    SetUp(title, {Labelled(Value::length, "Width:"), Labelled(Value::otherLength, "Height:")});
}

void FernEdit::SetUpTwoLengthsPlusAreaPerimeter(const QString& title)
{
    SetUp(title, {Labelled(Value::length, "Width:"), Labelled(Value::otherLength, "Height:"),
                  Labelled(Value::area, "Area:"), Labelled(Value::perimeter, "Perimeter:")});
}

void FernEdit::ShowTwoLengths(double width, double height)
{
    Show({{Value::length, width}, {Value::otherLength, height}});
}

void FernEdit::ShowAreaPerimeter(double area, double perimeter)
{
    Show({{Value::area, area}, {Value::perimeter, perimeter}});
}

bool FernEdit::EditTwoLengths(double& width, double& height)
{
    return Edit({{Value::length, &width}, {Value::otherLength, &height}});
}

bool FernEdit::EditTwoLengthsPlusAreaPerimeter(double& width, double& height, double area, double perimeter)
{
    // These two are only shown. `EditTwoLengths` doesn't list them, so nothing is read back from
    // them.
    ShowAreaPerimeter(area, perimeter);
    return EditTwoLengths(width, height);
}

// Numbers

void FernEdit::SetUpOneReal(const QString& title, const QString& label)
{
    SetUp(title, {{Value::real, label}});
}

void FernEdit::ShowOneReal(double value)
{
    Show({{Value::real, value}});
}

bool FernEdit::EditOneReal(double& value)
{
    return Edit({{Value::real, &value}});
}

void FernEdit::SetUpTwoReals(const QString& title, const QString& firstLabel, const QString& secondLabel)
{
    SetUp(title, {{Value::real, firstLabel}, {Value::otherReal, secondLabel}});
}

void FernEdit::ShowTwoReals(double first, double second)
{
    Show({{Value::real, first}, {Value::otherReal, second}});
}

bool FernEdit::EditTwoReals(double& first, double& second)
{
    return Edit({{Value::real, &first}, {Value::otherReal, &second}});
}

// Texts

void FernEdit::SetUpStrs(const QString& title, const QStringList& labels)
{
    std::vector<Row> rows;
    // An empty label becomes the position, counted from 1: four empty labels give "1:" to "4:".
    for (qsizetype i = 0; i < labels.size(); ++i)
        rows.push_back({TextNumber(i), labels[i].isEmpty() ? u"%1:"_qs.arg(i + 1) : labels[i]});
    SetUp(title, std::move(rows));
}

void FernEdit::ShowStrs(const QStringList& texts)
{
    for (qsizetype i = 0; i < texts.size(); ++i)
        Handler().values.Text(TextNumber(i)) = texts[i];
    Show({});
}

bool FernEdit::EditStrs(const std::vector<QString*>& texts)
{
    for (size_t i = 0; i < texts.size(); ++i)
        Handler().values.Text(TextNumber(i)) = *texts[i];
    if (!mShared->follower)
        FollowNextEdit([] {}); // so that the texts are also kept if the edit is interrupted
    // The list of numbers is empty, so the texts are copied back by `finish` alone. After a
    // cancel, it finds the offered texts again, since they are restored together with the numbers.
    return Edit({}, [&] {
        for (size_t i = 0; i < texts.size(); ++i)
            *texts[i] = Handler().values.Text(TextNumber(i));
    });
}
