using Engine;

namespace Game;

/// <summary>
/// The shop's wagon in a location's scene, with its doors and the <see cref="BookShop"/>. What stands in or around the
/// wagon is added as a child, in wagon space: the space of the wagon's recipe, with z and turns negated.
/// </summary>
public sealed class Wagon() : SceneObject("Wagon");
