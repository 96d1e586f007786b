#include "engine/ui/widgets/TextField.h"

#include "engine/testing/InterfaceTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

class TextFieldTest : public InterfaceTest {
protected:
    TextField& AddField(TextFieldOptions options = {}) {
        options.onChange = [this](const std::string& text) { log.push_back(text); };
        options.onSubmit = [this](const std::string& text) { log.push_back("submitted " + text); };
        TextField& field = AddTextField(screen, options);
        input.Tap(field.object());
        return field;
    }

    void Tap(std::initializer_list<Key> keys) {
        for (const Key key : keys)
            input.Tap(key);
    }
};

TEST_F(TextFieldTest, TextIsTypedAndEditedLetterByLetter) {
    TextField& field = AddField({.placeholder = "Name"});
    EXPECT_TRUE(field.isFocused());
    input.Type("né跳");
    Tap({Key::Backspace, Key::Left, Key::Delete, Key::Home});
    input.Type("A");
    Tap({Key::Return});
    EXPECT_THAT(TakeLog(), ElementsAre("né跳", "né", "n", "An", "submitted An"));
    EXPECT_FALSE(field.isFocused());
    EXPECT_FALSE(field.placeholder->object().IsActive());

    input.Type("lost");
    field.SetText("An");
    EXPECT_THAT(TakeLog(), IsEmpty());
}

TEST_F(TextFieldTest, APressBesideItEndsTheTypingAndReturnGoesOnWithIt) {
    TextField& field = AddField({.text = "a"});
    input.Tap(field.object()); // moves the cursor
    EXPECT_TRUE(field.isFocused());
    for (const bool isFinger : {false, true}) {
        isFinger ? input.Touch(1, TouchPhase::Began, {5, 5}) : input.Tap({5, 5});
        world.Step(0);
        EXPECT_FALSE(field.isFocused());
        Tap({Key::Return});
        EXPECT_TRUE(field.isFocused());
    }
}

TEST_F(TextFieldTest, TypingGoesOnIfTheTextIsRefusedAndArrowsLeadOut) {
    TextField& field = AddField();
    field.submitted.Subscribe(field, [&](const std::string&) { field.Focus(); });
    Tap({Key::Return});
    input.Type("a");
    EXPECT_EQ(field.text(), "a");
    Tap({Key::Down});
    EXPECT_FALSE(field.isFocused());
}

TEST_F(TextFieldTest, EachKindOfContentTakesItsLetters) {
    const struct {
        ContentKind kind;
        bool isMultiline;
        std::string text;
    } cases[] {
        {ContentKind::Any, false, "a 1-b"},
        {ContentKind::Any, true, "a 1-\nb"},
        {ContentKind::EmailAddress, false, "a1-b"},
        {ContentKind::WholeNumber, false, "1-"},
    };
    for (const auto& [kind, isMultiline, text] : cases) {
        TextField& field = AddField({.contentKind = kind, .isMultiline = isMultiline});
        input.Type("a 1-\nb");
        EXPECT_EQ(field.text(), text);
        field.object().Destroy();
    }
}

TEST_F(TextFieldTest, AHandlerMayCorrectWhatWasTyped) {
    TextField& field = AddField();
    field.changed.Subscribe(field, [&](const std::string& text) { field.SetText(text.substr(0, 3)); });
    input.Type("12345");
    EXPECT_EQ(field.text(), "123");
    EXPECT_THAT(TakeLog(), ElementsAre("12345", "123"));
}

TEST_F(TextFieldTest, TextIsCopiedAndPasted) {
    TextField& field = AddField({.text = "abc", .isMultiline = true});
    input.Press(Key::LeftControl);
    Tap({Key::A, Key::X, Key::V, Key::V});
    EXPECT_EQ(field.text(), "abcabc");
    Tap({Key::A});
    input.Release(Key::LeftControl);
    input.Type("x");
    EXPECT_EQ(field.text(), "x");
}
