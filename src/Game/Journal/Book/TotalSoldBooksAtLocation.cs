using Engine;
using Framework;

namespace Game;

/// <summary>Writes on its label how many books have been sold at a place.</summary>
public sealed class TotalSoldBooksAtLocation(LocationTemplate location) : Component
{
    public void Refresh() => Object.Get<Label>()!.Text = Text.Number(location.GetData().soldBooks.Sum());

    protected override void OnEnabled() => Refresh();
}
