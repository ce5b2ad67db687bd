using Engine;

namespace Game;

/// <summary>Water stands in hollows: what it mirrors begins a little below the foot of a thing.</summary>
public sealed class PuddleOffsetManager : Component
{
    public const string _GLOBAL_REFLECTION_OFFSET = "_GLOBAL_REFLECTION_OFFSET";

    public float globalReflectionOffset = 4;    // centimetres

    protected override void OnEnabled() => ShaderValues.Global.Set(_GLOBAL_REFLECTION_OFFSET, globalReflectionOffset);
}
