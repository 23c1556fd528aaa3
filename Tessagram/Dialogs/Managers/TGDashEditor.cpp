/*
 * Builds the dialog for a dash around mDash, which the views and buttons share. The enlarged view
 * receives copies of the lengths, the scale and the ruler's unit whenever its refresh function
 * runs, and reports a drag as an index and a length, which are then written to mDash. The sample
 * draws a real line object with the same dash. Zooming affects the enlarged view alone.
 */
#include "Tessagram/Dialogs/Managers/TGDashEditor.h"

#include "QuorCommon/TGLine.h"
#include "Tessagram/Controls/Heuristic.h"
#include "Tessagram/Controls/PaperSample.h"
#include "Tessagram/Dialogs/Managers/TGDashEditView.h"
#include "Tessagramdb/Object/TGObject.h"

namespace {

constexpr size_t kMostLengths = 22; // the maximum in a drawing
constexpr double kNewLength = 3;
constexpr double kLeastScale = 0.25;
constexpr double kMostScale = 4;
constexpr int kExampleHeight = 31;

// Expects bounds that start at (0, 0), since the height and the right edge are used as
// coordinates.
TGObject ExampleLine(const TGRect& bounds, const TGDashedLine& dash)
{
    const double middle = bounds.Height() / 2, inset = Heuristic::MenuInsetFromEdge();
    TGObject line(TGObjectType::line);
    line.SetLine({{inset, middle}, {bounds.right - inset, middle}});
    line.SetDash(TGSharedResource<TGDashedLine>(dash));
    return line;
}

} // namespace

TGDashEditor::TGDashEditor(const TGDashedLine& dash)
    : BMDialogBase(u"TGDashEditor"_qs, u"Dash"_qs), mDash(dash)
{
    AddViews();
    AddButtons();
}

void TGDashEditor::AddViews()
{
    auto* const editView = new TGDashEditView(
        [this](size_t index, double length) { Act([&] { mDash.SetDash(index, length); }); });
    // Must pass everything again on each refresh, because the view keeps its own copies. The
    // function runs after AddViews() has returned, so it holds the pointer by value.
    custom("editView", editView, [this, editView] {
        editView->Show(mDash.Dashes(), mScale, mInInches);
    }).Tip(u"Drag a diamond to change the length of a dash or a gap"_qs);

    // Reads mDash while painting, so a repaint is all it needs after a change.
    auto* const exampleView =
        new PaperSample([this](const TGRect& bounds) { return ExampleLine(bounds, mDash); });
    exampleView->setFixedHeight(kExampleHeight);
    custom("exampleView", exampleView, [exampleView] {
        exampleView->update();
    }).Tip(u"The dash at actual size"_qs);
}

void TGDashEditor::AddButtons()
{
    line({"pairs", "Dashes:"}, [this] {
        button({"addButton", "Add"}, [this] { plusAction(); }).EnabledWhen([this] {
            // Tests the count after adding: 20 lengths can still grow to 22, but 21 cannot grow.
            return mDash.Dashes().size() + 2 <= kMostLengths;
        });
        button({"subtractButton", "Remove"}, [this] { subtractAction(); }).EnabledWhen([this] {
            // The first dash and gap must remain, and subtractAction() needs at least two lengths
            // to take away.
            return mDash.Dashes().size() > 2;
        });
    });
    line({"zoom", "View:"}, [this] {
        button({"zoomOutButton", "Zoom Out"}, [this] { Zoom(mScale * 0.9); });
        button({"zoomInButton", "Zoom In"}, [this] { Zoom(mScale * 1.1); });
        button({"actualSizeButton", "Actual Size"}, [this] { Zoom(1); });
    });
    segments({"units", "Ruler:"}, {{"Inches", true}, {"Centimeters", false}}, mInInches);
}

void TGDashEditor::plusAction()
{
    std::vector<double> lengths = mDash.Dashes();
    // Adds a dash and a gap together, so an even count stays even: 6, 3 becomes 6, 3, 3, 3.
    lengths.insert(lengths.end(), 2, kNewLength);
    mDash.SetDashes(std::move(lengths));
}

void TGDashEditor::subtractAction()
{
    mDash.SetDashes({mDash.Dashes().begin(), mDash.Dashes().end() - 2});
}

void TGDashEditor::Zoom(double scale)
{
    // Zooming in from 3.8 would give 4.18 and stops at 4.
    mScale = std::clamp(scale, kLeastScale, kMostScale);
}
