using System.Globalization;

namespace Framework;

/// <summary>An on/off setting, saved as "1" or "0".</summary>
public class BoolBaseSettingValue : BaseSettingValue<bool>
{
    const string TRUE_STRING = "1", FALSE_STRING = "0";

    protected override string Format(bool value) => value ? TRUE_STRING : FALSE_STRING;

    protected override bool TryParse(string text, out bool value)
    {
        value = text == TRUE_STRING;
        return text is TRUE_STRING or FALSE_STRING;
    }
}

/// <summary>A setting whose value lies between a minimum and a maximum.</summary>
public interface IMinMaxSetting<T>
{
    T GetMin();
    T GetMax();

    /// <summary>Returns the value between the setting's limits that is closest to the given one.</summary>
    T Clamp(T value)
    {
        var order = Comparer<T>.Default;
        if (order.Compare(value, GetMin()) < 0) return GetMin();

        return order.Compare(value, GetMax()) > 0 ? GetMax() : value;
    }
}

/// <summary>A numeric setting that is clamped between a minimum and a maximum.</summary>
public class FloatBaseSettingValue : BaseSettingValue<float>, IMinMaxSetting<float>
{
    public float min = 0.5f;
    public float max = 1;

    /// <summary>Whether another setting decides the value now, so that the player has nothing to choose.</summary>
    public virtual bool IsFixed => false;

    public float GetMin() => min;
    public float GetMax() => max;

    protected override float Validate(float value) => ((IMinMaxSetting<float>)this).Clamp(value);
    protected override string Format(float value) => value.ToString(CultureInfo.InvariantCulture);

    protected override bool TryParse(string text, out float value) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);
}

/// <summary>A setting that is a whole number without limits.</summary>
public sealed class IntBaseSetting : BaseSettingValue<int>
{
    protected override string Format(int value) => value.ToString(CultureInfo.InvariantCulture);

    protected override bool TryParse(string text, out int value) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);
}
