using Engine;
using Framework;

namespace Game;

/// <summary>
/// A row of dots that fill up, one after the other, to the difficulty of a request. Its tooltip says what is asked of a
/// book.
/// </summary>
public sealed class RequestDifficultyDisplay : Row
{
    const float SecondsPerIcon = 0.07f;

    readonly Image[] difficultyIcons = new Image[RequestDifficulty.MaxLevel];

    public RequestDifficultyDisplay() : base("Difficulty")
    {
        Spacing = 5;
        Align = Anchors.Left;
        IsHitTarget = true;
        Add(new Tooltip(new TextTooltip(Text.Key("Advice_Difficulty"), Text.Key("Advice_Hint"))));
        Add(new SmallText(Text.Key("Advice_Difficulty")) { FontSize = 24, LargeFontSize = 28, WordWrap = false });
        Add(new UIObject { Width = 2 });

        // An unfilled dot is smaller as well as paler.
        for (int i = 0; i < difficultyIcons.Length; i++)
        {
            var empty = new Image("kit/dot") { Size = new(10, 10), Colour = UIColours.Kraft };
            difficultyIcons[i] = new("kit/dot") { Size = new(20, 20), Colour = UIColours.Cloth };
            Add(new UIObject { Size = new(20, 20), Children = [empty, difficultyIcons[i]] });
        }
    }

    public void UpdateDisplay(RecommendationRequest request)
    {
        int level = RequestDifficulty.GetLevel(request.source);
        Tween.StopAll(this);
        ShowDifficulty(0);
        Tween.Run(this, level * SecondsPerIcon, progress => ShowDifficulty((int)(level * progress)), Easing.Linear,
            delay: UIMotion.UnfoldSeconds);
    }

    void ShowDifficulty(int level)
    {
        for (int i = 0; i < difficultyIcons.Length; i++) difficultyIcons[i].Active = i < level;
    }
}
