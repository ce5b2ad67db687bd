using Engine;

namespace Game;

/// <summary>Covers everything while the game starts, and tells who made it. Any key or button makes it shorter.</summary>
sealed class LogoReel : Canvas
{
    const int OverEverything = 1000;
    const float Fade = 0.2f, Shown = 0.5f, LastFade = 0.4f;

    static LogoReel? reel;
    Column logo = new();
    bool isSkipped;

    LogoReel() : base("Logos")
    {
        Order = OverEverything;
        Add(GameResetter.isReloading ? new CoverPicture() : new Flat { Anchor = Anchors.Fill, Colour = Tone.Paper, CatchesPointer = true });
        Add(new Skipping(this));
    }

    /// <summary>Ends when the last logo has been seen. A restart only covers.</summary>
    public static async Task Show()
    {
        reel = World.Add(new LogoReel());
        if (GameResetter.isReloading) return;
        reel.logo = reel.Add(await Task.Run(BuildLogo));        // meanwhile the first frame shows the bare paper
        await Pictures.Prepare(reel);
        await reel.FadeTo(1);
        double end = Clock.UnscaledTime + Shown;
        await new Until(() => reel.isSkipped || Clock.UnscaledTime >= end);
        await reel.FadeTo(0);
    }

    /// <summary>What is below can be seen, and used, from now on.</summary>
    public static void Uncover()
    {
        reel!.BlocksPointer = false;
        Tween.Run(reel, LastFade, static share => reel.Alpha = 1 - share, Eases.InOutQuad, done: reel.Destroy);
    }

    static Column BuildLogo() => new()
    {
        Alpha = 0, Spacing = 36, Align = Anchors.Centre,
        Children = [new Image("wren") { Size = new(220, 220) }, new Title(Program.Maker, 54)],
    };

    IWait FadeTo(float alpha)
    {
        float from = logo.Alpha;
        var fade = Tween.Run(logo, Fade, share => logo.Alpha = float.Lerp(from, alpha, share), Eases.InOutQuad);
        return new Until(() => isSkipped || fade.IsOver);
    }

    sealed class Skipping(LogoReel reel) : Component
    {
        protected override void OnUpdate() =>
            reel.isSkipped |= Keyboard.AnyWentDown || Pointer.WentDown(PointerButton.Left) || Gamepad.AnyWentDown;
    }
}
