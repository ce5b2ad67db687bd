using Engine;
using Framework;

namespace Game.Tests;

/// <summary>A page with the pictures that the UI shows of all the models of things.</summary>
sealed class ThumbnailSheet : Canvas
{
    ThumbnailSheet() : base("Things")
    {
        Order = 1000;
        Add(new Modal());
        Add(new Panel { Size = new(1840, 1004) });

        var things = ModelLibrary.Recipes.ModelNames.Where(static name => name.Split('-')[0] == "item");
        Add(new Grid
        {
            Columns = 10,
            CellSize = new(160),
            Spacing = 20,
            Children = [.. things.Append("shelving").Select(CreateImage)],
        });
    }

    public static void Render(Album album)
    {
        var sheet = World.Add(new ThumbnailSheet());
        var loading = PicturePreloader.Preload(sheet);
        album.Game.Until(() => loading.IsCompleted);
        album.Take("Things", after: 1);
    }

    static Image CreateImage(string model) => new(ModelThumbnails.Get(model));
}
