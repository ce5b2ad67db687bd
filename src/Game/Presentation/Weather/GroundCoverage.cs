using Engine;

namespace Game;

/// <summary>What lies on the ground today.</summary>
public sealed class GroundCoverage : Asset, IContentAtom, IPriorityAtom
{
    public Conditional _conditional = (Condition)true;
    public int priority = 1;
    public DynamicFloat groundFactor = 1;       // how much of it, from 0 to 1
    public bool skyFactorIsGroundFactor = true;
    public DynamicFloat skyFactor = 1;          // otherwise: how much lies on roofs and things
    public DynamicColor groundCoverageColor = Colour.White;
    public bool isSnow;

    public bool IsAvailable => _conditional.Evaluate();
    public int GetPriority() => priority;

    public static void TryApplyThis()
    {
        if (CMSManager.TryGetHighestPriorityAvailableAtom<GroundCoverage>(out var coverage)) coverage.Apply();
    }

    public void Apply()
    {
        Log.Message($"[GroundCoverage]Applying {name}");
        float factor = groundFactor.currentValue;
        ShaderManager.snowFactor = isSnow ? factor : 0;
        ShaderValues.Global.Set("_GlobalSkyFactor", skyFactorIsGroundFactor ? factor : skyFactor.currentValue);
        ShaderValues.Global.Set("_GlobalGroundFactor", factor);
        ShaderValues.Global.Set("_TerrainColor", groundCoverageColor.current);
    }
}
