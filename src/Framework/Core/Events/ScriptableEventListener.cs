using Engine;

namespace Framework;

/// <summary>
/// A component that calls a callback whenever an event asset fires, as long as the component is enabled.
/// </summary>
public sealed class ScriptableEventListener : Component, IContentComponent
{
    public required ScriptableEvent scriptableEvent;
    public required Action response;

    protected override void OnEnabled() => scriptableEvent.AddListener(response);
    protected override void OnDisabled() => scriptableEvent.RemoveListener(response);
}
