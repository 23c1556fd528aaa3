#pragma once

#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Edit/EditHandler.h"
#include "Tessagramdb/Forms/TGUnitTextField.h"

#include <QLabel>

/// A drawing with values in points, and the controls of an edit bar.
class DrawingWithFields
{
public:
    DrawingWithFields()
    {
        TGUnitRecord units(kInches, 3);
        units.SetScale(72);
        units.SetShowUnits(false);
        db.SetDefaultUnits(units);
        for (unsigned long i = 0; i < EditHandler::kFieldCount; ++i) {
            labels.push_back(new QLabel(&bar));
            fields.push_back(new TGUnitTextField(&bar));
        }
        db.SetEditViewLabels({labels.begin(), labels.end()});
        db.SetEditViewEditFields({fields.begin(), fields.end()});
        db.SetEditTitleField(&title);
    }

    /// The labels of all visible fields, one after the other.
    QString Shown() const
    {
        QString shown;
        for (size_t i = 0; i < labels.size(); ++i)
            if (!fields[i]->isHidden())
                shown += labels[i]->text();
        return shown;
    }

    QWidget bar;
    QLabel title;
    std::vector<QLabel*> labels;
    std::vector<TGUnitTextField*> fields;
    TGDB db;
};
