using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests which buttons the game's texts show for each device.</summary>
public sealed class ButtonGlyphTests : IDisposable
{
    const string Buttons = "!UISubmit !UICancel !ScrollRight";

    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0x045e, 0x02ea, "pad-a, pad-b, pad-shoulder RB")]
    [InlineData(0x057e, 0x2009, "pad-b, pad-a, pad-shoulder R")]
    [InlineData(0x054c, 0x0ce6, "pad-cross, pad-circle, pad-shoulder R1")]
    public void Texts_follow_the_gamepad_that_is_in_use(int vendor, int product, string expected)
    {
        int changes = 0;
        ControllerManager.OnControllerChanged += () => changes++;

        using var unknown = new SimulatedGamepad();
        using var known = new SimulatedGamepad((ushort)vendor, (ushort)product);
        game.Play(0.05f).Press(unknown, GamepadElement.DPadUp);
        Assert.Equal("pad-south, pad-east, pad-shoulder-right", GetGlyphs());

        game.Press(known, GamepadElement.DPadUp).Press(known, GamepadElement.DPadUp);
        Assert.Equal((expected, 2), (GetGlyphs(), changes));
    }

    [Theory]
    [InlineData(0x045e, 0x02ea, "XboxIcons")]
    [InlineData(0x057e, 0x2009, "SwitchIcons")]
    [InlineData(0x054c, 0x0ce6, "PSIcons")]
    public void Writers_can_name_the_sheet_of_each_gamepad(int vendor, int product, string sheet)
    {
        Assert.Equal("""<sprite="XboxIcons" index=3>""", GetShownText("!RightStick"));
        using var gamepad = new SimulatedGamepad((ushort)vendor, (ushort)product);
        game.Play(0.05f).Press(gamepad, GamepadElement.DPadUp);

        Assert.Equal($"""<size=131%><sprite="{sheet}" index=6><size=100%>""", GetShownText("!UISubmit"));
        Assert.Equal("""<sprite="KeyboardIcons" index=3>""", GetShownText("!LeftClick"));
        Assert.Equal("pad-stick-right, mouse-left",
            GetGlyphs("""<sprite="XboxIcons" index=3> <sprite="KeyboardIcons" index=3>"""));
    }

    [Fact]
    public void Touch_shows_gestures_and_leaves_other_tokens_as_they_are()
    {
        game.Play(0.05f).Tap(Screen.Size / 2);
        Assert.Equal(("touch-tap", true), (GetGlyphs(), GetShownText().Contains("!UICancel !ScrollRight")));
    }

    [Fact]
    public void An_axis_shows_the_stick_and_the_D_pad_once_each()
    {
        using var gamepad = new SimulatedGamepad();
        game.Play(0.05f).Press(gamepad, GamepadElement.DPadUp);
        Assert.Equal("pad-stick-left, pad-dpad", GetGlyphs("!UIHorizontal"));
    }

    [Theory]
    [InlineData(RealControllerType.KeyboardAndMouse, "key-blank Enter")]
    [InlineData(RealControllerType.Joystick, "pad-south")]
    [InlineData(RealControllerType.Touch, "touch-tap")]
    public void The_buttons_of_a_device_that_is_not_in_use_can_be_shown_as_well(
        RealControllerType device, string expected) =>
        Assert.Equal(expected, GetGlyphs(ActionRichTextTranslator.GetRichText(InputActionIds.UISubmit, device)));

    static string GetShownText(string text = Buttons) =>
        LocalizationManager.ButtonGlyphPairs.ApplyTo(text);

    static string GetGlyphs(string text = Buttons) =>
        string.Join(", ", from symbol in RichText.Parse(GetShownText(text))
                          where symbol.Picture is not null
                          select GetName(symbol.Picture!));

    static string GetName(InlinePicture glyph) => $"{glyph.Picture.Name["icons/".Length..]} {glyph.Caption}".TrimEnd();
}
