using System.Numerics;
using Engine;
using Framework;
using static Game.RecommendationResultEmotion;

namespace Game;

/// <summary>The sound of a visitor's emotion, and a few icons that fly up from their head.</summary>
public sealed class MoodBurst : UIObject
{
    const float FlightSeconds = 1.3f, SecondsApart = 0.09f;
    const float HeadRadius = 90, StartRadius = 130, EndRadius = 210;

    static readonly float[] angles = [38, 142, 12, 168, 62];        // degrees from the right, in the order of leaving

    readonly Image[] icons;

    public MoodBurst() : base("MoodBurst") => icons =
    [
        .. angles.Select(_ => Add(new Image("icons/heart") { Size = new(72, 72), IsHitTarget = false, Alpha = 0 })),
    ];

    /// <summary>Plays an emotion around a head.</summary>
    /// <param name="chin">The position of the visitor's chin, from the centre of the parent.</param>
    public void Play(RecommendationResultEmotion emotion, Vector2 chin)
    {
        Offset = chin + new Vector2(0, HeadRadius);
        var (sound, picture, count) = GetLook(emotion);
        CMSManager.Get<AudioEffect>(sound).Play();
        if (UIMotion.IsReduced) return;

        for (int i = 0; i < count; i++)
        {
            var icon = icons[i];
            var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(angles[i]));
            icon.Picture = picture;
            Tween.FinishAll(icon);
            Tween.Run(icon, FlightSeconds, progress => Fly(icon, new(cosine, sine), progress), Easing.Linear,
                delay: i * SecondsApart);
        }
    }

    protected override void DrawAllStates(UIBatcher batcher)
    {
        foreach (var emotion in Enum.GetValues<RecommendationResultEmotion>())
            batcher.Draw(GetLook(emotion).Picture, icons[0].Rectangle, Colour.White);
    }

    static (string Sound, Picture Picture, int Count) GetLook(RecommendationResultEmotion emotion) => emotion switch
    {
        Excited => ("sound_MoodHappy", "icons/heart", 5),
        Surprised => ("sound_MoodSurprised", "icons/star", 2),
        Sad => ("sound_MoodSad", "icons/weather-rain", 1),
        _ => ("sound_MoodCross", "icons/weather-storm", 1),
    };

    static void Fly(Image icon, Vector2 direction, float progress)
    {
        icon.Offset = direction * float.Lerp(StartRadius, EndRadius, Easing.OutCubic(progress));
        icon.Alpha = Math.Clamp(MathF.Min(progress * 12, (1 - progress) * 4), 0, 1);
    }
}
