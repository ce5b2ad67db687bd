using Engine;

namespace Game;

/// <summary>A colour that follows the game, as content writes it: <c>"#C8553D"</c>, or <c>{ "kind": "ColorSlotColor", "_slotReference": "slot_Walls" }</c>.</summary>
public abstract class DynamicColor : Formula
{
    /// <summary>Today's, or black while no run is loaded.</summary>
    public Colour current => GameState.IsSetup ? GetColor(Date.Today) : Colour.Black;

    public static implicit operator DynamicColor(Colour colour) => new ConstantColor { color = colour };
    public static implicit operator DynamicColor(string colour) => (Colour)colour;

    public abstract Colour GetColor(Date date);

    /// <summary>The listener hears the present colour at once, and then whenever it is another.</summary>
    public SetupUpdatable<Colour> Setup(Action<Colour>? listener) => new(this, () => GetColor(Date.Today), ColorManager.IsSame, listener);
}
