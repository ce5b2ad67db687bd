using Framework;

namespace Game;

/// <summary>The event assets through which content hears what sale bubbles show. Each may be left unset.</summary>
public sealed class SaleBubbleEvents
{
    public ScriptableEvent? onBubbleOpened, onStartSearching, onShowBookSuccess, onShowBookFailed;
    public ScriptableEvent? onShowRecommendationRequest, onBubbleClosed;
}
