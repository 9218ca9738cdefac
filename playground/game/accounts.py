"""Accounts, their heroes, and the cookies by which the game knows them again. Nothing secret is kept, only digests."""
import hashlib
import secrets

from game import clock, enter, game, keep, life
from game.check import Refused
from game.session import Session

GUEST = 0x80  # in a hero's flags

accounts = keep.table("accounts")  # {email, salt, digest, guest, heroes: [ids]}
cookies = keep.table("cookies")  # digest of a cookie, or of what a network vouches for -> key of an account


# What the game may ask. Each gives its answer and the key of the account whose cookie goes with it.

def act(action, form, cookie):
    handler = globals().get(f"act_{action}")
    if not handler:
        raise Refused("The server doesn't know this action")
    return handler(form, cookie)


def act_login(form, cookie):
    return users(log_in_social(form) if "appCode" in form else log_in(form.get("email", ""), form.get("password", "")))


def act_getUsers(form, cookie):
    return users(by_cookie(cookie))


def act_createAccount(form, cookie):
    return users(log_in_social(form) if "appCode" in form else create(form.get("email", ""), form.get("password", "")))


def act_bindSocial(form, cookie):
    return {"status": True}, by_cookie(cookie)


def act_enter(form, cookie):
    key = by_cookie(cookie)
    heroes = [hero for hero in heroes_of(key) if form.get("uid", str(hero.id)) == str(hero.id)]
    if not heroes:
        raise Refused("This account has no such hero")
    return open_session(key, max(heroes, key=lambda hero: hero.entered))


def act_createUser(form, cookie):
    key = by_cookie(cookie)
    return open_session(key, create_hero(key, form.get("nick", "").strip(), form))


def act_createGuest(form, cookie):
    """Nobody can log in with a guest's address: only the cookie leads back to his hero."""
    check_hero(form)
    nick = f"Guest{life.next_id()}"
    key = add(f"{nick.lower()}@guests.example", guest=True)
    return open_session(key, create_hero(key, nick, form))


def act_guestPostRegister(form, cookie):
    key = by_cookie(cookie)
    account, nick = accounts[key], form.get("nick", "").strip()
    if not account["guest"]:
        raise Refused("You aren't a guest any more")
    check_nick(nick)
    if "appCode" in form:
        cookies[vouched(form)] = key
    else:
        check_login(form.get("email", ""), form.get("password", ""))
        account.update(email=form["email"], **locked(form["password"]))
    account["guest"] = False
    hero, = heroes_of(key)
    hero.nick = nick
    return open_session(key, hero)


# Accounts

def add(email="", password=None, guest=False):
    key = str(len(accounts) + 1)
    accounts[key] = {"email": email, "guest": guest, "heroes": [], **(locked(password) if password else {})}
    return key


def locked(password):
    salt = secrets.token_hex(8)
    return {"salt": salt, "digest": digest_of(password, salt)}


def digest_of(password, salt):
    return hashlib.scrypt(password.encode(), salt=bytes.fromhex(salt), n=1024, r=8, p=1).hex()


def by_email(email):
    """Phone keyboards begin with a capital letter, or don't."""
    return next((key for key, account in accounts.items() if email and account["email"].casefold() == email.casefold()), None)


def log_in(email, password):
    account = accounts.get(by_email(email), {})
    if "digest" not in account or not secrets.compare_digest(account["digest"], digest_of(password, account["salt"])):
        raise Refused("Wrong e-mail or password")
    return by_email(email)


def vouched(form):
    """A network vouches for its user with a token."""
    network, token = form["appCode"], form.get("tokenData[token]")
    if not token:
        raise Refused("{network} doesn't know you", network=network)
    return digest(f"{network} {token}")


def log_in_social(form):
    """Whoever comes for the first time gets an account."""
    key = vouched(form)
    if key not in cookies:
        cookies[key] = add()
    return cookies[key]


def create(email, password):
    check_login(email, password)
    return add(email, password)


def check_login(email, password):
    if "@" not in email:
        raise Refused("This is no e-mail address")
    if len(password) < 4:
        raise Refused("A password has at least 4 letters")
    if by_email(email):
        raise Refused("This e-mail address is taken")


# Heroes

def heroes_of(key):
    return [game.heroes[number] for number in accounts[key]["heroes"]]


def check_nick(nick):
    if not nick or len(nick) > 20:
        raise Refused("A name has 1 to 20 letters")
    if any(hero.nick.casefold() == nick.casefold() for hero in game.heroes.values()):
        raise Refused("This name is taken")


def check_hero(form):
    if form.get("kind") not in game.world["kinds"] or form.get("gender") not in map(str, game.world["enum"]["gender"].values()):
        raise Refused("Choose a side and a hero")


def create_hero(key, nick, form):
    check_nick(nick)
    check_hero(form)
    hero = life.new_hero(nick, kind=int(form["kind"]), gender=int(form["gender"]), shard=form["shard"])
    accounts[key]["heroes"].append(str(hero.id))
    return hero


def users(key):
    account = accounts[key]
    heroes = {str(hero.id): {"uid": hero.id, "nick": hero.nick, "level": hero.level, "gender": hero.gender, "kind": hero.kind, "rank": hero.rank(),
                             "rank2": hero.rank2(), "flags": GUEST if account["guest"] else 0, "access": 0,
                             "loginTime": int(hero.entered or clock.now()), "shard": hero.shard, "refId": ""}
              for hero in heroes_of(key)}
    return {"status": True, "email": account["email"], "users": heroes}, key


def open_session(key, hero):
    """An earlier session of the same hero ends."""
    if hero.id in game.sessions:
        game.sessions[hero.id].close()
    hero.entered = clock.now()
    session = game.sessions[hero.id] = Session(hero)
    enter.come(hero)
    return {"status": True, "cid": hero.id, "env": 1, "key": session.key, "ccid": f"c{hero.id}", "email": accounts[key]["email"],
            "init_time": clock.now()}, key


# Cookies

def digest(token):
    return hashlib.sha256(token.encode()).hexdigest()


def cookie(key, sent):
    """For this account; none when the game has sent a good one."""
    if sent and cookies.get(digest(sent)) == key:
        return None
    token = secrets.token_hex(16)
    cookies[digest(token)] = key
    return token


def by_cookie(token):
    if not token or digest(token) not in cookies:
        raise Refused("Log in again")
    return cookies[digest(token)]
