namespace Engine;

/// <summary>What the escape button does while a <see cref="Modal"/> is the top layer.</summary>
public enum EscapeResponse
{
    /// <summary>The escape button acts as the cancel button of the open modal UI layer.</summary>
    Cancel,

    /// <summary>The escape button does nothing while the modal UI layer is on top.</summary>
    Ignore,

    /// <summary>
    /// The modal UI layer lets the escape button through to its usual action, such as opening a pause menu.
    /// </summary>
    PassThrough,
}

/// <summary>
/// Makes its UI object a modal layer: while the layer is open, nothing drawn behind it, whether UI or world, gets input
/// from any device. Layers rank in draw order, so the one that the player sees in front is the one that gets input.
/// </summary>
public sealed class Modal : Component
{
    /// <summary>
    /// An optional condition that must hold for the modal UI layer to be open. Called several times a frame.
    /// </summary>
    public Func<bool>? Condition { get; init; }

    public EscapeResponse Escape { get; set; }

    /// <summary>
    /// Whether the modal UI layer only tells the player something. Whoever quickly confirms one after another means every
    /// press, so <see cref="PressGuard"/> accepts it.
    /// </summary>
    public bool IsAnnouncement { get; init; }

    /// <summary>
    /// An object behind the modal UI layer that still gets input, with all its children, such as shelves to pick from.
    /// </summary>
    public SceneObject? Exempt { get; set; }

    /// <summary>Whether the modal layer blocks input: it is enabled, not fading out, and its condition holds.</summary>
    public bool IsOpen => IsRunning && Object is UIObject { IsLeaving: false } && Condition?.Invoke() != false;

    protected override void OnEnabled() => ModalStack.Add(this);
    protected override void OnDisabled() => ModalStack.Remove(this);

    internal bool Blocks(SceneObject target) => IsOpen && Covers(target);

    internal bool IsUncovering(SceneObject target) =>
        IsRunning && Object is UIObject { IsLeaving: true } && Condition?.Invoke() != false && Covers(target);

    bool Covers(SceneObject target) =>
        target != Object && !DrawOrder.IsInFront(target, Object) && !IsExempt(target);

    bool IsExempt(SceneObject? target) => target is not null && (target == Exempt || IsExempt(target.Parent));
}
