using Engine;

namespace Game;

/// <summary>A colour that follows the game, as content writes it: <c>"#C8553D"</c>, or <c>{ "kind": "ColorSlotColor", "_slotReference": "slot_Walls" }</c>.</summary>
public abstract class DynamicColor : Formula
{
    /// <summary>Today's, or black while no run is loaded.</summary>
    public Colour current => GameState.IsSetup ? GetColor(Date.Today) : Colour.Black;

    public static implicit operator DynamicColor(Colour colour) => new ConstantColor { color = colour };
    public static implicit operator DynamicColor(string colour) => (Colour)colour;

    /// <summary>Returns the dynamic colour on a date. A kind that reads the run gives black while none is loaded.</summary>
    public Colour GetColor(Date date)
    {
        try { return Calculate(date); }
        catch (NoRunLoadedException) { return Colour.Black; }
    }

    /// <summary>The listener hears the present colour at once, and then whenever it is another.</summary>
    public SetupUpdatable<Colour> Setup(Action<Colour>? listener) =>
        new(this, static formula => ((DynamicColor)formula).GetColor(Date.Today), ColorManager.IsSame, listener);

    /// <summary>Computes a dynamic colour kind's own colour for a date.</summary>
    protected abstract Colour Calculate(Date date);
}
