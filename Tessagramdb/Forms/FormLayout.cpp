// The layout of a form's rows, and the rows without a value.

#include "Tessagramdb/Forms/Form.h"
#include "Tessagramdb/Forms/FormWidgets.h"

#include <QBoxLayout>
#include <QFormLayout>
#include <QGroupBox>
#include <QPushButton>
#include <QScopedValueRollback>

namespace {

// Used for the margins at both ends of a strip and for the gaps between its rows.
constexpr int kSpaceInStrip = 10;

/// A widget whose value the user does not change.
class PlainRow : public FormRow
{
public:
    PlainRow(Form& form, QWidget* control, std::function<void()> show = {})
        : FormRow(form, control), mShow(std::move(show))
    {
    }

private:
    void Show() override
    {
        if (mShow)
            mShow();
    }

    std::function<void()> mShow;
};

QFormLayout* NewRows(QWidget* parent = nullptr)
{
    auto* const rows = new QFormLayout(parent);
    // Some styles keep fields at their size hint by default. With this policy the box of a row
    // fills its column, and the spacer at the end of the box can take what the control leaves.
    rows->setFieldGrowthPolicy(QFormLayout::AllNonFixedFieldsGrow);
    return rows;
}

QHBoxLayout* NewLine(QWidget* parent)
{
    auto* const line = new QHBoxLayout(parent);
    line->setContentsMargins({});
    return line;
}

/// Returns a label as it appears in tool tips and in screen readers.
QString Spoken(QString label)
{
    return label.endsWith(u':') ? label.chopped(1) : label;
}

/// Sets the accessible name of a control in a line, which has no label of its own. Its tool tip distinguishes
/// it from the others.
void NameByItsLine(QWidget& control, const QString& line)
{
    // In the line "Size", a control without a name becomes "Size", and one whose name is just its
    // tip "Width" becomes "Size, Width". A name that differs from the tip is kept.
    const QString own = control.accessibleName();
    if (own.isEmpty())
        control.setAccessibleName(line);
    else if (own == control.toolTip() && own != line && !line.isEmpty())
        control.setAccessibleName(line + u", "_qs + own);
}

} // namespace

// Layout

void Form::MakeLayout()
{
    if (mArrangement == Strip) {
        mOuterLayout = new QHBoxLayout(&mHost);
        mOuterLayout->setContentsMargins(kSpaceInStrip, 0, kSpaceInStrip, 0);
        mLayout = NewLine(nullptr);
        mLayout->setSpacing(kSpaceInStrip);
    } else {
        mOuterLayout = new QVBoxLayout(&mHost);
        mLayout = NewRows();
    }
    // The host already has the outer layout, so the inner one is made without a parent and handed
    // over here. The stretch after it keeps the rows together at the start.
    mOuterLayout->addLayout(mLayout);
    mOuterLayout->addStretch(1);
}

bool Form::RunsAcross() const
{
    // During Fill, mLayout is the layout of the innermost group or line, so the answer is about
    // that container and not about the whole form. While there is no layout, the arrangement
    // decides.
    return mLayout ? !qobject_cast<QFormLayout*>(mLayout) : mArrangement == Strip;
}

QString Form::LabelOf(const FormName& name) const
{
    const QString byOutlet = Text(name.outlet);
    // A result equal to the outlet name counts as no text for the outlet, and the label is used
    // instead.
    return byOutlet != name.outlet ? byOutlet : Text(name.label);
}

FormChoices Form::Localized(FormChoices choices) const
{
    for (FormChoice& each : choices)
        each.label = Text(each.label);
    return choices;
}

FormRow& Form::Add(const FormName& name, std::unique_ptr<FormRow> row, Labelled labelled)
{
    const QString title = LabelOf(name);
    row->mControl->setObjectName(name.outlet);
    if (!title.isEmpty()) // a custom widget may already have a name
        row->mControl->setAccessibleName(Spoken(title));
    if (labelled == Labelled::beside && !title.isEmpty())
        row->mLabel = new PictureLabel(title);
    Place(*row, labelled);
    RefreshSoon();
    // The row itself stays in place when mRows grows, so callers can keep the reference.
    return *mRows.emplace_back(std::move(row));
}

void Form::Place(FormRow& row, Labelled labelled)
{
    if (!mLayout && mArrangement != Own)
        MakeLayout();
    row.mRows = qobject_cast<QFormLayout*>(mLayout);
    if (!RunsAcross()) {
        // The constructor of FormRow puts this spacer last, and Append inserts in front of it. It
        // must stay the last item. In a strip or a line it keeps its zero width, so that rows stay
        // close together.
        QSpacerItem* const end = row.mBoxLayout->itemAt(row.mBoxLayout->count() - 1)->spacerItem();
        end->changeSize(0, 0, QSizePolicy::Expanding);
    }
    if (row.mRows && labelled == Labelled::acrossTheForm)
        return row.mRows->addRow(row.mBox);
    // Without a label, the box still goes into the column of the fields and lines up with those
    // above it.
    if (row.mRows)
        return row.mRows->addRow(row.mLabel, row.mBox);

    if (row.mLabel)
        row.mBoxLayout->insertWidget(0, row.mLabel);
    if (mLayout)
        mLayout->addWidget(row.mBox);
    else
        row.mBox->setParent(&mHost);
}

void Form::Fill(QLayout* layout, const std::function<void()>& fill)
{
    // The previous layout returns at the end of the scope, so groups and lines can be nested.
    const QScopedValueRollback outer(mLayout, layout);
    fill();
}

FormRow& Form::group(const FormName& name, const std::function<void()>& fill)
{
    if (RunsAcross()) {
        auto* const divider = new QFrame;
        divider->setFrameStyle(QFrame::VLine | QFrame::Sunken);
        FormRow& row = line(name, fill);
        // The title is already in the row, so index 0 puts the divider in front of it.
        row.mBoxLayout->insertWidget(0, divider);
        return row;
    }
    auto* const box = new QGroupBox(LabelOf(name));
    box->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    FormRow& row = Add(name, std::make_unique<PlainRow>(*this, box), Labelled::acrossTheForm);
    Fill(NewRows(box), fill);
    return row;
}

FormRow& Form::line(const FormName& name, const std::function<void()>& fill)
{
    auto* const box = new QWidget;
    FormRow& row = Add(name, std::make_unique<PlainRow>(*this, box));
    // Taken after the line's own row was added, so that the loop below sees just what `fill` adds,
    // nested lines included. Names are set after `fill` because Tip may be called on a row once it
    // exists.
    const size_t before = mRows.size();
    Fill(NewLine(box), fill);
    QString called = box->accessibleName();
    for (const auto& each : std::span(mRows).subspan(before)) {
        // Read before the name is changed, so that a combined name is not passed on. In a line
        // without a title, a check box "Snap" gives its name to a nameless field after it.
        const QString own = each->mControl->accessibleName();
        NameByItsLine(*each->mControl, called);
        // The label may belong to a check box in front of the line. A tip only describes its own control.
        if (box->accessibleName().isEmpty() && own != each->mControl->toolTip())
            called = own;
    }
    // When the row was made, the box was still empty and got no stretch. Only now is it known
    // whether its contents can grow.
    if (box->layout()->expandingDirections() & Qt::Horizontal)
        row.mBoxLayout->setStretchFactor(box, 1);
    return row;
}

// Rows without a value

FormRow& Form::button(const FormName& name, std::function<void()> action)
{
    auto* const control = new QPushButton(LabelOf(name));
    // Otherwise Return in a dialog could press this button instead of the default one.
    control->setAutoDefault(false);
    control->setFocusPolicy(Qt::TabFocus);
    // The watcher is the context of the connection: once it is destroyed, a click no longer
    // reaches this form.
    QObject::connect(control, &QPushButton::clicked, mWatcher.get(), [this, action] { Act(action); });
    return Add(name, std::make_unique<PlainRow>(*this, control), Labelled::byItself);
}

FormRow& Form::label(const FormName& name)
{
    auto* const control = new PictureLabel(LabelOf(name));
    if (!RunsAcross()) {
        control->setWordWrap(true);
        control->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);
    }
    return Add(name, std::make_unique<PlainRow>(*this, control), Labelled::acrossTheForm);
}

FormRow& Form::label(const FormName& name, std::function<QString()> read)
{
    auto* const control = new PictureLabel({});
    return custom(name, control, [control, read] { control->setText(read()); });
}

FormRow& Form::picture(const FormName& name, const QString& svgPath)
{
    auto* const control = new PictureLabel({});
    control->SetPicture(svgPath);
    control->setToolTip(LabelOf(name));
    return Add(name, std::make_unique<PlainRow>(*this, control), Labelled::byItself);
}

FormRow& Form::custom(const FormName& name, QWidget* widget, std::function<void()> show)
{
    // Must come before Add, which replaces this name if the row has a title.
    if (widget->accessibleName().isEmpty())
        widget->setAccessibleName(mHost.windowTitle()); // for a list without a label that fills its window
    return Add(name, std::make_unique<PlainRow>(*this, widget, std::move(show)),
               LabelOf(name).isEmpty() ? Labelled::acrossTheForm : Labelled::beside);
}
