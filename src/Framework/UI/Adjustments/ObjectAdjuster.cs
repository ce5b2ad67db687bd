using Engine;

namespace Framework;

/// <summary>
/// Changes its UI element while a condition holds, and restores it afterwards. This is how the large UI re-lays screens
/// that are written once, for the normal UI.
/// </summary>
public sealed class ObjectAdjuster : SetupableBehaviour, IContentComponent
{
    /// <summary>When the adjustment applies. By default it always does.</summary>
    public Conditional condition = new();

    public IAdjustAction adjustment = new NoAdjustment();

    /// <summary>The text to adjust. Defaults to the adjuster's own UI element, or the first text inside it.</summary>
    public Label? text;

    /// <summary>The image to adjust. Defaults to the adjuster's own UI element, as the other parts do.</summary>
    public Image? image;

    public UIObject? layoutElement;
    public LayoutGroup? layoutGroup;

    bool _isActive;

    /// <summary>Creates an adjuster that makes one or several changes while the player uses the large UI.</summary>
    public static ObjectAdjuster ForMobileUI(params IAdjustAction[] adjustments) => new()
    {
        condition = new MobileUICondition(),
        adjustment = adjustments is [var single] ? single : new AdjustMany(adjustments),
    };

    /// <summary>Applies the adjustment, unless it is applied already.</summary>
    public void Apply()
    {
        if (_isActive) return;
        _isActive = true;
        adjustment.TryDo(GetContext());
    }

    /// <summary>Takes the adjustment back, if it is applied.</summary>
    public void Undo()
    {
        if (!_isActive) return;
        _isActive = false;
        adjustment.TryUndo(GetContext());
    }

    protected override void Setup() => condition.Setup(HandleState);

    protected override void Dispose()
    {
        condition.Dispose();
        adjustment.Dispose();
    }

    void HandleState(bool state)
    {
        if (state) Apply();
        else Undo();
    }

    AdjustmentContext GetContext() => new(
        image ?? Object as Image,
        Object as UIObject,
        text ?? Object.GetInChildren<Label>(),
        Object,
        layoutElement ?? Object as UIObject,
        layoutGroup ?? Object as LayoutGroup);
}
