/*
 * Builds the pane for pen, fill, hatch, gradient and styles. The constructor adds its rows once;
 * after that, their reading functions and conditions ask Shown() anew, so the rows keep no
 * attributes of their own. Shown() stands for the selection or for the current tool, and gives an
 * empty value where its records have no single one, which the attribute buttons show as multiple.
 * Choices go back through menus and commands that change the drawing. Hatch angles are turned
 * round on both ways, since fields and hatches count them in opposite directions.
 */
#include "QuorCommon/TGAngles.h"
#include "Tessagram/Controls/Gradients/GradientControl.h"
#include "Tessagram/Controls/Gradients/GradientLibrary.h"
#include "Tessagram/Documents/HatchCommands.h"
#include "Tessagram/Inspectors/AttributePane.h"
#include "Tessagram/Inspectors/AttributeStyles.h"
#include "Tessagramdb/Attributes/Changes/ChangeAttributes.h"
#include "Tessagramdb/Attributes/Changes/EyeDropper.h"
#include "Tessagramdb/Attributes/TGHatchRecord.h"
#include "Tessagramdb/Attributes/TGPenRecord.h"
#include "Tessagramdb/Commands/CurrentTool.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Forms/PaperUnits.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"

#include <QMenu>
#include <QPushButton>

namespace {

using Record = TGAttributeRec;
using Shows = TGAttributeButton::Shows;

/// The arrows at the two ends; null for an end without one.
auto Arrows(const Record& record)
{
    // An arrow counts only while its flag is on, whatever Arrow1() or Arrow2() holds. Both ends
    // form one value, so that a single row can compare them.
    return std::pair(record.ArrowAtStart() ? record.Arrow1().get() : nullptr,
                     record.ArrowAtEnd() ? record.Arrow2().get() : nullptr);
}

// The fallback for values without an empty state. The overloads below are more specialized and win
// for shared resources and for arrows.
template <typename Value>
bool IsNone(const Value&)
{
    return false;
}

template <typename T>
bool IsNone(const TGSharedResource<T>& value)
{
    return !value;
}

// The pair must have exactly these pointer types. If it needed a conversion, the general template
// would be the better match and lines without arrows would not show as none.
bool IsNone(const std::pair<const TGLineEndType*, const TGLineEndType*>& arrows)
{
    return !arrows.first && !arrows.second;
}

/// Converts between the angle of a hatch, which is clockwise, and that of a field, which is
/// counter-clockwise.
double OtherWayRound(double angle)
{
    // An angle of 30 degrees becomes -30 and then 330, and 330 becomes 30 again, so one function
    // serves for reading and for storing.
    double turned = 0 - angle; // avoids -0
    MakeAnglePositive(turned);
    return turned;
}

double ShownHatchAngle(const TGHatchRecord& hatch)
{
    return OtherWayRound(hatch.HatchAngle());
}

// The counterpart of ShownHatchAngle. Without the turn, typing the angle that is already shown
// would mirror the hatch.
void SetShownHatchAngle(TGPtr<TGDB> db, double angle)
{
    DoSetHatchAngle(db, OtherWayRound(angle));
}

// The command takes a shared pen and not a number, so the weight is wrapped in a pen record first.
void SetHatchLineWeight(TGPtr<TGDB> db, double points)
{
    DoSetHatchLineWeight(db, TGSharedResource<TGPenRecord>(TGPenRecord(points)));
}

/// Pen, fill and hatch, and the styles that combine them.
class TGAttributesView : public AttributePane
{
public:
    TGAttributesView() : AttributePane("TGAttributesView")
    {
        AddPen();
        AddFill();
        // One hatch among the shown objects is enough to show these rows. They stay hidden for a
        // tool, even if its attributes include a hatch.
        group({"hatchSettings", "Hatch"}, [&] { AddHatchSettings(); }).VisibleWhen([this] {
            return !Shown().AreOfTool() && Shown().FirstWith(&Record::Hatch);
        });
        AddStyles();
    }

private:
    void DidRefresh() override
    {
        // A docked pane has no window of its own: window() would give the one that contains it,
        // and that would be renamed.
        if (floating())
            window()->setWindowTitle(Text(Shown().AreOfTool() ? u"Attributes - Tool"_qs : u"Attributes"_qs));
    }

    // Adds a button whose menu comes from choose and whose face depends on the values that read
    // finds. Two objects with different dashes, for instance, have no common value, so the dash
    // button shows multiple.
    template <typename Read>
    FormRow& attribute(const FormName& name, TGAttributeType type, TGAttributeControl control, Read read,
                       Choose choose)
    {
        return popUp(name, type, choose, [this, control, read](TGAttributeButton& button) {
            const AttributesInView shown = Shown();
            // Only a tool can lack an attribute, so a selection skips this test. Having no current
            // tool counts as not applicable too.
            if (shown.AreOfTool() && !(CurrentTool() && CurrentTool()->Capabilities() & control))
                return button.setAttributes(shown.First(), Shows::notApplicable);
            const auto value = shown.Common(read);
            // An empty optional has to be ruled out first, because IsNone looks at the value
            // inside.
            button.setAttributes(shown.First(), !value           ? Shows::multiple
                                                : IsNone(*value) ? Shows::none
                                                                 : Shows::attribute);
        });
    }

    void AddPen()
    {
        // The first tip remains the control's accessible name.
        const auto describe = [this](FormRow& row, const QString& name) {
            const QString forAllTools =
                Text("If nothing is selected, this changes the current tool.\n"
                     "Hold Shift while choosing to change all tools.\n"
                     "To always share them, choose Edit ▸ Preferences ▸ Tool ▸ Attributes ▸ Shared.");
            row.Tip(name).Tip(Text(name) + u'\n' + forAllTools);
        };
        line({"pen", "Pen:"}, [&] {
            describe(attribute("penColorButton", kPenColorAttr, kPenColorControl, &Record::PenColor,
                               doPenColorMenu),
                     u"Pen color"_qs);
            describe(attribute("penPatternButton", kPenPatternAttr, kPenPatternControl, &Record::PenPattern,
                               doPenPatternMenu),
                     u"Pen pattern"_qs);
        });
        line({"stroke", "Line:"}, [&] {
            describe(attribute("lineWeightButton", kLineWeightAttr, kLineWeightControl, &Record::PenSize,
                               doLineWeightMenu),
                     u"Line weight"_qs);
            describe(attribute("dashButton", kDashAttr, kDashControl, &Record::Dash, doDashMenu), u"Dash"_qs);
        });
        // Two lines with the same start arrow but different end arrows show as multiple, since
        // Arrows reads both ends as one value.
        attribute({"arrowsButton", "Arrows:"}, kArrowsAttr, kArrowsControl, Arrows, doArrowMenu);
        opacity(
            {"penAlphaField", "Pen opacity:"}, [this] { return Shown().Common(&Record::PenAlpha); },
            DoSetPenAlpha);
    }

    void AddFill()
    {
        line({"fill", "Fill:"}, [&] {
            attribute("fillColorButton", kFillColorAttr, kFillColorControl, &Record::FillColor,
                      doFillColorMenu)
                .Tip("Fill color");
            attribute("fillPatternButton", kFillPatternAttr, kFillPatternControl, &Record::FillPattern,
                      doFillPatternMenu)
                .Tip("Fill pattern");
        });
        opacity(
            {"fillAlphaField", "Fill opacity:"}, [this] { return Shown().Common(&Record::FillAlpha); },
            DoSetFillAlpha);
        attribute({"hatchButton", "Hatch:"}, kHatchAttr, kHatchControl, &Record::Hatch, doHatchMenu);
        AddGradientPopUp();
    }

    /// None, the saved gradients, and that of the selection if it isn't saved.
    Gradients OfferedGradients() const
    {
        Gradients offered = GradientList();
        // The null stands for None and takes place 0, so the saved gradients begin at place 1.
        // With three of them, an unsaved one gets place 4.
        offered.insert(offered.begin(), nullptr);
        // If the common value is no gradient, the null above already matches it, so None isn't
        // listed twice.
        if (const auto own = Shown().Common(&Record::Gradient); own && !std::ranges::count(offered, *own))
            offered.push_back(*own);
        return offered;
    }

    void AddGradientPopUp()
    {
        const auto titles = [this] {
            FormChoices choices;
            // The titles must keep the order of OfferedGradients(), because read and store below
            // exchange only places in that list.
            for (const GradientRef& each : OfferedGradients()) {
                if (each)
                    choices.emplace_back(each->Name().isEmpty() ? Text("Custom") : each->Name()).sample =
                        GradientSwatch(*each);
                else
                    choices.emplace_back(Text("None"));
            }
            return choices;
        };
        // The search can't fail: OfferedGradients() adds the common gradient if the library lacks
        // it. Different gradients give no place at all.
        const auto read = [this]() -> std::optional<int> {
            const Gradients offered = OfferedGradients();
            const auto own = Shown().Common(&Record::Gradient);
            return own ? std::optional(int(std::ranges::find(offered, *own) - offered.begin()))
                       : std::nullopt;
        };
        // The list is collected again here and may have become shorter since the menu was filled,
        // so a place beyond its end is ignored.
        const auto store = [this](int place) {
            if (const Gradients offered = OfferedGradients(); place < std::ssize(offered))
                Storing(DoSetGradient)(offered[place]);
        };
        // One selected object of a kind that takes gradients is enough. The drawing is tested
        // first, since there may be none.
        choice({"gradientPopUp", "Gradient:"}, {}, read, store).Choices(titles).EnabledWhen([this] {
            return db() && std::ranges::any_of(GradientObjectIDs(), [this](TGObjectType kind) {
                       return db()->GetSelectionInfo()->Count(kind) > 0;
                   });
        });
        Follow(TGCurrentGradientChangedNotification); // the library changes at the same time
    }

    void AddHatchSettings()
    {
        // Turns a getter of hatches into the reading function of a row, evaluated whenever the row
        // asks.
        const auto ofHatches = [this](auto read) {
            return [this, read] { return Shown().CommonOf(&Record::Hatch, read); };
        };
        const auto colorOfHatches = ofHatches(&TGHatchRecord::HatchColor);
        popUp({"hatchColorButton", "Color:"}, kHatchColorAttr, doHatchColorMenu,
              [this, colorOfHatches](TGAttributeButton& button) {
                  // The color itself comes from the record; colorOfHatches only tells whether
                  // there is a single one. Without a hatch the button stays as it is, and the
                  // group is hidden anyway.
                  if (const Record* const hatched = Shown().FirstWith(&Record::Hatch))
                      button.setAttributes(*hatched, colorOfHatches() ? Shows::attribute : Shows::multiple);
              });
        // A row is enabled as soon as one shown object has a pattern hatch, so a mix with line
        // hatches doesn't disable it.
        const auto onlyForPatterns = [this](const char* name, FormRow& row) {
            row.EnabledWhen([this] { return Shown().FirstWith(HasPatternHatch) != nullptr; });
            row.Tip(name).Tip(Text(name) + u'\n' +
                              Text(u"For patterns such as bricks. Line hatches keep their angles:\n"
                                   "for other angles, choose Format ▸ New Line Hatch"_qs));
        };
        onlyForPatterns("Angle", field({"hatchAngleField", "Angle:"}, kDeltaAngle, ofHatches(ShownHatchAngle),
                                       Storing(SetShownHatchAngle)));
        number({"hatchScaleField", "Scale:"}, ofHatches(&TGHatchRecord::AbsoluteScale),
               Storing(DoSetHatchScale))
            .Accepts([](double scale) { return scale > 0; });
        length(
            {"hatchWeightField", "Line weight:"}, [this] { return HatchWeight(); },
            Storing(SetHatchLineWeight))
            .Range(0)
            .InUnits(PointUnits);
        // The titles stand for the origin values by their place, so neither order may change
        // alone.
        onlyForPatterns("Origin", choice({"hatchOriginPopUp", "Origin:"},
                                         {"Drawing origin", "Top left", "Top", "Top right", "Left", "Center",
                                          "Right", "Bottom left", "Bottom", "Bottom right"},
                                         ofHatches(&TGHatchRecord::HatchOrigin), Storing(DoSetHatchOrigin)));
    }

    /// The line weight of all shown hatches, if it is the same.
    std::optional<double> HatchWeight() const
    {
        // The first hatch sets the weight that the others must match, and objects without a hatch
        // don't count. Weights of 0.5 and 0.5 give 0.5, but 0.5 and 1 give no value. If the first
        // hatch has no drawn weight, the result is empty in either case.
        const Record* const first = Shown().FirstWith(&Record::Hatch);
        const auto weight = first ? DrawnLineWeight(*first->Hatch()) : std::nullopt;
        const auto differs = [weight](const Record& each) {
            return each.Hatch() && DrawnLineWeight(*each.Hatch()) != weight;
        };
        return Shown().FirstWith(differs) ? std::nullopt : weight;
    }

    void AddStyles()
    {
        auto* styles = new QPushButton(Text(u"Styles"_qs));
        auto* menu = new QMenu(styles);
        styles->setMenu(menu);
        // In a dialog, an auto-default button could be pressed by a Return that was meant for a
        // field.
        styles->setAutoDefault(false);
        // Clicking the button leaves the keyboard focus where it is.
        styles->setFocusPolicy(Qt::TabFocus);
        // Filled each time it opens, so the menu fits the drawing of that moment.
        QObject::connect(menu, &QMenu::aboutToShow, menu,
                         [this, menu] { FillAttributeStylesMenu(db(), *menu); });
        custom({"stylesButton", "Style:"}, styles);
    }
};

// Nothing here uses this object by name; constructing it ties the pane to its identifier.
const Inspector<TGAttributesView> kAttributes(TGAssignedUUID::attributeSettingsID);

} // namespace
