import json
import pathlib
import re
import tempfile
import unittest

import texts


class TextsTest(unittest.TestCase):
    def test_translations_keep_the_places_of_values(self):
        places = re.compile(r"%\d?%|%l?[a-z]|\{\w+")
        for russian, others in json.loads(texts.TEXTS.read_text()).items():
            for other in others:
                with self.subTest(russian):
                    self.assertEqual(places.findall(other), places.findall(russian))

    def test_the_game_has_no_text_without_translation(self):
        self.assertEqual(texts.untranslated(texts.TEXTS.parent.parent / "game"), [])

    def test_finds_texts_without_translation(self):
        with tempfile.TemporaryDirectory() as folder:
            pathlib.Path(folder, "window.cpp").write_text(
                '// "Замок"\n'
                'show(TRANSLATE("Да"), "plain", L"абв");\n'
                'ask(TRANSLATE("Открыть\\n"\n    "\\"%s\\"?"));\n')
            self.assertEqual(texts.untranslated(pathlib.Path(folder)), ['Открыть\n"%s"?'])


if __name__ == "__main__":
    unittest.main()
