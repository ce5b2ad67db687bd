using Engine;

namespace Game;

/// <summary>The HUD plate that shows the player's money and bounces when it changes.</summary>
public sealed class MoneyPlate : HudPlate
{
    /// <param name="showsGain">Whether the change since the plate first showed today stands beside the sum.</param>
    public MoneyPlate(bool showsGain = false) { }
}

/// <summary>The HUD plate that shows how many books stand on the shelves.</summary>
public sealed class StockPlate : HudPlate;

/// <summary>A column of small plates that show how many books of each genre stand on the shelves.</summary>
public sealed class GenrePlates : Column;
