using Engine;

namespace Game;

/// <summary>
/// A component that relays the times of the running day, and the opening and closing of the shop, to callbacks. If no
/// day is running when it starts, it stays silent.
/// </summary>
public sealed class LocationEventListener : Component
{
    public Action? onBookshopOpened, onBookshopClosed;
    public Action? onMorning, onMidMorning, onNoon, onAfternoon, onEvening;

    LocationTime? clock;
    BookShop? shop;

    public void CallOnBookshopOpened() => onBookshopOpened?.Invoke();
    public void CallOnBookshopClosed() => onBookshopClosed?.Invoke();
    public void CallOnMorning() => onMorning?.Invoke();
    public void CallOnMidMorning() => onMidMorning?.Invoke();
    public void CallOnNoon() => onNoon?.Invoke();
    public void CallOnAfternoon() => onAfternoon?.Invoke();
    public void CallOnEvening() => onEvening?.Invoke();

    protected override void OnStarted()
    {
        clock = Location.Current?.locationTime;
        if (clock is null) return;

        clock.onMorning += CallOnMorning;
        clock.onMidMorning += CallOnMidMorning;
        clock.onNoon += CallOnNoon;
        clock.onAfternoon += CallOnAfternoon;
        clock.onEvening += CallOnEvening;

        shop = BookShop.Instance;
        shop?.OnBookshopOpened?.AddListener(CallOnBookshopOpened);
        shop?.OnBookshopClosed?.AddListener(CallOnBookshopClosed);
    }

    protected override void OnDisabled()
    {
        if (clock is null) return;

        clock.onMorning -= CallOnMorning;
        clock.onMidMorning -= CallOnMidMorning;
        clock.onNoon -= CallOnNoon;
        clock.onAfternoon -= CallOnAfternoon;
        clock.onEvening -= CallOnEvening;

        shop?.OnBookshopOpened?.RemoveListener(CallOnBookshopOpened);
        shop?.OnBookshopClosed?.RemoveListener(CallOnBookshopClosed);
    }
}
