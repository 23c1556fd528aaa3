#pragma once

#include "TessagramPro/ProceduralScenario.h"
#include "TessagramProTools/FernworksDRec.h"

/// For tools whose settings can only be changed in their options.
class SettingScenario : public ProceduralScenario
{
protected:
    SettingScenario()
    {
        db->SetDefaultUnits(TGUnitRecord(kInches, 3));
        db->SetGridSnap(false); // the new units have turned it on
    }

    /// Changes a stored setting, as if it was read from the user's file. Fields that `value` doesn't contain
    /// stay unchanged.
    static void Set(const QString& key, const QVariant& value) { FernworksDRec().Read({{key, value}}); }
    static QVariant Setting(const QString& key)
    {
        QVariantMap stored;
        FernworksDRec().Write(stored);
        return stored.value(key);
    }
    void SetScale(double scale) { db->SetEffectiveScale(scale); }

    /// Plays the gesture while the keys are held.
    void With(std::vector<Qt::Key> keys, const std::function<void()>& gesture)
    {
        for (const Qt::Key key : keys)
            player->KeyDown(key);
        gesture();
        for (const Qt::Key key : keys)
            player->KeyUp(key);
        player->Run();
    }

    TGObject Last() const { return Objects().back(); }
    /// Locks the object at this position in the stacking order.
    void Lock(int place)
    {
        for (TGObject& object : db->CurrentList())
            if (!object.Deleted() && object.NotEmptyObject() && place-- == 0)
                object.SetLocked(true);
    }
};
