namespace Framework;

/// <summary>
/// A component that follows one global toggle. It calls its "on" or "off" callback when it is created and during every
/// switch, also while its object is inactive.
/// </summary>
public sealed class ToggleListener(ScriptableToggle toggle) : ToggleGroupListener([toggle]);
