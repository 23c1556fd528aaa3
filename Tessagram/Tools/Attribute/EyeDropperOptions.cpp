/*
 * Builds a form with three rows of toggle buttons, a button for each listed eyedropper filter, and
 * two more buttons that switch all filters on or off. The filters are stored in TGUserDefaults,
 * and the buttons only mirror them. A click writes one filter through Act, and DidRefresh copies
 * the stored filters back to the buttons. The caller's arrangement decides how the rows are laid
 * out, so one class serves both the strip and the popover.
 */
#include "Tessagram/Tools/Attribute/EyeDropperOptions.h"

#include "Platform/ThemedIcon.h"
#include "Tessagram/Controls/Bars.h"
#include "Tessagramdb/Attributes/Changes/EyeDropper.h"
#include "Tessagramdb/Forms/FormPane.h"
#include "Tessagramdb/Forms/FormWidgets.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

namespace {

struct Switch
{
    EyeDropperFilter filter;
    const char* tip;
    // Completes the resource path: "PenColor" becomes ":/Tessagram/Eyedropper/PenColor.svg".
    const char* picture;
};

const std::vector<Switch> kPenSwitches = {
    {kDropPenColor, "Pen color", "PenColor"},
    {kDropPenPattern, "Pen pattern", "PenPattern"},
    {kDropPenAlpha, "Pen opacity", "PenOpacity"},
    {kDropPenSize, "Line weight", "PenSize"},
    {kDropArrows, "Arrows", "Arrows"},
    {kDropEndCaps, "Line ends", "EndCaps"},
    {kDropDash, "Dash", "Dash"},
};
const std::vector<Switch> kFillSwitches = {
    {kDropFillColor, "Fill color", "FillColor"},
    {kDropFillPattern, "Fill pattern", "FillPattern"},
    {kDropFillAlpha, "Fill opacity", "FillOpacity"},
    {kDropHatch, "Hatch", "Hatch"},
    {kDropShadow, "Shadow", "Shadow"},
    {kDropGradient, "Gradient", "Gradient"},
};
const std::vector<Switch> kTextSwitches = {
    {kDropTextFont, "Font", "Font"},
    {kDropTextSize, "Text size", "TextSize"},
    {kDropTextStyle, "Text style", "TextStyle"},
};

// Goes by the number of each filter and not by the tables above, so a filter is set whether or not
// a table lists it.
void SetAllFilters(bool on)
{
    for (unsigned long filter = 0; filter < kEyeDropperFilterCount; ++filter)
        TGUserDefaults::SetEyeDropperFilters(filter, on);
}

class TGEyeDropperToolOptionsController : public FormPane
{
public:
    explicit TGEyeDropperToolOptionsController(Arrangement arrangement)
        : FormPane(u"TGEyeDropperToolOptionsController"_qs, arrangement)
    {
        addSwitches({"penSettingsControl", "Pen:"}, kPenSwitches);
        addSwitches({"fillSettingsControl", "Fill:"}, kFillSwitches);
        addSwitches({"textSettingsControl", "Text:"}, kTextSwitches);
        line("allOrNone", [this] {
            button({"allButton", "All"}, [] { SetAllFilters(true); });
            button({"noneButton", "None"}, [] { SetAllFilters(false); });
        });
    }

private:
    void addSwitches(const FormName& name, const std::vector<Switch>& switches)
    {
        auto* const control = new QWidget;
        QBoxLayout* const segments = NewTightLayout(QBoxLayout::LeftToRight, control);
        for (const Switch& each : switches) {
            auto* const segment = new SegmentButton;
            // The count is read before the button is added, so the names start at 0:
            // penSettingsControl0, penSettingsControl1 and so on.
            segment->setObjectName(name.outlet + QString::number(segments->count()));
            segment->setIcon(Platform::ThemedIcon(u":/Tessagram/Eyedropper/%1.svg"_qs.arg(each.picture)));
            segment->setIconSize(kControlPictureSize);
            Describe(*segment, Text(each.tip));
            // Copies the filter, since the connection lasts longer than the loop variable.
            connect(segment, &SegmentButton::clicked, this, [this, filter = each.filter](bool on) {
                Act([&] { TGUserDefaults::SetEyeDropperFilters(filter, on); });
            });
            segments->addWidget(segment);
            mSegments.emplace_back(each.filter, segment);
        }
        custom(name, control);
    }

    // setChecked doesn't emit clicked, so showing a stored filter here never writes it back to the
    // preferences.
    void DidRefresh() override
    {
        for (const auto& [filter, segment] : mSegments)
            segment->setChecked(TGUserDefaults::EyeDropperFilters(filter));
    }

    // Filled while the constructor adds the rows, then only read, to find the filter that each
    // button shows.
    std::vector<std::pair<EyeDropperFilter, SegmentButton*>> mSegments;
};

} // namespace

std::unique_ptr<QWidget> EyeDropperOptions(Form::Arrangement arrangement)
{
    return std::make_unique<TGEyeDropperToolOptionsController>(arrangement);
}
