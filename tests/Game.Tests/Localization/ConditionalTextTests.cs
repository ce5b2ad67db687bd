using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Tests the texts that content chooses by conditions, and the components that react to a label's text.
/// </summary>
public class ConditionalTextTests : GameTest
{
    /// <summary>
    /// Loads a text as content writes it. BAND in it is a condition that <see cref="Switch"/> changes.
    /// </summary>
    static LocalizedText Read(string json)
    {
        json = json.Replace(
            "BAND", """{ "kind": "ScriptableToggleCondition", "scriptableToggle": "toggle_Band" }""");
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([("a.json", $$"""
            [{ "kind": "ScriptableToggle", "name": "toggle_Band" },
             { "kind": "HintAtom", "name": "hint", "hintTexts": [{{json}}] }]
            """)]);
        CMSManager.BuildCMSTree(loader.Assets.Values);
        return CMSManager.Get<HintAtom>("hint").hintTexts[0];
    }

    static void Switch(bool isOn)
    {
        CMSManager.Get<ScriptableToggle>("toggle_Band").SetState(isOn);
        Frame.Step(0.02f);
    }

    [Fact]
    public void A_conditional_text_follows_its_conditions_also_those_of_its_choices()
    {
        var text = Read("""
            { "kind": "ConditionalLocalizedString", "condition": true, "falseValue": "Monday",
              "trueValue": { "kind": "ConditionalLocalizedString", "condition": BAND,
                             "trueValue": "Sunday", "falseValue": "Friday" } }
            """);
        var label = World.Add(new Label(text) { Components = [new LocalizedConditionalTextComponent()] });
        Assert.Equal("Friday", label.ShownText);

        Switch(isOn: true);
        Assert.Equal("Sunday", label.ShownText);
        SetLanguage("de");
        Assert.Equal("Sonntag", label.ShownText);

        label.Destroy();
        Switch(isOn: false);
    }

    [Fact]
    public void Further_texts_follow_on_lines_of_their_own_while_their_conditions_hold()
    {
        var text = Read("""
            { "kind": "LocalizedTextReplacements", "text": "Menu_Version",
              "replacementPairs": [{ "_key": "$Version", "value": "Friday" }],
              "additionalTexts": [
                  { "condition": false, "localizedString": "Monday" },
                  { "condition": BAND, "localizedString": "Tuesday" } ] }
            """);
        string version = "Menu_Version".Localize().Replace("$Version", "Friday");
        Assert.Equal(version, text.GetProperty());
        Switch(isOn: true);
        Assert.Equal($"{version}<br>Tuesday", text.GetProperty());
    }

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    public void A_replacement_pair_of_content_fills_a_token_in_the_current_language(string? defaultKey)
    {
        var named = new LocalizedReplacementPair { _key = "$Day", value = "Friday" };
        var unnamed = new LocalizedReplacementPair { _key = defaultKey, value = "Winter" };
        SetLanguage("de");
        Assert.Equal("Freitag im Winter", new BaseReplacementPair[] { named, unnamed }.ApplyTo("$Day im $Winter"));
    }

    [Fact]
    public void An_empty_token_replaces_nothing() =>
        Assert.Equal("Friday", new StaticReplacementPair("", "Monday").ApplyTo("Friday"));

    [Fact]
    public void An_advanceable_text_can_be_conditional()
    {
        var text = Read("""
            { "kind": "ConditionalLocalizedString", "condition": BAND,
              "trueValue": "Barks_Purchase", "falseValue": "Monday" }
            """);
        var steps = new LocalizedAdvanceableText { text = text };
        var label = World.Add(new Label { Components = [steps] });
        Assert.Equal("Monday", label.ShownText);

        Switch(isOn: true);
        steps.Advance();
        Assert.Equal(Text.Key("Barks_Purchase").GetBaseStrings()[1], label.ShownText);
    }

    [Fact]
    public void Components_react_once_a_frame_to_another_text_or_language()
    {
        int changes = 0;
        var label = new Label(Text.Plain(new string('a', 25)));
        World.Add(new Canvas { Children = [label] });
        WrittenComponents.Attach<FontSizeScaler>(label);
        WrittenComponents.Attach<EventOnPostProcessor>(label).onTextChanged = () => changes++;
        Frame.Step(0.02f);
        Frame.Step(0.02f);
        Assert.Equal((45, 1), (label.FontSize, changes));

        label.Text = Text.Plain("a");
        label.Text = Text.Plain(new string('a', 50));
        Frame.Step(0.02f);
        Assert.Equal((40, 2), (label.FontSize, changes));

        SetLanguage("de");
        Frame.Step(0.02f);
        Assert.Equal(3, changes);

        label.Active = false;
        label.Active = true;
        Frame.Step(0.02f);
        Assert.Equal(4, changes);
    }

    [Fact]
    public void A_label_grows_with_its_text_within_limits()
    {
        var label = new Label { Size = new(300, 500) };
        World.Add(new Canvas { Children = [new Column { Children = [label] }] });
        WrittenComponents.Attach<HeightSizeFitter>(label, """ "minHeight": 60 """);
        Assert.Equal((60, 200), (GetHeight(lines: 1), GetHeight(lines: 20)));
        Assert.Equal(GetHeight(lines: 4), label.PreferredHeight);
        Assert.InRange(label.Height, 61, 199);

        float GetHeight(int lines)
        {
            label.Text = Text.Plain(string.Join("\n", Enumerable.Repeat("a", lines)));
            Frame.Step(0.02f);
            return label.Height;
        }
    }

    [Theory]
    [InlineData("de", "Hüpfkästchen", "Hüpf-käst-chen")]
    [InlineData("de", "Kapellentag", "Kapel-len-tag")]
    [InlineData("de", "Zwei Hustenbonbons", "Zwei Husten-bon-bons")]
    [InlineData("de", "Fern am Hafen", "Fern am Hafen")]
    [InlineData("en", "Small advertisement", "Small adver-tise-ment")]
    public void A_title_breaks_only_long_words_and_tears_off_no_letter(string language, string title, string hyphenated)
    {
        SetLanguage(language);
        Assert.Equal(hyphenated, LocalizationManager.HyphenateTitle(title).Replace(RichText.SoftHyphen, '-'));
    }

    [Fact]
    public void A_label_can_be_hyphenated_in_its_own_way()
    {
        SetLanguage("de");
        var label = new Label(Text.Plain("Heringsnachtvorfreude"));
        Assert.Equal("Herings-nacht-vor-freude", Hyphenate());
        label.Hyphenator = static text => LocalizationManager.Hyphenate(text, minToStart: 8, minToEnd: 8);
        Assert.Equal("Heringsnacht-vorfreude", Hyphenate());
        label.Hyphenator = static text => new Hyphenation(["g1s"], 1, 1).Hyphenate(text);
        Assert.Equal("Hering-snachtvorfreude", Hyphenate());

        string Hyphenate() => Label.CommonPreprocessor!(label.Text.Resolve(0), label).Replace(RichText.SoftHyphen, '-');
    }
}
