// Made from mail_list.xml.
#pragma once
#include "core/ui/components.h"
#include "core/ui/panels/BasePanel.h"

class MailListBasePanel : public BasePanel {
public:
    MailListBasePanel() : BasePanel("mail_list", 30812) {}

    // The field names follow the path: an underscore parts the levels, and within a level the
    // underscores go, so mail_main.Btn_all becomes mailMain_BtnAll.
    Ref<Group> mailMain;
    Ref<List> mailMain_mainList;
    Ref<Button> mailMain_BtnAll;
    Ref<Group> gift;
    Ref<SkinImage> gift_itemBase;
    Ref<Text> gift_itemNum;
    Ref<SkinImage> gift_newMark;

protected:
    // Pairs each field with its path below the root; the root's own name is left out of the path.
    void bind() override
    {
        BasePanel::bind();
        part(mailMain, "mailMain", "mail_main");
        part(mailMain_mainList, "mailMain_mainList", "mail_main.main_list");
        part(mailMain_BtnAll, "mailMain_BtnAll", "mail_main.Btn_all");
        part(gift, "gift", "gift");
        part(gift_itemBase, "gift_itemBase", "gift.item_base");
        part(gift_itemNum, "gift_itemNum", "gift.item_num");
        part(gift_newMark, "gift_newMark", "gift.new_mark");
    }
};
