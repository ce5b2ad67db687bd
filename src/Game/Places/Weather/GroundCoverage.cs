using Engine;
using Framework;

namespace Game;

/// <summary>An asset that covers the ground and the tops of objects with snow or fallen leaves.</summary>
public sealed class GroundCoverage : Asset, IContentAtom, IPriorityAtom
{
    /// <summary>The condition under which this covering of snow or fallen leaves can be shown on the ground.</summary>
    public Conditional _conditional = (Condition)true;

    public ContentPriority priority = 1;

    /// <summary>How strongly snow or fallen leaves cover the ground, from 0 to 1.</summary>
    public DynamicFloat groundFactor = 1;

    /// <summary>Whether snow or fallen leaves cover roofs and objects as strongly as they cover the ground.</summary>
    public bool skyFactorIsGroundFactor = true;

    /// <summary>
    /// How strongly snow or fallen leaves cover roofs and objects, from 0 to 1. Unused if they are set to take the
    /// ground's amount.
    /// </summary>
    public DynamicFloat skyFactor = 1;

    public DynamicColor groundCoverageColor = Colour.White;

    /// <summary>
    /// Whether what covers the ground is snow rather than leaves, and so sets the global snow amount for shaders.
    /// </summary>
    public bool isSnow;

    public bool IsAvailable => _conditional.Evaluate();

    /// <summary>
    /// Covers the ground with snow or fallen leaves, using the highest-priority coverage asset whose condition holds,
    /// if there is one.
    /// </summary>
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
