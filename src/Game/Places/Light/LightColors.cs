using Engine;
using Framework;

namespace Game;

/// <summary>Base class of dynamic colours that follow the lighting, and are checked every frame.</summary>
public abstract class LightColor : DynamicColor
{
    protected override IEnumerable<IUpdatable> Sources => [ChangeSource.EveryLateUpdate];
}

/// <summary>A dynamic colour that follows the ambient light of the sky above the horizon.</summary>
public sealed class AmbientLightColor : LightColor
{
    protected override Colour Calculate(Date date) => ShaderManager.ambientLight;
}

/// <summary>A dynamic colour that follows the ambient tint: the colour of fully lit white paper.</summary>
public sealed class AmbientTintColor : LightColor
{
    protected override Colour Calculate(Date date) => ShaderManager.ambientTint;
}

/// <summary>A dynamic colour that follows the colour of the sky below the horizon.</summary>
public sealed class NadirColor : LightColor
{
    protected override Colour Calculate(Date date) => ShaderManager.bottomColor;
}
