using Engine;

namespace Game;

/// <summary>Answers an event as long as it is switched on.</summary>
public sealed class ScriptableEventListener(ScriptableEvent happening, Action response) : Component
{
    protected override void OnEnabled() => happening.AddListener(response);
    protected override void OnDisabled() => happening.RemoveListener(response);
}
