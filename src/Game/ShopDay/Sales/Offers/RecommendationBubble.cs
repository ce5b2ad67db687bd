using Engine;
using Framework;

namespace Game;

/// <summary>
/// The timer and the hotkey of an offer of advice. It runs while the offer waits for the player, and ends the
/// offer when the time is up or when the player's settings decide it automatically.
/// </summary>
public sealed class RecommendationBubble(OfferView view) : Component
{
    const float DefaultSeconds = 15;

    public SaleBubbleVisualization vis = null!;

    /// <summary>Seconds after which an offer is decided if the player has turned automatic acceptance on.</summary>
    public float autoAcceptTime = 3;

    /// <summary>The condition under which automatic acceptance takes an offer up instead of dropping it.</summary>
    public Conditional allowedToAutoComplete = new();

    /// <summary>The condition under which the offer's time runs.</summary>
    public required ScriptableConditionContainer canRecommend;

    float passedTime;
    bool isDecided;

    /// <summary>Raised when the offer gets a hotkey.</summary>
    public event Action? onActiveBubble;

    /// <summary>Raised when the offer is left without a hotkey.</summary>
    public event Action? onNotActiveBubble;

    /// <summary>The game time in seconds at which the offer was made. Setting it restarts the offer's timer.</summary>
    public double appeared
    {
        get;
        set
        {
            field = value;
            passedTime = 0;
            isDecided = false;
        }
    }

    public bool HasHotkey => view.Hotkey is not null;

    static float Duration => SettingID.RecommendationBubbleDuration.GetValue(DefaultSeconds);

    bool IsDueForAutoAccept =>
        passedTime > autoAcceptTime
        && (HasHotkey || !RecommendationBubbleManager.HasHotkeysAvailable)
        && SettingID.RecommendationAutoAccept.GetValue(false);

    /// <summary>Gives the offer a hotkey, by the id of its input action.</summary>
    public void Active(int actionID)
    {
        view.Hotkey = actionID;
        onActiveBubble.InvokeSafely(this);
    }

    /// <summary>Takes the offer's hotkey away.</summary>
    public void Inactive()
    {
        view.Hotkey = null;
        onNotActiveBubble.InvokeSafely(this);
    }

    /// <summary>Shows on the offer's ring how much of its time has passed, from 0 (none) to 1 (all).</summary>
    public void SetRingColor(float normalizedDuration) =>
        view.ShowTimeLeft(Math.Clamp(1 - normalizedDuration, 0, 1), Duration);

    protected override void OnEnabled()
    {
        RecommendationBubbleManager.Instance?.Add(this);
        SetRingColor(0);
        Inactive();
    }

    protected override void OnDisabled()
    {
        RecommendationBubbleManager.Instance?.Remove(this);
        Inactive();
    }

    protected override void OnUpdate()
    {
        view.IsOldest = RecommendationBubbleManager.Instance?.IsSelectedBubble(this) ?? false;

        // Settings that change in a menu must not decide an offer behind it.
        if (isDecided || GameTimeManager.IsPaused || !canRecommend.isTrue) return;

        passedTime += DayClock.Delta;
        float progress = passedTime / Duration;
        SetRingColor(progress);

        bool isAutomatic = IsDueForAutoAccept;
        bool isDropped = isAutomatic && !allowedToAutoComplete.Evaluate();

        // A tooltip can block the submission, which is then tried again until the time is up.
        if (isAutomatic && !isDropped) view.Submit();

        isDecided = isDropped || progress >= 1;
        if (isDecided && vis.IsOfferWaiting) vis.CompleteRecommendation(success: false);
    }
}
