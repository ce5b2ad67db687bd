using Framework;

namespace Game;

/// <summary>A trigger that fires for every sold book of one genre, or of any genre for <c>All</c>.</summary>
public sealed class OnSale : TriggerCondition
{
    public Genre genre;

    public override string GetDescription() => genre == Genre.All
        ? "Condition_On_Sale_Any".Localize()
        : "Condition_On_Sale".Localize(new StaticReplacementPair("$Genre", genre.ToGenreString()));

    protected override void InternalSetup() => Inventory.OnSale += Check;
    protected override void InternalDisposing() => Inventory.OnSale -= Check;

    void Check(Genre sold)
    {
        if (genre == Genre.All || genre == sold) Invoke();
    }
}

/// <summary>A trigger that fires when the storage runs out of a genre.</summary>
public sealed class OnGenreEmpty : TriggerCondition
{
    public Genre genre;

    public override string GetDescription() => "Condition_On_Genre_Empty".Localize(
        new StaticReplacementPair("$Genre", genre is Genre.All ? "" : genre.ToGenreString()));

    protected override void InternalSetup() => Inventory.OnGenreEmpty += Check;
    protected override void InternalDisposing() => Inventory.OnGenreEmpty -= Check;

    void Check(Genre emptied)
    {
        if (emptied == genre) Invoke();
    }
}
