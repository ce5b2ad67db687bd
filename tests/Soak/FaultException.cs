namespace Soak;

/// <summary>Thrown when the game has done something that it must never do.</summary>
sealed class FaultException(string message) : Exception(message)
{
    public static void ThrowIf(bool isFault, string message)
    {
        if (isFault) throw new FaultException(message);
    }

    /// <summary>Throws if a figure of the game is not the one that the ledger has.</summary>
    public static void ThrowIfDifferent(int expected, int actual, string what)
    {
        if (actual != expected) throw new FaultException($"{what}: the game has {actual}, the ledger {expected}");
    }
}
