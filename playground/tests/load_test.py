"""Thirty heroes at once, each with a command a second and a long poll."""
import os
import statistics
import threading
import time
import unittest

import amf3
from tests.client import SERVER, ServerCase

HEROES, SECONDS = 30, 4
COMMANDS = [{"cmd": "sendChatMessage", "msg": "Hello", "channel": 2}, {"cmd": "processLink", "id": 1}, {"cmd": "processStore", "npcId": 1},
            {"cmd": "auctionQuery"}, {"cmd": "processLink", "id": 2}, {"cmd": "getQueuesInfo"}, {"cmd": "ping"}]


@unittest.skipIf(os.getloadavg()[0] > os.cpu_count(), "others need the machine now")
class LoadTest(ServerCase):
    program = SERVER
    options = ["--lively", "--patience", "25"]

    def test_answers_come_at_once(self):
        heroes, took = [self.client() for _ in range(HEROES)], []
        for hero in heroes:
            hero.come_in(), hero.send("enter")
        end = time.monotonic() + SECONDS

        def play(hero, number):
            time.sleep(number / HEROES)
            while time.monotonic() < end:
                hero.number += 1
                command = amf3.encode({**COMMANDS[(hero.number + number) % len(COMMANDS)], "seq": hero.number})
                began = time.monotonic()
                hero.request(hero.session, command)
                took.append(time.monotonic() - began)
                time.sleep(1)

        def listen(hero):
            while time.monotonic() < end:
                hero.request(hero.session, b"\0", timeout=30)

        threads = [threading.Thread(target=listen, args=(hero,)) for hero in heroes]
        threads += [threading.Thread(target=play, args=(hero, number)) for number, hero in enumerate(heroes)]
        for thread in threads:
            thread.start()
        for thread in threads:
            thread.join()
        self.assertLess(statistics.median(took), 0.05)


if __name__ == "__main__":
    unittest.main()
