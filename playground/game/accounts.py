"""Accounts, their characters, and the cookies by which the game knows them again."""
import hashlib
import secrets

from game.player import Player


class Refused(Exception):
    """What the player asked for can't be done; the text is for him."""


class Account:
    def __init__(self, email="", password=None):
        self.email, self.players, self.is_guest = email, [], False
        self.salt = secrets.token_bytes(8)
        self.digest = self.digest_of(password) if password else None

    def digest_of(self, password):
        return hashlib.scrypt(password.encode(), salt=self.salt, n=1024, r=8, p=1)

    def set_login(self, email, password):
        self.email, self.digest, self.is_guest = email, self.digest_of(password), False

    def latest(self):
        """The hero who played last; who only says that he is back means this one."""
        return max(self.players, key=lambda player: player.entered, default=None)


class Accounts:
    """Lives as long as the server: every start begins with the same players."""

    def __init__(self, world):
        self.world, self.all, self.cookies, self.socials, self.last_id = world, [], {}, {}, 100
        rowan = self.add(Account("rowan@example.com", "rowan"))
        self.create_player(rowan, "Rowan", kind=1, gender=1, shard="mobile", level=5)
        self.create_player(rowan, "Sorrel", kind=2, gender=2, shard="mobile", level=3)
        self.create_player(rowan, "Flint", kind=2, gender=1, shard="slate")

    def add(self, account):
        self.all.append(account)
        return account

    def by_email(self, email):
        return next((account for account in self.all if account.email and account.email == email), None)

    def player_by_nick(self, nick):
        return next((player for account in self.all for player in account.players if player.nick == nick), None)

    def log_in(self, email, password):
        account = self.by_email(email)
        if not account or not account.digest or not secrets.compare_digest(account.digest, account.digest_of(password)):
            raise Refused("Wrong e-mail or password")
        return account

    def log_in_social(self, network, token):
        """A network vouches for its user; whoever comes for the first time gets an account."""
        if not token:
            raise Refused(f"{network} doesn't know you")
        key = network, hashlib.sha256(token.encode()).digest()
        if key not in self.socials:
            self.socials[key] = self.add(Account())
        return self.socials[key]

    def bind_social(self, account, network, token):
        if not token:
            raise Refused(f"{network} doesn't know you")
        self.socials[network, hashlib.sha256(token.encode()).digest()] = account
        account.is_guest = False

    def create(self, email, password):
        self.check_login(email, password)
        return self.add(Account(email, password))

    def check_login(self, email, password):
        if "@" not in email:
            raise Refused("This is no e-mail address")
        if len(password) < 4:
            raise Refused("The password is too short")
        if self.by_email(email):
            raise Refused("This e-mail address is taken")

    def check_nick(self, nick):
        if not nick or len(nick) > 20:
            raise Refused("A name has 1 to 20 letters")
        if self.player_by_nick(nick):
            raise Refused("This name is taken")

    def create_player(self, account, nick, kind, gender, shard, level=1):
        self.check_nick(nick)
        if str(kind) not in self.world["kinds"] or gender not in self.world["enum"]["gender"].values():
            raise Refused("Choose a side and a hero")
        self.last_id += 1
        player = Player(self.world, self.last_id, nick, kind, gender, shard, level)
        account.players.append(player)
        return player

    def create_guest(self, kind, gender, shard):
        """Nobody can log in with a guest's address: only the cookie leads back to his hero."""
        nick = f"Guest{self.last_id + 1}"
        account = self.add(Account(f"{nick.lower()}@guests.example"))
        account.is_guest = True
        return account, self.create_player(account, nick, kind, gender, shard)

    # Cookies

    def cookie(self, account):
        token = secrets.token_hex(16)
        self.cookies[token] = account
        return token

    def by_cookie(self, token):
        if token not in self.cookies:
            raise Refused("Log in again")
        return self.cookies[token]
