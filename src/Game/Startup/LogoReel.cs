using Engine;

namespace Game;

/// <summary>The splash screen: covers start-up and shows the publisher's logo. Any key or button skips it.</summary>
sealed class LogoReel : Canvas
{
    const int CanvasOrder = 1000;
    const float FadeInSeconds = 0.2f, FadeOutSeconds = 0.4f;
    const long ShownMilliseconds = 500;     // real time: the game's clock runs slow during the long frames of start-up

    static LogoReel? reel;

    Column logo = new();
    bool isSkipped;

    LogoReel() : base("Logos")
    {
        Order = CanvasOrder;
        if (GameResetter.isReloading) Add(new LoadingScreenView(continuesPrevious: true));
        else Add(new SolidRectangle { Anchor = Anchors.Fill, Colour = UIColours.Paper, IsHitTarget = true });
        Add(new SkipOnInput(this));
    }

    public static bool IsShown => reel.Exists();

    /// <summary>
    /// Covers the screen and completes when the logo has been shown long enough. The logo is left out in a restart and
    /// without a window.
    /// </summary>
    public static async Task Show()
    {
        reel = World.Add(new LogoReel());
        if (GameResetter.isReloading || !Window.IsOpen) return;

        var building = Task.Run(BuildLogo);
        await new Frames(2);                // the first frame shows only the background, so that nothing delays it
        reel.logo = reel.Add(await building);
        await PicturePreloader.Preload(reel);

        _ = Tween.Run(reel.logo, FadeInSeconds, static progress => reel.logo.Alpha = progress, Easing.InOutQuad);
        long end = Environment.TickCount64 + ShownMilliseconds;
        await new Until(() => reel.isSkipped || Environment.TickCount64 >= end);
    }

    /// <summary>Fades the splash screen out and destroys it. The scene below takes pointer input at once.</summary>
    public static void FadeAway()
    {
        reel!.BlocksPointer = false;
        Tween.Run(
            reel, FadeOutSeconds, static progress => reel.Alpha = 1 - progress, Easing.InOutQuad, done: reel.Destroy);
    }

    static Column BuildLogo() => new()
    {
        Alpha = 0, Spacing = 36, Align = Anchors.Centre,
        Children = [new Image("wren") { Size = new(220, 220) }, new Title(Text.Plain(Program.Publisher), 54)],
    };

    /// <summary>Skips the splash screen when any key or button is pressed.</summary>
    sealed class SkipOnInput(LogoReel reel) : Component
    {
        protected override void OnUpdate() =>
            reel.isSkipped |= Keyboard.AnyWentDown || Pointer.WentDown(PointerButton.Left) || Gamepad.AnyWentDown;
    }
}
