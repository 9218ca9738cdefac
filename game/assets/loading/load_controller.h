#pragma once

#include <boost/smart_ptr/shared_ptr.hpp>
#include <functional>
#include <list>
#include <set>
#include <string>

#include "game/assets/loading/load_item.h"
#include "game/core/event_dispatcher.h"

/// Shows how far a loading queue is.
class LoadViewInterface {
public:
    virtual void onNextLoadItemInterface(const std::string& caption, unsigned totalFiles, bool canSkip) = 0;
    /// skip: set it to go on without the rest of the step.
    virtual void setLoadProgress(bool& skip, unsigned totalPercent, unsigned receivedFiles) = 0;

protected:
    ~LoadViewInterface() = default;
};

/// Runs the steps of a start or a login one after the other: asks for the files of a step, hands them over as
/// they come and goes on when all have answered.
///
///     queue = std::make_unique<LoadController>();
///     queue->setOnFailure([this](const std::string& caption) { offerRetry(caption); });  // → queue->retry()
///     queue->startLoad(view, {step, nextStep});
///     ...
///     if (queue->isFinish()) startGame();
class LoadController : public EventListener {
public:
    using Items = std::list<boost::shared_ptr<LoadItemInterface>>;

    LoadController();
    ~LoadController() override;

    /// The view may be null; otherwise it must outlive the loading.
    void startLoad(LoadViewInterface* view, const Items& items);
    /// The queue is finished at once, and no step hears of it.
    void stopLoad();
    bool isFinish() const { return !current; }

    /// Called when a step has failed without which the game can't go on. The queue then waits for retry().
    void setOnFailure(std::function<void(const std::string& caption)> function) {
        onFailure = std::move(function);
    }
    /// Starts a failed step again.
    void retry();

    unsigned getTotalLoadPercent() const;

    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    void startNext();
    void startCurrent();
    void readSomeFiles();
    void handOver(LoadItemInterface& item, const std::string& name, const EventParams& params);
    void finishCurrent();

    unsigned totalItems = 0;
    LoadViewInterface* view = nullptr;
    boost::shared_ptr<LoadItemInterface> current;
    Items remaining;
    std::set<std::string> batch;  // what is still awaited of the names asked for last
    bool isWaitingForRetry = false;
    std::function<void(const std::string& caption)> onFailure;
};
