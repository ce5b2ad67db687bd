using Engine;

namespace Game;

/// <summary>Covers everything while the game starts, and tells who made it. Any key or button makes it shorter.</summary>
sealed class LogoReel : Canvas
{
    const int OverEverything = 1000;
    const float FadeIn = 0.2f, FadeOut = 0.4f;
    const long Shown = 500;                 // milliseconds of the real clock: the game's own goes slower while frames are long

    static LogoReel? reel;
    Column logo = new();
    bool isSkipped;

    LogoReel() : base("Logos")
    {
        Order = OverEverything;
        Add(GameResetter.isReloading ? new LoadingScreenView(goesOn: true) : new SolidRectangle { Anchor = Anchors.Fill, Colour = UIColours.Paper, IsHitTarget = true });
        Add(new Skipping(this));
    }

    public static bool IsShown => reel.Exists();

    /// <summary>Ends when the logo has been seen. A restart only covers, and without a window nobody looks.</summary>
    public static async Task Show()
    {
        reel = World.Add(new LogoReel());
        if (GameResetter.isReloading || !Window.IsOpen) return;
        var building = Task.Run(BuildLogo);
        await new Frames(2);                // the first one shows the bare paper, and waits for nothing
        reel.logo = reel.Add(await building);
        await PicturePreloader.Preload(reel);
        _ = Tween.Run(reel.logo, FadeIn, static share => reel.logo.Alpha = share, Easing.InOutQuad);
        long end = Environment.TickCount64 + Shown;
        await new Until(() => reel.isSkipped || Environment.TickCount64 >= end);
    }

    /// <summary>What is below can be seen, and used, from now on.</summary>
    public static void FadeAway()
    {
        reel!.BlocksPointer = false;
        Tween.Run(reel, FadeOut, static share => reel.Alpha = 1 - share, Easing.InOutQuad, done: reel.Destroy);
    }

    static Column BuildLogo() => new()
    {
        Alpha = 0, Spacing = 36, Align = Anchors.Centre,
        Children = [new Image("wren") { Size = new(220, 220) }, new Title(Program.Publisher, 54)],
    };

    sealed class Skipping(LogoReel reel) : Component
    {
        protected override void OnUpdate() =>
            reel.isSkipped |= Keyboard.AnyWentDown || Pointer.WentDown(PointerButton.Left) || Gamepad.AnyWentDown;
    }
}
