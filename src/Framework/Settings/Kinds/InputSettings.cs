using Engine;

namespace Framework;

/// <summary>The devices that can vibrate.</summary>
public enum HapticType { GamePad = 0, Touch = 1 }

/// <summary>The setting for how strongly one type of device vibrates.</summary>
public sealed class HapticBaseSetting : FloatBaseSettingValue
{
    public HapticType hapticType;

    protected override void OnValueChanged()
    {
        if (hapticType is HapticType.Touch) HapticPlayer.hapticStrengthMultiplierTouch = Value;
        else HapticPlayer.hapticStrengthMultiplierGamepad = Value;
    }
}

/// <summary>The ways in which the mouse can pan the shop camera: dragging, the window's edges, or both.</summary>
public enum MouseControlType { DragOnly = 0, CornerOnly = 6, All = 100 }

/// <summary>The setting for how the mouse pans the camera. Edge panning confines the cursor to the window.</summary>
public sealed class MouseCameraControlTypesSetting : EnumSetting<MouseControlType>
{
    /// <summary>Returns whether a held mouse button drags the view.</summary>
    public bool AllowDrag() => Value is not MouseControlType.CornerOnly;

    /// <summary>Returns whether the view moves while the mouse is at the window's edge.</summary>
    public bool AllowCorner() => Value is not MouseControlType.DragOnly;

    protected override void OnValueChanged() => Cursor.IsConfined = AllowCorner();
    protected override string NameOf(MouseControlType type) => $"Mouse_Control_Type_{type}".Localize();
}
