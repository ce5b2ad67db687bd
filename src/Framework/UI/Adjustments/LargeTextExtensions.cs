using Engine;

namespace Framework;

/// <summary>Lets a text say in its initializer how large it is in the large UI.</summary>
public static class LargeTextExtensions
{
    extension(Label text)
    {
        /// <summary>
        /// The font size while the player uses the large UI: <c>new BodyText { LargeFontSize = 36 }</c>.
        /// </summary>
        public float LargeFontSize
        {
            set => text.Add(ObjectAdjuster.ForMobileUI(new SetFontSize(value)));
        }
    }
}
