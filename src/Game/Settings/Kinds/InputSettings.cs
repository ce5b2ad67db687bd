using Engine;

namespace Game;

/// <summary>How strongly gamepads rumble.</summary>
public sealed class HapticBaseSetting : FloatBaseSettingValue
{
    protected override void OnValueChanged() => Gamepad.RumbleStrength = Value;
}

/// <summary>How the mouse moves the view of the shop.</summary>
public enum MouseControlType { DragOnly = 0, CornerOnly = 6, All = 100 }

/// <summary>To be pushed against the edge of the window, the cursor must not leave it.</summary>
public sealed class MouseCameraControlTypesSetting : EnumSetting<MouseControlType>
{
    protected override void OnValueChanged() => Cursor.IsConfined = Value is not MouseControlType.DragOnly;
    protected override string NameOf(MouseControlType way) => $"Mouse_Control_Type_{way}".Localize();
}
