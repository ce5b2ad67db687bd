using Engine;

namespace Game;

/// <summary>
/// The live picture of a character in front of an arch, which shows one emotion at a time. Dialogue scripts schedule an
/// emotion, and the portrait takes it on when the next line is shown.
/// </summary>
public sealed class CharacterPortrait : UIObject
{
    readonly Emotion[] emotions;
    readonly PortraitFigure figure;

    public CharacterPortrait(PortraitTemplate template, string name) : base(name)
    {
        emotions = template.emotions.emotions;

        Anchor = Anchors.Fill;
        Add(new Image("kit/arch") { Anchor = Anchors.Fill, IsHitTarget = false });
        Add(new Image("kit/arch-fill") { Anchor = Anchors.Fill, IsHitTarget = false, Colour = template.background });
        figure = Add(new PortraitFigure(template.figure));
    }

    /// <summary>Raised when the portrait has taken on an emotion for a line.</summary>
    public event Action? onApplyEmotion;

    /// <summary>The name of the emotion that the next line brings, or null for the default one.</summary>
    public static string? scheduledEmotion { get; private set; }

    /// <summary>The emotion that the portrait shows, or null before the first.</summary>
    public Emotion? CurrentEmotion { get; private set; }

    /// <summary>Whether the character is speaking.</summary>
    public bool IsTalking { get => figure.IsTalking; set => figure.IsTalking = value; }

    /// <inheritdoc cref="PortraitFigure.Prepare"/>
    public Task Prepare() => figure.Prepare();

    /// <summary>Chooses the emotion with which the speaker's portrait appears from the next line on.</summary>
    public static void ScheduleEmotion(string? emotion) => scheduledEmotion = emotion;

    public static void ResetScheduledEmotion() => scheduledEmotion = null;

    /// <summary>Returns the emotion with a name, or the default one if there is none, or null without any.</summary>
    public Emotion? GetEmotion(string? emotion) =>
        Array.FindLast(emotions, candidate => candidate.name == emotion) ?? GetDefaultEmotion();

    public Emotion? GetDefaultEmotion() => emotions.FirstOrDefault();

    /// <summary>Shows an emotion with its sound. An unknown name, or null, shows the default one.</summary>
    public void ApplyEmotion(string? emotion)
    {
        ApplyEmotionStatic(emotion);
        CurrentEmotion?._audioEffect?.Play();
        onApplyEmotion.InvokeSafely(this);
    }

    public void ApplyDefaultEmotion() => ApplyEmotion(null);

    /// <summary>Shows an emotion without its sound.</summary>
    public void ApplyEmotionStatic(string? emotion)
    {
        CurrentEmotion = GetEmotion(emotion);
        figure.Pose = CurrentEmotion?.GetNextPose() ?? "";
    }

    /// <summary>Shows the emotion that the script has asked for. One that the character lacks is logged.</summary>
    public void ApplyScheduledEmotion()
    {
        ApplyEmotion(scheduledEmotion);
        if (scheduledEmotion is not null && CurrentEmotion?.name != scheduledEmotion)
            Log.Warning($"{Name} has no emotion '{scheduledEmotion}'");
    }
}
