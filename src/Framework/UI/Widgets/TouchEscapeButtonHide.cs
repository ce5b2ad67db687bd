using Engine;

namespace Framework;

/// <summary>
/// A component that hides its button while a condition allows it. Any input shows the button again for a few seconds.
/// </summary>
[AttachesTo(typeof(UIObject))]
public sealed class TouchEscapeButtonHide : Component, IContentComponent
{
    /// <summary>Holds while the button may hide.</summary>
    public required Conditional allowedToHide;

    /// <summary>The seconds after the input that showed the button until it hides again.</summary>
    public float hideTime = 3;

    double _lastInput;
    bool _hidden;

    protected override void OnEnabled() => allowedToHide.Setup(Apply);
    protected override void OnDisabled() => allowedToHide.Dispose();

    protected override void OnUpdate()
    {
        if (!_hidden)
        {
            if (allowedToHide.Evaluate() && Clock.UnscaledTime > _lastInput + hideTime) Hide();
        }
        else if (InputPlayer.Instance!.AnyWentDown)
        {
            _lastInput = Clock.UnscaledTime;
            Show();
        }
    }

    void Apply(bool allowed)
    {
        // The touch with which the player takes to the touchscreen may lie on this very button.
        bool isInUse = InputPlayer.Instance!.AnyWentDown;
        if (isInUse) _lastInput = Clock.UnscaledTime;

        if (allowed && !isInUse) Hide();
        else Show();
    }

    void Hide() => SetHidden(true);
    void Show() => SetHidden(false);

    void SetHidden(bool isHidden)
    {
        _hidden = isHidden;
        var button = (UIObject)Object;
        button.Alpha = isHidden ? 0 : 1;
        button.Interactable = !isHidden;
        button.BlocksPointer = !isHidden;
    }
}
