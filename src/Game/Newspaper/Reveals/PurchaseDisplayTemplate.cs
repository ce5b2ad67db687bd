namespace Game;

/// <summary>Base class of the objects by which content chooses the display that reveals a purchase.</summary>
public abstract class PurchaseDisplayTemplate
{
    public abstract PurchaseDisplayBase Instantiate();
}
