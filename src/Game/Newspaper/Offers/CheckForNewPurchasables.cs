using Engine;

namespace Game;

/// <summary>A component that shows its UI element while any of some purchase slots has a new offer.</summary>
public sealed class CheckForNewPurchasables(IReadOnlyList<PurchaseSlot> slots, UIObject newCanvasGroup) : Component
{
    const float _checkInterval = 1, FadeSeconds = 0.5f;

    double _lastCheck = double.MinValue;
    bool _currentState;

    protected override void OnEnabled() => newCanvasGroup.Alpha = _currentState ? 1 : 0;

    protected override void OnUpdate()
    {
        if (Clock.UnscaledTime - _lastCheck < _checkInterval) return;

        _lastCheck = Clock.UnscaledTime;
        bool hasNewOffer = HasNewOffer();
        if (hasNewOffer != _currentState) UpdateState(hasNewOffer);
    }

    bool HasNewOffer()
    {
        foreach (var slot in slots)
        {
            if (slot.HasNewOffer) return true;
        }

        return false;
    }

    void UpdateState(bool isNew)
    {
        _currentState = isNew;
        Tween.StopAll(newCanvasGroup);
        float start = newCanvasGroup.Alpha;
        float end = isNew ? 1 : 0;
        Tween.Run(newCanvasGroup, FadeSeconds, progress => newCanvasGroup.Alpha = float.Lerp(start, end, progress));
    }
}
