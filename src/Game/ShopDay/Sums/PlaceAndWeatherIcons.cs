using Engine;
using Framework;

namespace Game;

/// <summary>The icons of a day's place and weather, each with its name as a tooltip.</summary>
sealed class PlaceAndWeatherIcons() : IconListVisualizer(iconSize: 56)
{
    public override void Apply(DayData data) => Show(
    [
        .. data.LocationsVisited.Items.Select(static location => new Icon(location.GetSprite(), location.GetName())),
        new Icon(data.weather.ToSprite(), data.weather.Localize()),
    ]);

    /// <summary>A picture with a name.</summary>
    sealed record Icon(Picture? Sprite, string Name) : ISpriteDataSource, ITooltip
    {
        public SpriteSourceData GetData() => new() { spriteOverride = Sprite };
        public TooltipData GetTooltipData() => TooltipData.FromTexts(Name);
    }
}
