using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that says which model, camera shot and camera limits a place's scene uses while a condition holds. A place
/// needs none if it always shows the model of its own name through the shot "place".
/// </summary>
public sealed class PlaceSet : Asset, IContentAtom, IValidatable
{
    /// <summary>The shot of places that look as their date and weather say.</summary>
    public const string DefaultShot = "place";

    const string DefaultCamera = "camera_Shop";

    public required SceneName sceneName;
    public required ModelName model;
    public string shot = DefaultShot;
    public Conditional conditional = new();

    /// <summary>
    /// The condition under which the place is built in the background, because its scene will soon turn into it in view
    /// of the player.
    /// </summary>
    public Conditional preloadConditional = new() { condition = false };

    /// <summary>The limits and speeds of the place's camera, or null for those that all places share.</summary>
    public ShopCameraTemplate? camera;

    /// <summary>The limits and speeds of further shots that the player can pan when a story scene shows them.</summary>
    public Dictionary<string, ShopCameraTemplate> pannedShots = [];

    public bool IsAvailable => conditional.Evaluate();

    public ShopCameraTemplate CameraTemplate => camera ?? CMSManager.Get<ShopCameraTemplate>(DefaultCamera);

    /// <summary>Returns the first set of a place's scene whose condition holds, or else its default set.</summary>
    public static PlaceSet Of(string address) =>
        CMSManager.GetAtomsOfType<PlaceSet>()
            .FirstOrDefault(set => set.sceneName.Is(address) && set.IsAvailable)
        ?? new() { sceneName = new(address), model = new(address) };

    void IValidatable.Validate()
    {
        string[] shots = [.. ModelLibrary.Recipes.GetShots(model.Name).Select(static known => known.Name)];
        if (pannedShots.Keys.Prepend(shot).Except(shots).FirstOrDefault() is not { } unknown) return;

        throw new ContentError($"'{model.Name}' has no shot '{unknown}'{Spelling.SuggestOrList(unknown, shots)}");
    }
}
