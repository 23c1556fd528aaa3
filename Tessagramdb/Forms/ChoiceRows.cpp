// The rows of a form that are operated by clicks.

#include "Platform/ThemedIcon.h"
#include "Tessagramdb/Forms/BoundRow.h"
#include "Tessagramdb/Forms/FormWidgets.h"

#include <QBoxLayout>
#include <QButtonGroup>
#include <QCheckBox>
#include <QComboBox>
#include <QRadioButton>
#include <QSlider>

#include <cmath>

namespace {

/// Creates a control that does not take the keyboard focus when clicked. It can still be reached with Tab.
template <typename Widget, typename... Arguments>
Widget* NewControl(const Arguments&... arguments)
{
    auto* const control = new Widget(arguments...);
    control->setFocusPolicy(Qt::TabFocus);
    return control;
}

// A choice without a value of its own stands for its place: the third one means 2. Separators take
// up places too.
int ValueAt(const FormChoices& choices, int place)
{
    return choices[place].value.value_or(place);
}

/// Returns -1 if no choice has the value.
int PlaceOf(const FormChoices& choices, std::optional<int> value)
{
    for (int place = 0; place < std::ssize(choices); ++place) {
        // An empty value equals no int, so a mixed state gives -1. Choices without a label are
        // separators, and are skipped although ValueAt has a number for them. If two choices share
        // a value, the first is found.
        if (ValueAt(choices, place) == value && !choices[place].label.isEmpty())
            return place;
    }
    return -1;
}

class CheckRow : public BoundRow<bool>
{
public:
    CheckRow(Form& form, const QString& title, FormValue<bool> value)
        : BoundRow(form, NewControl<QCheckBox>(title), std::move(value))
    {
        // Qt emits clicked for the user's clicks but not for setCheckState, so ShowValue stores
        // nothing.
        On(mBox, &QCheckBox::clicked, [this](bool on) { Choose(on); });
    }

private:
    void ShowValue(const std::optional<bool>& on) override
    {
        const bool isMixed = !on && IsAvailable();
        mBox->setCheckState(isMixed ? Qt::PartiallyChecked : on == true ? Qt::Checked : Qt::Unchecked);
        // Qt allows the third state by itself once a box is partially checked. It is taken back
        // here as soon as the value is known, so that clicks switch only between on and off. A
        // click on a mixed box turns it on.
        mBox->setTristate(isMixed);
    }
    double ShownValue() const override { return mBox->checkState() != Qt::Unchecked; }

    QCheckBox* const mBox = static_cast<QCheckBox*>(Control());
};

// The items of the pop-up run parallel to mChoices: the index of an item is the place of its
// choice. Offer changes both together, a pick translates the index to a value, and ShowValue
// translates a value to an index.
class PopUpRow : public BoundRow<int>
{
public:
    PopUpRow(Form& form, const FormChoices& choices, FormValue<int> value)
        : BoundRow(form, NewControl<QComboBox>(), std::move(value))
    {
        mPopUp->setSizeAdjustPolicy(QComboBox::AdjustToContents);
        Offer(choices);
        // Unlike currentIndexChanged, activated comes only from the user, so filling the list or
        // showing a value stores nothing.
        On(mPopUp, &QComboBox::activated, [this](int place) { Choose(ValueAt(mChoices, place)); });
    }

private:
    void Offer(const FormChoices& choices)
    {
        // ShowValue can call this at each refresh. An unchanged list keeps its items.
        if (choices == mChoices)
            return;
        mChoices = choices;
        mPopUp->clear();
        for (const FormChoice& each : choices) {
            // A separator has an index of its own in a QComboBox, which keeps the later items in
            // step with mChoices.
            if (each.label.isEmpty())
                mPopUp->insertSeparator(mPopUp->count());
            else if (!each.sample.isNull())
                mPopUp->addItem(QPixmap::fromImage(each.sample), each.label);
            else
                mPopUp->addItem(Platform::ThemedIcon(each.picture), each.label);
        }
    }

    void ShowValue(const std::optional<int>& value) override
    {
        // The list can change between refreshes, so it is renewed before the value is looked up in
        // it.
        if (mOptions.choices && IsAvailable())
            Offer(mOptions.choices());
        // On Linux, Qt reports the value in place of the name. Without a description, it reports the tip.
        const QString name = mPopUp->accessibleName();
        if (mPopUp->accessibleDescription() != name && !mPopUp->toolTip().startsWith(name))
            mPopUp->setAccessibleDescription(name);
        // The value is kept apart from the index because it may not be on offer. With the choices
        // 1 and 2, a stored 7 selects nothing, but Form::Value still returns 7.
        mShown = value.value_or(-1);
        mPopUp->setPlaceholderText(!value && IsAvailable() ? MixedText() : QString());
        // Index -1 selects nothing, which lets the placeholder appear.
        mPopUp->setCurrentIndex(PlaceOf(mChoices, value));
    }
    double ShownValue() const override { return mShown; }

    QComboBox* const mPopUp = static_cast<QComboBox*>(Control());
    FormChoices mChoices;
    int mShown = -1;
};

/// Segments or radio buttons.
class ButtonsRow : public BoundRow<int>
{
public:
    using MakeButton = QAbstractButton* (*)(const FormChoice&);

    ButtonsRow(Form& form, const QString& outlet, const FormChoices& choices, FormValue<int> value,
               QBoxLayout* layout, MakeButton makeButton)
        : BoundRow(form, new QWidget, std::move(value)), mChoices(choices)
    {
        layout->setContentsMargins({});
        // The widget takes ownership of the layout, and becomes the parent of each button added to
        // it.
        Control()->setLayout(layout);
        for (int place = 0; place < std::ssize(choices); ++place) {
            QAbstractButton* const button = makeButton(choices[place]);
            button->setObjectName(outlet + QString::number(place));
            layout->addWidget(button);
            // The place is the button's id, which both idClicked and ShowValue rely on. Qt would
            // otherwise assign negative ids.
            mButtons->addButton(button, place);
        }
        On(mButtons, &QButtonGroup::idClicked, [this](int place) { Choose(ValueAt(mChoices, place)); });
    }

private:
    void ShowValue(const std::optional<int>& value) override
    {
        mShown = value.value_or(-1);
        const int shownPlace = PlaceOf(mChoices, value);
        mButtons->setExclusive(false); // otherwise the last button could not be turned off
        // If the value is mixed or not on offer, shownPlace is -1 and every button is turned off.
        for (int place = 0; place < std::ssize(mChoices); ++place)
            mButtons->button(place)->setChecked(place == shownPlace);
        mButtons->setExclusive(true);
    }
    double ShownValue() const override { return mShown; }

    QButtonGroup* const mButtons = new QButtonGroup(Control());
    // A copy, since the constructor is given a temporary list. The ids of the buttons refer to it,
    // so it must not change.
    const FormChoices mChoices;
    int mShown = -1;
};

QAbstractButton* NewSegment(const FormChoice& choice)
{
    auto* const button = new SegmentButton;
    button->setText(choice.label);
    if (!choice.picture.isEmpty()) {
        button->setIcon(Platform::ThemedIcon(choice.picture));
        button->setIconSize(kControlPictureSize);
        button->setToolTip(choice.label);
    }
    return button;
}

QAbstractButton* NewRadioButton(const FormChoice& choice)
{
    auto* const button = NewControl<QRadioButton>(choice.label);
    button->setIcon(Platform::ThemedIcon(choice.picture));
    return button;
}

// A QSlider knows only integers, so the range is divided into notches from 0 to the slider's
// maximum. ValueAt turns a notch into a value, and ShowValue does the reverse.
class SliderRow : public BoundRow<double>
{
public:
    SliderRow(Form& form, FormValue<double> value)
        : BoundRow(form, NewControl<QSlider>(Qt::Horizontal), std::move(value))
    {
        constexpr int kShortest = 100;
        Range(0, 1);
        mSlider->setMinimumWidth(kShortest);
        On(mSlider, &QSlider::sliderReleased, [this] { mHasMoved = false; });
        // The first value of a drag passes false and the following ones true, until the release
        // resets mHasMoved. Changes by keyboard or by a click beside the handle find the slider
        // not down, so each passes false.
        On(mSlider, &QSlider::valueChanged,
           [this](int notch) { Choose(ValueAt(notch), std::exchange(mHasMoved, mSlider->isSliderDown())); });
    }

private:
    double Span() const { return mOptions.maximum - mOptions.minimum; }
    // From 10 to 20 in steps of 0.5 there are 20 notches, and notch 5 is 10 + 10 * 5 / 20 = 12.5.
    double ValueAt(int notch) const { return mOptions.minimum + Span() * notch / mSlider->maximum(); }

    void ShowValue(const std::optional<double>& value) override
    {
        constexpr double kSmoothNotches = 100;
        constexpr double kMostNotches = 1e6;
        // Rounded, because a quotient such as 0.3 / 0.1 comes out just below 3 and would lose a
        // notch when converted to int.
        const double notches = mOptions.step > 0 ? std::round(Span() / mOptions.step) : kSmoothNotches;
        // setRange and setValue can both emit valueChanged, which would store a value the user has
        // not chosen.
        const QSignalBlocker quiet(mSlider);
        // At least one notch, since ValueAt divides by the maximum.
        mSlider->setRange(0, int(std::clamp(notches, 1.0, kMostNotches)));
        mSlider->setPageStep(std::max(1, mSlider->maximum() / 10));
        // During a drag the handle stays where the user holds it, even if the stored value
        // differs.
        if (mSlider->isSliderDown())
            return;
        const double share = (value.value_or(mOptions.minimum) - mOptions.minimum) / Span();
        // Values outside the range are shown at its ends. With an empty span, 0 / 0 is not a
        // number; it fails the comparison and gives notch 0.
        mSlider->setValue(share > 0 ? qRound(std::min(share, 1.0) * mSlider->maximum()) : 0);
    }
    // This is the value of the notch, not the stored one: with 100 notches from 0 to 1, a stored
    // 0.333 is reported as 0.33.
    double ShownValue() const override { return ValueAt(mSlider->value()); }

    QSlider* const mSlider = static_cast<QSlider*>(Control());
    bool mHasMoved = false;
};

class ColorRow : public BoundRow<Platform::Color>
{
public:
    ColorRow(Form& form, FormValue<Platform::Color> value)
        : BoundRow(form, NewControl<ColorWell>(), std::move(value))
    {
        On(mWell, &ColorWell::chosen, [this](const Platform::Color& color) { Choose(color); });
    }

private:
    void ShowValue(const std::optional<Platform::Color>& color) override
    {
        mWell->SetOffersAlpha(mOptions.alpha);
        mWell->SetColor(color.value_or(Platform::Color()));
    }

    ColorWell* const mWell = static_cast<ColorWell*>(Control());
};

} // namespace

FormRow& Form::AddCheck(const FormName& name, FormValue<bool> value)
{
    // The box carries its title itself, so it needs no label beside it.
    return Add(name, std::make_unique<CheckRow>(*this, LabelOf(name), std::move(value)),
               Labelled::acrossTheForm);
}

FormRow& Form::AddChoice(const FormName& name, const FormChoices& choices, FormValue<int> value)
{
    return Add(name, std::make_unique<PopUpRow>(*this, Localized(choices), std::move(value)));
}

FormRow& Form::AddSegments(const FormName& name, const FormChoices& choices, FormValue<int> value)
{
    auto* const layout = new QHBoxLayout;
    layout->setSpacing(0);
    return Add(name, std::make_unique<ButtonsRow>(*this, name.outlet, Localized(choices), std::move(value),
                                                  layout, NewSegment));
}

FormRow& Form::AddRadio(const FormName& name, const FormChoices& choices, FormValue<int> value)
{
    auto* const layout = new QBoxLayout(RunsAcross() ? QBoxLayout::LeftToRight : QBoxLayout::TopToBottom);
    return Add(name,
               std::make_unique<ButtonsRow>(*this, name.outlet, Localized(choices), std::move(value), layout,
                                            NewRadioButton),
               LabelOf(name).isEmpty() ? Labelled::acrossTheForm : Labelled::beside);
}

FormRow& Form::AddSlider(const FormName& name, FormValue<double> value)
{
    return Add(name, std::make_unique<SliderRow>(*this, std::move(value)));
}

FormRow& Form::AddColorWell(const FormName& name, FormValue<Platform::Color> value)
{
    return Add(name, std::make_unique<ColorRow>(*this, std::move(value)));
}
