#pragma once

// The values of all controls in a window or a pane, for tests that link the drawing database.

#include "Tessagramdb/Forms/FormWidgets.h"

#include <QApplication>
#include <QButtonGroup>
#include <QCheckBox>
#include <QComboBox>
#include <QLineEdit>
#include <QMetaProperty>
#include <QSlider>

#include <map>

/// Returns what the control shows. Invalid if it has no value.
inline QVariant ShownValue(QWidget& control)
{
    if (const auto* const box = qobject_cast<QCheckBox*>(&control))
        return int(box->checkState());
    if (const auto* const button = qobject_cast<QToolButton*>(&control); button && !button->isCheckable())
        return control.grab().toImage(); // of a color or another attribute
    const QVariant value = control.metaObject()->userProperty().read(&control);
    return value == QString() ? control.property("placeholderText") : value;
}

/// The values by the names of their controls. Controls with the same name are numbered.
inline std::map<QString, QVariant> ShownValues(const QWidget& window)
{
    std::map<QString, QVariant> values;
    for (QWidget* const control : window.findChildren<QWidget*>()) {
        const QVariant value = control->isVisibleTo(&window) ? ShownValue(*control) : QVariant();
        QString name = control->objectName();
        for (int number = 2; values.contains(name); ++number)
            name = control->objectName() + u' ' + QString::number(number);
        if (value.isValid())
            values[name] = value;
    }
    return values;
}

/// Gives each control another value, as the user would.
inline void ChangeValues(const QWidget& window)
{
    for (QWidget* const control : window.findChildren<QWidget*>()) {
        if (!control->isVisibleTo(&window) || !control->isEnabled())
            continue;
        if (auto* const field = qobject_cast<QLineEdit*>(control)) {
            const QString before = field->text();
            for (const QString& text : {u'1' + before, u"1"_qs}) { // the first one may exceed the maximum
                if (field->text() != before)
                    break;
                field->selectAll();
                field->insert(text);
                emit field->editingFinished();
            }
        } else if (auto* const popUp = qobject_cast<QComboBox*>(control); popUp && popUp->count() > 1) {
            const auto chooseNext = [popUp] {
                popUp->setCurrentIndex((popUp->currentIndex() + 1) % popUp->count());
            };
            chooseNext();
            if (popUp->currentData(Qt::AccessibleDescriptionRole) == u"separator"_qs)
                chooseNext();
            emit popUp->activated(popUp->currentIndex());
        } else if (auto* const slider = qobject_cast<QSlider*>(control)) {
            slider->setValue(slider->value() == slider->maximum() ? slider->minimum() : slider->maximum());
        } else if (auto* const well = qobject_cast<ColorWell*>(control)) {
            emit well->chosen(well->Color() == Platform::Colors::Red ? Platform::Colors::Blue
                                                                     : Platform::Colors::Red);
        } else if (auto* const button = qobject_cast<QAbstractButton*>(control);
                   button && button->isCheckable()) {
            const QList<QAbstractButton*> choices =
                button->group() ? button->group()->buttons() : QList{button};
            const qsizetype chosen =
                choices.indexOf(button->group() ? button->group()->checkedButton() : button);
            if (button == choices.front())
                choices[(chosen + 1) % choices.size()]->click();
        } else {
            continue;
        }
        QCoreApplication::processEvents(); // shows the controls that this value needs
    }
}
