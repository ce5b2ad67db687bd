using Engine;
using Framework;
using Game;

namespace Soak;

/// <summary>
/// Gives the player at random what takes weeks to gain, so that all windows that announce it are seen.
/// </summary>
sealed class Gains(Random random, Diary diary)
{
    /// <summary>Gives one thing, place, letter, clue or box of books, or begins or ends a challenge.</summary>
    public void GiveAny()
    {
        string[] kinds = ["thing", "place", "letter", "clue", "books", "challenge", "success", "stamp"];
        string kind = kinds[random.Next(kinds.Length)];
        diary.Note("gains", kind);
        switch (kind)
        {
            case "thing":
                Pick<EquipableItem>(static item => !item.IsOwned)?.AddToOwned();
                break;
            case "place":
                Pick<LocationTemplate>(static place => !place.IsAvailable)?.Unlock();
                break;
            case "letter":
                Pick<Letter>(static letter => true)?.Receive();
                break;
            case "clue":
                Pick<Clue>(static clue => true)?.Receive();
                break;
            case "books":
                Pick<PurchasableBookBooster>(static box => true)?.GiftInstance();
                break;
            case "challenge":
                Pick<Challenge>(CanBegin)?.SetActive();
                break;
            case "success":
                Pick<Challenge>(static challenge => challenge.IsActive)?.SetCompleted();
                break;
            default:
                Pick<Challenge>(static challenge => challenge.IsActive)?.SetStampCollected();
                break;
        }
    }

    static bool CanBegin(Challenge challenge) =>
        !challenge.IsActive && !challenge.IsCompleted && challenge.location?.IsAvailable != false;

    T? Pick<T>(Func<T, bool> isEligible) where T : Asset
    {
        T[] choices = [.. CMSManager.GetAtomsOfType<T>().Where(isEligible)];
        return choices.Length == 0 ? null : choices[random.Next(choices.Length)];
    }
}
