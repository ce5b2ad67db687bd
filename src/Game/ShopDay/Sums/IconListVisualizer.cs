using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of the rows of icons that show some part of a day's record. An icon whose source can describe itself has
/// a tooltip. A row without icons is hidden.
/// </summary>
public abstract class IconListVisualizer : Row, IDataVisualization
{
    readonly PoolProvider<Image> iconPool;

    protected IconListVisualizer(float iconSize)
    {
        Spacing = 10;
        iconPool = new(this, () => new() { Size = new(iconSize), Components = [new Tooltip()] });
    }

    public abstract void Apply(DayData data);

    public void Hide() => Active = false;

    /// <summary>Replaces the row's icons with those of the given sources, skipping any that has no picture.</summary>
    protected void Show(IEnumerable<ISpriteDataSource> sources)
    {
        iconPool.HideAll();
        bool hasIcons = false;
        foreach (var source in sources)
        {
            var data = source.GetData();
            if ((data.spriteOverride ?? data.spriteTemplate) is not { } sprite) continue;

            var icon = iconPool.Get();
            icon.Picture = sprite;
            icon.Get<Tooltip>()!.SetTooltipAsset(source as ITooltip);
            hasIcons = true;
        }

        Active = hasIcons;
    }
}
