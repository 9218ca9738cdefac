/*
 * Shows the places where the player can gather, as single points, fields with beds and mines, and
 * opens their windows at a touch. Markers and pictures are worked out afresh from the user's
 * record of a point, at set-up and when the model sends an event. For a single point the state
 * becomes a label of the movie, with a replacement where that label is lacking. A field builds its
 * beds once its movie has a player, and a bed on which something grows holds a point object for
 * it. The field remembers the bed that was hit last, so the hit test has to come before selection
 * and touch.
 */
#include "game/area/map/farm_objects.h"

#include <algorithm>
#include <cstdlib>
#include <list>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/area/map/area_map.h"
#include "game/area/map/area_string.h"
#include "game/assets/swf/swf_player.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/crafting.h"
#include "game/data/farms.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

using engine::Point;

namespace {

constexpr double FirstGrowth = 0.15;  // of the time in which a plant still looks small

std::string stateOf(const HeroFarmPoint& point) {
    return World::sharedInstance()->getEnum("farmPointState", point.state);
}

/// Whether the player may begin something new there.
bool isFree(const FarmPoint& point) {
    return user().checkFarmPointAvailable(&point) && user().checkNewFarmPointsAvailable();
}

/// Pictures that a movie can do without.
std::string similarLabel(const std::string& label) {
    // From grow1 the way leads through grow and net to empty. A label without a substitute, such
    // as ready, gives the empty string, which ends the search.
    if (label == "grow1") return "grow";
    if (label == "grow") return "net";
    return label == "net" || label == "dead" ? "empty" : "";
}

/// The nearest one that there is, or the label itself.
template <class Labels>
std::string nearestLabel(const std::string& label, const Labels& has) {
    // With only net and empty at hand, grow1 tries grow next and stops at net.
    for (std::string it = label; !it.empty(); it = similarLabel(it)) {
        if (has(it)) return it;
    }
    return label;
}

bool isInGroup(const FarmPoint* point, long groupId) { return point && point->farmPointGroupId == groupId; }

void hearOf(EventListener& listener, std::initializer_list<Evt> events) {
    for (const Evt evt : events) Model::sharedInstance()->addEventListener(evt, listener.weakFromThis());
}

}  // namespace

FarmObject::FarmObject(AreaMap* map, long farmId) : SwfObject2(map, Farm), CommonFarmObject(farmId) {
    hearOf(*this, {EvtReputationRankChanged, EvtFarmPointsChanged, EvtFarmPointUpdated});
}

/// Also with news of other points: the player can work at a few only.
void FarmObject::onEvent(Evt, EventDispatcher&, const EventParams&) { onFarmPointsAvailableChange(); }

// One point

FarmPointObject* FarmPointObject::farmPointObject(AreaMap* map, const FarmPoint* point) {
    return engine::create<FarmPointObject>(map, point);
}

FarmPointObject::FarmPointObject(AreaMap* map, const FarmPoint* point)
    : FarmObject(map, point->id), point(point) {
    // The timer runs out when the plant is due to look bigger. updateView then asks labelForState
    // again, which finds the moment past and answers grow1.
    growth.setOnCompleteTimerFunction([this] { updateView(); });
}

void FarmPointObject::initWithAreaString(const std::string& areaString) {
    SwfObject2::initWithAreaString(areaString);
    updateStatus();
}

void FarmPointObject::init() {
    const UserFarmPointVO* const own = user().getUserFarmPointById(getFarmId());
    const FarmSeed* const seed = own ? World::sharedInstance()->farmSeeds.get(own->seedId) : nullptr;
    if (!seed) return;
    // The sources must be known before updateView, since prepareLabel picks the movie from them.
    // While there is no player, that call does no more than choose the source and set the timer;
    // CreatePlayers calls again to play the label.
    parseClientData(seed->clientData);
    updateView();
    updateStatus();
}

/// "type:swf, src:12/grow/grow1#13/ready": which area object shows which states.
void FarmPointObject::parseClientData(const std::string& clientData) {
    const AreaString values(clientData);
    if (values.get("type:") != "swf") return;
    for (const std::string& part : Utils::split(values.get("src:"), '#')) {
        const auto pieces = Utils::split(part, '/');
        const long areaObjectId = pieces.empty() ? 0 : std::strtol(pieces[0].c_str(), nullptr, 10);
        // The example above gives 12 for grow and grow1, and 13 for ready. A part without a
        // positive number is skipped, and a later part wins when two name the same state.
        for (size_t i = 1; areaObjectId > 0 && i < pieces.size(); ++i) sources[pieces[i]] = areaObjectId;
    }
}

/// The marker tells what the player can do here.
void FarmPointObject::updateStatus() {
    const UserFarmPointVO* const own = user().getUserFarmPointById(getFarmId());
    // The colons pick the table's struct, because plain Farm is the kind of map object here.
    const ::Farm* const farm = World::sharedInstance()->farms.get(point->farmId);
    const bool hasNet = own && !own->netItemId.empty();
    if (!farm) return;
    if (!own || !own->state) {
        const std::string& invitation = farm->needNet && !hasNet ? farm->netStatusIcon : farm->seedStatusIcon;
        // A net that is already laid is enough for the icon, while a point without one must be
        // free. The empty icon takes the marker away.
        return setDefaultHilight(hasNet || isFree(*point) ? invitation : "");
    }
    const std::string state = stateOf(*own);
    if (state == "ready") return setDefaultHilight(farm->readyStatusIcon);
    if (state == "dead") return setDefaultHilight(farm->deadStatusIcon);
    // Any other state leaves the marker as it was.
    if (state != "grow") return;
    setDefaultHilight(own->needAction ? farm->waterStatusIcon : "");
}

std::string FarmPointObject::labelForState() {
    const UserFarmPointVO* const own = user().getUserFarmPointById(getFarmId());
    if (!own) return "empty";
    if (!own->state) return own->netItemId.empty() ? "empty" : prepareLabel("net");
    const std::string state = stateOf(*own);
    const FarmSeed* const seed = World::sharedInstance()->farmSeeds.get(own->seedId);
    if (state != "grow" || !seed || seed->duration == 0) return prepareLabel(state);
    // The growth is reckoned back from processTime, its end. With a duration of 1000 and an end at
    // 5000 it begins at 4000, and the picture changes at 4150.
    const double change = double(long(own->processTime - seed->duration + seed->duration * FirstGrowth));
    if (change <= core::services().serverTime()) return prepareLabel("grow1");
    growth.init(change);
    return prepareLabel("grow");
}

/// What this object can show instead. Its seed may bring a movie of its own for some states.
std::string FarmPointObject::prepareLabel(std::string label) {
    // Choosing a label here also chooses the movie: if only grow and ready have sources, grow1
    // becomes grow and grow's area object is set as the source.
    if (!sources.empty()) {
        label = nearestLabel(label, [this](const std::string& it) { return sources.contains(it); });
        if (const auto source = sources.find(label); source != sources.end()) setSource(source->second);
        return label;
    }
    // Without a player the list stays empty and the label comes back unchanged, which does no
    // harm, as updateView plays nothing then.
    std::vector<std::string> labels;
    if (getPlayer()) getPlayer()->GetAnimation()->GetLabelsVector(&labels);
    return nearestLabel(label, [&](const std::string& it) { return std::ranges::count(labels, it) > 0; });
}

void FarmPointObject::updateView() {
    // This must run before the player is looked at, because it may set the source from which the
    // player is to come, and start the growth timer.
    const std::string label = labelForState();
    if (!getPlayer() || label == shownLabel) return;
    // Noted before Play, so a label that can't be played isn't tried again until the label changes
    // or CreatePlayers clears it.
    shownLabel = label;
    if (!getPlayer()->Play(label, true, true)) {
        getPlayer()->Stop();
        return setDefaultHilight("");
    }
    recreateSelector(label);
    // Another label may bring a picture of another size, and getMarkerPoint goes by that size.
    placeMarker();
}

void FarmPointObject::CreatePlayers() {
    SwfObject2::CreatePlayers();
    // A new player has not played anything yet. If the old label stayed, updateView would take it
    // for shown and return early.
    shownLabel.clear();
    updateView();
}

void FarmPointObject::onFarmPointsAvailableChange() {
    // Comes second because it can take away the marker that updateStatus has just set, when the
    // new label can't be played.
    updateStatus();
    updateView();
}

void FarmPointObject::update(float dt) {
    growth.update();
    SwfObject2::update(dt);
}

// The movie counts y downwards and the object upwards, hence the minus signs. An origin of -20,
// -60 and a size of 40 by 60 give the middle 0, 30.
Point FarmPointObject::getMiddle() const {
    if (!getPlayer()) return {};
    engine::Size size;
    Point origin;
    getPlayer()->GetSize(size);
    getPlayer()->GetAnimation()->GetOrigin(origin);
    return {origin.x + size.width / 2, -origin.y - size.height / 2};
}

/// The middle of the picture's upper edge.
Point FarmPointObject::getMarkerPoint() const {
    // Until there is a picture, the marker stands at the object's own origin.
    if (!getPlayer()) return toWorld({});
    engine::Size size;
    Point origin;
    getPlayer()->GetSize(size);
    getPlayer()->GetAnimation()->GetOrigin(origin);
    // Three units below the upper edge, so that the marker's tip overlaps the picture a little.
    return getContent()->toWorld({origin.x + size.width / 2, -origin.y - 3});
}

void FarmPointObject::selectObject(const Point& at) { screen().showProfAlt(getFarmId(), at); }

// Compares addresses, so the caller has to pass the very point that this object was made with, not
// a copy. Null matches nothing.
void FarmPointObject::setFarmFollow(const FarmPoint* wanted) { setFollow(wanted == point); }

// A bed

FarmGroupPointObject* FarmGroupPointObject::farmGroupPointObject(AreaMap* map, const FarmPoint* point) {
    return engine::create<FarmGroupPointObject>(map, point);
}

FarmGroupPointObject::FarmGroupPointObject(AreaMap* map, const FarmPoint* point)
    : MapObject(Farm, map), CommonFarmObject(point->id), point(point) {
    hearOf(*this, {EvtReputationRankChanged, EvtFarmPointsChanged, EvtFarmPointUpdated});
}

FarmGroupPointObject::~FarmGroupPointObject() = default;

void FarmGroupPointObject::initWithDefinition(TSWFDefinition* definition) {
    // The point's place names the button in the field's movie: place 3 is found as ridge3.
    const std::string picture = "ridge" + std::to_string(point->place);
    const engine::intrusive_ptr<TSWFButtonPlayer> bed(
        TSWFButtonPlayer::swfButtonPlayer(definition, "object", picture, ""));
    if (!bed) return;
    // The field shows it; the button only says where it is.
    bed->Play("", true, false);
    touchArea.measure(bed.get(), TouchArea::Pixels);
    const Point place = bed->GetAnimation()->GetAbsoluteOrigin();
    // The button's origin is in the movie's space, where y runs downwards.
    setPosition({place.x, -place.y});
    updateState();
}

// Switches the bed between its own marker and a point object. Once that object exists it hears of
// events itself, so the bed has nothing to do while the state stays set.
void FarmGroupPointObject::updateState() {
    const UserFarmPointVO* const own = user().getUserFarmPointById(getFarmId());
    if (own && own->state) {
        if (growing) return;
        // The growing object brings a marker of its own, and two must not stand over one bed.
        setDefaultHilight("");
        growing = FarmPointObject::farmPointObject(getMap(), point);
        addChild(growing.get());
        // Only after addChild, because init may place a marker, and its point on the map depends
        // on the parents.
        growing->init();
        return;
    }
    if (own && !own->netItemId.empty()) return;
    if (growing) {
        // The marker hangs in the map's frame, not under this child, so it has to be taken down
        // separately. The call also keeps a late event from showing it again.
        growing->removeFromMap();
        removeChild(growing.get());
        growing = nullptr;
    }
    const ::Farm* const farm = World::sharedInstance()->farms.get(point->farmId);
    setDefaultHilight(farm && isFree(*point) ? farm->seedStatusIcon : "");
}

void FarmGroupPointObject::onEvent(Evt, EventDispatcher&, const EventParams&) { updateState(); }

void FarmGroupPointObject::update(float dt) {
    if (!growing) return;
    // Lays the middle of the picture on the middle of the bed. This is done at each update, as the
    // picture's size can change with its movie or label. A bed's middle at 10, 5 and a picture's
    // middle at 0, 30 give the position 10, -25.
    growing->setPosition(touchArea.getMiddle() - growing->getMiddle());
    // After the new position, from which the marker's point is worked out.
    growing->placeMarker();
    growing->update(dt);
}

void FarmGroupPointObject::removeFromMap() {
    if (growing) growing->removeFromMap();
    MapObject::removeFromMap();
}

Point FarmGroupPointObject::getMarkerPoint() const { return toWorld(touchArea.getMiddle()); }

void FarmGroupPointObject::selectObject(const Point&) {
    // The window opens at the bed's marker point, wherever the finger was, and the map turns that
    // point into one of the screen.
    const Point at = getMap()->toWorld(getMarkerPoint());
    if (growing) return growing->selectObject(at);
    // A bed that is not free can't be sown, so it gets the same window as one where something
    // grows.
    isFree(*point) ? screen().showFarmSeedWindow(point) : screen().showProfAlt(getFarmId(), at);
}

void FarmGroupPointObject::setIsSelected(bool selected) {
    if (growing) growing->setIsSelected(selected);
    MapObject::setIsSelected(selected);
}

bool FarmGroupPointObject::isIntersect(const Point& at) const { return touchArea.contains(*this, at); }

bool FarmGroupPointObject::isIntersectMarker(const Point& at) const {
    // While something grows the bed's own marker is hidden, and the visible one belongs to the
    // growing object.
    return MapObject::isIntersectMarker(at) || (growing && growing->isIntersectMarker(at));
}

// A field

FarmGroupObject* FarmGroupObject::farmGroupObject(AreaMap* map, long groupId) {
    return engine::create<FarmGroupObject>(map, groupId);
}

FarmGroupObject::FarmGroupObject(AreaMap* map, long groupId) : FarmObject(map, groupId) {}

FarmGroupObject::~FarmGroupObject() = default;

void FarmGroupObject::CreatePlayers() {
    SwfObject2::CreatePlayers();
    // The players can be created more than once; without this the field would get a second set of
    // beds.
    dropRidges();
    std::list<const FarmPoint*> points;
    World::sharedInstance()->getFarmPointsByGroupId(getFarmId(), points);
    for (const FarmPoint* const point : points) {
        FarmGroupPointObject* const ridge = FarmGroupPointObject::farmGroupPointObject(getMap(), point);
        // Added before it is set up, since the set-up may already show a marker, whose place
        // depends on the field's.
        getContent()->addChild(ridge, 1);
        ridge->initWithDefinition(getSWFDefinition());
        ridges.push_back(ridge);
    }
}

void FarmGroupObject::dropRidges() {
    // A plain pointer into the list below, so it must be forgotten before the beds go.
    chosen = nullptr;
    for (const auto& ridge : ridges) {
        ridge->removeFromMap();
        getContent()->removeChild(ridge.get());
    }
    ridges.clear();
}

void FarmGroupObject::update(float dt) {
    SwfObject2::update(dt);
    for (const auto& ridge : ridges) ridge->update(dt);
}

// The beds were measured from this movie, so they go first. The next CreatePlayers builds new
// ones.
void FarmGroupObject::suspend() {
    dropRidges();
    SwfObject2::suspend();
}

void FarmGroupObject::removeFromMap() {
    dropRidges();
    SwfObject2::removeFromMap();
}

// Although const, this notes the bed under the finger for setIsSelected and selectObject. A miss
// clears the note.
bool FarmGroupObject::isIntersect(const Point& at) const {
    const auto found = std::ranges::find_if(ridges, [&](const auto& it) { return it->isIntersect(at); });
    chosen = found == ridges.end() ? nullptr : found->get();
    return chosen;
}

bool FarmGroupObject::isIntersectMarker(const Point& at) const {
    const auto found =
        std::ranges::find_if(ridges, [&](const auto& it) { return it->isIntersectMarker(at); });
    // Unlike in isIntersect, a miss leaves the earlier choice alone, so asking for the marker
    // after the bed does not lose the bed.
    if (found != ridges.end()) chosen = found->get();
    return found != ridges.end();
}

void FarmGroupObject::setIsSelected(bool selected) {
    // Only the chosen bed lights up; with false, all of them go dark.
    for (const auto& ridge : ridges) ridge->setIsSelected(selected && ridge == chosen);
    SwfObject2::setIsSelected(selected);
}

void FarmGroupObject::selectObject(const Point& at) {
    if (chosen) chosen->selectObject(at);
}

void FarmGroupObject::setFarmFollow(const FarmPoint* wanted) { setFollow(isInGroup(wanted, getFarmId())); }

// A mine

MinerFarmObject* MinerFarmObject::minerFarmObject(AreaMap* map, long groupId) {
    return engine::create<MinerFarmObject>(map, groupId);
}

MinerFarmObject::MinerFarmObject(AreaMap* map, long groupId)
    : RazmapObject2(map, Farm), CommonFarmObject(groupId) {
    hearOf(*this, {EvtReputationRankChanged, EvtFarmPointUpdated, EvtAreaFarmPointUpdated});
}

bool MinerFarmObject::applyData(TSWFDefinition* definition) {
    const bool isShown = RazmapObject2::applyData(definition);
    // After the base class has taken the movie's data, so that the marker is placed by the new
    // picture.
    updateStatus();
    return isShown;
}

void MinerFarmObject::updateStatus() {
    const World& world = *World::sharedInstance();
    std::list<const FarmPoint*> points;
    world.getFarmPointsByGroupId(getFarmId(), points);
    const FarmPointGroup* const group = world.farmPointGroups.get(getFarmId());
    const ::Farm* const farm = group ? world.farms.get(group->farmId) : nullptr;
    // Reset before the early return, so that a mine whose farm is not in the tables does not keep
    // old values.
    available = false;
    missingReputation = 0;
    if (!farm) return;

    bool calls = false;
    for (const FarmPoint* const point : points) {
        available |= user().checkFarmPointAvailable(point);
        const long missing = user().getRepAttrRemainedByFarmPoint(point);
        // Keeps the smallest shortfall above zero, the nearest goal for the player: 0, 30 and 12
        // leave 12.
        if (missing > 0 && (!missingReputation || missing < missingReputation)) missingReputation = missing;
        const UserFarmPointVO* const own = user().getUserFarmPointById(point->id);
        // One point that needs action or has a fight is enough to change the icon of the whole
        // mine.
        calls |= own && (own->needAction || !own->fightId.empty());
    }
    setDefaultHilight(!available ? "" : calls ? farm->readyStatusIcon : farm->seedStatusIcon);
}

void MinerFarmObject::selectObject(const Point&) {
    if (available) return screen().showMinerWindow(getFarmId());
    const World& world = *World::sharedInstance();
    const FarmPointGroup* const group = world.farmPointGroups.get(getFarmId());
    const ::Farm* const farm = group ? world.farms.get(group->farmId) : nullptr;
    const Prof* const prof = farm ? world.profs.get(farm->profId) : nullptr;
    // Without a shortfall in reputation the mine is closed for another reason, and this message
    // would be wrong, so the touch does nothing.
    if (!prof || !missingReputation) return;
    screen().showAlert(TRANSLATE("Внимание"),
                       Vesko::format(TRANSLATE("Не хватает %s мастерства\nпрофессии \"%s\""),
                                     missingReputation, prof->title));
}

void MinerFarmObject::setFarmFollow(const FarmPoint* wanted) { setFollow(isInGroup(wanted, getFarmId())); }

void MinerFarmObject::onEvent(Evt, EventDispatcher&, const EventParams&) { updateStatus(); }
