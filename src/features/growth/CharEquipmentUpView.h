#pragma once
#include "core/ui/panels/PanelView.h"
#include "layouts/growth_dialogs.h"
#include "model/secretaries.h"
#include "widgets/ItemProxy.h"

class CharEquipmentUpPanel : public DialogPanel<CharEquipmentUpBasePanel> {
public:
    void setData(const SecrItemInfoData& piece);

private:
    void configUI() override;

    Long secrId_;  // whose it is; her page may turn below the dialog
    int32_t equipId_ = 0;
    Ref<ItemProxy> material_;
};

// Confirms the evolution of a piece of equipment. Its row has checked gold, level and material.
class CharEquipmentUpView : public PanelScreen<CharEquipmentUpPanel> {
public:
    void setData(const SecrItemInfoData& piece) { panel().setData(piece); }
};
