namespace Framework;

/// <summary>
/// Thrown when saved state is read while no run is loaded. Conditions and dynamic values catch it
/// and answer false or 0.
/// </summary>
public sealed class NoRunLoadedException(Type wanted)
    : InvalidOperationException($"no run is loaded, so there is no {wanted.Name}");
