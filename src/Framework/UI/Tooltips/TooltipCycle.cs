using Engine;

namespace Framework;

/// <summary>
/// Steps through the tooltips at and below an object, for a player without a pointer: each step opens the next one,
/// and the step after the last closes it.
/// </summary>
public sealed class TooltipCycle(SceneObject owner)
{
    List<Tooltip> tooltips = [];
    int currentIndex = -1;

    /// <param name="includeInactive">True to stop at tooltips that are disabled or inactive, too.</param>
    public void Step(bool includeInactive)
    {
        if (tooltips.Count == 0) tooltips = owner.GetAll<Tooltip>();
        if (tooltips.Count == 0) return;

        int nextIndex = tooltips.FindIndex(currentIndex + 1, tooltip => includeInactive || tooltip.IsRunning);
        if (nextIndex >= 0) tooltips[nextIndex].ShowTooltipImmediate();
        else tooltips[Math.Max(currentIndex, 0)].RemoveTooltip();

        currentIndex = nextIndex;
    }

    /// <summary>
    /// Closes the tooltip that the last step opened. The next step looks for tooltips anew and begins with the first.
    /// </summary>
    public void Reset()
    {
        if (currentIndex >= 0) tooltips[currentIndex].RemoveTooltip();
        currentIndex = -1;
        tooltips = [];
    }
}
