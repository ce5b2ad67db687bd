using Engine;
using Framework;

namespace Game;

/// <summary>Base class of the components that react to an inventory counter while they are enabled.</summary>
public abstract class CounterDisplay(AintListener aintListener) : Component
{
    protected AintListener Listener => aintListener;

    protected abstract void ValueChanged(int value);

    protected override void OnEnabled() => aintListener.AddValueChangedListener(ValueChanged);
    protected override void OnDisabled() => aintListener.RemoveValueChangedListener(ValueChanged);
}

/// <summary>A component that writes an inventory counter into a label.</summary>
public sealed class InventoryDisplayElement(AintListener aintListener, Label text) : CounterDisplay(aintListener)
{
    /// <summary>Whether money is followed by its symbol. Turn it off where an icon stands beside the label.</summary>
    public bool ShowsMoneySymbol { get; init; } = true;

    public void UpdateText(int value) => text.Text = Listener.ListensToMoney && ShowsMoneySymbol
        ? Text.Computed(() => value.ToMoneyString())
        : Text.Number(value);

    protected override void ValueChanged(int value) => UpdateText(value);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        UpdateText(Listener.MyValue);
    }
}

/// <summary>A component that bounces an object whenever an inventory counter changes.</summary>
public sealed class AintBounceUI(AintListener aintListener, UIObject target) : CounterDisplay(aintListener)
{
    const float Seconds = 0.4f;
    const int Swings = 2;

    Tween? bounce;

    /// <summary>The share of the full strength with which the object bounces, by the counter's new value.</summary>
    public Curve bounceCurve { get; init; } = new([0, 1], [1, 1]);

    public float maxBounceStrength { get; init; } = 0.1f;

    protected override void ValueChanged(int value)
    {
        // A bounce that began in the middle of another would take the swollen size for the resting one.
        bounce?.Finish();
        if (UIMotion.IsReduced) return;

        bounce = target.Bounce(bounceCurve.Evaluate(value) * maxBounceStrength, Seconds, Swings);
    }
}

/// <summary>A component that tints a label by where an inventory counter lies within a range.</summary>
public sealed class AintTextTinterUI(AintListener aintListener, Label text, Gradient gradient)
    : CounterDisplay(aintListener)
{
    const float FadeSeconds = 0.25f;

    Tween? fade;
    Colour? currentColor;

    /// <summary>The counter's value at the start of the gradient.</summary>
    public int min { get; set; }

    /// <summary>The counter's value at the end of the gradient.</summary>
    public int max { get; set; } = 50;

    /// <summary>Returns the position of a counter value on the gradient, from 0 to 1.</summary>
    public float GetFactor(int value) => Math.Clamp((float)(value - min) / Math.Max(1, max - min), 0, 1);

    /// <summary>Fades the label to the colour of a counter value, unless it has that colour already.</summary>
    public void ChangeColorAccordingly(int value)
    {
        var colour = gradient.Evaluate(GetFactor(value));
        if (colour == currentColor) return;

        currentColor = colour;
        fade?.Stop();
        fade = text.FadeTo(colour, FadeSeconds);
    }

    protected override void ValueChanged(int value) => ChangeColorAccordingly(value);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ChangeColorAccordingly(Listener.MyValue);
    }
}
