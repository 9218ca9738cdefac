#include "game/fight/view/scene/model_mc.h"

#include "game/core/events.h"

namespace {

/// Somebody who can't be seen.
class NoFigure : public ModelMc {
    bool loadModelForUser(const boost::shared_ptr<FightUserVO>&) override { return true; }
    void clear() override { loop.clear(); }
    bool isMainShown() const override { return true; }
    bool getFrameLabelByName(const std::string&) const override { return false; }
    int getFramesToKey(int, const std::string&) const override { return -1; }
    float gotoLabel(const std::string&, long, const std::string& next) override {
        if (!next.empty()) loop = next;
        return 0;
    }
    const std::string& getLoopLabel() const override { return loop; }
    void stopAnim(const std::string& label) override { loop = label; }
    void setFirstFrame(int) override {}
    void setSkipFramesCnt(int) override {}
    void setEffect(const std::string&) override {}
    void playEffect() override {}
    void playCharge() override {}
    void setOpacity(int) override {}
    void dispatchContact() override { dispatchEvent(EvtModelContact, {{"animation", std::string()}}); }

    std::string loop;
};

}  // namespace

std::function<ModelMc*()>& ModelMc::maker() {
    static std::function<ModelMc*()> make = [] { return engine::create<NoFigure>(); };
    return make;
}
