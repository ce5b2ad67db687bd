using Framework;

namespace Game;

/// <summary>Progress that counts the books sold today, towards as many as the shelves hold.</summary>
public sealed class SoldOutProgressTrigger : IChallengeProgressProvider
{
    /// <summary>While this does not hold, the progress is 0.</summary>
    public Conditional conditional = new();

    Action? onUpdate, onComplete;

    static aint Capacity => Inventory.Instance.shelfManager.totalCapacity;

    public void Setup(Action onUpdate, Action onComplete)
    {
        this.onUpdate += onUpdate;
        this.onComplete += onComplete;

        conditional.Setup();
        conditional.onValueChanged += Update;
        Inventory.OnSale += Update;
        Capacity.OnValueChanged += Update;
        Date.Today.AddListener(Update);
    }

    public void Dispose()
    {
        onUpdate = onComplete = null;

        Date.Today.RemoveListener(Update);
        Inventory.OnSale -= Update;
        if (Inventory.HasInstance) Capacity.OnValueChanged -= Update;
        conditional.Dispose();
    }

    public int GetTotal() => Capacity;
    public int GetProgress() => conditional.Evaluate() && Capacity > 0 ? DayData.Today.GetBooksSold(Genre.All) : 0;
    public bool IsComplete() => GetTotal() > 0 && GetProgress() >= GetTotal();

    void Update<T>(T _) => Update();

    void Update()
    {
        onUpdate?.Invoke();
        if (IsComplete()) onComplete?.Invoke();
    }
}
