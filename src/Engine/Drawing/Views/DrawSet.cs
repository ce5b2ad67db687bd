namespace Engine;

/// <summary>Selects whether a render pass draws the static objects, the dynamic objects, or both.</summary>
[Flags]
enum DrawSet { Static = 1, Dynamic = 2, All = Static | Dynamic }
