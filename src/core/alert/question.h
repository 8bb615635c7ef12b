#pragma once
#include "core/alert/Alert.h"
#include "core/res/lang.h"

namespace Alert {

// A question with the buttons cancel and OK. Only OK calls back.
inline void ask(const std::string& question, Callback<void()> agreed)
{
    showBuyOkBaseUI(question, {getLang("lang_45"), getLang("lang_39")}, [agreed = std::move(agreed)](int button) {
        if (button == 1) agreed();
    });
}

}  // namespace Alert
