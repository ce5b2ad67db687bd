using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The pile of one genre that flies out of a box of books. It counts its books up in steps, and grows with each step.
/// </summary>
public sealed class BookIcon : UIObject
{
    /// <summary>From this number of books on, all piles are equally large.</summary>
    public const int LargePile = 5;

    const float CoverHeight = 242;
    const float SmallScale = 0.84f, ScalePerBook = 0.04f;       // relative to the covers of a large pile
    const int MaxCovers = 4;
    const float bounceDuration = 0.1f, moveInDurationNormal = 0.35f;
    const float NumberOffset = -142;

    static readonly Vector2 coverShift = new(7, 4), labelOffset = new(5, -60);
    static readonly Ease overshoot = Easing.Elastic(amplitude: 2);

    readonly UIObject pile = new("Pile");
    readonly CardTitle numberOutput = new(size: 50) { Name = "Count", Offset = new(0, NumberOffset), Active = false };
    readonly int _booksPerTick;
    int _currentCount;
    Tween? _tween, _moveTween;

    public BookIcon(Genre genre, int count) : base($"{genre}")
    {
        TargetCount = count;
        _booksPerTick = (int)MathF.Ceiling(count / (1 / bounceDuration));
        Add(pile);
        Add(numberOutput);
        float coverHeight = CoverHeight * GetScale(count);

        // The hindmost cover first.
        for (int i = Math.Min(count, MaxCovers) - 1; i >= 0; i--)
        {
            var cover = new BookCover(coverHeight) { Offset = i * coverShift, LocalAngles = new(0, 0, -1.5f * i) };
            cover.ShowBlank(genre);
            pile.Add(cover);
        }

        pile.Add(new Tag(Text.Key(genre.ToSpriteKey())) { Offset = labelOffset });
    }

    /// <summary>The number of books on the pile, to which it counts.</summary>
    public int TargetCount { get; }

    /// <summary>Called when the last book has been counted.</summary>
    public Action? onComplete { get; init; }

    /// <summary>Whether all books have been counted.</summary>
    public bool complete { get; private set; }

    int Ticks => (TargetCount + _booksPerTick - 1) / _booksPerTick;

    /// <summary>Flies the pile from the box to its place, and counts its books on the way.</summary>
    /// <param name="origin">The offset at which the pile starts.</param>
    public void SetNumberSmooth(Vector2 origin, float delay)
    {
        var place = Offset;
        _moveTween = Tween.Run(this, moveInDurationNormal, MoveIn, Easing.OutCubic, delay, done: FinishedLocalMove);
        _tween = Tween.Run(pile, (Ticks - 1) * bounceDuration, CountUp, Easing.Linear, delay, done: Complete);

        void MoveIn(float progress)
        {
            Alpha = MathF.Min(4 * progress, 1);
            Offset = Vector2.Lerp(origin, place, progress);
        }
    }

    /// <summary>Shows every digit on the hidden pile, so that it can be rasterized ahead of time.</summary>
    public void Prepare() => numberOutput.Text = Text.Plain("+0123456789");

    /// <summary>Brings the pile to its place and to its full count at once.</summary>
    public void SkipToEnd()
    {
        if (complete) return;

        _moveTween?.Finish();
        _tween?.Finish();
    }

    void FinishedLocalMove() => numberOutput.Active = true;

    void CountUp(float progress)
    {
        float ticks = progress * (Ticks - 1);
        int passed = (int)ticks;
        int next = Math.Min((passed + 2) * _booksPerTick, TargetCount);
        SetNumber(Math.Min((passed + 1) * _booksPerTick, TargetCount));
        float scale = float.Lerp(GetScale(_currentCount), GetScale(next), overshoot(ticks - passed));
        pile.LocalScale = new(scale / GetScale(TargetCount));
    }

    void SetNumber(int count)
    {
        if (count == _currentCount) return;

        if (_currentCount == 0) UISounds.Play("sound_BookOut");     // it leaves the box
        _currentCount = count;
        numberOutput.Text = Text.Plain($"+{count}");
    }

    void Complete()
    {
        complete = true;
        onComplete?.Invoke();
    }

    static float GetScale(int count) => MathF.Min(SmallScale + ScalePerBook * (count - 1), 1);
}
