using Engine;

namespace Framework;

/// <summary>
/// The splash screen: covers start-up and shows logos one after another. Any key or button skips the rest of them.
/// </summary>
public sealed class LogoReel : Canvas
{
    const int CanvasOrder = 1000;

    static readonly Curve fallingCurve = new([0, 1, 0, 0], [1, 0, 0, 0]);
    static LogoReel? current;

    readonly LogoAction[] logoActions;
    readonly UIObject background;
    bool isSkipped;

    public LogoReel(params LogoAction[] logoActions) : base("Logos")
    {
        this.logoActions = GameResetter.isReloading
            ? Array.FindAll(logoActions, static action => !action.skipOnRepeat)
            : logoActions;

        Order = CanvasOrder;
        bool bridgesRestart = GameResetter.isReloading && this.logoActions.Length == 0;
        background = bridgesRestart
            ? new LoadingScreenView(continuesPrevious: true)
            : new SolidRectangle { Anchor = Anchors.Fill, Colour = UIColours.Paper, IsHitTarget = true };
        Add(background);
        Add(new SkipOnInput(this));
    }

    public static bool IsShown => current.Exists();

    /// <summary>The opacity of a logo over the seconds of its fade-in.</summary>
    public Curve fadeInCurve = Curve.Smooth;

    /// <summary>The opacity of a logo over the seconds of its fade-out.</summary>
    public Curve fadeOutCurve = fallingCurve;

    /// <summary>The opacity of the whole splash screen over the seconds in which it gives way to the game.</summary>
    public Curve parentFadeOutCurve = fallingCurve;

    /// <summary>
    /// The clock of the logos in seconds. It is real time, since the game's own clock runs slow during the long frames
    /// of start-up, unless the frames are stepped by a test.
    /// </summary>
    static double Now => GameLoop.IsRunning ? Environment.TickCount64 / 1000.0 : Clock.UnscaledTime;

    /// <summary>
    /// Covers the screen with the game's own splash screen, and completes when its logos have been shown. Without a
    /// window there are none.
    /// </summary>
    public static Task Show()
    {
        current = World.Add(CreateOwn());
        return Window.IsOpen ? current.ShowLogos() : Task.CompletedTask;
    }

    /// <summary>Fades the splash screen out and destroys it. The scene below takes pointer input at once.</summary>
    public static void FadeAway()
    {
        current!.BlocksPointer = false;
        Fade(current, current.parentFadeOutCurve, done: current.Destroy);
    }

    /// <summary>
    /// Shows the logos one after another, and completes after the last one. If they are skipped, it completes at once,
    /// and the present logo stays.
    /// </summary>
    public async Task ShowLogos()
    {
        if (logoActions.Length == 0) return;

        var building = Task.Run(() => Array.ConvertAll(logoActions, static action => action.CreateLogo()));

        // The first frame only clears the window, because drawing any UI would delay it by a shader and a texture.
        Screen.Background = UIColours.Paper;
        background.Active = false;
        await new Frames(2);
        background.Active = true;
        var logos = await building;

        bool hasSound = Array.Exists(logoActions, static action => action.sound != "");
        if (hasSound) await UntilLoaded(static () => SettingsManager.Instance is not null);

        for (int i = 0; i < logos.Length && !isSkipped; i++) await ShowLogo(logoActions[i], logos[i]);
    }

    /// <summary>The publisher's logo. It stays until the whole splash screen fades out.</summary>
    static LogoReel CreateOwn() => new(
        new LogoAction(CreatePublisherLogo) { delayBeforeShowing = 0, showDuration = 0.3f, skipOnRepeat = true })
    {
        fadeInCurve = new([0, 0, 0, 0], [0.2f, 1, 0, 0]),
        fadeOutCurve = new([0, 1]),
        parentFadeOutCurve = new([0, 1, 0, 0], [0.4f, 0, 0, 0]),
    };

    static Column CreatePublisherLogo() => new()
    {
        Spacing = 36, Align = Anchors.Centre,
        Children =
        [
            new Image("wren") { Size = new(220, 220) }, new Title(Text.Plain(GameDefinition.Current.Publisher), 54),
        ],
    };

    static void Fade(UIObject target, Curve curve, Action? done = null)
    {
        Tween.StopAll(target);
        float seconds = curve.EndTime;
        Tween.Run(
            target, seconds, progress => target.Alpha = curve.Evaluate(progress * seconds), Easing.Linear, done: done);
    }

    /// <summary>Waits for a part of start-up. One that has failed would never get there.</summary>
    static async Task UntilLoaded(Func<bool> isLoaded) =>
        await new Until(() => isLoaded() || InitializationStep.FailedStep is not null);

    async Task ShowLogo(LogoAction action, UIObject logo)
    {
        await Wait(action.delayBeforeShowing);
        if (action.isLocalized) await UntilLoaded(static () => LocalizationManager.IsSetup);

        logo.Alpha = 0;
        Add(logo);
        await PicturePreloader.Preload(logo);

        action.onStarted?.Invoke();
        if (action.sound != "") UISounds.Play(action.sound);
        Fade(logo, fadeInCurve);
        await Wait(fadeInCurve.EndTime);
        if (isSkipped) return;

        action.onLogoVisible?.Invoke();
        await Wait(action.showDuration);
        if (isSkipped) return;

        Fade(logo, fadeOutCurve);
        await Wait(fadeOutCurve.EndTime);
    }

    async Task Wait(float seconds)
    {
        double end = Now + seconds;
        await new Until(() => isSkipped || Now >= end);
    }

    /// <summary>Skips the remaining logos when any key or button is pressed.</summary>
    sealed class SkipOnInput(LogoReel reel) : Component
    {
        protected override void OnUpdate() =>
            reel.isSkipped |= Keyboard.AnyWentDown || Pointer.WentDown(PointerButton.Left) || Gamepad.AnyWentDown;
    }
}
