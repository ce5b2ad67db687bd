using Engine;

namespace Game;

/// <summary>
/// The live picture of a character in front of an arch, which shows one emotion at a time. Dialogue scripts schedule an
/// emotion, and the portrait takes it on when the next line is shown.
/// </summary>
public sealed class CharacterPortrait : UIObject
{
    // The arch is drawn with a border, and the figure is larger than the arch. All are fractions of the portrait's size.
    static readonly Anchors insideArch = new(new(0.036f, 0.03f), new(0.96f, 1.3f));
    static readonly Anchors figureArea = new(new(-0.206f, 0.03f), new(1.206f, 1.224f));

    readonly Emotion[] emotions;
    readonly PortraitFigure figure;

    public CharacterPortrait(PortraitTemplate template, string name) : base(name)
    {
        emotions = template.emotions.emotions;
        figure = new(template.figure) { Anchor = Anchors.Fill };

        Anchor = Anchors.Fill;
        Add(new Image("kit/arch") { Anchor = Anchors.Fill, IsHitTarget = false });
        Add(new Image("kit/arch-fill") { Anchor = Anchors.Fill, IsHitTarget = false, Colour = template.background });
        Add(new UIObject("Inside")
        {
            Anchor = insideArch, ClipsChildren = true,
            Children = [new UIObject("Figure") { Anchor = GetAnchorsWithin(insideArch, figureArea), Children = [figure] }],
        });
    }

    /// <summary>Raised when the portrait has taken on an emotion for a line.</summary>
    public event Action? onApplyEmotion;

    /// <summary>The name of the emotion that the next line brings, or null for the default one.</summary>
    public static string? scheduledEmotion { get; private set; }

    /// <summary>The emotion that the portrait shows, or null before the first.</summary>
    public Emotion? CurrentEmotion { get; private set; }

    /// <summary>Whether the character is speaking.</summary>
    public bool IsTalking { get => figure.IsTalking; set => figure.IsTalking = value; }

    /// <summary>Chooses the emotion with which the speaker's portrait appears from the next line on.</summary>
    public static void ScheduleEmotion(string? emotion) => scheduledEmotion = emotion;

    public static void ResetScheduledEmotion() => scheduledEmotion = null;

    /// <summary>Returns the emotion with a name, or the default one if there is none, or null without any.</summary>
    public Emotion? GetEmotion(string? emotion) =>
        Array.FindLast(emotions, candidate => candidate.name == emotion) ?? GetDefaultEmotion();

    public Emotion? GetDefaultEmotion() => emotions.FirstOrDefault();

    /// <summary>
    /// Shows an emotion, with its sound if it is another one than before. An unknown name, or null, shows the default
    /// one.
    /// </summary>
    public void ApplyEmotion(string? emotion)
    {
        var previous = CurrentEmotion;
        ApplyEmotionStatic(emotion);
        if (CurrentEmotion != previous) CurrentEmotion?._audioEffect?.Play();
        onApplyEmotion.InvokeSafely(this);
    }

    public void ApplyDefaultEmotion() => ApplyEmotion(null);

    /// <summary>Shows an emotion without its sound.</summary>
    public void ApplyEmotionStatic(string? emotion)
    {
        CurrentEmotion = GetEmotion(emotion);
        figure.Pose = CurrentEmotion?.GetNextPose() ?? "";
    }

    public void ApplyScheduledEmotion() => ApplyEmotion(scheduledEmotion);

    /// <summary>Returns the anchors of an area inside another one, where both are given for the same parent.</summary>
    static Anchors GetAnchorsWithin(Anchors outer, Anchors inner) =>
        new((inner.Min - outer.Min) / outer.Span, (inner.Max - outer.Min) / outer.Span);
}
