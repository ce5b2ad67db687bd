namespace Game;

/// <summary>Holds which side of the wagon the furnishing screen shows. It lasts until the game is closed.</summary>
public static class IndoorOutdoorMask
{
    /// <summary>
    /// Raised with whether the inside is about to be shown. <see cref="isIndoor"/> still tells the former side.
    /// </summary>
    public static event Action<bool>? indoorOutdoorMaskChanged;

    public static bool isIndoor { get; private set; }

    public static void Set(bool indoor)
    {
        if (indoor == isIndoor) return;

        indoorOutdoorMaskChanged?.Invoke(indoor);
        isIndoor = indoor;
    }
}
