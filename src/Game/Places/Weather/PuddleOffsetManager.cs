using Engine;

namespace Game;

/// <summary>Lowers all reflections in puddles a little, as if the water stood in hollows of the ground.</summary>
public sealed class PuddleOffsetManager : Component
{
    public const string _GLOBAL_REFLECTION_OFFSET = "_GLOBAL_REFLECTION_OFFSET";

    /// <summary>The distance in centimetres by which reflections in puddles are lowered.</summary>
    public float globalReflectionOffset = 4;

    protected override void OnEnabled() => ShaderValues.Global.Set(_GLOBAL_REFLECTION_OFFSET, globalReflectionOffset);
}
