#pragma once
#include "engine/display/shapes.h"
#include "layouts/buildingName.h"
#include "model/login.h"

// A building of the town, with its lock and its name plate. A tap opens its function.
class BuildItenRender : public engine::Container {
public:
    void init() override;
    void setData(const LoginFunctionInfoData& function);

    int32_t id() const { return id_; }
    void eventDot(bool on);

private:
    void addPlate(const std::string& caption);
    void tapped();

    int32_t id_ = 0, openLevel_ = 0;
    Ref<engine::Image> picture_, lock_;
    Ref<BuildingNameBaseProxy> plate_;
    double captionX_ = 0;  // without a dot beside it
};
