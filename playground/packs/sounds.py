"""Sounds: short tones for the interface and the fights, and a few simple tunes, all made of the same notes."""
import array
import functools
import io
import math
import pathlib
import random
import subprocess
import tempfile
import wave
from multiprocessing import Pool

from packs.bundles import write_bundle

RATE = 22050
SCALE = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}

# An instrument: the strength of each overtone, seconds until a note is half as loud, seconds until it starts fully.
PLUCK = (1, 0.5, 0.25, 0.12), 0.16, 0.004
BELL = (1, 0, 0.6, 0, 0.35, 0.2), 0.35, 0.002
HORN = (1, 0.7, 0.5, 0.3, 0.15), 1.2, 0.05
FLUTE = (1, 0.15, 0.05), 1.5, 0.06
DRUM = (1, 0.4), 0.07, 0.002
VOICE = (0.6, 1, 0.7, 0.25, 0.15), 0.12, 0.02


def frequency(note):
    """Of a note such as "A4" or "F#3"."""
    half_tones = SCALE[note[0]] + (note[1] == "#") + 12 * int(note[-1])
    return 440 * 2 ** ((half_tones - 57) / 12)


@functools.lru_cache(None)
def tone(start, end, seconds, instrument):
    """A note that glides from one frequency to another."""
    overtones, half_life, rise = instrument
    table = [sum(strength * math.sin(2 * math.pi * step * (number + 1) / 1024) for number, strength in enumerate(overtones))
             for step in range(1024)]
    fade = 0.5 ** (1 / (half_life * RATE))
    count, phase, loudness = int(seconds * RATE), 0.0, 1.0 / sum(overtones)
    glide = (end / start) ** (1 / count)
    step, result = start * 1024 / RATE, array.array("f")
    for index in range(count):
        result.append(table[int(phase) & 1023] * loudness * min(1, index / (rise * RATE), (count - index) / 300))
        phase += step
        step *= glide
        loudness *= fade
    return result


@functools.lru_cache(None)
def hiss(seconds, softness, half_life):
    """Noise; the softer, the duller."""
    source, value, loudness = random.Random(seconds), 0.0, 1.0
    fade = 0.5 ** (1 / (half_life * RATE))
    count, result = int(seconds * RATE), array.array("f")
    for index in range(count):
        value += (source.uniform(-1, 1) - value) / softness
        loudness *= fade
        result.append(value * loudness * min(1, index / 60, (count - index) / 300) * math.sqrt(softness))
    return result


def mix(parts):
    """parts: (seconds from the start, loudness, samples)"""
    length = max(int(at * RATE) + len(samples) for at, _, samples in parts)
    result = array.array("f", bytes(4 * length))
    for at, loudness, samples in parts:
        offset = int(at * RATE)
        for index, sample in enumerate(samples, offset):
            result[index] += sample * loudness
    return result


def melody(notes, beat, instrument, loudness=0.5, start=0.0):
    """Notes one after another: "C4", "C4+E4" together, "C4:2" for two beats, "-" for a rest."""
    parts, at = [], start
    for word in notes.split():
        pitches, _, beats = word.partition(":")
        length = float(beats or 1) * beat
        for note in pitches.split("+") if pitches != "-" else ():
            pitch = frequency(note)
            parts.append((at, loudness, tone(pitch, pitch, length + beat * 0.8, instrument)))
        at += length
    return parts


def jingle(notes, beat=0.09, instrument=BELL):
    return melody(notes, beat, instrument)


def slide(start, end, seconds, instrument=VOICE, loudness=0.7, at=0.0):
    return at, loudness, tone(start, end, seconds, instrument)


def swish(seconds, softness, loudness=0.6, at=0.0):
    return at, loudness, hiss(seconds, softness, seconds / 3)


def tune(lead, chords, beat, instrument=FLUTE):
    bass = " ".join(f"{chord.split('+')[0][:-1]}2:4" for chord in chords.split())
    strummed = " ".join(f"{chord} - {chord} -" for chord in chords.split())
    return (melody(lead, beat, instrument, 0.4) + melody(strummed, beat, PLUCK, 0.16) + melody(bass, beat, HORN, 0.2))


MOOR = tune("E4:2 G4 A4 B4:3 A4 G4:2 E4 D4 E4:4 E4:2 G4 A4 D5:3 B4 A4:2 G4 F#4 E4:4",
            "E3+G3+B3 G3+B3+D4 E3+G3+B3 E3+G3+B3 E3+G3+B3 D3+F#3+A3 A3+C4+E4 E3+G3+B3", 0.42)
TOWN = tune("G4 B4 D5 B4 C5 E5 D5:2 B4 A4 G4 A4 B4:2 D4:2 G4 B4 D5 B4 C5 A4 F#4:2 A4 G4 F#4 A4 G4:4",
            "G3+B3+D4 C3+E3+G3 G3+B3+D4 D3+F#3+A3 G3+B3+D4 D3+F#3+A3 D3+F#3+A3 G3+B3+D4", 0.27)
HARBOUR = tune("A4:2 C5 E5:2 D5 C5:2 B4 A4:3 G4:2 A4 C5:2 D5 E5:6",
               "A3+C4+E4 F3+A3+C4 A3+C4+E4 G3+B3+D4 F3+A3+C4 A3+C4+E4", 0.34)
CAVE = tune("E4:3 D4:5 C4:3 B3:5 E4:3 G4:5 F#4:8", "E3+B3 C3+G3 E3+B3 D3+A3 E3+B3 C3+G3 B2+F#3 E3+B3", 0.5)
LOBBY = tune("D4:2 F4:2 A4:3 G4 F4:2 E4:2 D4:4 F4:2 A4:2 D5:3 C5 A4:2 G4:2 A4:4",
             "D3+F3+A3 D3+F3+A3 C3+E3+G3 D3+F3+A3 F3+A3+C4 D3+F3+A3 G3+B3+D4 A3+C4+E4", 0.45, HORN)
BATTLE = (tune("D4 D4 F4 D4 G4 F4 E4 C4 D4 D4 F4 A4 G4 E4 D4:2 A4 A4 C5 A4 G4 F4 E4 G4 F4 E4 D4 C4 D4:4",
               "D3+F3+A3 C3+E3+G3 D3+F3+A3 A3+C4+E4 F3+A3+C4 C3+E3+G3 D3+F3+A3 D3+F3+A3", 0.19, HORN)
          + melody("D2 - D2 D2 " * 8, 0.19, DRUM, 0.7))

INTERFACE = {
    "button": [slide(900, 700, 0.05, PLUCK)],
    "bag": [swish(0.18, 6), slide(180, 140, 0.12, DRUM, 0.5, 0.08)],
    "map": [swish(0.3, 3, 0.4), swish(0.2, 2, 0.3, 0.2)],
    "book": [swish(0.22, 2, 0.4), slide(140, 110, 0.1, DRUM, 0.6, 0.2)],
    "auction": [slide(320, 280, 0.08, DRUM, 0.9), slide(320, 280, 0.08, DRUM, 0.9, 0.16)],
    "store": jingle("E5 B5", 0.06),
    "collections": jingle("C5 E5 G5"),
    "reputations": jingle("G4 C5:2", 0.12, HORN),
    "battles": jingle("D4 A4", 0.1, HORN),
    "professions": [slide(1200, 1190, 0.3, BELL, 0.5), slide(1200, 1190, 0.3, BELL, 0.4, 0.22)],
    "taskslog": [swish(0.2, 2, 0.4), slide(700, 720, 0.1, PLUCK, 0.4, 0.14)],
    "vesko_collections": jingle("C5 E5 G5 C6:3"),
    "vesko_level_up": jingle("C4+E4 G4+C5 E5+G5 G5+C6:4", 0.13),
    "vesko_task_complete": jingle("G4 C5 E5:3", 0.12),
    "vesko_win": melody("G4 G4 G4 C5+E5:3 B4+D5 C5+E5:4", 0.14, HORN),
    "vesko_lose": melody("E4:2 D4:2 C4:2 B3:4", 0.2, HORN),
    "vesko_lobby_final": LOBBY,
    "start_fight": melody("D4 D4 A4:3", 0.12, HORN) + melody("D2 D2 D2:2", 0.12, DRUM, 0.8),
    "battle_bg": BATTLE,
}

HANDS = {"body": (6, 140), "sword": (2, 1500), "axe": (4, 700)}  # how dull the swing is, and how the blow rings
BODIES = {"derm": 90, "mail": 1900}
VOICES = {"male": 1, "female": 1.7}


def blow(ring, depth):
    return [slide(ring, ring * 0.9, 0.12, BELL if ring > 500 else DRUM, 0.6), slide(depth, depth * 0.6, 0.12, DRUM, 0.9),
            swish(0.06, 3)]


def hero_sounds():
    result = {
        "enter": [swish(0.35, 8, 0.5), slide(110, 80, 0.15, DRUM, 0.8, 0.25)],
        "escape": [slide(100, 90, 0.08, DRUM, 0.7, step * 0.13) for step in range(4)],
        "dodge": [swish(0.25, 5)],
    }
    for hand, (softness, ring) in HANDS.items():
        result[f"attack_swing_{hand}"] = [swish(0.22, softness)]
        for other, (_, other_ring) in HANDS.items():
            result[f"block_{hand}_vs_{other}"] = blow((ring + other_ring) / 2, 200)
        for body, depth in BODIES.items():
            result[f"attack_contact_{body}_vs_{hand}"] = blow(ring, depth)
    for gender, height in VOICES.items():
        for number in (1, 2, 3):
            pitch = (130 + 20 * number) * height
            result[f"attack_voice_{number}_{gender}"] = [slide(pitch, pitch * 1.3, 0.2)]
            result[f"wound_{number}_{gender}"] = [slide(pitch * 1.6, pitch, 0.25)]
        result[f"die_{gender}"] = [slide(220 * height, 80 * height, 0.8)]
    charm = {"life": jingle("C5 E5 G5 B5:3", 0.07), "physical": blow(900, 120), "fire": [swish(0.7, 7, 0.9)],
             "water": [slide(500, 900, 0.12, FLUTE, 0.5, step * 0.1) for step in range(5)],
             "air": [swish(0.8, 2, 0.5)], "earth": [slide(70, 45, 0.7, DRUM, 1), swish(0.5, 14, 0.8)]}
    result["spell_7_life"] = charm["life"]
    result["spell_7_default"] = jingle("C4 F#4 B4:3", 0.08)
    result.update({f"spell_{element}": sound for element, sound in charm.items()})
    return result


def bot_sounds(low, high, instrument=VOICE, length=0.3):
    """A creature that speaks between two pitches."""
    def cry(start, end, seconds):
        return [slide(start, end, seconds * length / 0.3, instrument), swish(seconds, 5, 0.2)]

    return {
        "enter": cry(low, high, 0.5), "escape": cry(high, low, 0.3), "dodge": [swish(0.2, 5)],
        "attack_1": cry(low, high, 0.25), "attack_2": cry(low * 1.1, high, 0.3), "attack_3": cry(low * 0.9, high * 1.1, 0.35),
        "block": blow(300, 150), "wound_1": cry(high, low, 0.2), "wound_2": cry(high * 1.2, low, 0.25),
        "die": cry(high, low * 0.6, 0.9), "spell": cry(low, high * 1.5, 0.7), "spell_7": cry(low * 0.8, high * 1.3, 0.8),
    }


BOTS = {"wolf": (140, 320), "troll": (50, 90), "hen": (600, 1100, VOICE, 0.15), "dragon": (70, 260, VOICE, 0.6),
        "man_bot": (120, 190)}
AREAS = {"town_intro": jingle("G4 B4 D5 G5:4", 0.2, HORN), "town": TOWN, "harbour": HARBOUR,
         "moor_intro": jingle("E4 B4:4", 0.4, FLUTE), "moor": MOOR, "cave": CAVE}


def encode(path, parts):
    """Writes an MP3; gives its path."""
    samples = mix(parts)
    peak = max(1.0, max(map(abs, samples)))
    recording = io.BytesIO()
    with wave.open(recording, "wb") as file:
        file.setparams((1, 2, RATE, 0, "NONE", None))
        file.writeframes(array.array("h", (int(sample / peak * 26000) for sample in samples)).tobytes())
    path.parent.mkdir(parents=True, exist_ok=True)
    subprocess.run(["lame", "--quiet", "-b", "48", "-", str(path)], input=recording.getvalue(), check=True)
    return path


def encode_bot(path, voice):
    with tempfile.TemporaryDirectory() as folder:
        files = [encode(pathlib.Path(folder) / f"{name}.mp3", parts) for name, parts in bot_sounds(*voice).items()]
        return write_bundle(path, {file.name: file.read_bytes() for file in files})


def build(out):
    """Gives the files written."""
    packaged, served = out / "assets/static/data/sounds", out / "downloads/sounds"
    single = [(packaged / f"{name}.mp3", parts) for name, parts in {**INTERFACE, **hero_sounds()}.items()]
    single += [(served / f"{name}.mp3", parts) for name, parts in AREAS.items()]
    with Pool() as pool:
        bots = pool.starmap_async(encode_bot, [(served / f"{name}.tar", voice) for name, voice in BOTS.items()])
        return pool.starmap(encode, single, chunksize=4) + bots.get()
