"""Who is there from the beginning: makes heroes of world/life.json, {"life": {...}}, which only the server knows.

As in the other tables ids are texts where they are keys and numbers where they are values. Times are seconds from the
hero's first entering (negative: before it). Money is {"1": coins, "2": hundredths of real money}. "!" can't be left out;
everything else may.

"newcomer": HERO             what a new hero has. His kind gives the area.
"heroes": {nick: HERO}       those who are there from the beginning
    HERO: account  "rowan@example.com": whose hero he is (its password is the word before the @); nobody's without
          company  "Juniper": the class in game/company.py that plays him; without it he only stands there
          kind! gender! level! exp areaId shard online (true) trend (from what he wears, unless given)
          money honor honor2 attrs {name: n} outward {"looks": [ids], "hairColor", "skinTint"}
          items  [ITEM]      everything he has, worn things too
          book   [spell ids] mounts [mountTpl ids] recipes [ids] collections {id: times exchanged} autoUse [itemTpl ids]
          buffs  [{"itemTplId"!, "lasts": seconds, "injuryId", "denyDrop"}]
          tasks  {task id: "active", "ready" or "finished"}
          dragon {"botTplId"!, "nick", "trend"}          its things are ITEMs with the place "vurodu"
          houses {house id: "rented" or "bought"}        activeFarmProf id      friends [nicks]      tracks [nicks]
    ITEM: itemTplId!  cnt (1)  place ("bag", or {"bag": 3, "belt": 3}, or "slots", "vurodu", "mount_1", "chest1")
          durability broken bindOnEquip tradable charge target {"nick", "level", "kind"} enchantsInfo expires: seconds
          The slot of a worn thing follows from its template.

"clans": {clan id: CLAN}
    CLAN: title! icon! picture! kind! level leader! (nick)  members [nicks, the leader too]  officers [nicks, who have all rights]
          money  items [ITEM, in the clan's chest]  houses [ids]  allies [clan ids]  war: clan id of the enemy in the timetable's war
          taxIn: seconds  farmPoints [ids of those it holds when the war begins]

"itemEffects": {itemTpl id: EFFECT}      what useItem does with it, or a cast in a fight (a spell's template, too)
    EFFECT: hp, mp       given back (to whom the cast is aimed at)
            damage       done, before armour; its type is the template's spellDmgType
            stun         rounds;  resurrect: percent of health
            buff         seconds: the template itself works on him, with its own skills. In a fight with these, while it lasts:
                         skills {name: n}, immune: mask of the damage types that can't touch him, costs {spellGroup id: factor}
            mount id (he rides it for a day), recipe id, bot: botTpl id (a minute), invis true (with buff), money {..},
            items {itemTpl id: n}
"blows": {"hero": {stance: itemTpl id}, "dragon": {its blow, 1 to 3: itemTpl id}, "beast": {stance: itemTpl id}}
                             the template that shows a blow; stances: 1 attack, 2 defence, 3 magic
"beasts": {botTpl id: {"exp", "money", "drops": {itemTpl id: percent}, "skin": {itemTpl id: n}, "honor", "award": text about who beat it}}
"skinners": [itemTpl ids]    tools with which more is left of a beast
"links": {areaLink id: {"gives": {itemTpl id: n}, "asks": true, "fight": botTpl id}}
                             what happens at a link without road and person (14 the cairn: gives ore and asks, who digs twice in
                             a minute; 15 the lame wolf: a fight)

"goals": {taskGoal id: GOAL} what makes it grow by one; exactly one key, and "takes": itemTpl id, a thing that he has to bring,
                             "thanks": what somebody has to say who was talked to, "brings": itemTpl id, what he hands over at the
                             quest's end, as many as the goal counts
    GOAL: {"beast": botTpl id} {"buy": itemTpl id} {"travel": area id} {"harvest": itemTpl id} {"craft": recipe id}
          {"talk": npc id} {"use": itemTpl id} {"wear": itemTpl id} {"player": true: a player beaten}
          {"learn": true: a spell} {"collect": true: a collection} {"battle": true: fought to its end} {"rent": true: a room}
          {"bank": true: bought or changed money} {"never": true}
"talks": {task id: {"available": STEPS, "active": STEPS, "goalReached": STEPS}}
    STEPS: {"1": STEP, "2": STEP, ...}, beginning with "1". Without one the server makes it of description or finishText.
    STEP: {"says"!: text, "answers"!: {text: number of the next step, 0 ends the talk}, "does": "take" or "finish" (as soon as the
          step is reached), "gives": {itemTpl id: n}}
          Last words are a step too, with one answer that leads to 0.
"asks": {task id: text}      how its person asks for it; without one he says the quest's description
"errands": {task id: {"from": [npc ids], "to": task id}}    who sends a player on it, in place of its own person; as long as he hasn't
              got the quest that it leads to
"rewards": {task id: {attr name: n}} reputation that a quest brings on top of what its impactDescription says. All else is read from
              impactDescription and additionalImpactDescription, so those texts have to be real.
              Table tasks: "period" is how many seconds later a daily quest comes back (120), "validity" how long one lasts (180).
"lessons": {task id: spell id} what its person teaches him at the end, unless he knows it
"onlineBonus": {"every": seconds, "money", "items"}
"partyLoot": [itemTpl ids]   what a party finds on top after a fight, one of them each time
"farming": {"dog": botTpl id, "owners": {farmPoint id: nick}}   who guards a place whose owner is away, and who has sown already
"timetable": {"requests": [every kind once, in this order: "party", "raid", "friend", "clan", "heal", "trade", "quest", "news",
              "farm"], "first": 90, "then": 300, "finds": {itemTpl id: weight}, "arena": botTpl ids or nicks of the 6 against 6:
              {"1": [..], "2": [..]}, "duel": [nick, nick], "news": [texts], "events": [event ids, one after the other]}
"lots": [{"seller": nick, "item": ITEM, "price", "buyout", "hours"}]     the auction's beginning
"""
import base64
import sys

import amf3
from game import accounts, character, clock, farming, game, items, keep, quests, travel
from game.player import Player

numbers = keep.table("numbers")  # the last one given, for each kind of thing


def next_id(kind="hero"):
    """The number that the next one gets."""
    return numbers.get(kind, 100 if kind == "hero" else 0) + 1


def number(kind):
    numbers[kind] = next_id(kind)
    return numbers[kind]


def settle():
    """All who aren't there yet."""
    people = {nick: record for nick, record in game.world["life"]["heroes"].items() if not game.by_nick(nick)}
    for nick, record in people.items():
        hero = make_hero(nick, record)
        email = record.get("account")
        if email:
            key = accounts.by_email(email) or accounts.add(email, email.partition("@")[0])
            accounts.accounts[key]["heroes"].append(str(hero.id))
    for nick, record in people.items():
        for friend in record.get("friends", []):
            if friend not in game.hero(nick).friends:
                game.hero(nick).friends.append(friend)
                game.hero(friend).friends.append(nick)


def new_hero(nick, **about):
    """Somebody who begins."""
    return make_hero(nick, {**game.world["life"]["newcomer"], **about})


def make_hero(nick, record):
    world, now, level = game.world, clock.now(), record.get("level", 1)
    hero = Player(id=number("hero"), nick=nick, kind=record["kind"], gender=record["gender"], level=level, registerTime=now,
                  exp=world["levels"][str(level)]["exp"], areaId=world["kinds"][str(record["kind"])]["startArea"], outward=looks(record["gender"]))
    for name in ("shard", "exp", "areaId", "outward", "money", "honor", "honor2", "attrs", "book", "mounts", "collections", "activeFarmProf"):
        if name in record:
            setattr(hero, name, type(record[name])(record[name]))  # a list or map of his own
    hero.money = {"1": 0, "2": 0, **hero.money}
    hero.autoUseItemTpls = list(record.get("autoUse", []))
    hero.recipes = {str(key): {"id": key, "process": 0, "cooldown": 0} for key in record.get("recipes", [])}
    hero.houses = {key: {"rent": (how == "rented") * (now + world["houses"][key]["rentPeriod"]), "bought": (how == "bought") * now, "size": 0}
                   for key, how in record.get("houses", {}).items()}
    game.heroes[str(hero.id)] = hero
    for thing in record.get("items", []):
        put(hero, thing)
    for buff in record.get("buffs", []):
        items.add_buff(hero, buff["itemTplId"], buff.get("lasts", 1800), **{key: buff[key] for key in ("injuryId", "denyDrop") if key in buff})
    if "dragon" in record:
        character.hatch(hero, **record["dragon"])
    for key, state in record.get("tasks", {}).items():
        quests.bring_to(hero, key, state)
    for other in record.get("tracks", []):
        travel.track(hero, other, 86400)
    hero.online = "account" not in record and record.get("online", nick in world["life"]["heroes"])
    game.told.pop(hero.id, None)  # he will hear it all when he enters
    return hero


def looks(gender):
    """The first look of each group."""
    groups = {}
    for key, row in game.rows("looks", gender=gender).items():
        groups.setdefault(row["lookGroupId"], int(key))
    return {"looks": list(groups.values()), "hairColor": 0x6E4628 if gender == 1 else 0x965028, "skinTint": 1}


def make_item(record):
    """A thing as items.py keeps it."""
    about, place = dict(record), record.get("place", "bag")
    lasts, count = about.pop("expires", 0), about.pop("cnt", 1)
    if isinstance(place, dict):
        place = dict(place)
    elif place not in ("slots", "vurodu") and not place.startswith("mount_"):
        place = {place: count}
    item = {**items.new(record["itemTplId"], place), **about, "place": place}
    if lasts:
        item["expireTime"] = clock.now() + lasts
    if isinstance(place, str):
        slot = game.find("slots", game.find("itemTpls", record["itemTplId"]).get("slotId"))
        item["slot"] = slot.get({"slots": "mask", "vurodu": "vuroduMask"}.get(place, "mountMask"), 0)
    return item


def put(hero, record):
    """Gives him a thing, or what is left of one that expired while he was away: his game remembers it."""
    item = make_item(record)
    if item["expireTime"]:
        known = amf3.decode(base64.b64decode(hero.customData.get("expirableItems", "CQEB")))
        known.append({"id": item["id"], "articleId": item["itemTplId"]})
        hero.customData["expirableItems"] = base64.b64encode(amf3.encode(known)).decode()
    if not 0 < item["expireTime"] <= clock.now():
        hero.items[item["id"]] = item
        items.watch(hero, item)


def mend():
    """A world that was kept may be older than the tables: what they lack is dropped. Nobody fights or trades any more."""
    for place in farming.places.values():
        place["fightId"], place["pretender"] = "", 0
        if isinstance(place["net"], dict):  # it lay beside its owner's things
            game.heroes[str(place["owner"])].items[place["net"]["id"]] = {**place["net"], "place": {"net": 1}}
            place["net"] = place["net"]["id"]
        elif place["net"] and place["net"] not in game.heroes[str(place["owner"])].items:
            place["net"] = None
    for hero in game.heroes.values():
        hero.online, hero.fightId = "account" not in game.world["life"]["heroes"].get(hero.nick, {"account": ""}), ""
        hero.friends = list(dict.fromkeys(hero.friends))
        for item in hero.items.values():
            if isinstance(item["place"], dict) and "trade" in item["place"]:
                item["place"]["bag"] = item["place"].get("bag", 0) + item["place"].pop("trade")
        things = {key: item["itemTplId"] for key, item in hero.items.items()}
        for table, kept, rows in (("itemTpls", hero.items, things), ("tasks", hero.tasks, {key: key for key in hero.tasks}),
                                  ("recipes", hero.recipes, {key: key for key in hero.recipes})):
            for key, row in rows.items():
                if str(row) not in game.world[table]:
                    print(f"{hero.nick} loses {row}: {table} no longer has it", file=sys.stderr)
                    del kept[key]
        if str(hero.areaId) not in game.world["areas"]:
            hero.areaId = game.world["kinds"][str(hero.kind)]["startArea"]
