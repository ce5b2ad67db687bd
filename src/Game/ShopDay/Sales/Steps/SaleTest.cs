namespace Game;

/// <summary>A step of a visitor's sale sequence that follows from a test: a sale, a failure or a request.</summary>
public interface ISaleState : IState<SaleContext>;

/// <summary>Base class of the steps that a <see cref="SaleTestProvider"/> adds to a visitor's sale sequence.</summary>
public abstract class SaleTest : IState<SaleContext>
{
    /// <summary>The name by which availability rules and effects recognize this sale step; may be empty.</summary>
    public string name = "";

    public abstract void StartState(SaleContext context);
    public abstract void UpdateState(SaleContext context);
}
