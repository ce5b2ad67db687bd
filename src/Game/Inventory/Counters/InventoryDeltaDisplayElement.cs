using Engine;
using Framework;

namespace Game;

/// <summary>
/// A component that shows by how much an inventory counter has changed since the component was first enabled today.
/// The label is hidden while the change is zero.
/// </summary>
public sealed class InventoryDeltaDisplayElement(AintListener aintListener, Label deltaOutput)
    : CounterDisplay(aintListener)
{
    const float FadeInSeconds = 0.1f, FadeOutSeconds = 0.25f;

    int baseLine;
    int? baseLineDay;
    int? shownDelta;
    Tween? fade;

    /// <summary>Called with the change whenever another one is shown.</summary>
    public Action<int>? OnDeltaChanged { get; init; }

    /// <inheritdoc cref="InventoryDisplayElement.ShowsMoneySymbol"/>
    public bool ShowsMoneySymbol { get; init; } = true;

    /// <summary>Measures the change from the counter's present value on.</summary>
    public void Reset()
    {
        baseLine = Listener.MyValue;
        baseLineDay = Date.Today.TotalDays;
        ValueChanged(baseLine);
    }

    protected override void ValueChanged(int value)
    {
        if (value - baseLine != shownDelta) UpdateDelta(value - baseLine);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (baseLineDay == Date.Today.TotalDays)
        {
            ValueChanged(Listener.MyValue);
            return;
        }

        Reset();
        fade?.Finish();         // yesterday's change must not be seen fading
    }

    void UpdateDelta(int delta)
    {
        bool wasShown = shownDelta is not (null or 0);
        shownDelta = delta;
        if (delta == 0 || !wasShown)
        {
            fade?.Stop();
            fade = delta == 0 ? deltaOutput.FadeOut(FadeOutSeconds) : deltaOutput.FadeIn(FadeInSeconds);
        }

        if (delta != 0)         // what fades out keeps its number
        {
            deltaOutput.Text = Listener.ListensToMoney && ShowsMoneySymbol
                ? Text.Computed(() => delta.ToMoneyString(showPlus: true))
                : Text.Plain(delta.ToIntString(showPlus: true));
        }

        OnDeltaChanged?.Invoke(delta);
    }
}
