using Engine;
using Framework;

namespace Game;

/// <summary>The accessibility setting that stops the ink outlines from wobbling.</summary>
public sealed class RemoveSquiggelyOutlineSetting : BoolBaseSettingValue
{
    protected override void OnValueChanged()
    {
        ShaderValues.Global.Set("_GlobalSquiggelRemovalFactor", Value ? 1 : 0);
        ShaderManager.GlobalJitterStrength = Value ? 0 : 1;
    }
}
