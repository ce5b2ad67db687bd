using Engine;
using Framework;

namespace Game;

/// <summary>The roundel of a challenge whose progress counts at the moment, with its counter beside it.</summary>
public sealed class ChallengeIcon : GameplayIconBase
{
    const float Diameter = 64, SignSize = 58;
    const float CounterHeight = 44, CounterOverlap = 18;

    readonly NumberText counterText = new() { FontSize = 24, WordWrap = false };
    readonly Tag counter;
    Challenge? _challenge;

    public ChallengeIcon() : base("Challenge", "kit/roundel", SignSize)
    {
        Size = new(Diameter);
        counter = new(counterText)
        {
            Anchor = Anchors.Left, Pivot = new(1, 0.5f), Offset = new(CounterOverlap, 0), Height = CounterHeight,
        };
        Children = [counter, Backing];
        Add(new ChallengeFollower(this));
        tooltip.xAnchor = TooltipAnchor.Min;
    }

    /// <summary>Called when the counter may have changed.</summary>
    public Action? onValueChanged { get; init; }

    protected override void InitInternal(ISpriteDataSource source, bool locked)
    {
        _challenge?.onValueUpdated -= UpdateDisplay;
        _challenge = source as Challenge;
        _challenge?.onValueUpdated += UpdateDisplay;
        UpdateCounterDisplay();
    }

    void UpdateCounterDisplay()
    {
        counter.Active = _challenge?.ShowCounter() == true;
        tooltip._toolTipPivot = counter.Active ? counter : this;
        if (counter.Active) counterText.Text = Text.Verbatim(_challenge!.GetCounterText());
    }

    void UpdateDisplay()
    {
        UpdateCounterDisplay();
        if (tooltip.IsShowingThisTooltip()) TooltipManager.Instance!.UpdateDisplay();
        onValueChanged?.Invoke();
    }

    /// <summary>Stops following the challenge when the icon is destroyed.</summary>
    sealed class ChallengeFollower(ChallengeIcon icon) : Component
    {
        protected override void OnDestroyed()
        {
            icon._challenge?.onValueUpdated -= icon.UpdateDisplay;
            Tween.FinishAll(icon, silently: true);
        }
    }
}
