using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of colours that are computed from the game state. Content writes a constant as <c>"#C8553D"</c>, and
/// any other kind as <c>{ "kind": "ColorSlotColor", "_slotReference": "slot_Paint1" }</c>.
/// </summary>
public abstract class DynamicColor : Formula
{
    /// <summary>The value of the dynamic colour today, or black while no run is loaded.</summary>
    public Colour current => GameState.IsSetup ? GetColor(Date.Today) : Colour.Black;

    public static implicit operator DynamicColor(Colour colour) => new ConstantColor { color = colour };
    public static implicit operator DynamicColor(string colour) => (Colour)colour;

    /// <summary>Returns the dynamic colour on a date, or black if it needs a run and none is loaded.</summary>
    public Colour GetColor(Date date)
    {
        try
        {
            return Calculate(date);
        }
        catch (NoRunLoadedException)
        {
            return Colour.Black;
        }
    }

    /// <summary>
    /// Watches a dynamic colour until the result is disposed. The listener is called with the current colour at once,
    /// and again whenever the colour changes.
    /// </summary>
    public SetupUpdatable<Colour> Setup(Action<Colour>? listener) =>
        new(this, static formula => ((DynamicColor)formula).GetColor(Date.Today), ColorManager.IsSame, listener);

    /// <summary>Computes the colour that this kind of dynamic colour has on a date.</summary>
    protected abstract Colour Calculate(Date date);
}
