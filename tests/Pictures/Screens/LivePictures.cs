using System.Numerics;
using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Takes a screenshot of live 3D objects in the UI: in the light of the evening, in a light of their own, and below
/// them the still pictures of the same models.
/// </summary>
static class LivePictures
{
    const float Size = 300;                     // canvas units
    const float FieldOfView = 8;                // degrees

    static readonly string[] models = ["item-teapot", "item-fern", "wren-in-hat", "item-globe", "item-table-lamp"];

    public static void Render(Album album)
    {
        album.Game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        var sheet = World.Add(new Canvas { Order = 1000, Components = [new Modal()] });
        sheet.Add(new Panel { Size = new(1840, 1004) });
        var grid = sheet.Add(new Grid { Columns = models.Length, CellSize = new(Size), Spacing = 16 });
        RawImage[] inEvening = [.. models.Select(name => grid.Add(new RawImage(name)))];
        RawImage[] inOwnLight = [.. models.Select(name => grid.Add(new RawImage(name)))];
        foreach (string name in models) grid.Add(new Image(ModelThumbnails.Get(name)));
        album.Game.Play(1);

        foreach (var image in inOwnLight) Show(image, ModelLibrary.Moods.CreateMood("noon", "summer", "clear"));
        ModelLibrary.Moods.CreateMood("dusk", "summer", "clear").Apply();
        foreach (var image in inEvening) Show(image, light: null);
        album.Take("Live", after: 0.5f);
    }

    static void Show(RawImage image, Mood? light)
    {
        var model = ModelLibrary.Recipes.Build(image.Name, ModelLibrary.Moods.CreateMood("noon", "summer", "clear"));
        var subject = new SceneObject(image.Name) { Components = [new MeshRenderer { Mesh = new(model.Mesh) }] };
        var bounds = new Mesh(model.Mesh).Bounds;
        var eye = bounds.Centre + new Vector3(0, 0.2f, -1) * bounds.Size.Length() * 4;
        var template = new SceneObject { Children = [Diorama.CreateCamera(new("", eye, bounds.Centre, FieldOfView))] };

        var renderer = OffScreenRenderer.RenderObjectOffScreen(subject, image, template);
        renderer.Light = light;
        image.Target = renderer.SetBackgroundColor("#F2B642").Play(20).GetTexture();
    }
}
