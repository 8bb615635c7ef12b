#pragma once
#include "core/names.h"
#include "engine/display/Container.h"
#include "engine/display/shapes.h"
#include "engine/text/TextField.h"

// The progress bar of the start, with a caption above it.
class PreLoadingBar : public engine::Container {
public:
    static Ref<engine::Texture> picture(const std::string& name);  // one of those that are there before anything is loaded

    enum Type { loading, updating } preLoadingType = loading;
    void updatePercent(const std::string& fileName, int done, int total, double totalPercent);  // as a FileList tells

    void failed(const std::string& fileName, Callback<void()> again);  // says so; a tap tries again

protected:
    void init() override;

private:
    void touched(engine::TouchEvent& touch);

    Ref<engine::NineSlice> fill_;
    Ref<engine::TextField> caption_;
    Callback<void()> again_;
};
