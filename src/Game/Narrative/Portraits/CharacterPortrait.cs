using Engine;

namespace Game;

/// <summary>
/// The live picture of a character from the chest up, which shows one emotion at a time. Dialogue scripts schedule an
/// emotion, and the portrait takes it on when the next line is shown.
/// </summary>
public sealed class CharacterPortrait : UIObject
{
    readonly Emotion[] emotions;

    /// <param name="emotions">The emotions that the portrait can show. The first is the default.</param>
    public CharacterPortrait(string name, Emotion[] emotions) : base(name) => this.emotions = emotions;

    /// <summary>Raised when the portrait has changed its emotion audibly.</summary>
    public event Action? onApplyEmotion;

    /// <summary>The name of the emotion that the next shown line brings, or null for the default one.</summary>
    public static string? scheduledEmotion { get; private set; }

    /// <summary>The emotion that the portrait shows, or null before the first.</summary>
    public Emotion? CurrentEmotion { get; private set; }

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
        Show(GetEmotion(emotion));
        CurrentEmotion?._audioEffect?.Play();
        onApplyEmotion.InvokeSafely(this);
    }

    public void ApplyDefaultEmotion() => ApplyEmotion(null);

    /// <summary>Shows an emotion without its sound.</summary>
    public void ApplyEmotionStatic(string? emotion) => Show(GetEmotion(emotion));

    public void ApplyScheduledEmotion() => ApplyEmotion(scheduledEmotion);

    void Show(Emotion? emotion) => CurrentEmotion = emotion;
}
