using Engine;

namespace Game;

/// <summary>An asset that is the page of a place.</summary>
public sealed class LocationPageTemplate : JournalPageTemplate
{
    public required LocationTemplate location;

    public override JournalPage CreatePage() => new LocationPage(this);
}

/// <summary>The journal's page about a place.</summary>
public sealed class LocationPage : JournalPage
{
    public LocationPage(LocationPageTemplate template) : base(template)
    {
        var location = template.location;
        PlaceLeft(new Title(Text.Computed(location.GetName), size: 50), 88, 165);
    }

    public override JournalPageType PageType => JournalPageType.Location;
}
