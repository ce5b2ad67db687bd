using System.Numerics;

namespace Engine;

/// <summary>A prop, such as a cloud or a gull, that hangs on a thread above a place and sways in the wind.</summary>
/// <param name="Model">The prop's model, whose origin lies on the thread.</param>
public sealed record HangingProp(string Name, Model Model, Vector3 Position);
