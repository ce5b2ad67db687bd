using Engine;

namespace Game;

/// <summary>What an object tells shaders about itself alone, once it is active.</summary>
public abstract class PainterlyAttribute
{
    public event Action? onValueChanged;

    public bool active
    {
        get;
        set
        {
            field = value;
            Change();
        }
    }

    public abstract void Apply(ShaderValues values);

    protected void Change() => onValueChanged?.Invoke();
}

/// <param name="valueID">What shaders call it.</param>
/// <param name="write">The way in which such a value is set.</param>
public sealed class PainterlyAttribute<T>(string valueID, T start, Action<ShaderValues, string, T> write) : PainterlyAttribute
{
    public T value
    {
        get;
        set
        {
            field = value;
            Change();
        }
    } = start;

    public override void Apply(ShaderValues values)
    {
        if (active) write(values, valueID, value);
    }
}
