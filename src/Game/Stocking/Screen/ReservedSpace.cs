using Engine;

namespace Game;

/// <summary>An invisible element whose area the notes of the tutorial leave free.</summary>
sealed class ReservedSpace() : UIObject(nameof(ReservedSpace));
