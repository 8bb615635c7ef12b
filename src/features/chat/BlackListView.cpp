/*
 * Lists the blocked players, each with a button that takes the block away. show() and refresh()
 * only send a request; the panel opens and is filled in setData(), when the list has come.
 */
#include "features/chat/BlackListView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/chat/ChatMessage.h"
#include "layouts/black_list.h"
#include "widgets/heads.h"

DEFINE_SCREEN(blackList, BlackListView)

namespace {

class BcBlackList : public BcBlackListBaseCell {
    void configUI() override
    {
        // Only the request goes out here. The row stays until setData() brings another list.
        btnDelete->onClick = [this] { ChatCGMessage::CG_CHAT_BLACK_REMOVE(data().as<CompanyInfoData>().id); };
    }
    void fill(const Value& row) override
    {
        const CompanyInfoData& company = row.as<CompanyInfoData>();
        make<SecretaryHeadProxy>(faceGroup)->setData(row);
        memberName->text(company.name);
        memberLv->text(getLang("tipsLevel", {company.level}));
    }
};

}  // namespace

class BlackListPanel : public PromptPanel<BlackListBasePanel> {
    void configUI() override { blackCharlist->setCellRender<BcBlackList>(); }
};

void BlackListView::show() { ChatCGMessage::CG_CHAT_BLACK_LIST(); }

void BlackListView::setData(const std::vector<CompanyInfoData>& blacks)
{
    // If the panel does not open, the list is dropped; the next show() asks for a new one.
    if (!openAnyway()) return;
    panel().blackCharlist->dataProvider(blacks);
    panel().empty->visible(blacks.empty());
}
