/*
 * Asks the server for a secretary's description and attributes, and opens the popup only when the
 * answer is there. The view hands the answer to the panel, whose list draws one AttributeCell for
 * each pair of key and value. The head at the top comes from the store instead.
 */
#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/ui/panels/PanelView.h"
#include "features/secr/SecrController.h"
#include "features/secr/SecrMessage.h"
#include "layouts/growth_dialogs.h"
#include "model/PlayerConst.h"
#include "widgets/heads.h"

namespace {

class AttributeCell : public BcAttributeBaseCell {
    void fill(const Value& row) override
    {
        const auto& [key, value] = row.as<KeyValuePairFloatData>();
        caption->text(getLang(PlayerConst::getAttributeNameByAttributeKey(key)) + "  :");
        // Rounded up, so 12.1 reads 13 and a small positive value does not read 0.
        amount->text(toText(toInt(std::ceil(value))));
    }
};

}  // namespace

class StateDataPanel : public DialogPanel<StateDataBasePanel> {
public:
    void setData(Long secrId, const std::string& desc, const std::vector<KeyValuePairFloatData>& attributes)
    {
        make<SecretaryHeadProxy>(faceGroup)->setData(Controller::secr().getSecrInfoDataBySecrId(secrId));
        charInfo->text(desc);
        charData->dataProvider(attributes);
    }

private:
    void configUI() override { charData->setCellRender<AttributeCell>(); }
};

// The current secretary's description and all her attributes, as the server computes them.
class StateDataView : public PanelScreen<StateDataPanel> {
    void request() override
    {
        hear(NotificationConst::OPEN_STATE_DATA_PANEL, [this](Notification& note) {
            if (note.args[0].id() != Controller::secr().curSelectSecrId) return;  // the player has turned her page
            // Filled before it opens, so that the popup does not come up with the values of an
            // earlier answer.
            panel().setData(note.args[0].id(), note.args[1].text(), note.args[2].as<std::vector<KeyValuePairFloatData>>());
            open();
        });
        SecrCGMessage::CG_SECR_DESC(Controller::secr().curSelectSecrId);
    }
};

DEFINE_SCREEN(stateDataView, StateDataView)
