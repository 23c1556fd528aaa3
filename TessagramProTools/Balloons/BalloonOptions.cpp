/*
 * Builds the two panes for the balloon tool's settings, a strip of buttons and a popover with
 * pages, a sample and favorites. Their controls are bound directly to gBalloon, so there is no
 * separate copy to apply: OK only finishes the edits, and Cancel puts the saved record back. Fill
 * and pen are derived from the color of the text and the choice in its list, by
 * UpdateColorsForView.
 */
#include "TessagramProTools/Balloons/BalloonOptions.h"

#include "TessagramPro/Docks/PaintedIcon.h"
#include "TessagramPro/Icons/FernQuartzEnv.h"
#include "TessagramPro/Runtime/LibraryResources.h"
#include "TessagramPro/Runtime/ProceduralTool.h"
#include "TessagramPro/Runtime/ToolSounds.h"
#include "TessagramProTools/Balloons/BalloonButtons.h"
#include "TessagramProTools/Balloons/BalloonColors.h"
#include "TessagramProTools/Balloons/BalloonThumbJob.h"
#include "TessagramProTools/Balloons/BalloonViews.h"
#include "TessagramProTools/Colors/FrameColorPicker.h"

#include <QDialogButtonBox>
#include <QGridLayout>
#include <QGroupBox>
#include <QMenu>
#include <QPushButton>
#include <QShortcut>
#include <QTabWidget>
#include <QToolButton>

namespace {

bool HasShape()
{
    return gBalloon.HasShape();
}

bool HasLeader()
{
    return gBalloon.LeaderType != kNoLeader;
}

bool CanHaveALine()
{
    return gBalloon.CanHaveALine();
}

// Chooses the list by the color of the text. ColorChoice makes the same distinction, so that an
// index is used with the list it was picked from.
QVariantList ColorList()
{
    return (gBalloon.HasWhiteText() ? GetBalloonWhiteTextColorList
                                    : GetBalloonBlackTextColorList)(GetBalloonData());
}

// Returns a reference, so callers can store a choice through it too. Each color of text keeps its
// own choice: switching from black to white text and back finds the earlier fill again.
quint8& ColorChoice()
{
    return gBalloon.HasWhiteText() ? gBalloon.WhiteTextColorChoice : gBalloon.BlackTextColorChoice;
}

/// Updates fill and pen to match the color of the text, and the choice in its list.
void UpdateColorsForView()
{
    const QVariantList colors = ColorList();
    // The stored choice can lie beyond the end of the list; the first color is used then. If the
    // list is empty, the lookup below leaves the fill white.
    if (ColorChoice() >= colors.size())
        ColorChoice() = 0;
    GetBalloonRGBColorsFromList(colors, ColorChoice(), gBalloon.FillColor);
    gBalloon.PenColor = gBalloon.HasWhiteText() ? kWhiteRGB : kBlackRGB;
}

// Also switches the clearance to points, so that the number takes effect. The value is rounded and
// limited before it is narrowed to a short: 17.6 becomes 18, and -1 becomes 0.
void SetTextClearPts(double points)
{
    gBalloon.TextClear = kClearanceInPoints;
    gBalloon.TextClearPts = short(std::clamp(qRound(points), 0, int(BaseBalloon::kMostClearance)));
}

QIcon Thumbnail(const BaseBalloon& ball)
{
    // The ball is captured by value, so the painting doesn't depend on the caller's variable.
    return PaintedIcon([ball](FernQuartzEnv env, const QRectF& cell) {
        env.SetFillColor(kWhiteRGB);
        env.PaintRect(cell);
        BalloonThumbJob(ball).DrawThumb(env, true, cell.adjusted(3, 3, -3, -3));
    });
}

} // namespace

// Tool Settings

std::unique_ptr<QWidget> TGBalloonTextToolOptionsController::controller()
{
    return std::make_unique<TGBalloonTextToolOptionsController>();
}

TGBalloonTextToolOptionsController::TGBalloonTextToolOptionsController() : ToolOptionsPane(Strip)
{
    Segments({"balloonShapeButton", {}}, BalloonShapeBtn(), gBalloon.BalloonStyle);
    // The conditions are passed as functions instead of values, so they can be asked again when
    // the shape or the leader has changed.
    Segments({"splitButton", {}}, TextBubble12SizeBtn(), gBalloon.ShapeHasLine).EnabledWhen(CanHaveALine);
    Segments({"leaderButton", {}}, BalloonLeaderBtn(), LeaderSegments(gBalloon.LeaderType));
    Segments({"leaderSmoothButton", {}}, SmoothLeaderBtn, gBalloon.SmoothLeader).EnabledWhen(HasLeader);
    PullDown("favoriteBalloonsButton", u"Favorites"_qs, [this](QMenu& menu) {
        FillFavorites(menu);
    }).Tip(u"Balloons that you added in the tool's options"_qs);
}

void TGBalloonTextToolOptionsController::FillFavorites(QMenu& menu)
{
    // Read anew for each filling of the menu, so it shows the favorites as they were last written.
    BalloonSetups favorites;
    favorites.ReadIn();
    if (favorites.Count() == 0)
        menu.addAction(Text(u"No favorites yet"_qs))->setEnabled(false);
    const SegmentedFace shapes = BalloonShapeBtn();
    for (long index = 0; index < favorites.Count(); ++index) {
        // A copy, because the action is triggered after `favorites` has gone out of scope.
        const BaseBalloon ball = favorites.GetSetup(index);
        // The label is looked up by the number of the style, which works because the segments of
        // BalloonShapeBtn are in the order of the enumeration. Choosing the entry replaces the
        // ball's settings and leaves the texts and numbers alone.
        menu.addAction(Thumbnail(ball), Text(shapes.Label(size_t(ball.BalloonStyle))), this,
                       [this, ball] { Act([&] { gBalloon.Ball() = ball; }); });
    }
}

// The popover

std::unique_ptr<QWidget> BalloonTxtDialog::controller()
{
    return std::make_unique<BalloonTxtDialog>();
}

BalloonTxtDialog::BalloonTxtDialog() : ToolOptionsPane(Own)
{
    // The destructor sets them up again if mToolHadFavorites is true.
    ShutDownFavoriteBalloons();
    // Both lists have to be read before the pages are built, since the sample and the buttons for
    // favorites work on them.
    TheSetup.ReadIn();
    TheTextSetup.ReadIn();
    // Brings a stored choice that is out of range back to the first color before the picker shows
    // it.
    UpdateColorsForView();

    // Makes a page from a group: `fill` adds the rows to it, and the returned widget goes into a
    // tab or a cell of the grid. The cast relies on the group's control being a QGroupBox.
    const auto page = [this](const char* outlet, const std::function<void()>& fill) {
        const FormRow& rows = group(outlet, fill);
        static_cast<QGroupBox*>(rows.Control())->setFlat(true);
        return rows.Widget();
    };
    auto* const tabs = new QTabWidget;
    tabs->setObjectName("mTabView");
    tabs->setDocumentMode(true);
    tabs->addTab(page("mainPage", [this] { TextRows(), LookRows(); }), Text(u"Balloon"_qs));
    tabs->addTab(page("sizePage", [this] { SizeRows(); }), Text(u"Sizes"_qs));

    auto* const grid = new QGridLayout(this);
    grid->setContentsMargins({});
    grid->addWidget(tabs, 0, 0);
    // The sample stands beside the tabs and not inside one, so it stays in view on both pages.
    grid->addWidget(page("samplePage", [this] { SampleRows(); }), 0, 1);
    // Comes after the grid, because it adds its row to the layout of this widget.
    Buttons();
}

BalloonTxtDialog::~BalloonTxtDialog()
{
    // Matches the shutdown in the constructor.
    if (mToolHadFavorites)
        SetUpFavoriteBalloons();
}

void BalloonTxtDialog::TextRows()
{
    constexpr int kLongestText = 255;
    const QString counting =
        u"A number or letter between carets counts up with each balloon: Room ^1^, ^A^ or ^a^"_qs;
    // The cast holds only for rows made by text(), whose control is a line edit.
    const auto field = [](FormRow& row, const QString& tip) {
        static_cast<QLineEdit*>(row.Live().Tip(tip).Control())->setMaxLength(kLongestText);
    };
    line({"lines", "Lines:"}, [&] {
        field(text(
                  "mLine1Text", [] { return gBalloon.TypedLine1(); },
                  [](const QString& typed) { gBalloon.TypeLine1(typed); }),
              counting);
        field(text(
                  "mLine2Text", [] { return gBalloon.TypedLine2(); },
                  [](const QString& typed) { gBalloon.TypeLine2(typed); }),
              counting);
        // Replaces both lines entirely, including their prefixes and suffixes: the first is just a
        // number that starts at 1, the second is empty.
        button({"mResetBtn", "Reset"}, [] {
            gBalloon.TypeLine1(u"^1^"_qs);
            gBalloon.TypeLine2({});
        }).Tip(u"Count from 1 again"_qs);
    });
    // Disabled instead of hidden, since the rows below must not jump under the pointer.
    line({"notes", "Notes:"}, [&] {
        field(text("mNote1Text", gBalloon.NoteStr1), u"First line beside the balloon"_qs);
        field(text("mNote2Text", gBalloon.NoteStr2), u"Second line beside the balloon"_qs);
    }).EnabledWhen(HasShape);
}

void BalloonTxtDialog::LookRows()
{
    Segments({"mBallShapeBtns", "Shape:"}, BalloonShapeBtn(), gBalloon.BalloonStyle);
    line({"style", "Style:"}, [&] {
        Segments({"mColorStyleBtns", {}}, BalloonColorStyleBtn(), gBalloon.ColorStyle).EnabledWhen(HasShape);
        Segments({"mSplitButton", {}}, TextBubble12SizeBtn(), gBalloon.ShapeHasLine)
            .EnabledWhen(CanHaveALine);
    });
    ColorRow();
    line({"shading", "Shading:"}, [&] {
        Segments({"mShadingBtn", {}}, BallShadeBtn(gBalloon), gBalloon.BallShading);
        Segments({"mShadowBtns", "Shadow:"}, BalloonShadowBtn(), gBalloon.BallShadow);
    }).EnabledWhen(HasShape);
    // Two conditions work together here: the row needs a shape, and within it the line styles also
    // need the check box to be on.
    line({"outline", "Outline:"}, [&] {
        Segments({"mLineStylesBtn", {}}, BalloonLineStyleBtn(), gBalloon.BallLineStyle).EnabledWhen([] {
            return gBalloon.UseLineStyle;
        });
        check({"mUseLineStyleBtn", "Use line style"}, gBalloon.UseLineStyle)
            .Tip(u"If this is off, the outline uses the tool's own pen"_qs);
    }).EnabledWhen(HasShape);
    line({"leader", "Leader:"}, [&] {
        Segments({"mLeaderBtn", {}}, BalloonLeaderBtn(), LeaderSegments(gBalloon.LeaderType));
        Segments({"mLeaderSmoothBtn", {}}, SmoothLeaderBtn, gBalloon.SmoothLeader).EnabledWhen(HasLeader);
    });
    ClearanceRow(u"m"_qs);
}

void BalloonTxtDialog::ColorRow()
{
    // Has a setter of its own because a new text color also switches to the other list and its
    // remembered choice. Fill and pen must be derived again from these.
    const SegmentBinding textColor([] { return short(gBalloon.ClrPickerView); },
                                   [](short segment) {
                                       gBalloon.ClrPickerView = aBallColorSet(segment);
                                       UpdateColorsForView();
                                   });
    // The picker reports an index into the list it shows. ColorChoice stores it for the current
    // color of text, so the other choice is not touched.
    auto* const picker = new FrameColorPicker([this](short index) {
        Act([index] {
            ColorChoice() = quint8(index);
            UpdateColorsForView();
        });
    });
    line({"color", "Color:"}, [&] {
        Segments({"mTextColorButton", {}}, ReversedTextBtn(), textColor);
        custom("mForBlackColorPicker", picker, [this, picker] {
            // The whole list is passed again, since it changes with the color of the text.
            picker->Show(BalloonRGBColors(ColorList()), ColorChoice());
            update(); // the pictures of the shadings use this color
        }).Tip(u"Fill color"_qs);
        label("mFillColorText", [this] { return Text(FillColorNameFromList(ColorList(), ColorChoice())); });
    }).EnabledWhen(HasShape);
}

// Adds a row for a length that is kept in points but typed in the chosen unit. `most` is in points
// too, so the typed value is converted for the comparison: in a unit of 72 points, 2 is checked as
// 144. Negative lengths are refused.
FormRow& BalloonTxtDialog::PaperLength(const FormName& name, FWNumber points, double most)
{
    constexpr int kDigits = 8;
    return AddPaperLengthRow(*this, {name.outlet.toUtf8().constData(), name.label}, points, gBalloon.SizeUnit)
        .Accepts([=](double typed) { return typed >= 0 && typed * PointsIn(gBalloon.SizeUnit) <= most; })
        .Width(kDigits);
}

QWidget* BalloonTxtDialog::ClearanceStepper()
{
    auto* const stepper = new QWidget;
    auto* const row = new QHBoxLayout(stepper);
    row->setContentsMargins({});
    row->setSpacing(0);
    for (const int step : {-1, 1}) {
        auto* const arrow = new QToolButton;
        arrow->setArrowType(step < 0 ? Qt::DownArrow : Qt::UpArrow);
        arrow->setToolTip(Text(step < 0 ? u"One point less"_qs : u"One point more"_qs));
        // The button has only an arrow and no text, so assistive technology needs a name to read
        // out.
        arrow->setAccessibleName(arrow->toolTip());
        // Holding the button down keeps stepping.
        arrow->setAutoRepeat(true);
        // The arrows can be reached with the Tab key, but a click on them doesn't take the focus
        // from a field.
        arrow->setFocusPolicy(Qt::TabFocus);
        connect(arrow, &QToolButton::clicked, this, [this, step] { StepClearance(step); });
        row->addWidget(arrow);
    }
    row->addStretch(1);
    return stepper;
}

// Shared by the arrows and the sample. It counts from the last number of points even if another
// kind of clearance is set, and SetTextClearPts then switches to points. At 0, a further step down
// stays at 0.
void BalloonTxtDialog::StepClearance(int points)
{
    Act([points] { SetTextClearPts(gBalloon.TextClearPts + points); });
}

// This row appears on both pages, and the prefix keeps the names of its controls apart: "m" gives
// "mStdClearBtn", "mOp" gives "mOpStdClearBtn".
void BalloonTxtDialog::ClearanceRow(const QString& prefix)
{
    const auto preset = [&](const char* outlet, const char* title, double points) {
        button({QString(prefix + outlet), title}, [points] { SetTextClearPts(points); });
    };
    line({QString(prefix + u"Clearance"_qs), "Clearance:"}, [&] {
        preset("NoClearBtn", "None", 0);
        preset("StdClearBtn", "Standard", 18);
        preset("LargeClearBtn", "Large", 36);
        custom(QString(prefix + u"ClearanceStepper"_qs), ClearanceStepper());
        // SetTextClearPts serves as the setter, so a typed length is rounded to whole points like
        // those of the buttons. The field shows only while the clearance is given in points.
        PaperLength(QString(prefix + u"ClearanceText"_qs),
                    {[] { return double(gBalloon.TextClearPts); }, SetTextClearPts},
                    BaseBalloon::kMostClearance)
            .Tip(u"Space around the text, in the unit chosen under Sizes"_qs)
            .VisibleWhen([] { return gBalloon.TextClear == kClearanceInPoints; });
    }).EnabledWhen(HasShape);
}

void BalloonTxtDialog::SizeRows()
{
    Segments({"mSizeUnitBtn", "Unit:"}, SizeUnitBtn(), gBalloon.SizeUnit);
    integer({"mNbrXText", "Characters:"}, gBalloon.BalloonSize)
        .Range(1, BaseBalloon::kMostCharacters)
        .Step(1)
        .Width(2)
        .Tip(u"How many letters fit into the smallest balloon"_qs);
    PaperLength({"mMinDiameterText", Text(u"Minimum"_qs) + u" Ø:"_qs}, gBalloon.MinDia,
                BaseBalloon::kLargestSize);
    PaperLength({"mIncrementText", Text(u"Increment"_qs) + u':'}, gBalloon.DiaIncrement,
                BaseBalloon::kLargestSize)
        .Tip(u"The radius grows by this much until the text fits"_qs);
    ClearanceRow(u"mOp"_qs);
    Sample("mOptionsSampBox", new BallTxtOptsView);
}

// Serves both lists of favorites. `matching` is the list's method that finds the current settings
// and returns a negative index if they aren't in it. Add is enabled only without a match, and
// Delete only with one, so a favorite isn't added twice and DeleteSetup gets an index that exists.
// Both write the list out at once instead of waiting for OK.
template <typename List, typename Setup>
void BalloonTxtDialog::FavoriteButtons(const QString& outlet, const QString& label, List& list,
                                       Setup& current, long (List::*matching)(const Setup&) const,
                                       std::function<bool()> allowed)
{
    // Searches at each call, so the buttons follow the current settings and not those from when
    // the row was built. The list and the settings are held by reference and must outlive the row.
    const auto match = [&list, &current, matching] { return (list.*matching)(current); };
    line({outlet, label}, [&] {
        button({u"mAdd%1Btn"_qs.arg(outlet), "Add"},
               [&list, &current] { list.AddSetup(current), list.WriteOut(); })
            .Tip(GetTessagramProLocalizedNSString(u"Add a favorite"_qs))
            .EnabledWhen([match] { return match() < 0; });
        button({u"mDelete%1Btn"_qs.arg(outlet), "Delete"},
               [&list, match] { list.DeleteSetup(match()), list.WriteOut(); })
            .Tip(GetTessagramProLocalizedNSString(u"Delete a favorite"_qs))
            .EnabledWhen([match] { return match() >= 0; });
    }).EnabledWhen(std::move(allowed));
}

void BalloonTxtDialog::SampleRows()
{
    const auto pickSetup = [this](long index) {
        Act([&] {
            // Replaces the ball but keeps the texts. The favorite brings its own choice of colors,
            // so fill and pen are derived again.
            gBalloon.Ball() = TheSetup.GetSetup(index);
            UpdateColorsForView();
        });
        PlayClosePolySnd();
    };
    // The counterpart for texts: the ball stays as it is, so no colors need an update.
    const auto pickText = [this](long index) { Act([&] { gBalloon.Txt() = TheTextSetup.GetSetup(index); }); };
    const auto step = [this](int by) { StepClearance(by); };
    Sample("mSampleBox", new BalloonTextView(TheSetup, TheTextSetup, {pickSetup, pickText, step}));
    FavoriteButtons(u"TextSetup"_qs, u"Favorite texts:"_qs, TheTextSetup, gBalloon.Txt(),
                    &BalloonTextSetups::MatchingBalloonText, [] { return true; });
    FavoriteButtons(u"Setup"_qs, u"Favorite balloons:"_qs, TheSetup, gBalloon.Ball(),
                    &BalloonSetups::MatchingBalloon, HasShape);
}

void BalloonTxtDialog::Buttons()
{
    auto* const box = new QDialogButtonBox;
    const auto add = [&](QDialogButtonBox::StandardButton which, const char* outlet, auto action) {
        QPushButton* const button = box->addButton(which);
        button->setObjectName(outlet);
        connect(button, &QPushButton::clicked, this, action);
    };
    add(QDialogButtonBox::Ok, "mOKBtn", [this] {
        // The popover stays open if EndEdits returns false.
        if (EndEdits())
            Close();
    });
    add(QDialogButtonBox::Cancel, "mCancelBtn", [this] {
        // Unfinished edits are discarded before the record is restored, so they can't end up in
        // it. The restored record covers ball and texts alike, whichever page changed them.
        DiscardEdits();
        Act([this] { gBalloon = mBefore; });
        Close();
    });
    // Otherwise, Escape would only close the popover.
    connect(new QShortcut(Qt::Key_Escape, this), &QShortcut::activated, box->button(QDialogButtonBox::Cancel),
            &QPushButton::click);
    add(QDialogButtonBox::Help, "mHelpBtn", [this] { ShowToolHelp(balloonTextToolID, db()); });
    // Row 1 spans both columns, below the tabs and the sample. The cast needs the QGridLayout that
    // the constructor has installed.
    static_cast<QGridLayout*>(layout())->addWidget(box, 1, 0, 1, 2);
}

void BalloonTxtDialog::Close()
{
    // Closes the window around this pane, since the pane itself is only its content.
    window()->close();
}
