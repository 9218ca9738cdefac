"""Words that are pictures, in each language of the game."""
from art import things as t
from art.draw import Canvas
from art.interface import mark
from art.palette import CREAM, CYAN, GOLD, ORANGE, SILVER, WHITE
from art.recipes import ribbon, picture, square_button, words

LANGUAGES = ("ru", "en", "de")

# Beside a number that flies up in a fight
HITS = {
    "absorption": (("Поглощение", "Absorbed", "Absorbiert"), CYAN),
    "block": (("Блок", "Block", "Block"), SILVER),
    "disorientation": (("Оглушение", "Stunned", "Betäubt"), ORANGE),
    "dodge": (("Уворот", "Dodge", "Ausweichen"), WHITE),
    "mastery": (("Мастерство", "Mastery", "Können"), GOLD),
    "reflection": (("Отражение", "Reflected", "Reflexion"), CYAN),
}

TITLES = {
    "bestEquipment": ("Лучшая экипировка", "Best equipment", "Beste Ausrüstung"),
    "dailyBonusText": ("Ежедневный бонус", "Daily bonus", "Tagesbonus"),
    "levelUp": ("Новый уровень!", "Level up!", "Neue Stufe!"),
    "questCompleteText": ("Задание выполнено", "Quest complete", "Auftrag erfüllt"),
    "rankUp": ("Новое звание!", "New rank!", "Neuer Rang!"),
    "repUp": ("Репутация выросла!", "Reputation up!", "Mehr Ansehen!"),
    "text_discount": ("Больше за те же деньги", "More for your money", "Mehr fürs Geld"),
    "youWinText2": ("Победа!", "Victory!", "Sieg!"),
}

# The others hang a little below the upper edge of a ribbon.
CENTRED = {"bestEquipment", "dailyBonusText", "text_discount"}

# On the narrow ribbon behind that of the daily bonus
MERIT = ("За верность", "For your loyalty", "Für deine Treue")

# On the ribbon over the results of a fight
RESULTS = {
    "drawText": ("Ничья", "Draw", "Unentschieden"),
    "youLoseText": ("Поражение", "Defeat", "Niederlage"),
    "youWinText": ("Победа!", "Victory!", "Sieg!"),
}

CONGRATULATION = ("Поздравляем!", "Congratulations!", "Glückwunsch!")
SIGN_IN = {"fb_auth": ("Войти", "Log in", "Anmelden"), "fb_reg": ("Регистрация", "Sign up", "Registrieren")}
SERVER = ("Мобильный", "Mobile", "Mobil")


def title(text, largest, colour=GOLD, y=0.5):
    """As large as its picture allows."""
    def paint(c):
        trial = Canvas(c.width, c.height)
        width = trial.text_width(text, largest)
        words(text, min(largest, largest * (c.width - 8) / width), colour, y=y)(c)
    return paint


def social_button(text):
    def paint(c):
        square_button((72, 100, 168))(c)
        c.rect(7, 7, 28, 28, WHITE, 5)
        c.text(22, 22, "f", 30, (72, 100, 168))
        part = Canvas(c.width - 42, c.height)
        title(text, 18, CREAM)(part)
        c.add(part, 38, -1)
    return paint


def pictures(language):
    """Everything for one language, by its full name."""
    i = LANGUAGES.index(language)
    recipes = {f"gui/{name}": picture(96, 30, title(texts[i], 19, colour)) for name, (texts, colour) in HITS.items()}
    recipes |= {f"gui/{name}": picture(260, 48, title(texts[i], 32, y=0.5 if name in CENTRED else 0.33)) for name, texts in TITLES.items()}
    recipes |= {f"gui/{name}": picture(260, 48, title(texts[i], 28, y=0.4)) for name, texts in RESULTS.items()}
    recipes["gui/meritText"] = picture(260, 48, title(MERIT[i], 23, y=0.43))
    recipes["gui/bigCongratulationTitle"] = picture(464, 70, ribbon((166, 42, 34), 22),
                                                    words(CONGRATULATION[i], 32, GOLD, y=0.4))
    recipes |= {f"login/{name}": picture(170, 44, social_button(texts[i])) for name, texts in SIGN_IN.items()}
    recipes["login/logo_server_vurodu"] = picture(220, 90, ribbon((122, 40, 34)),
                                                  mark(t.dragon, x=0.2, y=0.42, share=0.7),
                                                  lambda c: c.text(132, 37, SERVER[i], 22, (CREAM, GOLD)))
    recipes["login/logo_text"] = picture(200, 60, title("VESKO", 66))
    return {f"static/data/locale_{language}/{name}.png": recipe for name, recipe in recipes.items()}
