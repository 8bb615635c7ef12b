#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/ui/panels/PanelView.h"
#include "features/secr/SecrController.h"
#include "features/secr/SecrMessage.h"
#include "layouts/growth_dialogs.h"
#include "model/PlayerConst.h"

class StateDataPanel : public DialogPanel<StateDataBasePanel> {
public:
    void setData(const std::string& desc, const std::vector<KeyValuePairFloatData>& attributes)
    {
        std::string lines;
        for (const auto& [key, value] : attributes)
            lines += getLang(PlayerConst::getAttributeNameByAttributeKey(key)) + "  :" + toText(toInt(std::ceil(value))) + "\n";
        charInfo->text(desc);
        charData->text(lines);
    }
};

// The current secretary's description and all her attributes, as the server computes them.
class StateDataView : public PanelScreen<StateDataPanel> {
    void request() override
    {
        hear(NotificationConst::OPEN_STATE_DATA_PANEL, [this](Notification& note) {
            panel().setData(note.args[1].text(), note.args[2].as<std::vector<KeyValuePairFloatData>>());
            open();
        });
        SecrCGMessage::CG_SECR_DESC(Controller::secr().curSelectSecrId);
    }
};

DEFINE_SCREEN(stateDataView, StateDataView)
