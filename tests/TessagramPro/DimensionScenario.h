#pragma once

#include "TessagramPro/ProceduralScenario.h"
#include "TessagramPro/Tools/Dimensions/DimensionDialog.h"
#include "TessagramPro/Tools/Dimensions/FavoriteDimensions.h"
#include "Tessagramdb/Text/TGText.h"

#include <QScopedValueRollback>

/// At 1 : 1, with values in inches: 72 units are shown as "1.0".
class DimensionScenario : public ProceduralScenario
{
protected:
    explicit DimensionScenario(bool settingsAreChanged = true)
    {
        db->SetEffectiveScale(1);
        db->SetStripLeadingZeros(true); // off by default in metric locales
        gDimSmartLayer = {};
        if (!settingsAreChanged)
            return;
        gDimLineSet = {};
        Choose(lineToolID); // from here on, the settings count as changed by the user
        Choose(selectionToolID);
        gDimLineSet.DualDims = false;
    }

    void ClickThrough(const std::vector<TGPoint>& points)
    {
        for (const TGPoint& point : points)
            Clicking(point);
        player->Run();
    }

    /// The texts of all dimensions and notes, including those in groups, without the markers around their
    /// values.
    QStringList Values() const
    {
        QStringList values;
        for (const TGObject& object : Objects())
            CollectValues(object, values);
        return values;
    }
    /// All dimension lines and arcs.
    std::vector<TGObject> Measures() const
    {
        std::vector<TGObject> measures;
        for (const TGObject& object : Objects()) {
            const TGObject first = object.WhatObjInSet(TGObjectType::grp) ? object.GroupList()[0] : object;
            if (first.WhatObjInSet(TGObjectType::dimLine, TGObjectType::dimArc))
                measures.push_back(first);
        }
        return measures;
    }

private:
    static void CollectValues(const TGObject& object, QStringList& values)
    {
        if (object.WhatObjInSet(TGObjectType::dimLine, TGObjectType::dimArc))
            values << object.DimText().remove(u'^').replace(u'\x02', u'|');
        else if (object.WhatObjInSet(TGObjectType::grp, TGObjectType::xtnlGrp))
            for (const TGObject& member : LiveObjects(object.GroupList()))
                CollectValues(member, values);
        else if (object.TextData())
            values << object.TextData()->GetText();
    }

    const QScopedValueRollback<aDimLineRec> mSettings{gDimLineSet};
    const QScopedValueRollback<aSmartLayer> mLayer{gDimSmartLayer};
};
