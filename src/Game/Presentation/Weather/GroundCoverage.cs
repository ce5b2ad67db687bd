using Engine;

namespace Game;

/// <summary>An asset that covers the ground and the tops of objects with snow or fallen leaves.</summary>
public sealed class GroundCoverage : Asset, IContentAtom, IPriorityAtom
{
    /// <summary>The condition under which this ground coverage can apply.</summary>
    public Conditional _conditional = (Condition)true;

    public int priority = 1;

    /// <summary>How strongly the ground is covered, from 0 to 1.</summary>
    public DynamicFloat groundFactor = 1;

    /// <summary>Whether roofs and objects are covered as strongly as the ground.</summary>
    public bool skyFactorIsGroundFactor = true;

    /// <summary>How strongly roofs and objects are covered, from 0 to 1, unless they follow the ground.</summary>
    public DynamicFloat skyFactor = 1;

    public DynamicColor groundCoverageColor = Colour.White;

    /// <summary>Whether the ground coverage counts as snow, and so sets the global snow factor.</summary>
    public bool isSnow;

    public bool IsAvailable => _conditional.Evaluate();

    /// <summary>Applies the available ground coverage with the highest priority, if there is one.</summary>
    public static void TryApplyThis()
    {
        if (CMSManager.TryGetHighestPriorityAvailableAtom<GroundCoverage>(out var coverage)) coverage.Apply();
    }

    public int GetPriority() => priority;

    /// <summary>Writes the ground coverage's amounts and colour to the global shader values.</summary>
    public void Apply()
    {
        Log.Message($"[GroundCoverage]Applying {name}");
        float factor = groundFactor.currentValue;
        ShaderManager.snowFactor = isSnow ? factor : 0;

        var values = ShaderValues.Global;
        values.Set("_GlobalSkyFactor", skyFactorIsGroundFactor ? factor : skyFactor.currentValue);
        values.Set("_GlobalGroundFactor", factor);
        values.Set("_TerrainColor", groundCoverageColor.current);
    }
}
