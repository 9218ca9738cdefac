#include "engine/containers.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

struct Entry : Object {
    explicit Entry(std::function<void()> onEnd) : onEnd(std::move(onEnd)) {}
    ~Entry() override { onEnd(); }
    std::function<void()> onEnd;
};

}  // namespace

TEST(Array, AnEntryHasLeftTheListWhenItEnds) {
    Array array;
    int ends = 0;
    const auto add = [&](int countAtEnd) {
        array.add(adopt(new Entry([&array, &ends, countAtEnd] {
                      ++ends;
                      EXPECT_EQ(array.count(), countAtEnd);
                  })).get());
    };
    add(2), add(1), add(0);
    array.removeAt(0);
    array.remove(array.at(0));
    array.clear();
    EXPECT_EQ(ends, 3);

    add(0), add(0);
    array = Array();
    EXPECT_EQ(ends, 5);
}

TEST(Array, KeepsOrderAndHoldsOneReferenceForEachEntry) {
    const auto a = adopt(new String("a")), b = adopt(new String("b"));
    const auto texts = [](const Array& array) {
        std::string all;
        for (int i = 0; i < array.count(); ++i) all += array.at<String>(i)->text;
        return all;
    };
    Array array;
    array.add(a.get());
    array.insert(b.get(), 0);
    array.insert(a.get(), array.count());
    EXPECT_EQ(texts(array), "baa");
    EXPECT_EQ(a->references(), 3);

    array.addAll(array);
    EXPECT_EQ(texts(array), "baabaa");
    array.remove(a.get());
    array.swap(0, 1);
    EXPECT_EQ(texts(array), "abbaa");
    EXPECT_EQ(array.indexOf(b.get()), 1);

    array.remove(nullptr);
    array.removeAt(5);
    EXPECT_EQ(array.at(5), nullptr);
    EXPECT_EQ(array.at(-1), nullptr);
    const Array copy = array;
    EXPECT_EQ(copy.references(), 1);
    EXPECT_EQ(texts(copy), "abbaa");
}

TEST(Dictionary, AddKeepsAndSetReplaces) {
    IntDictionary numbers;
    const auto add = [&](int key, std::function<void()> onEnd) {
        numbers.set(key, adopt(new Entry(std::move(onEnd))).get());
    };
    add(7, [&] { EXPECT_TRUE(numbers.has(7)) << "the new value is there before the old one ends"; });
    add(7, [&] { EXPECT_FALSE(numbers.has(7)); });
    add(-1, [&] { EXPECT_EQ(numbers.count(), 0); });
    EXPECT_THAT(numbers.keys(), ElementsAre(-1, 7));
    numbers.remove(7);
    numbers.remove(7);
    numbers.clear();

    Dictionary texts;
    texts.add("key", adopt(new String("first")).get());
    texts.add("key", adopt(new String("second")).get());
    EXPECT_EQ(texts.find<String>("key")->text, "first");
    EXPECT_EQ(texts.find<Array>("key"), nullptr) << "a value of another kind";
    EXPECT_EQ(texts.find("other"), nullptr);
}

TEST(Text, WideTextHasOneElementForEachCharacter) {
    const std::string text = "Ёж \xF0\x9F\x98\x80";
    EXPECT_EQ(toWide(text), L"\u0401\u0436 \U0001F600");
    EXPECT_EQ(toUtf8(toWide(text)), text);
    EXPECT_EQ(toWide("a\xFFz\xD0"), L"az") << "damaged text loses only what is damaged";
}
