using Engine;

namespace Framework;

/// <summary>
/// A component that calls a callback whenever an event asset fires, as long as the component is enabled.
/// </summary>
public sealed class ScriptableEventListener(ScriptableEvent scriptableEvent, Action response) : Component
{
    protected override void OnEnabled() => scriptableEvent.AddListener(response);
    protected override void OnDisabled() => scriptableEvent.RemoveListener(response);
}
