#pragma once
#include "core/ui/panels/PanelView.h"
#include "layouts/growth_dialogs.h"
#include "model/secretaries.h"
#include "widgets/ItemProxy.h"

class CharEquipmentUpPanel : public DialogPanel<CharEquipmentUpBasePanel> {
public:
    void setData(const SecrItemInfoData& piece);
    bool offers(Long secrId, int32_t piece) const { return secrId_ == secrId && equipId_ == piece; }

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
    void updateData(Long secrId, const std::vector<SecrItemInfoData>& equipment);  // closes it when the piece has evolved
};
